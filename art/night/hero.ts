/**
 * The street corner behind the sign-in page's title. The page puts glows, a cat and a passer-by at fixed pixels over
 * the picture, so everything in it must keep its place.
 */
import { paint } from '../places/compose'
import { asphalt, chance, roofTiles, slabs } from '../places/materials'
import { miniMarket, restaurant } from '../places/pieces/buildings'
import { tree } from '../places/pieces/nature'
import { planter, streetLamp } from '../places/pieces/street'
import { Canvas } from '../tools/canvas'
import { colourOf, mix, pack, unpack } from '../tools/colour'
import { ramps } from '../tools/palette'
import { isWarm, LAMPLIGHT, SHOPLIGHT, Street, type Light } from './lighting'
import { moon, sky, skyline } from './sky'

const { brick, stone, black, roof, cream, yellow, teal, wood, red, glass, steel, plaza, orange, white } = ramps

const [W, H] = [450, 524]
const GROUND = 376
const KERB = 446
const ROAD = KERB + 7
const HOUSE = 158 // left edges of the buildings
const SHOP = -134
const NEON = { x: SHOP + 246, y: GROUND - 142 }

/** A sign of bent glass tubes: a tall glass with a straw. */
const SODA = [
  '.........sss.',
  '........s....',
  '.......s.....',
  'ccccccsccccc.',
  'c.....s....c.',
  'c....s..b..c.',
  '.c.b.s....c..',
  '.c..s..b..c..',
  '.c.bs.....c..',
  '..c...b..c...',
  '..c.b....c...',
  '..ccccccccc..',
]

// The lamps are strong, because the page darkens the lower part of the picture.
const LIGHTS: Light[] = [
  { x: 135, y: GROUND - 84, reach: 92, tint: LAMPLIGHT, strength: 1.2 },
  { x: 135, y: GROUND + 18, reach: 80, tint: LAMPLIGHT, strength: 1, flat: 2.6 },
  { x: HOUSE + 176, y: GROUND - 50, reach: 104, tint: SHOPLIGHT, strength: 1.15 },
  { x: HOUSE + 174, y: GROUND + 14, reach: 116, tint: SHOPLIGHT, strength: 1.15, flat: 3 },
  { x: HOUSE + 59, y: GROUND + 8, reach: 60, tint: SHOPLIGHT, strength: 1.1, flat: 2 },
  { x: SHOP + 210, y: GROUND + 12, reach: 78, tint: [0.8, 1.02, 1.05], strength: 1, flat: 2.4 },
  { x: SHOP + 210, y: GROUND - 62, reach: 66, tint: [0.85, 1, 1.02], strength: 0.7 },
  { x: NEON.x + 17, y: NEON.y + 17, reach: 56, tint: [0.6, 1.1, 1.2], strength: 1.1 },
  { x: HOUSE + 56, y: GROUND - 106, reach: 60, tint: [1.15, 0.72, 0.66], strength: 0.7 },
]

/** The restaurant under a lower roof, so that the upper third of the picture stays sky. */
function lowHouse(): Canvas {
  const whole = paint(restaurant(256))
  const c = new Canvas(256, 190)
  c.stamp(196, 1, 24, 40, (b) => {
    b.rect(0, 8, 24, 32, brick(3))
    b.lit(0, 0, 24, 9, stone, 4)
    b.rect(5, 2, 14, 4, black(1))
  })
  c.stamp(4, 14, 248, 50, (b) => {
    b.slant(3, 47, [14, 234], [0, 248], roofTiles(roof))
    b.lit(12, 0, 224, 5, roof, 4.5)
    for (const x of [46, 118, 190])
      b.stamp(x, 17, 20, 20, (window) => {
        window.rect(0, 0, 20, 20, cream(4))
        for (const i of [2, 11]) for (const j of [2, 11]) window.rect(i, j, 7, 7, yellow(4.5))
      })
  })
  c.rect(0, 64, 256, 126, (x, y) => whole.get(x, y + 46))
  return c
}

/** The shop without most of its flat roof. */
function lowShop(): Canvas {
  const c = new Canvas(272, 152)
  c.draw(paint(miniMarket(272)), 0, -52)
  c.lit(0, 0, 272, 7, teal, 4)
  c.rect(0, 0, 272, 1, teal(0))
  return c
}

/** What can be seen through the restaurant's open door: a lamp, the bottles behind the bar, a stool. */
function openDoor(): Canvas {
  const c = new Canvas(38, 68)
  c.rect(0, 0, 38, 50, yellow(4))
  c.rect(0, 0, 38, 3, yellow(2.5))
  c.rect(0, 50, 38, 18, (_, y) => yellow(y % 6 === 1 ? 4 : 5))
  for (const [i, r] of [teal, red, wood, ramps.green, red].entries()) {
    c.rect(8 + i * 6, 20, 3, 6, r(4))
    c.rect(9 + i * 6, 17, 1, 3, r(4))
  }
  c.rect(6, 26, 32, 2, wood(3.5))
  c.rect(10, 37, 28, 15, (x) => wood(x % 7 ? 4 : 3))
  c.rect(8, 35, 30, 3, wood(2))
  for (const x of [20, 27]) c.rect(x, 46, 1, 11, wood(1.5))
  c.round(19, 43, 10, 4, 1, red(3.5))
  c.rect(22, 0, 1, 7, wood(1))
  c.slant(6, 5, [21, 24], [17, 28], red(3))
  c.rect(20, 11, 5, 1, cream(4))
  for (let x = 0; x < 6; x++) c.rect(x, 0, 1, 68 - x, red(x === 5 ? 1 : 2.5))
  return c
}

