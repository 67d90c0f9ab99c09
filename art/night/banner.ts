/** A long street at night, for the band above wide entry pages. The picture repeats sideways without a seam. */
import { paint } from '../places/compose'
import { asphalt, bricks, chance, render, slabs } from '../places/materials'
import { apartments, miniMarket, restaurant } from '../places/pieces/buildings'
import { tree } from '../places/pieces/nature'
import { crossing, drain, kerb, lane, manhole } from '../places/pieces/road'
import { barberPole, neon, shopfront } from '../places/pieces/shopfronts'
import * as things from '../places/pieces/street'
import type { Piece } from '../places/place'
import { resident } from '../places/resident'
import { CAST } from '../residents/cast'
import { Canvas } from '../tools/canvas'
import { ramps, shade } from '../tools/palette'
import { isWarm, LAMPLIGHT, SHOPLIGHT, Street } from './lighting'
import { sky, skyline } from './sky'

const W = 1920
const GROUND = 174 // the row on which the houses stand
const ROAD = { top: 266, bottom: 406 }
const H = 480

type Placed = [piece: Piece, x: number, foot: number]
/** `use` decides what is lit: the window and sign of a shop, or two of three windows of a home. */
type House = [piece: Piece, x: number, use: 'shop' | 'home']

const houses = (): House[] => [
  [miniMarket(272), 0, 'shop'],
  [restaurant(256), 288, 'shop'],
  [
    apartments({
      name: 'garden house',
      w: 336,
      bays: 5,
      door: 2,
      wall: render(ramps.plaster, 3),
      shutters: 'teal',
      flowers: 'pink',
      doorColour: 'orange',
      balconies: true,
    }),
    552,
    'home',
  ],
  [
    shopfront({
      name: 'ices',
      w: 188,
      h: 218,
      wall: render(ramps.cream, 4),
      main: 'pink',
      roof: 'tiles',
      shows: 'ice',
      door: 'teal',
      doorLeft: true,
      exit: '',
      neon: neon('cone'),
    }),
    900,
    'shop',
  ],
  [
    shopfront({
      name: 'clothes',
      w: 208,
      h: 236,
      wall: render(ramps.pink, 4.5),
      main: 'purple',
      shows: 'clothes',
      exit: '',
    }),
    1096,
    'shop',
  ],
  [
    apartments({ name: 'brick house', w: 304, bays: 5, door: 2, wall: bricks(), flowers: 'red', doorColour: 'teal' }),
    1352,
    'home',
  ],
  [
    shopfront({
      name: 'barber',
      w: 216,
      wall: render(ramps.white, 3.5),
      main: 'red',
      shows: 'hair',
      door: 'navy',
      exit: '',
      neon: neon('scissors'),
    }),
    1668,
    'shop',
  ],
]

const markings = (): Placed[] => [
  [kerb(W, 'up'), 0, ROAD.top + 4],
  [kerb(W, 'down'), 0, ROAD.bottom + 4],
  [lane(880), 0, 340],
  [lane(880), 1040, 340],
  [crossing(88, 132), 916, ROAD.bottom - 2],
  [manhole(), 420, 320],
  [manhole(), 1500, 380],
  ...[140, 740, 1240, 1760].map((x): Placed => [drain(), x, ROAD.top + 10]),
]

/** Nothing stands along the kerb, because the pages let somebody walk there. */
const furnishings = (): Placed[] => [
  [things.fruitStand(), 6, 202],
  [things.planter('orange', 'yellow'), 92, 194],
  [things.planter('cream'), 292, 194],
  [things.menuBoard(), 374, 206],
  [things.terraceTable('red'), 400, 236],
  [things.terraceTable('teal'), 494, 236],
  [things.bench('teal'), 620, 232],
  [things.mailbox(), 856, 204],
  [things.litterBin(), 1330, 206],
  [tree('pink', 1, 3), 1276, 226],
  [things.bicycle('blue'), 1392, 208],
  [things.bicycle('red'), 1414, 224],
  [things.bench(), 1520, 232],
  [barberPole(), 1654, 160],
  [tree('leaf', 1, 1), 1826, 226],
  [things.car('blue'), 1120, 341],
  [things.car('yellow'), 1660, 341],
  [things.car('red', 'left'), 150, 400],
  [things.sign('walk'), 880, 440],
  [things.hydrant(), 1090, 450],
  [things.bench(), 300, 462],
  [things.bench(), 1330, 462],
  [things.litterBin(), 1412, 460],
]

