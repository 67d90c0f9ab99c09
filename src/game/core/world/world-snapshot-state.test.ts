import { beforeEach, describe, expect, test, vi } from 'vitest'
import { computed } from 'vue'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { setLocale } from '@/app/messages/catalogue'
import { STREET, samplePlace, samplePresence, sampleSnapshot } from '../testing/sample-snapshot'
import type { FarmState, PlaceRuntime, SceneSnapshot } from './records'
import { resolveSceneAsset } from './scene-registry'
import { createWorldSnapshotState } from './world-snapshot-state'

vi.mock('@/app/labels/display-gaps', () => ({ reportDisplayGap: vi.fn() }))

const FARM = 'place:agriculture.street.zone_001.farm_01'
const at = (seq: number, epoch = 'e1') => ({ epoch, seq })
const runtime = (place_id: string, stage: string): PlaceRuntime => ({
  place_id,
  installed_appliances: [],
  fitout_stage: stage,
  furniture: [{ id: stage, template_id: 't', position: { x: 0, y: 0 } }],
})
const farm = (owner: string | null, plots: FarmState['plots'] = []): FarmState => ({
  farm_place_id: FARM,
  owner_role_id: owner,
  plots,
  pens: [],
})

const scene = (changes: Partial<SceneSnapshot> = {}): SceneSnapshot => ({
  world_id: 'w1',
  cursor: at(150),
  tick_marker: 't',
  scene: 'residential_street',
  role_public_statuses: {},
  role_presences: { mei: samplePresence('Mei'), bo: samplePresence('Bo') },
  actors: {},
  ...changes,
})

let world: ReturnType<typeof createWorldSnapshotState>
const view = () => world.views

beforeEach(() => {
  setLocale('en')
  world = createWorldSnapshotState({
    getCurrentRoleId: () => 'mei',
    getRolePublicStatus: () => ({ process_busy_reason: 'Busy' }),
    resolveJob: (job) => ({ title: job.posting_id, ...job }),
    sceneToPlaceIds: (key) => (key === 'residential_street' ? [STREET] : [key]),
  })
  world.applyPayload(sampleSnapshot())
})

const stageOf = (id: string) => view().places.value[id]?.fitout_stage
const equip = (stage: string, seq: number) =>
  world.applyStateUpdate(
    { part: 'place_runtime', operation: 'replace', key: STREET, payload: runtime(STREET, stage) },
    at(seq),
  )

const farmUpdate = (payload: FarmState, seq: number) =>
  world.applyStateUpdate({ part: 'farm', operation: 'replace', key: FARM, payload }, at(seq))
const ownFarm = () => view().gameState.value?.farm_state ?? null

const delta = (actorId: string, changes: object = {}) => ({
  actorId,
  endState: null,
  commitState: null,
  exit: false,
  ...changes,
})
const present = () => [...Object.keys(view().allRolePresences.value), ...Object.keys(view().allActors.value)]

test("the viewer's state exists only while all its parts do, and its texts are in the current language", () => {
  expect(view().gameState.value).toMatchObject({ process: 'Busy', weather: 'sunny', scene: 'residential_street' })
  expect(view().housing.value?.kind_display).toBe('Homeless')
  expect(view().places.value[STREET]?.name).toBe(`${STREET} name`)
  setLocale('zh')
  expect(view().role.value).toBe(view().gameState.value?.role)
  expect(view().gameState.value?.housing.kind_display).toBe('无住处')
  expect(view().places.value[STREET]?.name).toBe(`${STREET}名`)

  world.applyStateUpdate({ part: 'role_core', operation: 'remove', key: 'mei', payload: null }, at(101))
  expect(view().gameState.value).toBeNull()
  const { core } = sampleSnapshot().viewer
  world.applyStateUpdate({ part: 'role_core', operation: 'replace', key: 'mei', payload: core }, at(102))
  expect(world.heldPackageDigest()).toBeNull() // removing the core removes the possessions
  world.applyViewerPackage({ digest: 'p1', package: { items: [] } })
  expect(view().gameState.value?.role.money).toBe(1200)
})

test('residents and pets with invalid records are left out, and the others stay', () => {
  const broken = {
    mei: samplePresence('Mei'),
    bo: samplePresence('Bo'),
    zoe: null as never,
    lin: { name: 'Lin' } as never,
  }
  const actors = { cat: sampleSnapshot().actors.cat!, dog: null as never }
  world.applyPayload(sampleSnapshot({ role_presences: broken, actors }))
  expect(present()).toEqual(['mei', 'bo', 'cat'])
  world.applySceneState(scene({ role_presences: { ...broken, mei: null as never }, actors }), at(150))
  expect(present().sort()).toEqual(['bo', 'cat', 'mei'])
  world.introduceRolePresences({
    lin: { name: 'Lin', role_id: 'lin' } as never,
    zoe: { ...samplePresence('Zoe'), role_id: 'zoe' },
  })
  expect(present().sort()).toEqual(['bo', 'cat', 'mei', 'zoe'])
})