/** What can be seen through the shop's sliding doors: an aisle under cold light. */
function slidingDoors(): Canvas {
  const c = new Canvas(60, 68)
  c.rect(0, 0, 60, 68, glass(5))
  c.rect(0, 52, 60, 16, (x, y) => (((x >> 3) + (y >> 2)) % 2 ? white(4) : glass(4.5)))
  for (const left of [2, 39]) {
    c.rect(left, 12, 19, 42, glass(3))
    for (let y = 14; y < 50; y += 10) {
      for (let x = left + 1; x < left + 17; x += 4)
        c.rect(x, y + 1, 3, 6, [red, orange, teal, cream, ramps.pink][Math.floor(chance(x, y) * 5)]!(5))
      c.rect(left, y + 7, 19, 2, white(4))
    }
  }
  c.rect(18, 4, 24, 2, white(5))
  c.rect(0, 22, 60, 2, red(3))
  for (const x of [0, 29, 58]) c.rect(x, 0, 2, 68, steel(1))
  return c
}

function houses(street: Street): void {
  street.put(lowShop(), SHOP, GROUND)
  street.put(lowHouse(), HOUSE, GROUND)
  for (const [door, x] of [
    [openDoor(), HOUSE + 40],
    [slidingDoors(), SHOP + 180],
  ] as const) {
    street.put(door, x, GROUND)
    street.shine([x, GROUND - door.h, door.w, door.h])
  }
  street.shine([HOUSE + 118, GROUND - 78, 116, 52])
  street.shine([0, GROUND - 70, SHOP + 168, 54])
  street.shine([HOUSE + 40, GROUND - 164, 180, 26], isWarm)
  street.shine([HOUSE + 16, GROUND - 62, 80, 24], isWarm)
  street.shine([HOUSE + 28, GROUND - 116, 62, 28], ([r, , b]) => r > 200 && b > 150)
  street.shine([0, GROUND - 132, SHOP + 200, 30], ([r, g]) => r > 180 && g > 130)
}

function neonSign(street: Street): void {
  const board = new Canvas(37, 34)
  board.rect(0, 6, 4, 3, black(3))
  board.rect(3, 0, 34, 34, black(0))
  board.rect(4, 1, 32, 32, black(1.5))
  street.put(board, NEON.x - 3, NEON.y + 34)
  const tubes = new Canvas(13, 12)
  tubes.art(0, 0, SODA, { c: colourOf('#9ff3f5'), s: colourOf('#ff9aa8'), b: colourOf('#ffe9a8') })
  street.glow.draw(tubes.scaled(2), NEON.x + 5, NEON.y + 5)
}

/** The wet road mirrors the lights above it in short strokes, which fade and scatter towards the viewer. */
function wetRoad(night: Canvas): void {
  night.rect(0, ROAD, W, H - ROAD, (x, y) => {
    const [row, depth] = [y >> 1, (y - ROAD) / (H - ROAD)]
    const stroke = Math.floor((x + chance(row, 0, 1) * 9) / 9)
    if (chance(stroke, row, 2) < 0.15 + depth * 0.6) return 0
    const drift = Math.round((chance(row, 0, 3) - 0.5) * (4 + depth * 12))
    const mirrored = unpack(night.get(Math.max(0, Math.min(W - 1, x + drift)), GROUND - 8 - (row * 2 - ROAD)))
    const sheen = (mirrored[0] + mirrored[1] + mirrored[2]) / 765
    return sheen < 0.6 ? 0 : pack(mix(unpack(night.get(x, y)), mirrored, 0.5 - Math.floor(depth * 3) * 0.13))
  })
}

/** A phone shows about 375 x 440 pixels near the middle. The rest is a margin, because the page moves the picture. */
export function hero(): Canvas {
  const behind = new Canvas(W, H)
  sky(behind, 330)
  moon(behind, 128, 176) // low enough for the smallest phone to show it
  skyline(behind, GROUND, '#2c4069', 5, 150, 232)
  skyline(behind, GROUND, '#1c2e53', 11, 120, 196)

  const street = new Street(W, H)
  street.day.rect(0, GROUND - 2, W, KERB - GROUND + 2, slabs())
  street.day.rect(0, KERB, W, 5, plaza(3))
  street.day.rect(0, KERB + 5, W, 2, plaza(0))
  street.day.rect(0, ROAD, W, H, asphalt())
  houses(street)
  neonSign(street)
  street.put(paint(tree('leaf', 1, 3)), 392, GROUND + 26)
  street.put(paint(planter('cream')), HOUSE + 88, GROUND + 14)
  street.put(paint(streetLamp(), 1), 118, GROUND + 14)
  street.shine([118, GROUND - 98, 34, 30], isWarm)
  street.lights.push(...LIGHTS)

  const night = street.atNight(behind)
  wetRoad(night)
  return night
}
