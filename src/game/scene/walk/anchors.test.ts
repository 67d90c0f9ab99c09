import { afterEach, expect, test } from 'vitest'
import type { BeatAnchor } from '@/game/core/playback/beats'
import { setScenePlaceIndex } from '@/game/core/world/scene-registry'
import type { CollisionShape, InteractionPoint, MapPoint } from '../map/map-data'
import { SceneAnchors } from './anchors'
import { walkerAt, walkYard } from './testing/walk-yard'

const compound = 'place:residential.compound_001'
const interactions: InteractionPoint[] = [
  { class: 'spawn', x: 200, y: 200 },
  { class: 'transition', name: 'street', x: 100, y: 300 },
  { class: 'target', name: 'bench_front', x: 50, y: 80 },
  { class: 'pose', name: 'bench', x: 50, y: 60, approach: 'bench_front' },
  { class: 'pose', name: 'lost', x: 70, y: 60, approach: 'nowhere' },
]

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
])('%j is walked to at %j', (anchor, walk, stay = walk!) => {
  const { anchors, standing } = courtyard()
  standing.set('a', { x: 10, y: 90 }).set('b', { x: 300, y: 90 }).set('away', { x: 1, y: 1 })
  const points = [anchors.resolveAnchorWalkPoint(anchor, 'a'), anchors.resolveAnchorStaticPoint(anchor, 'a')]
  expect(points.map((point) => point && [point.x, point.y])).toEqual([walk, stay])
})

test('a way out that is not there is an error', () => {
  const { anchors } = courtyard()
  expect(() => anchors.resolveSceneDoorPoint('park')).toThrow('没有通往 park 的 transition 配置')
  expect(() => anchors.resolveSceneDoorPoint('pool')).toThrow('pool transition 配置指向不存在的点: pool')
})

test.each([
  ['through the door of the scene left', 'residential_street', undefined, 100],
  ['from a scene that no way joins', 'park', undefined, 200],
  ['from a home that is no unit', 'place:residential.apartment_3', undefined, 200],
  ['from a flat that has left the city', `${compound}.building_1.unit_9`, undefined, 200],
  ['through a door that the map lacks', 'pool', undefined, 200],
  ['into a room that the map lacks', 'residential_street', 'bedroom_01', 200],
])('everybody gets in: %s', (_, from, room, x) => {
  const place = { id: 'x', name: '', full_name: '', parent_id: null, scene: null, scene_asset: null }
  setScenePlaceIndex({ x: { ...place, place_type: 'venue' } })
  expect(courtyard().anchors.resolveEntryPoint(from, room).x).toBe(x)
})

test('whoever belongs in a room appears there, whichever door leads in', () => {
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

test('at a door, people stand beside one another, but not beyond a wall', () => {
  const { anchors, standing, pathfinder } = courtyard([{ x: 208, y: 150, width: 6, height: 100 }])
  for (const id of 'abc') standing.set(id, anchors.resolveRoleEntryPoint(null, id))
  expect([...standing.values()].map(({ x }) => x)).toEqual([200, 168, 144])
  const door: BeatAnchor = { kind: 'scene_door', scene: 'world_map' }
  const [ada, bo] = [walkerAt(150, 300), { ...walkerAt(180, 300), actorId: 'bo' }]
  pathfinder.findPathAndWalk(ada, 100, 300, () => {})
  standing.set('bo', bo.sprite)
  expect(anchors.resolveAnchorWalkPoint(door, 'bo'), 'where nobody stands yet').toMatchObject({ x: 132, y: 300 })
  expect(anchors.resolveAnchorStaticPoint(door, 'bo')).toMatchObject({ x: 100, y: 300 })
})

test('one comes up to somebody who sits on a bench, but not from behind a wall', () => {
  const { anchors, standing } = courtyard([
    { x: 190, y: 190, width: 20, height: 20 },
    { x: 214, y: 100, width: 8, height: 200 },
  ])
  standing.set('a', { x: 390, y: 230 }).set('b', { x: 200, y: 200 })
  expect(anchors.resolveActorApproachPoint('b', 'a')).toMatchObject({ x: 200, y: 224 })
})
