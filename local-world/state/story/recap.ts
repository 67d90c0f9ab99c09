/** The recap for players: what happened while they were away or, without a recent absence, in the last three days. */
import type { RecapData, RecapEvent } from '@/app/api/recap'
import { DAY, gameTime } from '../../ground/game-time'
import { fill, say, type Pair } from '../../ground/words'
import type { Highlight, Message, Resident, World } from '../../memory'
import { linesOf, sumOf } from '../money/ledger-lines'

const LATELY = 3 * DAY
/** Routine highlights fill a recap up to this number of lines. Important highlights always get a line. */
const FULL_RECAP = 9
const LEAST_EVERYDAY = 3 // every recap has room for this many routine highlights
const FEW_PEOPLE = 2 // up to this many new acquaintances or friends get a line each; more share one line
const MANY_PEOPLE: Partial<Record<NonNullable<Highlight['series']>, Pair>> = {
  meetings: say('{latest}, the latest of {n} new faces', '{latest}，前后一共结识了 {n} 个人'),
  friendships: say('{latest}: that makes {n} new friends', '{latest}，前后一共交了 {n} 个朋友'),
}

function eventsOf({ story }: Resident, highlights: Highlight[]): RecapEvent[] {
  const oldestTold = story.entries[0]?.record_entry_id ?? Infinity
  return highlights.map(({ group, at, text, entry }) => {
    const { day_number, modern_time, current_datetime } = gameTime(at)
    const jump = { record_entry_ids: [entry], fallback_current_datetime: current_datetime }
    return { group, day_number, time_label: modern_time, text, log_jump: entry >= oldestTold ? jump : null }
  })
}

const highlightsSince = ({ highlights }: Resident, since: number) => highlights.filter(({ at }) => at >= since)

export const eventsSince = (me: Resident, since: number): RecapEvent[] =>
  eventsOf(me, worthTelling(highlightsSince(me, since)))

/** Of similar highlights, keeps only the latest. But up to two new acquaintances or friends get a line each. */
function toldOnce(highlights: Highlight[]): Highlight[] {
  return highlights.flatMap((one) => {
    const alike = highlights.filter(({ series, text }) =>
      one.series ? series === one.series : text.en === one.text.en,
    )
    const counted = one.series && MANY_PEOPLE[one.series]
    if (counted && alike.length <= FEW_PEOPLE) return one
    if (one !== alike.at(-1)) return []
    return counted ? { ...one, text: fill(counted, { latest: one.text, n: String(alike.length) }) } : one
  })
}

/** All important highlights, and as many of the latest routine ones as there is room for. */
function worthTelling(highlights: Highlight[]): Highlight[] {
  const distinct = toldOnce(highlights)
  const everyday = distinct.filter(({ group }) => group === 'routine')
  const room = Math.max(LEAST_EVERYDAY, FULL_RECAP - (distinct.length - everyday.length))
  const untold = everyday.slice(0, -room)
  return distinct.filter((one) => !untold.includes(one))
}

/** The text of a message. A postcard has no `content`: its text is on the picture. */
const wordsOf = ({ locale }: World, { content, picture }: Message) =>
  content || (picture?.postcard?.text[locale].replace('\n', locale === 'zh' ? '' : ' ') ?? '')

/** After the player's return, an absence stays news for as long as it had lasted, but at most for a day. */
const isNews = ({ since, until = Infinity }: NonNullable<Resident['absence']>, now: number) =>
  now - until < Math.min(DAY, until - since)

export function recap(world: World, me: Resident): RecapData {
  const { thread, arrivedAt } = me
  const absence = me.absence && isNews(me.absence, world.time) ? me.absence : undefined
  const wanted = absence?.since ?? arrivedAt
  // The recap can't begin before the ledger does, because `money_delta` is the sum of the ledger's lines.
  const since = Math.max(wanted, absence ? (world.ledger.firstDay - 1) * DAY : Math.floor(world.time) - LATELY)
  const replies = thread.filter(({ fromPlayer, at }) => !fromPlayer && at >= since)
  const latest = replies.at(-1)
  return {
    anchor_kind: absence ? 'since_leave' : 'since_birth',
    anchor_game_time: gameTime(since),
    now_game_time: gameTime(world.time),
    clamped: since > wanted,
    // Null without an absence, or if the recap leaves out its beginning.
    away_real_minutes: absence && since === wanted ? absence.minutes : null,
    timeline: eventsOf(me, worthTelling(highlightsSince(me, since))),
    money_delta: sumOf(linesOf(world, me).filter(({ at }) => at > since)),
    player_replies: latest
      ? { count: replies.length, latest_content: wordsOf(world, latest), latest_game_time: gameTime(latest.at) }
      : null,
  }
}
