// The street after dark, for the sign-in page: day pictures from ../places, dimmed, and lit again where lamps reach.
import { drawing, type Family } from '../family'
import { Canvas, type Material } from '../tools/canvas'
import { stepped } from '../tools/dither'
import { reduceColours } from '../tools/reduce'
import { compose, paint } from '../places/compose'
import { asphalt, chance, roofTiles, slabs } from '../places/materials'
import { ramps } from '../tools/palette'
import { miniMarket, restaurant } from '../places/pieces/buildings'
import { tree } from '../places/pieces/nature'
import { planter, streetLamp } from '../places/pieces/street'
import { residentialStreet as street } from '../places/places/residential-street'
import { resident } from '../places/resident'
import { show } from '../places/show'
import { CAST } from '../residents/cast'
import type { Look } from '../residents/residents'

type Rgb = [number, number, number]
type Light = { x: number; y: number; reach: number; tint: Rgb; strength: number; flat?: number }

const hex = (text: string): Rgb => [1, 3, 5].map((i) => parseInt(text.slice(i, i + 2), 16)) as Rgb
const pack = ([r, g, b]: Rgb): number => {
  const part = (v: number): number => Math.max(0, Math.min(255, Math.round(v)))
  return (0xff000000 | (part(b) << 16) | (part(g) << 8) | part(r)) >>> 0
}
const unpack = (c: number): Rgb => [c & 255, (c >> 8) & 255, (c >> 16) & 255]
const mix = (a: Rgb, b: Rgb, t: number): Rgb => a.map((v, i) => v + (b[i]! - v) * t) as Rgb

const SKY = ['#0b1730', '#10203f', '#172c50', '#223a62', '#33497a', '#4d5a8c', '#74698f'].map(hex)

const sky =
  (height: number): Material =>
  (x, y) => {
    const at = Math.min(SKY.length - 1.001, (y / height) * (SKY.length - 1))
    const t = stepped(at % 1, x, y, 1)
    return pack(SKY[Math.floor(at) + t]!)
  }

/** Far towers: one flat colour, a lit edge, a few windows. */
function skyline(c: Canvas, ground: number, colour: Rgb, salt: number, low: number, high: number): void {
  for (let x = -6, n = 0; x < c.w; n++) {
    const w = 22 + Math.floor(chance(n, salt, 1) * 22)
    const top = ground - low - Math.floor(chance(n, salt, 2) * (high - low))
    c.rect(x, top, w, ground - top, pack(colour))
    c.rect(x, top, 1, ground - top, pack(mix(colour, [150, 170, 210], 0.18)))
    c.rect(x, top, w, 1, pack(mix(colour, [150, 170, 210], 0.25)))
    if (chance(n, salt, 3) < 0.4) c.rect(x + (w >> 1), top - 9, 1, 9, pack(colour))
    for (let j = top + 6; j < ground; j += 7)
      for (let i = x + 4; i < x + w - 4; i += 6)
        if (chance(i, j, salt) < 0.3)
          c.rect(i, j, 2, 3, pack(mix(colour, chance(i, j, 9) < 0.7 ? hex('#ffd98a') : hex('#8fd8e0'), 0.75)))
    x += w + (chance(n, salt, 4) < 0.3 ? 3 : 0)
  }
}

/** Day colours, dimmed; lamps bring them back, `glow` keeps them, `behind` shows where nothing is drawn. */
function lightUp(day: Canvas, glow: Canvas, lights: Light[], behind?: Canvas): Canvas {
  const night = new Canvas(day.w, day.h)
  for (let y = 0; y < day.h; y++)
    for (let x = 0; x < day.w; x++) {
      const seen = day.get(x, y)
      if (!seen) {
        night.dot(x, y, behind?.get(x, y) ?? 0)
        continue
      }
      if (glow.get(x, y)) {
        night.dot(x, y, glow.get(x, y))
        continue
      }
      const c = unpack(seen)
      const out: Rgb = [c[0] * 0.24 + 8, c[1] * 0.28 + 14, c[2] * 0.44 + 34]
      for (const { x: lx, y: ly, reach, tint, strength, flat = 1 } of lights) {
        const [dx, dy] = [x - lx, (y - ly) * flat]
        const far = dx * dx + dy * dy
        if (far >= reach * reach) continue
        const share = Math.min(1, stepped((1 - Math.sqrt(far) / reach) ** 1.3 * strength, x, y, 7))
        for (let i = 0; i < 3; i++) out[i]! += (c[i]! * tint[i]! - out[i]!) * share
      }
      night.dot(x, y, pack(out))
    }
  return night
}

