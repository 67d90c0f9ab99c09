import { expect, test } from 'vitest'
import type { InteractionPoint, MapObject } from '@/game/scene/map/map-data'
import { Canvas } from '../tools/canvas'
import { faultsOf } from './check'
import type { Shipped } from './check/rule'
import { compose } from './compose'
import { roundRug } from './pieces/bedroom'
import { PLACES } from './places'

const composed = new Map<string, Shipped>()

function undamagedCopy(asset: string): Shipped {
  const place = composed.get(asset) ?? compose(PLACES[asset]!)
  composed.set(asset, place)
  const { data, furniture, pictures } = place
  return { ...place, ...structuredClone({ data, furniture }), pictures: new Map(pictures) }
}

type Harm = (place: Shipped) => unknown
const isCalled = (name: string) => (each: InteractionPoint | MapObject) => 'name' in each && each.name === name
const point =
  (name: string, change: object): Harm =>
  ({ data }) =>
    Object.assign(data.interactions.find(isCalled(name))!, change)
const object =
  (name: string, change: Partial<MapObject>): Harm =>
  ({ data }) =>
    Object.assign(data.objects.find(isCalled(name))!, change)
const without =
  (name: string): Harm =>
  ({ data }) => {
    data.interactions = data.interactions.filter((each) => !isCalled(name)(each))
    data.objects = data.objects.filter((each) => !isCalled(name)(each))
  }
const block =
  (x: number, y: number, width: number, height: number): Harm =>
  ({ data }) =>
    data.collisions.push({ x, y, width, height })

const FAULTS: Record<string, [fault: string, Harm][]> = {
  bedroom: [
    ['is 256 x 400, not 256 x 384', (place) => (place.height = 400)],
    ['needs a foreground', ({ data }) => (data.layers.foreground = false)],
    ['the way out "main_door" is missing', without('main_door')],
    ['no route leads through the way out "back_door"', point('main_door', { name: 'back_door' })],
    ['main_door at (128, 376) is blocked', block(120, 370, 16, 12)],
    ['main_door at (128, 390) is off the map', point('main_door', { y: 390 })],
    ["bathroom_door_b at (48, 140) can't be reached from the spawn point", block(32, 150, 32, 12)],
    [
      "(48, 140) can't be reached in the empty home",
      ({ furniture }) => furniture!.walls.push({ x: 32, y: 148, width: 32, height: 10 }),
    ],
    [
      'the room main has 2 spawn points, not one',
      ({ data }) => data.interactions.push({ class: 'spawn', x: 80, y: 280 }),
    ],
    ['bathroom_door_a and nowhere are not the two sides of one door', point('bathroom_door_a', { pair: 'nowhere' })],
    ['bathroom_door_a and bathroom_door_b are 20 px apart, not 36 to 104', point('bathroom_door_b', { y: 156 })],
    ['bathroom_door needs "closing", played once', object('bathroom_door', { animationStates: { closing: [] } })],
    ['bed is entered or left by bed_side, which is missing', without('bed_side')],
    ['bed needs the swappable object bed_blanket_sleep_both', without('bed_blanket_sleep_both')],
    ['bed_2 must lie under the right half of bed_blanket', point('bed_2', { swap_slot: 'left' })],
    ['bed_single_blanket belongs to the bed for 1', object('bed_single_blanket', { requires_bed_capacity: 2 })],
    ['bed and bed_2 are too close together at (170, 195)', point('bed_2', { x: 180 })],
    ['two poses are called bed', point('bed_2', { name: 'bed' })],
    ['no pose allows "computer"', without('desk_seat')],
    ['shower_0 is for "bathe" and must face down', point('shower_0', { direction: 'up' })],
    [
      'the frames of shower.png are all alike',
      ({ pictures }) => pictures.set('shower_2.png', pictures.get('shower_1.png')!),
    ],
    ['the ground at (36, 292) is walled in', (place) => [block(32, 280, 32, 8)(place), block(56, 280, 8, 72)(place)]],
    [
      'fairy_lights_0 is in the way of pictures on the wall at (72, 100)',
      ({ furniture }) => (furniture!.wallAreas[0]!.depth = 160),
    ],
    ['the picture shower_2.png is missing', ({ pictures }) => pictures.delete('shower_2.png')],
    ['shower.png is 48 x 86, its object 50 x 86', object('shower_0', { width: 50 })],
    [
      'only rectangles may block the ground of a home',
      ({ data }) =>
        data.collisions.push({
          polygon: [
            { x: 0, y: 0 },
            { x: 9, y: 0 },
            { x: 0, y: 9 },
          ],
        }),
    ],
    [
      'bathroom_door is in the way of pictures on the wall at (40, 100)',
      ({ furniture }) => (furniture!.wallAreas[0]!.bounds.x = 40),
    ],
  ],
  unit_one_bedroom: [
    [
      'bedroom_01 has no bare floor for a rug of 160 x 112',
      (place) => (place.standing = [...place.standing, { piece: roundRug(), x: 120, y: 240, name: 'rug' }]),
    ],
    [
      'bedroom_01.bed_side at (400, 200) lies in main, not in bedroom_01',
      point('bedroom_01.bed_side', { x: 400, y: 200 }),
    ],
    [
      'street at (472, 664) lies in no room or in several',
      ({ data }) => data.interactions.push({ class: 'room', name: 'bedroom_01', x: 460, y: 660, width: 20, height: 8 }),
    ],
    [
      "double_blanket_blue.png depends on a bed's capacity outside the bedroom",
      object('bedroom_01.bed_blanket', { requires_bed_capacity: 2 }),
    ],
    [
      'has something to do for 0 people, not for 20',
      ({ data }) => (data.interactions = data.interactions.filter((each) => each.class !== 'pose')),
    ],
  ],
  office_street: [
    [
      'restaurant_0_house_door would open for people who only walk past',
      ({ data }) => (data.collisions = data.collisions.filter((shape) => !('width' in shape && shape.width === 8))),
    ],
  ],
  farm: [
    ['plot_2_area is 256 x 100, not 256 x 96', point('plot_2_area', { height: 100 })],
    ['the field_area pen_3_area is missing', without('pen_3_area')],
    ['the object butcher_meat is missing', without('butcher_meat')],
    [
      'the way to street at (532, 752) is narrower than 24 px for too long',
      (place) => [block(480, 694, 46, 74)(place), block(540, 694, 46, 74)(place)],
    ],
  ],
  pool: [
    [
      'the lower right quarter has no light at night',
      (place) => (place.standing = place.standing.filter(({ x, y }) => x < 300 || y < 360)),
    ],
    ['the lane at x 320 has no swimmer 7', without('swim_1_7')],
    ['swim_0_0 belongs to the pool and needs an approach', point('swim_0_0', { approach: undefined })],
  ],
  bar: [
    [
      'upper_light_right has no colour for its beam at (4, 12)',
      ({ pictures }) => pictures.set('stage_lamp_right.png', new Canvas(31, 128)),
    ],
  ],
  tailor_studio: [
    [
      'sewing_stool_seat.png is shown while somebody uses sewing_machine_2, which is no pose',
      point('sewing_machine_2', { name: 'chair' }),
    ],
  ],
}

test.each(
  Object.entries(FAULTS).flatMap(([asset, faults]) => faults.map(([fault, harm]) => [asset, fault, harm] as const)),
)('the map check reports this fault in %s: %s', { timeout: 60_000 }, (asset, fault, harm) => {
  const place = undamagedCopy(asset)
  harm(place)
  expect(faultsOf(asset, place)).toContain(`${asset}: ${fault}`)
})
