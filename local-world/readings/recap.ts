/** What happened lately, and while the player was away. */
import type { RecapData, RecapEvent } from '@/app/api/city'
import { DAY, gameTime } from '../life/game-time'
import type { Resident, World } from '../memory'
import { linesOf, sumOf } from './money'

const SHORT_ABSENCE = 5 // minutes; nobody calls that having been away
const LONGEST = 3 * DAY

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
  const { left, thread, arrivedAt } = me
  const minutes = left ? Math.floor((Date.now() - Date.parse(left.on)) / 60_000) : 0
  const anchor = left && minutes >= SHORT_ABSENCE ? left : null
  const wanted = anchor?.at ?? arrivedAt
  const since = Math.max(wanted, Math.floor(world.time) - LONGEST)
  const replies = thread.filter(({ fromPlayer, at }) => !fromPlayer && at >= since)
  const latest = replies.at(-1)
  return {
    anchor_kind: anchor ? 'since_leave' : 'since_birth',
    anchor_game_time: gameTime(since),
    now_game_time: gameTime(world.time),
    clamped: since > wanted,
    away_real_minutes: anchor && minutes,
    timeline: eventsSince(me, since),
    money_delta: sumOf(linesOf(world, me).filter(({ at }) => at > since)),
    player_replies: latest
      ? { count: replies.length, latest_content: latest.content, latest_game_time: gameTime(latest.at) }
      : null,
  }
}
