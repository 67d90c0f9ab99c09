import { expect, test, vi } from 'vitest'
import type { ActiveActivity, RolePublicStatus } from '../world/records'
import { activityBadgeFor, activityProgressAt, BADGE_KEYS, pickBadgeRoles } from './activity-badges'

const reportDisplayGap = vi.hoisted(() => vi.fn())
vi.mock('@/app/labels/display-gaps', () => ({ reportDisplayGap }))

const doing = (activity_type: string, changes: Partial<ActiveActivity> = {}): RolePublicStatus => ({
  active_activity: { activity_type, description: 'busy', ...changes },
})

test.each<[string, RolePublicStatus | null, string | null, [string, string] | null]>([
  ['nothing known', null, null, null],
  ['watering', doing('FarmTaskActivity', { subkind: 'water' }), 'watering_can', null],
  ['a farm task without a kind', doing('FarmTaskActivity'), null, null],
  ['a new farm task', doing('FarmTaskActivity', { subkind: 'dig' }), null, ['badge.subkind', 'FarmTaskActivity/dig']],
  ['talking', doing('SpeakActivity'), null, null],
  ['a new activity', doing('FlyActivity'), null, ['badge.activity_type', 'FlyActivity']],
  ['a call', { process_type: 'PlayerCallContext' }, 'phone', null],
])('%s has its badge', (_, status, badge, gap) => {
  reportDisplayGap.mockClear()
  expect(activityBadgeFor(status)).toBe(badge)
  expect(reportDisplayGap.mock.calls).toEqual(gap ? [gap] : [])
})

test('the scene knows every badge there is', () => {
  expect(BADGE_KEYS).toHaveLength(37)
})

test.each([
  ['half way', '2026-03-08T01:30:00', 20, '2026-03-08T01:30:30', 0.5],
  ['before its start it stands still', '2026-03-08T01:30:00', 20, '2026-03-08T01:00:00', 0.2],
  ['it ends at the end', '2026-03-08T01:30:00', 150, '2026-03-08T01:30:00', 1],
  ['without a known time', 'soon', 20, '2026-03-08T01:30:00', null],
])('progress: %s', (_, anchor, elapsed, now, progress) => {
  const timed = { progress_anchor_game_time: anchor, progress_elapsed_seconds: elapsed, duration_seconds: 100 }
  expect(activityProgressAt(doing('CookingActivity', timed), now)).toBe(progress)
})

test("a night whose hour the player's own clock skips is whole in the city", () => {
  vi.stubEnv('TZ', 'America/New_York')
  const start = '2026-03-08T01:30:00'
  const cooking = { progress_anchor_game_time: start, progress_elapsed_seconds: 0, duration_seconds: 4 * 3600 }
  expect(activityProgressAt(doing('CookingActivity', cooking), '2026-03-08T03:30:00')).toBe(0.5)
  vi.unstubAllEnvs()
})

test('the viewer and those it cares for show badges first', () => {
  const scene = ['a', 'b', 'c', 'd', 'e', 'f', 'viewer']
  expect([...pickBadgeRoles(scene, 'viewer', ['f', 'elsewhere', 'e'])]).toEqual(['viewer', 'f', 'e', 'a', 'b'])
})
