import type { RolePublicStatus } from './records'

/** Returns how much of a resident's activity is done at a game time: 0 to 1, or null if that is unknown. */
export function activityProgressAt(
  status: RolePublicStatus | null | undefined,
  gameTime: string | null | undefined,
): number | null {
  const { progress_anchor_game_time, progress_elapsed_seconds, duration_seconds } = status?.active_activity ?? {}
  if (!progress_anchor_game_time || !gameTime || typeof progress_elapsed_seconds !== 'number') return null
  if (!duration_seconds || duration_seconds < 0) return null
  const sinceAnchor = (gameMs(gameTime) - gameMs(progress_anchor_game_time)) / 1000
  if (Number.isNaN(sinceAnchor)) return null
  return Math.min(1, (progress_elapsed_seconds + Math.max(0, sinceAnchor)) / duration_seconds)
}

/** Game times have no time zone. Reading them as UTC avoids the hours that daylight saving time skips or repeats. */
const gameMs = (time: string): number => Date.parse(`${time}Z`)