const LAMPS = [
  [256, 240],
  [770, 240],
  [1076, 240],
  [1600, 240],
  [60, 462],
  [660, 462],
  [1200, 462],
  [1720, 462],
] as const
const PEOPLE = [
  ['Hugo', 'right', 708],
  ['Edda', 'left', 740],
  ['Juno', 'up', 1000],
  ['Sami', 'left', 1028],
] as const

/** A building with its doors and signs. */
function whole(piece: Piece): Canvas {
  const c = paint(piece)
  for (const [part, x, up] of piece.parts ?? []) c.draw(paint(part), x, piece.h - up - part.h)
  return c
}

const LIT_PANES = new Map(
  [1, 1.5, 2, 2.5, 3, 3.5, 4, 4.5, 5].map((tone) => [ramps.glass(tone), ramps.yellow(Math.max(3, tone + 1))]),
)

function build(street: Street, [piece, x, use]: House): void {
  const { w, h } = piece
  street.put(whole(piece), x, GROUND)
  street.glow.rect(x, GROUND - h, w, h, (i, j) => {
    const awake = use === 'shop' ? j > GROUND - 80 : chance(Math.floor(((i - x) * 5) / w), j > 60 ? 1 : 2, x) < 0.66
    return (awake && LIT_PANES.get(street.day.get(i, j))) || 0
  })
  street.shine([x, GROUND - h, w, h], ([r, g, b]) => r > 220 && g > 170 && r - b > 80)
  const [reach, strength] = use === 'shop' ? [w * 0.62, 1.15] : [74, 0.9]
  street.lights.push(
    { x: x + w / 2, y: GROUND - 50, reach, tint: SHOPLIGHT, strength, flat: use === 'shop' ? 1.4 : 1 },
    { x: x + w / 2, y: GROUND + 14, reach, tint: SHOPLIGHT, strength: 0.85, flat: 2.6 },
  )
}

function stand(street: Street, thing: Canvas, x: number, foot: number): void {
  const { day } = street
  if (foot > GROUND) day.oval(x + 2, foot - 6, thing.w, 9, (i, j) => shade(day.get(i, j), -1))
  street.put(thing, x, foot)
}

export function banner(): Canvas {
  const street = new Street(W, H)
  street.day.rect(0, GROUND - 4, W, H, slabs())
  street.day.rect(0, ROAD.top, W, ROAD.bottom - ROAD.top, asphalt())
  for (const [piece, x, foot] of markings()) street.put(paint(piece), x, foot)
  for (const house of houses()) build(street, house)
  for (const [who, facing, x] of PEOPLE) stand(street, resident(CAST[who], 'idle', facing), x, 212)
  for (const [piece, x, foot] of furnishings()) stand(street, paint(piece), x, foot)
  for (const [x, foot] of LAMPS) {
    stand(street, paint(things.streetLamp(), 1), x, foot)
    street.shine([x + 5, foot - 114, 24, 26], isWarm)
    street.lights.push(
      { x: x + 17, y: foot - 100, reach: 76, tint: LAMPLIGHT, strength: 1 },
      { x: x + 17, y: foot - 2, reach: 76, tint: LAMPLIGHT, strength: 0.9, flat: 2.4 },
    )
  }
  const behind = new Canvas(W, GROUND)
  sky(behind, 260)
  skyline(behind, GROUND, '#1c2e53', 11, 90, 150)
  return street.atNight(behind)
}
