/*
 * Guards the size of the route table, the choice of a courtyard's house door, and the route
 * lookups in both directions.
 */
import { expect, test } from 'vitest'
import {
  courtyardBucket,
  findTransitionRouteFrom,
  findTransitionRouteTo,
  sceneTransitionRoutes,
} from './transition-routes'

test('the table of routes between scenes is complete', () => {
  // 64 + 19 + 26 = 109, so the three kinds account for every route. A change to the table usually
  // changes these numbers too.
  expect(sceneTransitionRoutes).toHaveLength(109)
  const kinds = sceneTransitionRoutes.map(({ scene_match }) => scene_match.kind)
  expect(['exact', 'prefix', 'segment_prefix'].map((kind) => kinds.filter((each) => each === kind).length)).toEqual([
    64, 19, 26,
  ])
})

const compound = 'place:residential.compound_001'

test.each([
  ['building_1.unit_3', 1],
  ['building_2.unit_5', 0],
  ['building_3.unit_1', 2],
  ['building_4.unit_2', 0],
])('the flat %s is reached through the courtyard door number %i', (unit, bucket) => {
  expect(courtyardBucket(`${compound}.${unit}`)).toBe(bucket)
})

test.each([
  ['to a flat leads through a house door', `${compound}.building_2.unit_5`, 'unit_two_bedroom', 'home_northwest'],
  ['to the city leads through the street exit', 'world_map', 'world_map', 'street'],
  ['to a shop does not exist', 'convenience_store', 'convenience_store', undefined],
])('the route from a courtyard %s', (_, scene, asset, transition) => {
  const courtyard = `${compound}.courtyard`
  // The unit's key is not a target in the table; its asset `unit_two_bedroom` is. Building 2 has
  // door number 0, which is `home_northwest`.
  expect(findTransitionRouteTo(courtyard, scene, asset, 'courtyard')?.transition).toBe(transition)
  expect(findTransitionRouteFrom(courtyard, scene, asset, 'courtyard')?.transition).toBe(transition)
})

test('for a courtyard and a home that is not a unit, findTransitionRouteTo throws and findTransitionRouteFrom returns null', () => {
  // The asset `home_public` fits all three house doors, but this scene key names no building that
  // could decide between them.
  const way = [`${compound}.courtyard`, 'place:residential.apartment_3', 'home_public', 'courtyard'] as const
  expect(() => findTransitionRouteTo(...way)).toThrow(
    'courtyard building route requires a full unit scene: place:residential.apartment_3',
  )
  expect(findTransitionRouteFrom(...way)).toBeNull()
})

test('two matching routes through the same door count as one', () => {
  // The key fits both the prefix `place:residential.bedroom_` and the segment prefix `bedroom_`,
  // so two routes are found, both through `main_door`.
  const route = findTransitionRouteTo('place:residential.bedroom_01', 'home_public', 'home_public', 'bedroom')
  expect(route?.transition).toBe('main_door')
})
