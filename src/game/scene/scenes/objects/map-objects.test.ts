/*
 * Exercises `MapObjects` without Phaser: `furnished` adds plain objects as pictures, and the tests
 * read back which file each one holds and whether it is visible. The first group steps animations
 * by 100 ms at a time and compares the frames as a string of letters. The second group checks
 * which objects show for given equipment, sleepers and seats. Two of its tests read drawn maps, so
 * they also depend on the map data.
 */
import { describe, expect, test } from 'vitest'
import type { MapObject } from '../../map/map-data'
import { parseInteractionPoints } from '../../map/map-points'
import { drawnMap } from '../../map/testing/drawn-maps'
import { applyBedCapacity, matchesBedCapacity } from './bed-sizes'
import { MapObjects } from './map-objects'
import { roomOfObject, type Equipment } from './which-objects-show'

/**
 * Makes one frame for each character, so `frames('ab')` gives the files `a` and `b`. Their 100 ms
 * equal the step of `film`, so one step moves on by exactly one frame.
 */
const frames = (files: string) => [...files].map((file) => ({ file, duration: 100 }))

function furnished(objects: Partial<MapObject>[], equipment: Record<string, Equipment> = {}, room = 'main') {
  const map = new MapObjects({
    // The file `?` plays the part of a texture that does not exist.
    hasPicture: (file) => file !== '?',
    equipmentOf: (room) => equipment[room],
  })
  const pictures = objects.map((object) => {
    const picture = {
      name: object.name,
      file: '0',
      visible: true,
      // Changes `picture` in place, so `film` and `shown` see what `MapObjects` set last.
      setFrame: (file: string) => void Object.assign(picture, { file }),
      setVisible: (visible: boolean) => void Object.assign(picture, { visible }),
    }
    // `object` is spread last, so a test can override the defaults. File `0` is the idle picture.
    map.add(picture, { x: 0, y: 0, width: 1, height: 1, file: '0', ...object }, room)
    return picture
  })
  // `add` leaves the visibility alone, so without this call every picture would still count as
  // visible.
  map.refreshVisibility()
  /** Returns the first object's next frames. */
  const film = (count: number) =>
    Array.from({ length: count }, () => {
      // Reads the file before time moves on, so the first letter is the frame that `setState`
      // itself has shown.
      const { file } = pictures[0]!
      map.advance(100)
      return file
    }).join('')
  return { map, film, shown: () => pictures.filter(({ visible }) => visible).map(({ name }) => name) }
}

describe('states of map objects', () => {
  const stove: Partial<MapObject> = {
    name: 'stove',
    class: 'animated',
    hidden_when_idle: true,
    animationStates: { running: frames('ab'), off: frames('x'), broken: frames('a?'), empty: [] },
    animations: { opening: { frames: frames('abc'), loop: false } },
    states: { running: frames('x'), heating: { intro: frames('ij'), body: frames('ab') } },
  }

  // `running` takes its frames from `animationStates`, although `states` lists it too. `heating`
  // plays `ij` once and then repeats `ab`. `opening` does not loop and stays on `c`. `off` counts
  // as idle despite its frame `x`, so the stove keeps file `0` and is hidden.
  test.each([
    ['running', 'ababab', ['stove']],
    ['opening', 'abcccc', ['stove']],
    ['heating', 'ijabab', ['stove']],
    ['off', '000000', []],
  ])('the state "%s" plays the frames %s', (state, expected, visible) => {
    const { map, film, shown } = furnished([stove])
    map.setState('stove', state)
    expect([film(6), shown()]).toEqual([expected, visible])
    map.resetToIdle()
    expect([film(2), shown()]).toEqual(['00', []])
  })

  test('a running animation is restarted neither by the same state nor by an invalid one', () => {
    const { map, film } = furnished([stove])
    map.setState('stove', 'heating')
    film(3)
    map.setState('stove', 'heating')
    expect(() => map.setState('oven', 'running')).toThrow('[scene_anim] unknown animated object: oven -> running')
    expect(() => map.setState('stove', 'flying')).toThrow('[scene_anim] no frames defined: stove -> flying')
    expect(() => map.setState('stove', 'broken')).toThrow('[scene_anim] missing texture: ?')
    expect(() => map.setState('stove', 'empty')).toThrow('[scene_anim] empty frames: stove')
    // The first three steps used up `ija`, so playback goes on with `bab`. A restart would give
    // `ija` again, and so would a rejected state that had touched the running animation.
    expect(film(3)).toBe('bab')
  })

  test('an object without states loops its animation, and repeats the previous frame in place of a missing one', () => {
    expect(furnished([{ animation: frames('a?c') }]).film(5)).toBe('aacaa')
  })
})

