/*
 * Tests how anchors, doors and entries become points in a scene. Each test builds a small
 * courtyard of 400 by 400 px, puts actors into the `standing` map and asks `SceneAnchors` for
 * points. The actors there count as occupying their spots, so the order in which they are added
 * matters. The place index is shared by the whole module, so it is emptied after each test.
 */
import { afterEach, expect, test } from 'vitest'
import type { BeatAnchor } from '@/game/core/playback/beats'
import { setScenePlaceIndex } from '@/game/core/world/scene-registry'
import type { CollisionShape, InteractionPoint, MapPoint } from '../map/map-data'
import { SceneAnchors } from './anchors'
import { walkerAt, walkYard } from './testing/walk-yard'

const compound = 'place:residential.compound_001'
/**
 * Each point has its own coordinates, so a result shows which point was chosen: x 100 is the door,
 * 200 the spawn point, 50 the bench. The pose `lost` names an approach target that doesn't exist.
 */
const interactions: InteractionPoint[] = [
  { class: 'spawn', x: 200, y: 200 },
  { class: 'transition', name: 'street', x: 100, y: 300 },
  { class: 'target', name: 'bench_front', x: 50, y: 80 },
  { class: 'pose', name: 'bench', x: 50, y: 60, approach: 'bench_front' },
  { class: 'pose', name: 'lost', x: 70, y: 60, approach: 'nowhere' },
]

/**
 * Returns the parts that tests act on. `standing` is read live by the fake `deps`, so actors can
 * be added after the anchors were made. The actor `away` has another object as its scene and so
 * doesn't count as present.
 */
function courtyard(collisions: CollisionShape[] = [], points = interactions, placeOfActors: string | null = null) {
  const standing = new Map<string, MapPoint>()
  const scene = {
    ...walkYard({ width: 400, height: 400, interactions: points, collisions }),
    mapKey: `${compound}.courtyard`,
    assetKey: 'courtyard',
    deps: {
      getActor: (id: string): { scene: object; sprite: MapPoint | null } => ({
        scene: id === 'away' ? {} : scene,
        sprite: standing.get(id) ?? null,
      }),
      getSceneActorIds: () => [...standing.keys()],
      world: { getActorPlaceId: () => placeOfActors },
    },
  }
  return { anchors: new SceneAnchors(scene), standing, pathfinder: scene.pathfinder }
}

afterEach(() => setScenePlaceIndex({}))

// The second list is the point to stay at, and without it both results must be equal. The point
// -5, 900 is clamped to 0, 399, as the last pixel of 400 is 399. Actor `b` at x 300 is approached
// from the side of `a`, so the point is 28 px to the left, at 272.
test.each<[BeatAnchor, walk: number[] | null, stay?: number[]]>([
  [{ kind: 'current' }, [10, 90]],
  [{ kind: 'spawn' }, [200, 200]],
  [{ kind: 'scene_door', scene: 'world_map' }, [100, 300]],
  [{ kind: 'point', x: -5, y: 900 }, [0, 399]],
  [{ kind: 'target', id: 'unknown' }, null],
  [{ kind: 'pose', id: 'bench' }, [50, 80], [50, 60]],
  [{ kind: 'pose', id: 'lost' }, null, [70, 60]],
  [{ kind: 'actor', actor_id: 'b' }, [272, 90]],
  [{ kind: 'actor', actor_id: 'away' }, null],
])('the walk point of the anchor %j is %j', (anchor, walk, stay = walk!) => {
  const { anchors, standing } = courtyard()
  standing.set('a', { x: 10, y: 90 }).set('b', { x: 300, y: 90 }).set('away', { x: 1, y: 1 })
  const points = [anchors.resolveAnchorWalkPoint(anchor, 'a'), anchors.resolveAnchorStaticPoint(anchor, 'a')]
  expect(points.map((point) => point && [point.x, point.y])).toEqual([walk, stay])
})

// `park` has no route at all, while `pool` has a route whose transition isn't on this map. When an
// actor enters, both cases fall back to the spawn point instead of throwing.
test('resolving the door to another scene throws if the map lacks the route or its point', () => {
  const { anchors } = courtyard()
  expect(() => anchors.resolveSceneDoorPoint('park')).toThrow('没有通往 park 的 transition 配置')
  expect(() => anchors.resolveSceneDoorPoint('pool')).toThrow('pool transition 配置指向不存在的点: pool')
})

