import { beforeEach, expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/testing/all-texts'
import { relationshipFocusForRole, roleConnections, searchRolesByName } from './connections'
import { layoutCommunityCircles } from './layout'
import { myCircle } from './my-circle'
import { sampleMap } from './testing/sample-map'
import { clampViewport, fitCommunityViewport } from './viewport'

beforeEach(() => setLocale('en'))

test('circles stand on a grid, sized by their members, who spiral outwards from the core', () => {
  const map = sampleMap([16, 4, 1, 1, 1])
  map.communities[1]!.core_role_ids = ['b2']
  const { communities, nodes, focusedCommunityId } = layoutCommunityCircles(map, 'nowhere')
  expect(communities.map(({ centerX, centerY, radius }) => [centerX, centerY, radius].map(Math.round))).toEqual([
    [143, 220, 73],
    [310, 220, 44],
    [477, 220, 29],
    [143, 540, 29],
    [310, 540, 29],
  ])
  const second = nodes.filter(({ community_id }) => community_id === 'b')
  expect(second.map(({ role_id, x, y }) => [role_id, Math.round(x), Math.round(y)])).toEqual([
    ['b2', 310, 220],
    ['b0', 323, 234],
    ['b1', 283, 218],
    ['b3', 336, 200],
  ])
  expect(nodes.at(-1)).toMatchObject({ dotRadius: 7, hitRadius: 15, coreRadius: 10, isCore: true })
  expect(focusedCommunityId).toBeNull()
  expect(layoutCommunityCircles(sampleMap([]))).toMatchObject({ nodes: [], communities: [] })
})

test.each([
  [150, 7],
  [151, 4.5],
  [401, 3],
])('among %i residents a dot would be %f, but no tap can mean two of them', (count, nodeRadius) => {
  const layout = layoutCommunityCircles(sampleMap([count - 3, 1, 1, 1]))
  const [{ spacing } = { spacing: 0 }] = layout.communities
  expect(layout.nodeRadius).toBe(nodeRadius)
  expect(layout.nodes[0]).toMatchObject({
    hitRadius: spacing / 2,
    dotRadius: Math.min(nodeRadius, 0.85 * (spacing / 2)),
  })
})

test('a map that names somebody it lacks is refused', () => {
  const map = sampleMap([3], [['a0', 'a1', 'close']])
  expect(() => layoutCommunityCircles({ ...map, roles: map.roles.slice(1) })).toThrow('不存在的角色: a0')
  expect(() => roleConnections({ ...map, edges: [] }, 'a0')).toThrow('缺少图节点或连线: a1')
})

test('connections come closest first, then by name, whichever end of the edge they are', () => {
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
  expect(relationshipFocusForRole(map, 'gone')).toEqual({ selectedRoleId: null, focusedCommunityId: null })
})

test.each([
  [' li ', ['Li', 'Ali', 'Lily']],
  ['  ', []],
  ['o', ['Bo1', 'Bo2', 'Bo3', 'Bo4', 'Bo5']],
])('searching for "%s"', (query, found) => {
  const roles = 'Lily Ali Li Bo6 Bo5 Bo4 Bo3 Bo2 Bo1'.split(' ').map((name) => ({ name }))
  expect(searchRolesByName(roles, query).map(({ name }) => name)).toEqual(found)
})

test('a view stays near the canvas, further down where a panel covers it, and frames a circle above that panel', () => {
  expect(clampViewport({ x: 0, y: 900, width: 800, height: 400 })).toMatchObject({ x: -90, y: 408 })
  expect(clampViewport({ x: -100, y: 900, width: 600, height: 400 }, 0.5)).toMatchObject({ x: -48, y: 608 })
  const { x, y, width, height } = fitCommunityViewport({ centerX: 310, centerY: 400, radius: 70 }, 0.5)
  expect([x + width / 2, y, y + height / 2].map(Math.round)).toEqual([310, 400 - 94 - 36, 400 + 94])
})

test.each([
  [6, '6 people who stick together', 'With A0, A2, A3 and 2 others'],
  [5, '5 people who stick together', 'With A0, A2, A3 and 1 other'],
  [2, '2 people who stick together', 'With A0'],
])('the own circle of %i', (size, title, meta) => {
  const map = sampleMap([size, 2], [['a0', 'b0', 'close']])
  expect(myCircle(map, 'a1')).toMatchObject({ title, meta, viewBox: '35 105 550 550', edges: [], isAlone: false })
})

test('alone is a circle too, but not being on the map is none', () => {
  expect(myCircle(sampleMap([1]), 'a0')).toMatchObject({ isAlone: true, title: 'Not close to anyone yet' })
  expect(myCircle(sampleMap([1]), 'gone')).toBeNull()
})
