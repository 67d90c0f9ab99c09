// @vitest-environment node
/** The residents on the maps that are really drawn. */
import { readFileSync } from 'node:fs'
import { expect, test, vi } from 'vitest'
import type { Beat, StandingBody } from '@/game/core/playback/records'
import type { MapObject } from '@/game/scene/map/map-data'
import { workStances } from '@/game/sprites/city-actions'
import type { Resident, World } from '../memory'
import { LOCALS } from '../texts/personas'
import { startDays } from './days'
import { livedInWorld, moveIn } from './founding'
import { DAY, HOUR } from './game-time'
import * as maps from './maps'
import { pathLength } from './paths'
import { fittings, mapOf, topology } from './places'
import { pointAt } from './spots'
import type { Change, Stage } from './stage'
import { pastimeOf } from './visible'

// Runs a simulated city on the map files under `public/assets/maps` and checks where its residents
// are and what they do there. Tests that need time to pass build a world, let `watch` move a
// newcomer in, and advance the returned days with `until`, while a callback inspects changes as
// they are told. The week-long tests gather faults in a Set, so a failure lists each different
// fault once instead of stopping at the first. Some files are read by relative path, so the
// working directory must be the one that holds `public`.
vi.setConfig({ testTimeout: 60_000 })

/**
 * `see` serves as the stage's `tell`, so it also gets what is told while the newcomer moves in.
 * Errors handed to the callback are thrown again instead of being swallowed.
 */
function watch(world: World, see: (change: Change) => void = () => {}) {
  const stage: Stage = { world, tell: see }
  const days = startDays(stage, (error) => {
    throw error
  })
  moveIn(stage, days, { name: 'Sam', gender: 'female', appearance: LOCALS.mei!.look, owner: 1, tags: {} })
  return days
}

/**
 * Gives one anchor or none, so that callers can use `flatMap`: the goal of a walk, or else the
 * place where a body stands.
 */
const anchorsOf = (body: Beat['body'] | StandingBody) =>
  !body ? [] : 'to_anchor' in body ? [body.to_anchor] : 'at' in body && body.at ? [body.at] : []

test('a week of packets names only points that the maps have, and nobody takes a seat that is taken', () => {
  const world = livedInWorld('w', 'Testburg', 'en')
  const wrong = new Set<string>()
  const check = (me: Resident, beats: Beat[]) => {
    const map = mapOf(world, me.place)
    // The beats are checked as well as the present pose, because they can name points where the
    // resident doesn't end up.
    for (const anchor of [me.body, ...beats.map(({ body }) => body)].flatMap(anchorsOf))
      if (!pointAt(world, me, anchor)) wrong.add(`${map} has no ${JSON.stringify(anchor)}`)
    const spot = pointAt(world, me)
    const sitsThere = (other: Resident) => other !== me && other.scene === me.scene && pointAt(world, other) === spot
    // Only poses are exclusive: residents may share a target or a spawn point. Spots are compared
    // by identity, and only within one scene.
    if (spot?.kind === 'pose' && Object.values(world.residents).some(sitsThere)) wrong.add(`two on ${map} ${spot.name}`)
  }
  watch(world, ({ kind, payload }) => {
    if (kind !== 'visual' || payload.playback?.kind !== 'independent') return
    for (const [id, beats] of Object.entries(payload.playback.tracks)) check(world.residents[id]!, beats)
  }).until(world.time + 7 * DAY)
  expect([...wrong]).toEqual([])
})

test('whatever a resident does, it is seen doing it, on a spot that is made for it or on open ground', () => {
  const world = livedInWorld('w', 'Testburg', 'en')
  const wrong = new Set<string>()
  watch(world, ({ kind, payload }) => {
    if (kind !== 'state' || payload.part !== 'role_public_status') return
    const me = world.residents[payload.key]!
    const pastime = pastimeOf(me)
    if (!pastime) return
    const { body, can, orElse } = pastime
    const spot = pointAt(world, me)
    const isShown =
      typeof body === 'string' ? me.body.action === body : me.body.action === 'work' && body.work in workStances
    // This restricts sleep alone: a resident whose bedroom is `bedroom_01` must lie on
    // `bedroom_01.bed`.
    const isOwnBed = can !== 'sleep' || spot?.name === `${me.bedroom}.bed`
    // A target needs no capability, but a pose must offer `can` or its substitute `orElse`.
    // Without a spot, `fits` is undefined, which counts as a fault.
    const fits = spot?.kind === 'target' || spot?.capabilities.some((use) => use === can || use === orElse)
    if (!isShown || !isOwnBed || !fits) wrong.add(`${me.doing?.pastime} on ${mapOf(world, me.place)}`)
  }).until(world.time + 7 * DAY)
  expect([...wrong]).toEqual([])
})

test('a walk takes as long as the way round the walls, not the line through them', () => {
  const spots = maps.spotsOf('unit_two_bedroom')
  const [one, two] = ['bedroom_01.bed', 'bedroom_02.bed'].map((bed) => spots.find(({ name }) => name === bed)!)
  const line = Math.hypot(one!.x - two!.x, one!.y - two!.y)
  expect(pathLength('unit_two_bedroom', one!, two!)).toBeGreaterThan(1.5 * line)
})

test('homes are finished, and the tailor has her machines', () => {
  const world = livedInWorld('w', 'Testburg', 'en')
  for (const { scene, scene_asset } of Object.values(topology(world))) {
    if (!scene) continue
    const objects: MapObject[] = JSON.parse(readFileSync(`public/assets/maps/${scene_asset}/objects.json`, 'utf8'))
    const there = fittings(world, scene)
    const workstations = objects.flatMap(({ requires_workstation }) => requires_workstation ?? [])
    // Extra workstations are allowed, missing ones aren't. A scene without fittings passes only if
    // its map requires none.
    expect(there[0]?.active_workstations ?? [], scene).toEqual(expect.arrayContaining(workstations))
    if (objects.some(({ fitout_stage }) => fitout_stage)) expect(there[0]?.fitout_stage, scene).toBe('finished')
  }
})

test('a city that opens before its maps are drawn lives at the spawn points, and spreads out once they are', () => {
  // Must precede the founding of the world, which would otherwise find real spots.
  const undrawn = vi.spyOn(maps, 'spotsOf').mockReturnValue([])
  const world = livedInWorld('w', 'Testburg', 'en')
  const days = watch(world)
  const busy = () => Object.values(world.residents).filter(({ doing }) => doing)
  const standing = () => new Set(busy().flatMap(({ body }) => anchorsOf(body).map(({ kind }) => kind)))
  days.until(world.time + 3 * HOUR)
  // This also fails if nobody is busy, because the set would then be empty.
  expect([...standing()]).toEqual(['spawn'])
  undrawn.mockRestore()
  days.until(world.time + HOUR / 3)
  expect(standing()).not.toContain('spawn')
})