/** The whole street as a band for wide windows: 1920 x 480, best seen at a third of its height. */
export function nightBanner(): Canvas {
  const town = compose(street)
  const seen = show(
    town,
    [
      { who: 'Edda', x: 1056, y: 300, face: 'left' },
      { who: 'Hugo', x: 1018, y: 300, face: 'right' },
    ],
    { 'street-lamp': 1 },
  )
  const top = 90
  const day = new Canvas(1920, 480),
    glow = new Canvas(1920, 480)
  for (const x of [-320, 960]) day.draw(seen, x, -top)
  const panes = new Map([2, 2.5, 3, 3.5, 4, 5].map((step) => [ramps.glass(step), ramps.yellow(Math.min(5, step + 1))]))
  const lights: Light[] = []
  for (const x of [-320, 960]) {
    for (const [lamp, foot] of [
      [583, 350],
      [937, 350],
      [267, 552],
      [1027, 552],
    ] as const) {
      lights.push(
        { x: x + lamp, y: foot - 100 - top, reach: 84, tint: [1.05, 0.92, 0.66], strength: 1 },
        { x: x + lamp, y: foot - 2 - top, reach: 92, tint: [1.05, 0.9, 0.62], strength: 0.9, flat: 2.6 },
      )
      for (let y = foot - 114; y < foot - 88; y++)
        for (let i = -12; i < 12; i++) {
          const [r, , b] = unpack(day.get(x + lamp + i, y - top))
          if (r > 200 && r - b > 40) glow.dot(x + lamp + i, y - top, day.get(x + lamp + i, y - top))
        }
    }
    lights.push(
      { x: x + 410, y: 280 - top, reach: 130, tint: [1.06, 0.92, 0.66], strength: 0.9, flat: 2.4 },
      { x: x + 780, y: 284 - top, reach: 120, tint: [1.08, 0.86, 0.58], strength: 0.9, flat: 2.4 },
      { x: x + 152, y: 240 - top, reach: 74, tint: [1.05, 0.88, 0.62], strength: 0.8 },
      { x: x + 1048, y: 240 - top, reach: 74, tint: [1.05, 0.88, 0.62], strength: 0.8 },
    )
  }
  for (let y = 0; y < 266 - top; y++)
    for (let x = 0; x < 1920; x++) {
      const c = day.get(x, y),
        [r, g, b] = unpack(c),
        at = (x + 320) % 1280
      // Somebody is at home behind two windows of three.
      const house = at < 304 || (at > 880 && at < 1216)
      if (
        house &&
        panes.has(c) &&
        chance(
          Math.floor((at < 304 ? at : at - 880) / (at < 304 ? 60.8 : 67.2)),
          y + top < 150 ? 1 : 2,
          at < 304 ? 5 : 8,
        ) < 0.66
      )
        glow.dot(x, y, panes.get(c)!)
      else if (r > 200 && g > 150 && r - b > 80) glow.dot(x, y, c)
    }
  return lightUp(day, glow, lights)
}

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

/** The restaurant under a lower roof, so that the upper third of the picture stays sky. */
function lowHouse(): Canvas {
  const whole = paint(restaurant(256))
  const c = new Canvas(256, 190)
  c.stamp(196, 1, 24, 40, (b) => {
    b.rect(0, 8, 24, 32, ramps.brick(3))
    b.lit(0, 0, 24, 9, ramps.stone, 4)
    b.rect(5, 2, 14, 4, ramps.black(1))
  })
  c.stamp(4, 14, 248, 50, (b) => {
    b.slant(3, 47, [14, 234], [0, 248], roofTiles(ramps.roof))
    b.lit(12, 0, 224, 5, ramps.roof, 4.5)
    for (const x of [46, 118, 190])
      b.stamp(x, 17, 20, 20, (d) => {
        d.rect(0, 0, 20, 20, ramps.cream(4))
        d.rect(2, 2, 16, 16, ramps.yellow(4.5))
        d.rect(9, 2, 2, 16, ramps.cream(4))
        d.rect(2, 9, 16, 2, ramps.cream(4))
      })
  })
  for (let y = 110; y < 236; y++) for (let x = 0; x < 256; x++) if (whole.get(x, y)) c.dot(x, y - 46, whole.get(x, y))
  return c
}

