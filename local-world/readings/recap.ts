/** What happened lately, and while the player was away. */
import type { RecapData, RecapEvent } from '@/app/api/city'
import { DAY, gameTime } from '../life/game-time'
import type { Moment, Resident, World } from '../memory'
import { fill, say } from '../words'
import { linesOf, sumOf } from './money'

const LATELY = 3 * DAY
const FULL_RECAP = 9 // lines
/**
 * Takes precedence over the full length, so a recap may grow beyond nine lines.
 */
const LEAST_EVERYDAY = 3
const FEW_FACES = 2
const MANY_FACES = say('{latest}, the latest of {n} new faces', '{latest}，前后一共结识了 {n} 个人')

function eventsOf({ story }: Resident, moments: Moment[]): RecapEvent[] {
  // Moments older than the first entry still kept get no jump. With no entries at all the limit is
  // Infinity, and no moment can be jumped to.
  const oldestTold = story.entries[0]?.record_entry_id ?? Infinity
  return moments.map(({ group, at, text, entry }) => {
    const { day_number, modern_time, current_datetime } = gameTime(at)
    const jump = { record_entry_ids: [entry], fallback_current_datetime: current_datetime }
    return { group, day_number, time_label: modern_time, text, log_jump: entry >= oldestTold ? jump : null }
  })
}

const momentsSince = ({ moments }: Resident, since: number) => moments.filter(({ at }) => at >= since)

export const eventsSince = (me: Resident, since: number): RecapEvent[] => eventsOf(me, momentsSince(me, since))

/** Of what was repeated, the last time. */
function toldOnce(moments: Moment[]): Moment[] {
  return moments.flatMap((one) => {
    // Moments of a series are alike whatever they say; those without one are alike if their
    // English texts are equal.
    const alike = moments.filter(({ series, text }) => (one.series ? series === one.series : text.en === one.text.en))
    // Up to two meetings are told one by one. From three on, only the last remains, reworded with
    // the number of them all.
    if (one.series === 'meetings' && alike.length <= FEW_FACES) return one
    if (one !== alike.at(-1)) return []
    if (one.series !== 'meetings') return one
    return { ...one, text: fill(MANY_FACES, { latest: one.text, n: String(alike.length) }) }
  })
}

/** All that mattered, filled up with the latest of the everyday. */
function worthTelling(moments: Moment[]): Moment[] {
  const distinct = toldOnce(moments)
  const everyday = distinct.filter(({ group }) => group === 'routine')
  // With 4 moments that matter there is room for 9 - 4 = 5 everyday ones; with 8 there is still
  // room for 3. Room must never be 0, because `slice(0, -0)` is empty and would leave nothing out.
  const room = Math.max(LEAST_EVERYDAY, FULL_RECAP - (distinct.length - everyday.length))
  const untold = everyday.slice(0, -room)
  return distinct.filter((one) => !untold.includes(one))
}

export function recap(world: World, me: Resident): RecapData {
  const { absence, thread, arrivedAt } = me
  // Without an absence the recap starts at the arrival or three days ago, whichever is later;
  // `clamped` tells that it starts later than wanted.
  const wanted = absence?.since ?? arrivedAt
  // An absence is told as far back as the ledger can bear out its sum.
  const since = Math.max(wanted, absence ? (world.ledger.firstDay - 1) * DAY : Math.floor(world.time) - LATELY)
  const replies = thread.filter(({ fromPlayer, at }) => !fromPlayer && at >= since)
  // Replies without content are counted but never quoted; if none has any, `player_replies` is
  // null.
  const latest = replies.findLast(({ content }) => content)
  // Money that moved exactly at `since` is left out of the sum, whereas moments and replies of
  // that instant are included.
  return {
    anchor_kind: absence ? 'since_leave' : 'since_birth',
    anchor_game_time: gameTime(since),
    now_game_time: gameTime(world.time),
    clamped: since > wanted,
    away_real_minutes: absence && since === wanted ? absence.minutes : null, // or a longer absence would be set beside it
    timeline: eventsOf(me, worthTelling(momentsSince(me, since))),
    money_delta: sumOf(linesOf(world, me).filter(({ at }) => at > since)),
    player_replies: latest
      ? { count: replies.length, latest_content: latest.content, latest_game_time: gameTime(latest.at) }
      : null,
  }
}