test.each<[Parameters<typeof world.applyStateUpdate>[0], string]>([
  [
    { part: 'role_housing', operation: 'replace', key: 'bo', payload: sampleSnapshot().viewer.housing },
    'role_housing update key 与当前角色不匹配',
  ],
  [{ part: 'farm', operation: 'replace', key: 'place:x', payload: farm('mei') }, 'farm update key 与 payload 不匹配'],
  [
    { part: 'place_runtime', operation: 'replace', key: 'place:x', payload: runtime(STREET, 'done') },
    'place_runtime update key 与 payload 不匹配',
  ],
  [
    { part: 'place_topology', operation: 'replace', key: 'place:x', payload: samplePlace(STREET) },
    'place_topology update key 与 payload 不匹配',
  ],
])(
  "an update of the part $part is rejected if its key doesn't match the resident or the payload",
  (update, message) => {
    expect(() => world.applyStateUpdate(update, at(101))).toThrow(message)
  },
)

describe('older data never overwrites newer data', () => {
  test.each([
    ['a scene snapshot that is older than an update keeps the update', 148, 'updated'],
    ['a scene snapshot with the same cursor replaces the update', 150, 'fetched'],
  ])('%s', (_, seq, stage) => {
    equip('updated', 150)
    world.applySceneState(scene({ cursor: at(seq), place_runtimes: [runtime(STREET, 'fetched')] }), at(seq))
    expect(stageOf(STREET)).toBe(stage)
    expect(view().places.value[STREET]?.furniture).toMatchObject([{ id: 'fetched' }]) // only the snapshot had furniture
    equip('late', 120)
    expect(stageOf(STREET)).toBe(stage)
  })

  test('newer furniture is kept after an older update and an older scene snapshot', () => {
    const furnish = (id: string, seq: number) =>
      world.applyFurnitureState({ place_id: STREET, furniture: runtime(STREET, id).furniture ?? [] }, at(seq))
    furnish('new', 160)
    furnish('late', 155)
    world.applySceneState(scene({ place_runtimes: [runtime(STREET, 'older')] }), at(150))
    expect(view().places.value[STREET]?.furniture).toMatchObject([{ id: 'new' }])
  })

  test('a snapshot of another scene removes the details of all places outside it, but not the viewer', () => {
    equip('updated', 110)
    world.applySceneState(scene({ scene: 'park', role_presences: {} }), at(150))
    expect(view().places.value[STREET]).not.toHaveProperty('fitout_stage')
    expect(view().allRolePresences.value).toHaveProperty('mei')
  })
})

describe('farms', () => {
  test('a farm belongs to the viewer until a newer update names another owner', () => {
    farmUpdate(farm('mei'), 110)
    expect(ownFarm()).toEqual(farm('mei'))
    farmUpdate(farm('bo'), 105)
    expect(ownFarm()).toEqual(farm('mei'))
    farmUpdate(farm('bo'), 111)
    expect(ownFarm()).toBeNull()
  })

  test("removing the place of a farm removes the viewer's farm", () => {
    farmUpdate(farm('mei'), 110)
    world.applyStateUpdate({ part: 'place_topology', operation: 'remove', key: FARM, payload: null }, at(111))
    expect(ownFarm()).toBeNull()
  })

  test('removing a farm removes it from the viewer and the scene, unless the removal is outdated', () => {
    const role_presences = { mei: samplePresence('Mei', { scene: FARM }) }
    world.applySceneState(scene({ scene: FARM, role_presences, scene_farm_state: farm('mei') }), at(150))
    const remove = (seq: number) =>
      world.applyStateUpdate({ part: 'farm', operation: 'remove', key: FARM, payload: null }, at(seq))
    remove(140)
    expect([ownFarm(), view().sceneFarmState.value]).toEqual([farm('mei'), farm('mei')])
    remove(160)
    expect([ownFarm(), view().sceneFarmState.value]).toEqual([null, null])
  })

  test('the scene of a farm shows the newest known state of the farm', () => {
    const plots: FarmState['plots'] = [{ plot_id: '1', visual_stage: 'tilled', crop: null }]
    farmUpdate(farm('bo', plots), 160)
    const role_presences = { mei: samplePresence('Mei', { scene: FARM }) }
    world.applySceneState(scene({ scene: FARM, role_presences, scene_farm_state: farm('bo') }), at(150))
    expect(view().sceneFarmState.value?.plots).toEqual(plots)
    expect(() => world.applySceneState(scene({ scene: FARM }), at(170))).toThrow('缺少 scene_farm_state')
    expect(() => world.applySceneState(scene({ scene_farm_state: farm('bo') }), at(170))).toThrow('非农场')
  })
})

