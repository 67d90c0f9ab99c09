/** The weekly tournament: signups at the weekend, and a round on each of the three evenings that follow. */
import type { MartialAppPayload, MartialMatch, MartialRound } from '@/app/api/phone-records'
import { TOURNAMENT } from '../../catalogue/weekly-events'
import { numberOf } from '../../ground/chance'
import { DAY, gameTime, MINUTE } from '../../ground/game-time'
import { say, type Locale } from '../../ground/words'
import type { World } from '../../memory'

const WEEK = 7 * DAY
const SIGNUP = 2 * DAY // the signup lasts for the weekend before the first round, which is on a Monday
const FORGOTTEN = 4 * DAY // from the first round's Monday until the result disappears
const BOUT = 15 * MINUTE
const ENTRANTS = { least: 4, most: 7 } // not 8, so that the client also has a bye to show: a win without an opponent
const ROUNDS = [
  { size: 8, label: say('Quarter-finals', '八强赛') },
  { size: 4, label: say('Semi-finals', '半决赛') },
  { size: 2, label: say('Final', '决赛') },
]

function bout(match_id: string, [first_name = '', second_name = '']: string[], at: number, now: number) {
  const match = { match_id, first_name, second_name, scheduled_at: gameTime(at).current_datetime }
  const stands = (status: MartialMatch['status'], winner_side: MartialMatch['winner_side'] = ''): MartialMatch => ({
    ...match,
    status,
    winner_side,
  })
  if (!first_name || !second_name) return stands('pending')
  return now < at + BOUT ? stands('scheduled') : stands('fought', numberOf(match_id) % 2 ? 'first' : 'second')
}

const winnerOf = (match: MartialMatch) => (match.winner_side ? match[`${match.winner_side}_name`] : '')

function bracket(edition: string, names: string[], monday: number, now: number, locale: Locale): MartialRound[] {
  let pairs = [0, 3, 1, 2].map((seed) => [names[seed] ?? '', names[7 - seed] ?? ''])
  return ROUNDS.map(({ size, label }, evening) => {
    const begins = monday + evening * DAY + TOURNAMENT.from
    const matches = pairs.map((pair, index): MartialMatch => {
      const match = bout(`${edition}-${size}-${index}`, pair, begins + index * BOUT, now)
      return evening === 0 && !match.second_name ? { ...match, status: 'bye', winner_side: 'first' } : match
    })
    const winners = matches.map(winnerOf)
    pairs = winners.flatMap((_, index) => (index % 2 ? [] : [winners.slice(index, index + 2)]))
    return { size, label: label[locale], concluded: winners.every(Boolean), matches }
  })
}

export function tournament({ id, residents, time }: World, locale: Locale): MartialAppPayload {
  const monday = Math.floor((time + SIGNUP) / WEEK) * WEEK
  const edition = `${id}-${monday / WEEK}`
  const names = Object.values(residents)
    .filter(({ persona }) => persona !== 'newcomer')
    .toSorted((a, b) => numberOf(`${edition} ${a.id}`) - numberOf(`${edition} ${b.id}`))
    .slice(0, ENTRANTS.most)
    .map(({ name }) => name)
  const stands = (phase: MartialAppPayload['phase'], entrant_names: string[], rounds: MartialRound[] = []) => ({
    phase,
    entrant_count: entrant_names.length,
    entrant_names,
    rounds,
    default_round_size: rounds.find(({ concluded }) => !concluded)?.size ?? null,
  })

  if (time < monday) return stands('signup', names.slice(0, Math.ceil(names.length * (1 - (monday - time) / SIGNUP))))
  if (time >= monday + FORGOTTEN) return stands(null, [])
  if (names.length < ENTRANTS.least) return stands('cancelled', names)
  const rounds = bracket(edition, names, monday, time, locale)
  return stands(rounds.every(({ concluded }) => concluded) ? 'concluded' : 'scheduled', names, rounds)
}
