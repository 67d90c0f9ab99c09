/*
 * Checks how place ids, scene keys, asset keys and rooms are turned into each other, and how the
 * district of a scene is found. The rules for ids are tested alone first, then against a list of
 * places that overrides them; reverse lookups and the district search follow. The list is state of
 * the module `scene-registry`, so a test that needs it sets it, and it is emptied after each test.
 * The last test ties the catalogue to the map data.
 */
import { afterEach, beforeAll, describe, expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { NEEDS } from '../../../../art/places/check/needs'
import { PLACES } from '../../../../art/places/places'
import { samplePlace } from '../testing/sample-snapshot'
import {
  dynamicSceneAsset,
  getSceneDefinition,
  placeForRoom,
  placeToScene,
  resolveSceneAsset,
  roomForPlace,
  rootPlaceForScene,
  sceneDefinitions,
  sceneDisplayName,
  sceneToPlaceIds,
  setScenePlaceIndex,
} from './scene-registry'

const UNIT = 'place:residential.compound_001.building_1.unit_1'

beforeAll(() => setLocale('en'))
// A list left over from another test would change results: once it has entries, a `unit_` id that
// it lacks throws instead of falling back to the rules.
afterEach(() => setScenePlaceIndex({}))

// Number formats matter here: beaches take three digits from 004 and farms two digits up to 32,
// while a bar takes any digits but at least one. The bedroom fits both the `bedroom_` rule and the
// broad `apartment_` prefix, and the broad one gives way.
test.each([
  ['place:commercial.bar_12', 'bar'],
  ['place:commercial.bar_', null],
  ['place:commercial.bar_x1', null],
  ['place:outdoor.beach_004', 'beach'],
  ['place:outdoor.beach_120', 'beach'],
  ['place:outdoor.beach_003', null],
  ['place:outdoor.beach_04', null],
  ['place:outdoor.beach_0120', null],
  ['place:agriculture.street.zone_001', 'agriculture_street'],
  ['place:agriculture.street.zone_001.farm_32', 'farm'],
  ['place:agriculture.street.zone_001.farm_33', null],
  ['place:agriculture.street.zone_001.farm_1', null],
  ['place:residential.apartment_3', 'home_public'],
  ['place:residential.apartment_3.bedroom_01', 'bedroom'], // the bedroom, not the building around it
  ['place:residential.apartment_3.unit_1', 'home_public'],
  [7, null],
])('the scene asset of %s is %s', (id, asset) => expect(dynamicSceneAsset(id)).toBe(asset))

describe('the list of places takes precedence over rules for place ids', () => {
  test('a home has the scene asset that the list gives it', () => {
    expect(resolveSceneAsset(UNIT)).toBe('home_public')
    setScenePlaceIndex({ [UNIT]: samplePlace(UNIT, { scene: UNIT, scene_asset: 'unit_one_bedroom' }) })
    expect(resolveSceneAsset(UNIT)).toBe('unit_one_bedroom')
    expect(getSceneDefinition(UNIT)).toMatchObject({ name: 'One-bedroom Home', tiled: true, outdoor: false })
    // The appended 1 makes this `unit_11`, which the list lacks.
    expect(() => resolveSceneAsset(`${UNIT}1`)).toThrow('拓扑里没有户')
  })

  test('a place is in the scene that the list gives it', () => {
    const byPlace = { 'place:outdoor.park': 'park', 'place:downtown.prison': 'prison' }
    expect(placeToScene('place:outdoor.park', byPlace)).toBe('park')
    // The bar isn't in `byPlace`; a numbered rule fits its id, so the id itself is the scene key.
    expect(placeToScene('place:commercial.bar_1', byPlace)).toBe('place:commercial.bar_1')
    expect(placeToScene('place:downtown.prison_canteen', byPlace)).toBe('prison')
    expect(() => placeToScene('place:moon', byPlace)).toThrow('未知场景映射: place:moon')
    const bedroom = `${UNIT}.bedroom_01`
    // Without this entry the bedroom's id would fit a rule and be a scene of its own.
    setScenePlaceIndex({ [bedroom]: samplePlace(bedroom, { scene: UNIT, place_type: 'bedroom' }) })
    expect(placeToScene(bedroom, byPlace)).toBe(UNIT)
    expect(roomForPlace(bedroom)).toBe('bedroom_01')
    // The list holds only the bedroom; the home comes first because a rule recognises its id.
    expect(sceneToPlaceIds(UNIT, byPlace)).toEqual([UNIT, bedroom])
    expect(sceneToPlaceIds('prison', byPlace)).toEqual(['place:downtown.prison', 'place:downtown.prison_canteen'])
  })
})

test('looking up the places of the park fails unless exactly one place has this scene', () => {
  expect(() => sceneToPlaceIds('park', { a: 'park', b: 'park' })).toThrow('场景 park 对应 2 个地点')
  expect(() => sceneToPlaceIds('park', {})).toThrow('场景 park 对应 0 个地点')
  // The map returns early, so the empty table causes no error.
  expect(sceneToPlaceIds('world_map', {})).toEqual([])
})

test.each([
  ['place:downtown.prison', 'prison_canteen', 'place:downtown.prison_canteen'],
  ['place:downtown.prison', 'main', 'place:downtown.prison'],
  [UNIT, 'bedroom_07', `${UNIT}.bedroom_07`],
])('in the scene %s, the room "%s" is the place %s', (scene, room, place) =>
  expect(placeForRoom(scene, room)).toBe(place),
)

test('unknown rooms are rejected', () => {
  // A bedroom needs two digits other than 00.
  for (const room of ['bedroom_00', 'bedroom_7', 'cellar']) expect(() => placeForRoom(UNIT, room)).toThrow('没有房间')
})

test('a known scene is displayed by its name, an unknown scene by its key', () => {
  expect(['park', 'nowhere'].map(sceneDisplayName)).toEqual(['Forest Park', 'nowhere'])
})

// The search climbs from shop to street to town and stops there, as the parent `gone` has no
// entry. No place matches `park`, and a null scene isn't searched for, so both give null.
test("a scene's district is the topmost parent of its place; places without a scene are skipped", () => {
  const parents = { town: 'gone', street: 'town', shop: 'street' }
  const places = Object.fromEntries(Object.entries(parents).map(([id, parent_id]) => [id, { id, parent_id }]))
  const sceneOf = (id: string) => {
    // Throws as `placeToScene` does for a place without a scene; the search must take that as no
    // match.
    if (id !== 'shop') throw new Error('no scene')
    return 'store'
  }
  expect(['store', 'park', null].map((scene) => rootPlaceForScene(scene, places, sceneOf))).toEqual([
    'town',
    null,
    null,
  ])
})

test('the search for the district of a scene ends even if two places contain each other', () => {
  const places = { yard: { id: 'yard', parent_id: 'house' }, house: { id: 'house', parent_id: 'yard' } }
  // The climb goes from yard to house and back to yard, which has been passed already, so it ends
  // there.
  expect(rootPlaceForScene('yard', places, (id) => id)).toBe('yard')
})

// A new tiled scene in the catalogue therefore needs an entry in both tables.
test('PLACES and NEEDS in art/places have entries for exactly the scenes that are drawn from a map', () => {
  const tiled = Object.keys(sceneDefinitions)
    .filter((asset) => sceneDefinitions[asset]!.tiled)
    .sort()
  expect(Object.keys(PLACES).sort()).toEqual(tiled)
  expect(Object.keys(NEEDS).sort()).toEqual(tiled)
})
