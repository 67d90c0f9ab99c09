/** What happened lately, and while the player was away. */
import type { RecapData, RecapEvent } from '@/app/api/city'
import { DAY, gameTime } from '../life/game-time'
import type { Resident, World } from '../memory'
import { linesOf, sumOf } from './money'

const LATELY = 3 * DAY

export function eventsSince({ moments, story }: Resident, since: number): RecapEvent[] {
  const oldestTold = story.entries[0]?.record_entry_id ?? Infinity
  return moments
    .filter(({ at }) => at >= since)
    .map(({ group, at, text, entry }) => {
      const { day_number, modern_time, current_datetime } = gameTime(at)
      const jump = { record_entry_ids: [entry], fallback_current_datetime: current_datetime }
      return { group, day_number, time_label: modern_time, text, log_jump: entry >= oldestTold ? jump : null }
    })
}

export function recap(world: World, me: Resident): RecapData {
  const { absence, thread, arrivedAt } = me
  const wanted = absence?.since ?? arrivedAt
  // An absence is told as far back as the ledger can bear out its sum.
  const since = Math.max(wanted, absence ? (world.ledger.firstDay - 1) * DAY : Math.floor(world.time) - LATELY)
  const replies = thread.filter(({ fromPlayer, at }) => !fromPlayer && at >= since)
  const latest = replies.findLast(({ content }) => content)
  return {
    anchor_kind: absence ? 'since_leave' : 'since_birth',
    anchor_game_time: gameTime(since),
    now_game_time: gameTime(world.time),
    clamped: since > wanted,
    away_real_minutes: absence?.minutes ?? null,
    timeline: eventsSince(me, since),
    money_delta: sumOf(linesOf(world, me).filter(({ at }) => at > since)),
    player_replies: latest
      ? { count: replies.length, latest_content: latest.content, latest_game_time: gameTime(latest.at) }
      : null,
  }
}
