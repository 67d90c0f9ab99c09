/** The recap that players get: what happened while they were away, or else in the last days. */
import type { RecapData, RecapEvent } from '@/app/api/recap'
import { DAY, gameTime } from '../../ground/game-time'
import { fill, say, type Pair } from '../../ground/words'
import type { Message, Moment, Resident, World } from '../../memory'
import { linesOf, sumOf } from '../money/ledger-lines'

const LATELY = 3 * DAY
const FULL_RECAP = 9 // lines
const LEAST_EVERYDAY = 3
const FEW_PEOPLE = 2 // up to this many get a line each; more are counted in one line
const MANY_PEOPLE: Partial<Record<NonNullable<Moment['series']>, Pair>> = {
  meetings: say('{latest}, the latest of {n} new faces', '{latest}，前后一共结识了 {n} 个人'),
  friendships: say('{latest}: that makes {n} new friends', '{latest}，前后一共交了 {n} 个朋友'),
}

function eventsOf({ story }: Resident, moments: Moment[]): RecapEvent[] {
  const oldestTold = story.entries[0]?.record_entry_id ?? Infinity
  return moments.map(({ group, at, text, entry }) => {
    const { day_number, modern_time, current_datetime } = gameTime(at)
    const jump = { record_entry_ids: [entry], fallback_current_datetime: current_datetime }
    return { group, day_number, time_label: modern_time, text, log_jump: entry >= oldestTold ? jump : null }
  })
}

const momentsSince = ({ moments }: Resident, since: number) => moments.filter(({ at }) => at >= since)

export const eventsSince = (me: Resident, since: number): RecapEvent[] =>
  eventsOf(me, worthTelling(momentsSince(me, since)))

/** Of similar moments, keeps only the latest. But up to two new acquaintances or friends get a line each. */
function toldOnce(moments: Moment[]): Moment[] {
  return moments.flatMap((one) => {
    const alike = moments.filter(({ series, text }) => (one.series ? series === one.series : text.en === one.text.en))
    const counted = one.series && MANY_PEOPLE[one.series]
    if (counted && alike.length <= FEW_PEOPLE) return one
    if (one !== alike.at(-1)) return []
    return counted ? { ...one, text: fill(counted, { latest: one.text, n: String(alike.length) }) } : one
  })
}

/** All important moments, and as many of the latest routine ones as there is room for. */
function worthTelling(moments: Moment[]): Moment[] {
  const distinct = toldOnce(moments)
  const everyday = distinct.filter(({ group }) => group === 'routine')
  const room = Math.max(LEAST_EVERYDAY, FULL_RECAP - (distinct.length - everyday.length))
  const untold = everyday.slice(0, -room)
  return distinct.filter((one) => !untold.includes(one))
}

/** The text of a message. A postcard has no `content`: its text is on the picture. */
const wordsOf = ({ locale }: World, { content, picture }: Message) =>
  content || (picture?.postcard?.text[locale].replace('\n', locale === 'zh' ? '' : ' ') ?? '')

/** An absence is news until the player has been back for as long as it lasted, but for a day at most. */
const isNews = ({ since, until = Infinity }: NonNullable<Resident['absence']>, now: number) =>
  now - until < Math.min(DAY, until - since)

/** What happened since the player left last time, or else in the last three days. */
export function recap(world: World, me: Resident): RecapData {
  const { thread, arrivedAt } = me
  const absence = me.absence && isNews(me.absence, world.time) ? me.absence : undefined
  const wanted = absence?.since ?? arrivedAt
  // Goes back no further than the ledger, as `money_delta` is the sum of its lines.
  const since = Math.max(wanted, absence ? (world.ledger.firstDay - 1) * DAY : Math.floor(world.time) - LATELY)
  const replies = thread.filter(({ fromPlayer, at }) => !fromPlayer && at >= since)
  const latest = replies.at(-1)
  return {
    anchor_kind: absence ? 'since_leave' : 'since_birth',
    anchor_game_time: gameTime(since),
    now_game_time: gameTime(world.time),
    clamped: since > wanted,
    away_real_minutes: absence && since === wanted ? absence.minutes : null, // null if part of the absence is missing
    timeline: eventsOf(me, worthTelling(momentsSince(me, since))),
    money_delta: sumOf(linesOf(world, me).filter(({ at }) => at > since)),
    player_replies: latest
      ? { count: replies.length, latest_content: wordsOf(world, latest), latest_game_time: gameTime(latest.at) }
      : null,
  }
}
