import { expect, test, vi } from 'vitest'
import type { ActiveActivity, RolePublicStatus } from '../world/records'
import { activityBadgeFor, BADGE_KEYS, pickBadgeRoles } from './activity-badges'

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

test('the viewer and those it cares for show badges first', () => {
  const scene = ['a', 'b', 'c', 'd', 'e', 'f', 'viewer']
  expect([...pickBadgeRoles(scene, 'viewer', ['f', 'elsewhere', 'e'])]).toEqual(['viewer', 'f', 'e', 'a', 'b'])
})