/** The shop without most of its flat roof. */
function lowShop(): Canvas {
  const whole = paint(miniMarket(272))
  const c = new Canvas(272, 152)
  c.draw(whole, 0, -52)
  c.lit(0, 0, 272, 7, ramps.teal, 4)
  c.rect(0, 0, 272, 1, ramps.teal(0))
  return c
}

/** 450 x 524; a phone shows the part from 37, 42 on, 375 x 440. The rest is room for its slow movement. */
export function nightStreet(w = 450, h = 524): Canvas {
  const ground = 376,
    kerb = 446,
    house = 158,
    shop = -134
  const day = new Canvas(w, h)
  const fore = new Canvas(w, h)
  const glow = new Canvas(w, h) // what shines by itself
  const put = (on: Canvas, what: Canvas, x: number, y: number): void => on.draw(what, x, y - what.h)

  day.rect(0, ground - 2, w, kerb - ground + 2, slabs())
  day.rect(0, kerb, w, 5, pack([196, 191, 174]))
  day.rect(0, kerb + 5, w, 2, pack([114, 105, 97]))
  day.rect(0, kerb + 7, w, h, asphalt())
  const behind = new Canvas(w, h)
  const above = sky(330)
  behind.rect(0, 0, w, ground, above)
  const moon = (x: number, y: number): boolean => Math.hypot(x - 92, y - 92) < 17 && Math.hypot(x - 99, y - 87) >= 15
  behind.rect(70, 70, 44, 44, (x, y) => (moon(x, y) ? pack(hex('#f4ead5')) : 0))
  skyline(behind, ground, hex('#2c4069'), 5, 150, 232)
  skyline(behind, ground, hex('#1c2e53'), 11, 120, 196)

  put(day, lowShop(), shop, ground)
  put(day, lowHouse(), house, ground)
  // Both places are open.
  const open = (x: number, ww: number, hh: number, colour: string): void =>
    day.rect(x, ground - hh, ww, hh, pack(hex(colour)))
  open(house + 40, 38, 68, '#f2c96b')
  day.slant(ground - 20, 20, [house + 48, house + 70], [house + 40, house + 78], pack(hex('#ffde8f')))
  open(shop + 180, 60, 68, '#c1eaec')
  day.rect(shop + 209, ground - 68, 2, 68, pack(hex('#59626f')))
  day.rect(shop + 180, ground - 46, 60, 2, pack(hex('#c44536')))

  // What is lit from inside keeps its day colours.
  const own = (
    from: Canvas,
    x: number,
    y: number,
    ww: number,
    hh: number,
    pick: (c: Rgb) => boolean = () => true,
  ): void => {
    for (let j = y; j < y + hh; j++)
      for (let i = x; i < x + ww; i++)
        if (from.get(i, j) && pick(unpack(from.get(i, j)))) glow.dot(i, j, from.get(i, j))
  }
  const warm = ([r, g, b]: Rgb): boolean => r > 200 && g > 160 && b < 190
  own(day, house + 118, ground - 78, 116, 52)
  own(day, house + 40, ground - 68, 38, 68)
  own(day, shop + 180, ground - 68, 60, 68)
  own(day, house + 40, ground - 164, 180, 26, warm)
  own(day, 0, ground - 72, shop + 168, 56)
  own(day, house + 16, ground - 62, 80, 24, warm)
  own(day, house + 18, ground - 122, 76, 34, ([r, , b]) => r > 200 && b > 150)
  own(day, 0, ground - 132, shop + 200, 30, ([r, g]) => r > 180 && g > 130)

  // A board on the corner of the shop carries the neon sign.
  const [bx, by] = [shop + 246, ground - 142]
  fore.rect(bx - 3, by + 6, 4, 3, pack(hex('#34354a')))
  fore.rect(bx, by, 34, 34, pack(hex('#070612')))
  fore.rect(bx + 1, by + 1, 32, 32, pack(hex('#1c1c30')))
  put(fore, paint(tree('leaf', 1, 3)), 392, ground + 26)
  put(fore, paint(planter('cream')), house + 88, ground + 14)
  put(fore, paint(streetLamp(), 1), 118, ground + 14)
  for (let y = 0; y < h; y++)
    for (let x = 0; x < w; x++)
      if (fore.get(x, y)) {
        day.dot(x, y, fore.get(x, y))
        glow.clear(x, y, 1, 1)
      }
  own(day, 118, ground - 98, 34, 30, warm)
  const tube = { c: pack(hex('#9ff3f5')), s: pack(hex('#ff9aa8')), b: pack(hex('#ffe9a8')) } as Record<string, number>
  SODA.forEach((row, j) =>
    [...row].forEach((k, i) => {
      if (tube[k]) glow.rect(bx + 5 + i * 2, by + 5 + j * 2, 2, 2, tube[k]!)
    }),
  )

  const lights: Light[] = [
    { x: 135, y: ground - 84, reach: 92, tint: [1.05, 0.92, 0.66], strength: 1 },
    { x: 135, y: ground + 18, reach: 80, tint: [1.05, 0.9, 0.62], strength: 0.85, flat: 2.6 },
    { x: house + 176, y: ground - 50, reach: 104, tint: [1.08, 0.86, 0.6], strength: 0.95 },
    { x: house + 174, y: ground + 14, reach: 116, tint: [1.08, 0.86, 0.58], strength: 0.95, flat: 3 },
    { x: house + 59, y: ground + 8, reach: 60, tint: [1.08, 0.88, 0.6], strength: 0.9, flat: 2 },
    { x: shop + 210, y: ground + 12, reach: 78, tint: [0.8, 1.02, 1.05], strength: 0.85, flat: 2.4 },
    { x: shop + 210, y: ground - 62, reach: 66, tint: [0.85, 1, 1.02], strength: 0.6 },
    { x: bx + 17, y: by + 17, reach: 56, tint: [0.6, 1.1, 1.2], strength: 0.9 },
    { x: house + 56, y: ground - 106, reach: 60, tint: [1.15, 0.72, 0.66], strength: 0.6 },
  ]
  // The page darkens its lower part again, so the lamps are stronger here.
  const night = lightUp(
    day,
    glow,
    lights.map((l) => ({ ...l, strength: l.strength * 1.2 })),
    behind,
  )
  // The road is wet: it mirrors what shines above it, in broken lines.
  for (let y = kerb + 7; y < h; y++)
    for (let x = 0; x < w; x++) {
      const wave = Math.round(Math.sin(y * 1.3) * 2)
      const mirrored = unpack(
        night.get(Math.max(0, Math.min(w - 1, x + wave)), Math.max(ground - 74, ground - 6 - (y - kerb - 7) * 2)),
      )
      const sheen = Math.max(0, (mirrored[0] + mirrored[1] + mirrored[2]) / 765 - 0.3) * (y % 3 ? 0.75 : 0.25)
      night.dot(x, y, pack(mix(unpack(night.get(x, y)), mirrored, Math.min(0.7, sheen))))
    }
  return night
}

/** Somebody on the way home: the third row of frames walks to the right. */
function passerBy(): Canvas {
  const c = new Canvas(6 * 32, 3 * 64)
  const student = { ...CAST.Milo, accessory: ['Backpack', 4] } satisfies Look
  for (const [row, does] of ['idle', 'walk'].entries())
    for (let step = 0; step < 6; step++) c.draw(resident(student, does, 'right', step), step * 32, (row + 1) * 64)
  return c
}

export const night: Family = {
  name: 'night',
  code: ['art/interface', 'art/places', 'art/residents'],
  pictures: () => [
    drawing('public/assets/ui/login_hero.png', () => reduceColours(nightStreet())),
    drawing('public/assets/ui/street_banner.png', () => reduceColours(nightBanner())),
    drawing('public/assets/characters/char_01.png', passerBy),
  ],
}
