/** Tests the residents on the real maps, which the client draws. */
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { expect, test, vi } from 'vitest'
import type { MapObject } from '@/game/scene/map/map-data'
import { BUILDING_SITE, fittings, mapOf, sceneOf, topology } from '../../catalogue/places/city-plan'
import { DAY, HOUR, MINUTE } from '../../ground/game-time'
import * as maps from '../../ground/maps'
import { isPastime, pastimes } from '../../texts/people/personas'
import { REGULARS } from '../../texts/people/regulars'
import { farmState } from '../farm'
import { livedInWorld, newWorld } from '../new-city'
import { beginNow } from '../steering'
import { faultsOf, faultsOfBody } from '../testing/scene-rules'
import { watchNewcomer } from '../testing/watch'
import { lengthOf, pathBetween } from './paths'
import { figuresIn } from './regulars-and-pets'
import { pointAt, standsAt } from './spots'

// Checks the simulated city against the real map files, from the packets sent to clients down to
// single poses and paths. Most tests build a world; those that need time to pass hand it to
// `watchNewcomer` and advance the returned days with `until`, while a callback judges the packets
// by the rules in `faultsOf`. The others compare the city plan, its background characters and its
// fittings directly with the files. Each test builds what it needs, so no world is shared between
// them.
vi.setConfig({ testTimeout: 120_000 })

test('a week of scene updates is valid for the client, and no seat is taken twice', () => {
  const world = livedInWorld('w', 'Testburg', 'en')
  const wrong = new Set<string>()
  const { days } = watchNewcomer(world, ({ kind, payload }) => {
    if (kind === 'visual') for (const fault of faultsOf(world, payload)) wrong.add(fault)
  })
  days.until(world.time + 7 * DAY)
  expect([...wrong]).toEqual([])
  const stages = farmState(world).plots.flatMap(({ cells = [] }) => cells.map(({ visual_stage }) => visual_stage))
  // At least four different growth stages must occur among all cells at the end of the week.
  expect(new Set(stages).size, 'the fields are never all alike').toBeGreaterThan(3)
})

// Each activity gets a test and a new world of its own, so one that fails doesn't disturb the
// next.
test.each(Object.keys(pastimes).filter(isPastime))(
  'the activity %s is shown with its own pose, on a spot meant for it',
  (name) => {
    const { body, can, orElse, script } = pastimes[name]
    const world = newWorld('w', 'Testburg', 'en')
    const seen = new Set<string>()
    const wrong: string[] = []
    const { stage, days, me } = watchNewcomer(world, ({ kind, payload }) => {
      if (kind !== 'visual') return
      wrong.push(...faultsOf(world, payload))
      // Looked up in the world, because the outer `me` isn't initialized yet if a packet arrives
      // before `watchNewcomer` returns.
      const me = Object.values(world.residents)[0]!
      const spot = pointAt(world, me)
      const fits = can === 'stand' || spot?.capabilities.some((use) => use === can || use === orElse)
      // A pose counts as seen only on a fitting spot, so the right pose in the wrong place fails
      // the last check. Sleeping at home requires the resident's own bed; elsewhere, a spot with
      // the right capability is enough.
      if (fits && (can !== 'sleep' || me.place !== me.home || spot?.name === `${me.bedroom}.bed`))
        seen.add(me.body.action)
    })
    beginNow(stage, days, me, name, { there: true })
    const { card } = me.plan!
    // Follows the card from plan to activity, minute by minute. It ends when another card takes
    // over, or when world time reaches 11 hours, so an activity that never ends can't hang the
    // test.
    while ((me.plan ?? me.doing)?.card === card && world.time < 11 * HOUR) days.until(world.time + MINUTE)
    expect(wrong).toEqual([])
    // A body is either an action's name or an object whose first key is that name: `{ work: … }`
    // gives `work`.
    if (script !== 'unpack') expect(seen).toContain(typeof body === 'string' ? body : Object.keys(body)[0])
  },
)

test('the city uses every map that is drawn, and its background characters are on valid spots', () => {
  const world = livedInWorld('w', 'Testburg', 'en')
  const drawn = new Set(Object.values(topology(world)).map(({ scene_asset }) => scene_asset))
  // A folder counts as a map only if it has an `interactions.json`.
  const all = readdirSync('public/assets/maps').filter((map) => existsSync(maps.mapFile(map, 'interactions.json')))
  expect(all.filter((map) => !drawn.has(map))).toEqual([])
  for (const [place, regulars] of Object.entries(REGULARS)) {
    const figures = figuresIn(world, sceneOf(place))
    for (const { id, body } of regulars) {
      const shown = figures[id]?.visual_state.body
      // A character missing from the scene fails here, under its id, before the next line relies
      // on `shown`.
      expect(shown?.action, id).toBe(typeof body === 'string' ? body : Object.keys(body)[0])
      expect(faultsOfBody(maps.spotsOf(mapOf(world, place)), shown!), id).toEqual([])
    }
  }
})

test('the length of a walk follows the path around the walls, not the straight line', () => {
  const spots = maps.spotsOf('unit_two_bedroom')
  const [one, two] = ['bedroom_01.bed', 'bedroom_02.bed'].map((bed) => spots.find(({ name }) => name === bed)!)
  const line = Math.hypot(one!.x - two!.x, one!.y - two!.y)
  // For corners (0,0), (30,40) and (30,100), `lengthOf` gives 50 + 60 = 110. If no path exists,
  // `pathBetween` returns only the start, whose length 0 fails too.
  expect(lengthOf(pathBetween('unit_two_bedroom', one!, two!)!)).toBeGreaterThan(1.5 * line)
})

test('every home is fully built, and every scene has the workstations that its map requires', () => {
  const world = livedInWorld('w', 'Testburg', 'en')
  for (const { scene, scene_asset } of Object.values(topology(world))) {
    if (!scene) continue
    const objects: MapObject[] = JSON.parse(readFileSync(`public/assets/maps/${scene_asset}/objects.json`, 'utf8'))
    const there = fittings(world, scene)
    const workstations = objects.flatMap(({ requires_workstation }) => requires_workstation ?? [])
    expect(there[0]?.active_workstations ?? [], scene).toEqual(expect.arrayContaining(workstations))
    // The building site is exempt from being finished, but not from having its workstations.
    if (scene !== BUILDING_SITE && objects.some(({ fitout_stage }) => fitout_stage))
      expect(there[0]?.fitout_stage, scene).toBe('finished')
  }
})

test('residents stay at the spawn points until the maps are drawn, and spread out afterwards', () => {
  const undrawn = vi.spyOn(maps, 'spotsOf').mockReturnValue([])
  const world = livedInWorld('w', 'Testburg', 'en')
  const { days } = watchNewcomer(world)
  const busy = () => Object.values(world.residents).filter(({ doing }) => doing && !doing.script)
  // Residents for whom `standsAt` gives no anchor add nothing to the set.
  const standing = () => new Set(busy().flatMap((me) => standsAt(me)?.kind ?? []))
  days.until(world.time + 3 * HOUR)
  expect([...standing()]).toEqual(['spawn'])
  // `pathBetween` keeps its ground under the array that `spotsOf` returns, so the real arrays get
  // ground of their own instead of what was stored under the mocked one.
  undrawn.mockRestore()
  days.until(world.time + HOUR / 3)
  expect(standing()).not.toContain('spawn')
})