describe('visible map objects', () => {
  const tv = [{ template_id: 'tv' }]
  const things: Partial<MapObject>[] = [
    { name: 'tv', requires_appliance: 'tv', fitout_stage: 'finished' },
    { name: 'mill', requires_workstation: 'mill_0' },
    { name: 'floor', fitout_stage: 'finished' },
    { name: 'ladder', fitout_stage: 'renovating' },
  ]

  // Appliances and workstations are looked up in the bedroom, but the fit-out stage comes from
  // `main`. In the second case the appliances of `main` are known and its stage is undefined,
  // which equals neither `finished` nor `renovating`.
  test.each<[string, Record<string, Equipment>, string[]]>([
    ['finished objects, but no appliances or workstations, while its equipment is unknown', {}, ['floor']],
    [
      'neither finished nor renovation objects if the home has no fit-out stage',
      { main: { installed_appliances: tv } },
      [],
    ],
    [
      'only renovation objects while the home is being renovated',
      { main: { installed_appliances: [], fitout_stage: 'renovating' }, bedroom: { installed_appliances: tv } },
      ['ladder'],
    ],
    [
      'its own appliances and workstations if the home is finished',
      {
        main: { installed_appliances: [], fitout_stage: 'finished' },
        bedroom: { installed_appliances: tv, active_workstations: ['mill_0'] },
      },
      ['tv', 'mill', 'floor'],
    ],
  ])('a bedroom shows %s', (_, equipment, visible) => {
    expect(furnished(things, equipment, 'bedroom').shown()).toEqual(visible)
  })

  test('in the two-bedroom flat, every room has appliance objects of its own', () => {
    const { objects, interactions } = drawnMap('unit_two_bedroom')
    const { rooms } = parseInteractionPoints('unit_two_bedroom', interactions)
    const appliances = objects.filter((object) => object.requires_appliance)
    // Compares sets, so several appliances in one room count once, and a room without any makes
    // the test fail.
    expect(new Set(appliances.map((object) => roomOfObject(rooms, object)))).toEqual(new Set(rooms.keys()))
  })

  test('blankets and stools are shown while somebody uses the bed or the seat', () => {
    const { map, shown } = furnished([
      ...['bed', 'bed_sleep_left', 'bed_sleep_right', 'bed_sleep_both'].map((name) => ({
        name,
        class: 'swappable' as const,
      })),
      { name: 'quilt', class: 'sleep_overlay' },
      { name: 'stool', seat_pose: 'desk' },
    ])
    // The side also serves as the actor's id. The quilt and the stool therefore have two holders
    // in turn, and vanish only when the second one leaves.
    const use = (slot: 'left' | 'right', occupied: boolean) => {
      map.setSwappableSleep('bed', slot, occupied)
      map.setSleepOverlay('quilt', slot, occupied)
      map.setSeatPoseOccupied('desk', slot, occupied)
      return shown().join()
    }
    // The calls run from left to right on the same map, so each builds on the one before: left,
    // both, right, nobody.
    expect([use('left', true), use('right', true), use('left', false), use('right', false)]).toEqual([
      'bed_sleep_left,quilt,stool',
      'bed_sleep_both,quilt,stool',
      'bed_sleep_right,quilt,stool',
      'bed',
    ])
    // Both names exist, but on objects of another class, which must be refused as well.
    expect(() => map.setSwappableSleep('quilt', 'left', true)).toThrow('[swappable] unknown object: quilt')
    expect(() => map.setSleepOverlay('bed', 'ada', true)).toThrow('[sleep_overlay] unknown object: bed')
  })

  test.each([
    [1, 'bed_single_blanket'],
    [2, 'bed_blanket_sleep_left'],
  ] as const)('with a bed capacity of %i, a sleeper is covered by the object %s', (capacity, blanket) => {
    const { objects, interactions } = drawnMap('bedroom')
    const { poses, rooms } = parseInteractionPoints('bedroom', interactions)
    const { map, shown } = furnished(
      objects.filter((object) => matchesBedCapacity(object, roomOfObject(rooms, object), capacity)),
    )
    applyBedCapacity(poses, 'main', capacity)
    const { x, swap, swap_slot, sleep_overlay } = poses.get('bed')!
    // `applyBedCapacity` leaves the pose with either a swap or an overlay, so one of these two
    // lines takes effect for each capacity.
    if (swap && swap_slot) map.setSwappableSleep(swap, swap_slot, true)
    if (sleep_overlay) map.setSleepOverlay(sleep_overlay, 'ada', true)
    expect(shown().filter((name) => name?.includes('blanket'))).toEqual([blanket])
    // A single bed's pose is moved onto that of `bed_2`, so the two x values agree only for
    // capacity 1.
    expect(x === poses.get('bed_2')?.x).toBe(capacity === 1)
  })
})
