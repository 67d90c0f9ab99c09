/*
 * Checks which badge a status gets, what is reported as a gap, and who may show a badge. The
 * tables themselves are real; only the reporting is replaced.
 */
import { expect, test, vi } from 'vitest'
import type { ActiveActivity, RolePublicStatus } from '../world/records'
import { activityBadgeFor, BADGE_KEYS, pickBadgeRoles } from './activity-badges'

/**
 * `vi.mock` is moved above the imports, so the function it hands out must be hoisted as well.
 */
const reportDisplayGap = vi.hoisted(() => vi.fn())
vi.mock('@/app/labels/display-gaps', () => ({ reportDisplayGap }))

const doing = (activity_type: string, changes: Partial<ActiveActivity> = {}): RolePublicStatus => ({
  active_activity: { activity_type, description: 'busy', ...changes },
})

test.each<[string, RolePublicStatus | null, string | null, [string, string] | null]>([
  ['none without a status', null, null, null],
  ['a watering can for watering', doing('FarmTaskActivity', { subkind: 'water' }), 'watering_can', null],
  ['none for a farm task without a kind', doing('FarmTaskActivity'), null, null],
  [
    'none for an unknown farm task, which is reported',
    doing('FarmTaskActivity', { subkind: 'dig' }),
    null,
    ['badge.subkind', 'FarmTaskActivity/dig'],
  ],
  ['none for talking', doing('SpeakActivity'), null, null],
  [
    'none for an unknown activity, which is reported',
    doing('FlyActivity'),
    null,
    ['badge.activity_type', 'FlyActivity'],
  ],
  ['a phone for a call', { process_type: 'PlayerCallContext' }, 'phone', null],
])('activity badge: %s', (_, status, badge, gap) => {
  // The mock is shared by all rows, and calls from an earlier one would count here.
  reportDisplayGap.mockClear()
  expect(activityBadgeFor(status)).toBe(badge)
  // Rows without a gap also prove that nothing was reported.
  expect(reportDisplayGap.mock.calls).toEqual(gap ? [gap] : [])
})

test('the list of badges has 37 entries', () => {
  expect(BADGE_KEYS).toHaveLength(37)
})

test('at most five residents show badges: the viewer first, then those with priority, then others', () => {
  const scene = ['a', 'b', 'c', 'd', 'e', 'f', 'viewer']
  // `elsewhere` is not in the scene and takes no place; `c` and `d` come after the fifth.
  expect([...pickBadgeRoles(scene, 'viewer', ['f', 'elsewhere', 'e'])]).toEqual(['viewer', 'f', 'e', 'a', 'b'])
})