describe('places', () => {
  test('residents are counted in their place and in all places that contain it', () => {
    const park = samplePlace('place:outdoor')
    world.applyStateUpdate({ part: 'place_topology', operation: 'replace', key: park.id, payload: park }, at(101))
    expect(view().subtreeRoleCount.value).toEqual({ 'place:residential': 2, [STREET]: 2, 'place:outdoor': 0 })
    expect(view().getRootId(STREET)).toBe('place:residential')
    expect(view().isInSubtree('place:outdoor', STREET)).toBe(false)
  })

  test('a new home is drawn with its own scene asset until the player leaves the world', () => {
    const home = samplePlace('place:residential.villa', { scene_asset: 'unit_two_bedroom' })
    const drawnAs = computed(() => resolveSceneAsset(home.id))
    expect(drawnAs.value).toBe(home.id)
    world.applyStateUpdate({ part: 'place_topology', operation: 'replace', key: home.id, payload: home }, at(101))
    expect(drawnAs.value).toBe('unit_two_bedroom')
    world.reset()
    expect(drawnAs.value).toBe(home.id)
  })

  test('the place that the viewer is in keeps its name after it was removed', () => {
    world.applyStateUpdate({ part: 'place_topology', operation: 'remove', key: STREET, payload: null }, at(101))
    expect(view().places.value).not.toHaveProperty([STREET])
    expect(view().getLocationDisplay(STREET).shortName).toBe(`${STREET} name`)
    expect(view().getLocationDisplay('x.bedroom_01')).toEqual({
      name: null,
      shortName: null,
      icon: '\u{1F6CF}\u{FE0F}',
    })
    expect(reportDisplayGap).not.toHaveBeenCalled()
    expect(view().getLocationName('place:moon')).toBe('Somewhere')
    expect(reportDisplayGap).toHaveBeenCalledExactlyOnceWith('place.name', 'place:moon')
  })
})

describe('results of played packets', () => {
  test('whoever leaves the scene is removed from the world copy, except the viewer', () => {
    const deltas = [delta('bo', { commitState: { scene: 'park' } }), delta('mei', { exit: true })]
    expect(world.commitActorVisualDeltas(deltas)).toEqual(['bo'])
    expect(present()).toEqual(['mei', 'cat'])
    expect(world.commitActorVisualDeltas([delta('cat', { exit: true })])).toEqual([])
    expect(present()).toEqual(['mei'])
  })

  test('an actor stays in the world copy if its new location names no scene', () => {
    const endState = { body: { action: 'sleep' } }
    world.commitActorVisualDeltas([delta('cat', { endState, commitState: { place_id: 'place:residential' } })])
    const cat = { actor_id: 'cat', place_id: 'place:residential', visual_state: endState }
    expect(view().allActors.value.cat).toMatchObject(cat)
  })

  test('when the viewer changes scenes, only residents who move along stay in the world copy', () => {
    world.introduceRolePresences({ zoe: { ...samplePresence('Zoe'), role_id: 'zoe' } })
    const move = { commitState: { scene: 'park', location: { place_id: 'place:outdoor.park' } } }
    expect(world.commitActorVisualDeltas([delta('mei', move), delta('zoe', move)])).toEqual(['bo'])
    expect(present()).toEqual(['mei', 'zoe'])
    expect(view().viewingPlaceId.value).toBe('place:outdoor.park')
  })

  test('introducing a known resident or pet updates its name, but not its location', () => {
    const intro = samplePresence('Robert', { scene: 'park', location: { place_id: 'place:outdoor.park' } })
    world.introduceRolePresences({ bo: { ...intro, role_id: 'bo' } })
    expect(view().allRolePresences.value.bo).toMatchObject({ name: 'Robert', scene: 'residential_street' })
    expect(() => world.introduceRolePresences({ bo: { ...intro, role_id: 'mei' } })).toThrow('key 与 role_id 不一致')

    const cat = { ...sampleSnapshot().actors.cat!, actor_id: 'cat', display_name: 'Mochi', place_id: 'place:elsewhere' }
    world.introduceActors({ cat })
    expect(view().allActors.value.cat).toMatchObject({ display_name: 'Mochi', place_id: STREET })
  })
})

test("a scene snapshot updates the viewer's farm, and removes it if it has another owner", () => {
  const shown = { scene: FARM }
  world.applySceneState(scene({ ...shown, scene_farm_state: farm('mei') }), at(150))
  expect(ownFarm()).toEqual(farm('mei'))
  world.applySceneState(scene({ ...shown, scene_farm_state: farm('bo') }), at(160))
  expect(ownFarm()).toBeNull()
})

describe('invalid places', () => {
  const place_topology = { places: { [STREET]: samplePlace(STREET, { name: { zh: 'x' } as never }) } }
  const update = {
    part: 'place_topology',
    operation: 'replace',
    key: STREET,
    payload: place_topology.places[STREET],
  } as const

  test.each([
    ['snapshot', () => world.applyPayload(sampleSnapshot({ place_topology }))],
    ['update', () => world.applyStateUpdate(update, at(150))],
  ])('a place name that lacks a translation makes the %s fail', (_, land) => {
    expect(land).toThrow('Display translation is incomplete')
  })

  test('residents are counted only once in each of two places that contain each other', () => {
    const places = { a: samplePlace('a', { parent_id: 'b' }), b: samplePlace('b', { parent_id: 'a' }) }
    world.applyPayload(sampleSnapshot({ place_topology: { places }, place_counts: { place_counts: { a: 2 } } }))
    expect(view().subtreeRoleCount.value).toEqual({ a: 2, b: 2 })
    expect([view().getRootId('a'), view().isInSubtree('c', 'a')]).toEqual([null, false])
  })
})
