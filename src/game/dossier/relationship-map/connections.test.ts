import { expect, test } from 'vitest'
import { sampleMap } from '@/game/shared/relations/testing/sample-map'
import { relationshipFocusForRole, roleConnections } from './connections'
import { clampViewport, fitCommunityViewport } from './viewport'

test("a resident's connections are sorted by closeness, then by name", () => {
  const map = sampleMap(
    [4],
    [
      ['a0', 'a1', 'known'],
      ['a3', 'a0', 'close'],
      ['a0', 'a2', 'close'],
    ],
  )
  expect(roleConnections(map, 'a0').map(({ name }) => name)).toEqual(['A2', 'A3', 'A1'])
  expect(roleConnections(map, 'gone')).toEqual([])
  expect(() => roleConnections({ ...map, edges: [] }, 'a0')).toThrow('缺少图节点或连线: ')
  expect(relationshipFocusForRole(map, 'gone')).toEqual({ selectedRoleId: null, focusedCommunityId: null })
})

test('the relationship map stays near its canvas, and shows a selected circle above the bottom panel', () => {
  expect(clampViewport({ x: 0, y: 900, width: 800, height: 400 })).toMatchObject({ x: -90, y: 408 })
  expect(clampViewport({ x: -100, y: 900, width: 600, height: 400 }, 0.5)).toMatchObject({ x: -48, y: 608 })
  const { x, y, width, height } = fitCommunityViewport({ centerX: 310, centerY: 400, radius: 70 }, 0.5)
  expect([x + width / 2, y, y + height / 2].map(Math.round)).toEqual([310, 400 - 94 - 36, 400 + 94])
})