test.each([
  ['the door to the previous scene', 'residential_street', undefined, 100],
  ['the spawn point if no route leads to the previous scene', 'park', undefined, 200],
  [
    'the spawn point if the previous scene is a home outside the compound',
    'place:residential.apartment_3',
    undefined,
    200,
  ],
  [
    'the spawn point if the previous scene is a flat that no longer exists',
    `${compound}.building_1.unit_9`,
    undefined,
    200,
  ],
  ['the spawn point if the map lacks the door of the route', 'pool', undefined, 200],
  ['the main spawn point if the map lacks the requested room', 'residential_street', 'bedroom_01', 200],
])('the entry point is %s', (_, from, room, x) => {
  const place = { id: 'x', name: '', full_name: '', parent_id: null, scene: null, scene_asset: null }
  setScenePlaceIndex({ x: { ...place, place_type: 'venue' } })
  expect(courtyard().anchors.resolveEntryPoint(from, room).x).toBe(x)
})

// The canteen's spawn point is at x 350 and the main one at 200. Without a room in the anchor, the
// actor's place decides; a room named in the anchor takes precedence.
test('an actor that belongs to a room of the map enters at the spawn point of that room, not at the door', () => {
  const inRooms: InteractionPoint[] = [
    ...interactions,
    { class: 'room', name: 'main', x: 0, y: 0, width: 300, height: 400 },
    { class: 'room', name: 'prison_canteen', x: 300, y: 0, width: 100, height: 400 },
    { class: 'spawn', x: 350, y: 200 },
  ]
  const { anchors } = courtyard([], inRooms, 'place:downtown.prison_canteen')
  const points = [
    anchors.resolveAnchorStaticPoint({ kind: 'spawn' }, 'a'),
    anchors.resolveAnchorStaticPoint({ kind: 'spawn', room: 'main' }, 'a'),
    anchors.resolveRoleEntryPoint('residential_street', 'a', { room: 'prison_canteen' }),
  ]
  expect(points.map((point) => point?.x)).toEqual([350, 200, 350])
})

test('actors who are sent to the same point are placed side by side, never behind a wall', () => {
  const { anchors, standing, pathfinder } = courtyard([{ x: 208, y: 150, width: 6, height: 100 }])
  // Each result is added before the next is asked for, so `b` avoids `a`, and `c` avoids both. The
  // wall from x 208 to 214 closes the right side, so they line up to the left.
  for (const id of 'abc') standing.set(id, anchors.resolveRoleEntryPoint(null, id))
  expect([...standing.values()].map(({ x }) => x)).toEqual([200, 168, 144])
  const door: BeatAnchor = { kind: 'scene_door', scene: 'world_map' }
  const [ada, bo] = [walkerAt(150, 300), { ...walkerAt(180, 300), actorId: 'bo' }]
  // The pathfinder isn't advanced, so the walker still stands at x 150. Only its goal tells `bo`
  // that the door is taken.
  pathfinder.findPathAndWalk(ada, 100, 300, () => {})
  standing.set('bo', bo.sprite)
  expect(anchors.resolveAnchorWalkPoint(door, 'bo'), 'where nobody stands yet').toMatchObject({ x: 132, y: 300 })
  // The static point ignores goals and stays on the door itself.
  expect(anchors.resolveAnchorStaticPoint(door, 'bo')).toMatchObject({ x: 100, y: 300 })
})

test('the approach point for an actor on a bench lies beside the bench, on its side of a wall', () => {
  const { anchors, standing } = courtyard([
    { x: 190, y: 190, width: 20, height: 20 },
    { x: 214, y: 100, width: 8, height: 200 },
  ])
  // `a` is on the right, but the wall from x 214 to 222 lies between them, so the point is 24 px
  // below the middle of the bench.
  standing.set('a', { x: 390, y: 230 }).set('b', { x: 200, y: 200 })
  expect(anchors.resolveActorApproachPoint('b', 'a')).toMatchObject({ x: 200, y: 224 })
})
