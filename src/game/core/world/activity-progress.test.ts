/*
 * Checks the fraction that `activityProgressAt` computes from an anchor time, the seconds already
 * elapsed at that anchor and a duration. `doing` wraps each timing in a status, because the
 * function reads it from there.
 */
import { expect, test, vi } from 'vitest'
import { activityProgressAt } from './activity-progress'
import type { ActiveActivity, RolePublicStatus } from './records'

const doing = (timing: Partial<ActiveActivity>): RolePublicStatus => ({
  active_activity: { activity_type: 'CookingActivity', description: 'busy', ...timing },
})

test.each([
  ['grows with the game time', '2026-03-08T01:30:00', 20, '2026-03-08T01:30:30', 0.5],
  ['does not shrink if the game time is before its last update', '2026-03-08T01:30:00', 20, '2026-03-08T01:00:00', 0.2],
  ['is at most 1', '2026-03-08T01:30:00', 150, '2026-03-08T01:30:00', 1],
  ['is null without a valid time', 'soon', 20, '2026-03-08T01:30:00', null],
])('the progress of an activity %s', (_, anchor, elapsed, now, progress) => {
  // With a duration of 100, seconds read as percent: 20 at the anchor plus 30 of game time give 50
  // / 100 = 0.5.
  const timed = { progress_anchor_game_time: anchor, progress_elapsed_seconds: elapsed, duration_seconds: 100 }
  expect(activityProgressAt(doing(timed), now)).toBe(progress)
})

test("daylight saving time in the player's time zone doesn't affect the progress of an activity", () => {
  // On this night New York clocks jump from 02:00 to 03:00. Read as local times, start and end
  // would be one hour apart, and the result 0.25.
  vi.stubEnv('TZ', 'America/New_York')
  const start = '2026-03-08T01:30:00'
  const cooking = { progress_anchor_game_time: start, progress_elapsed_seconds: 0, duration_seconds: 4 * 3600 }
  expect(activityProgressAt(doing(cooking), '2026-03-08T03:30:00')).toBe(0.5)
  vi.unstubAllEnvs()
})
