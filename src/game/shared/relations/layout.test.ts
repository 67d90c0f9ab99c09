/*
 * Checks the relationship map's layout against worked positions: circles on a grid, core members
 * in the middle, and dots that shrink as the map fills. Edge cases are an empty map, an unknown
 * focus and a community that lists a resident the map lacks.
 */
import { expect, test } from 'vitest'
import { layoutCommunityCircles } from './layout'
import { sampleMap } from './testing/sample-map'

test('the relationship map places circles on a grid, with members in a spiral around the core', () => {
  const map = sampleMap([16, 4, 1, 1, 1])
  // Makes `b2` the core member in place of `b0`, so it must move to the centre of its circle.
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
])(
  'on a relationship map of %i residents the dot radius is at most %f, and click areas do not overlap',
  (count, nodeRadius) => {
    // The three single communities bring the total to exactly `count`, which puts the cases on
    // either side of the limit of 150 and just above 400.
    const layout = layoutCommunityCircles(sampleMap([count - 3, 1, 1, 1]))
    const [{ spacing } = { spacing: 0 }] = layout.communities
    expect(layout.nodeRadius).toBe(nodeRadius)
    expect(layout.nodes[0]).toMatchObject({
      hitRadius: spacing / 2,
      dotRadius: Math.min(nodeRadius, 0.85 * (spacing / 2)),
    })
  },
)

test('a relationship map that refers to a missing resident is rejected', () => {
  const map = sampleMap([3], [['a0', 'a1', 'close']])
  // Drops `a0` from the residents while its community still lists it.
  expect(() => layoutCommunityCircles({ ...map, roles: map.roles.slice(1) })).toThrow('不存在的角色: a0')
})
