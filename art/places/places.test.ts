import { describe, expect, test } from 'vitest'
import type { MapPose } from '@/game/scene/map/map-data'
import { collisionClearance } from '@/game/scene/map/walk-grid'
import { faultsOf } from './check'
import { compose } from './compose'
import { layOut } from './layout'
import { PLACES } from './places'

test.each(Object.entries(PLACES))('the map check finds no faults in %s', { timeout: 60_000 }, (asset, place) => {
  expect(faultsOf(asset, compose(place))).toEqual([])
})

describe('map data for the scene', { timeout: 60_000 }, () => {
  const dataOf = (asset: string) => layOut(PLACES[asset]!).data
  const poseIn = (asset: string, name: string) =>
    dataOf(asset).interactions.find((point): point is MapPose => point.class === 'pose' && point.name === name)!

  test('a sleeping resident is drawn between the bed and the blanket of their own room', () => {
    const sleeper = poseIn('unit_two_bedroom', 'bedroom_02.bed_2')
    expect(sleeper).toMatchObject({
      swap: 'bedroom_02.bed_blanket',
      swap_slot: 'right',
      approach: 'bedroom_02.bed_2_side',
    })
    const { objects } = dataOf('unit_two_bedroom')
    const blanket = objects.find(({ name }) => name === 'bedroom_02.bed_blanket_sleep_right')!
    const bed = objects.find(({ file, x }) => file === 'double_bed.png' && x === blanket.x)!
    expect(bed.y + bed.delta!).toBeLessThan(sleeper.y)
    expect(blanket.y + (blanket.delta ?? 0)).toBeGreaterThan(sleeper.y)
  })

  test("a flat's furnished floors appear after its fit-out; its appliances do not depend on the fit-out", () => {
    const { objects } = dataOf('unit_one_bedroom')
    const floors = objects.filter(({ file }) => file.startsWith('furnished'))
    expect(new Set(floors.map(({ y, delta = 0, fitout_stage }) => `${fitout_stage} at ${y + delta}`))).toEqual(
      new Set(['finished at 1']),
    )
    expect(objects.some(({ fitout_stage }) => fitout_stage === 'renovating')).toBe(true)
    expect(objects.find(({ file }) => file.startsWith('street_door'))).not.toHaveProperty('fitout_stage')
    const appliances = objects.filter(({ requires_appliance }) => requires_appliance)
    expect(new Set(appliances.map(({ requires_appliance }) => requires_appliance)).size).toBe(4)
    expect(appliances.filter(({ fitout_stage }) => fitout_stage)).toEqual([])
  })

  test("a stove's fire is hidden until somebody cooks, and is drawn behind the cook", () => {
    const cook = poseIn('restaurant', 'stove_0')
    const fire = dataOf('restaurant').objects.find(({ name }) => name === cook.anim?.fire)!
    expect(fire).toMatchObject({
      class: 'animated',
      hidden_when_idle: true,
      animationStates: { running: expect.any(Array) },
    })
    expect(fire.y + fire.delta!).toBeLessThan(cook.y)
  })

  test('a door opens for people who walk up to it, not for people who walk past', () => {
    const { interactions, objects } = dataOf('commercial_street')
    const sides = interactions
      .filter((point) => point.class === 'doorway')
      .filter(({ name }) => name.startsWith('workshop'))
    const exit = interactions.find((point) => point.class === 'transition' && point.name === 'workshop')!
    const door = objects.find(({ name }) => name === sides[0]!.animated_obj)!
    const line = (sides[0]!.y + sides[1]!.y) / 2
    expect(door.x + door.width / 2).toBe(exit.x)
    expect(door.y).toBeLessThan(exit.y)
    expect(exit.y).toBeLessThan(line)
    // Whoever walks past keeps this distance from the wall, so they don't cross the line.
    expect(line).toBeLessThan(door.y + collisionClearance)
  })

  test('the seats at one table share a group, and the next table has another', () => {
    const groups = [0, 1, 2, 3, 4].map((n) => poseIn('restaurant', `booth_${n}`).group)
    expect(groups).toEqual(['booth_0', 'booth_0', 'booth_0', 'booth_0', 'booth_1'])
  })

  test("a workstation's map objects name the workstation that they require", () => {
    const last = dataOf('tailor_studio').objects.filter((object) => object.requires_workstation === 'sewing_machine_5')
    expect(last.map(({ seat_pose }) => seat_pose)).toEqual([undefined, undefined, 'sewing_machine_5'])
    expect(dataOf('workshop').objects.find(({ name }) => name === 'mill_5')).toMatchObject({
      class: 'animated',
      requires_workstation: 'mill_5',
    })
  })
})
