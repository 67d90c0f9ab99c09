// Appliances as a shop shows them: new, priced and switched on.
import type { Canvas } from '../../tools/canvas'
import { cos, sin } from '../../tools/maths'
import { ramps, type Ramp, type RampName } from '../../tools/palette'
import type { Piece } from '../place'
import { figures, glint, nth, screen, spotInFront, steam, trestle, wheel, writing } from './indoor-parts'
import { blades, block } from './parts'

const { white, steel, black, glass, yellow, red, blue, navy, orange, teal, pink, green, sand } = ramps

export function priceTag(c: Canvas, x: number, y: number, price: string): void {
  c.stamp(x, y, price.length * 4 + 3, 9, (b) => {
    b.rect(0, 0, b.w, 9, yellow(4.5))
    figures(b, 2, 2, price, red(2))
  })
}

const MINNOW = ['.oooo..o', 'o.oooooo', '.oooo..o']

function fish(c: Canvas, x: number, y: number, frame: number): void {
  c.slant(y + 2 + (frame % 2) * 2, 7, [x, x + 2], [x + 2, x + 12], orange(3))
  c.slant(y + 9, 7 + (frame % 2) * 2, [x + 2, x + 12], [x, x + 2], orange(2.5))
  c.oval(x + 16, y - 3, 12, 8, orange(2.5))
  c.oval(x + 8, y, 30, 19, orange(3.5))
  for (const i of [15, 25]) c.round(x + i, y + 1, 4, 17, 1, white(4))
  c.rect(x + 32, y + 6, 2, 3, black(1))
}

/** Eight televisions. One fish swims through all of them. */
export const televisionWall = (): Piece => ({
  name: 'television-wall',
  w: 244,
  h: 108,
  footprint: [1, 242, 20],
  glow: 240,
  frames: 12,
  loop: 420,
  spots: [spotInFront(30, 'shop'), spotInFront(214, 'shop')],
  draw(c, frame) {
    block(c, 1, 80, 242, 9, 18, white)
    for (let n = 0; n < 8; n++) {
      const [x, y] = [3 + (n % 4) * 60, 2 + (n >> 2) * 39]
      c.lit(x, y, 58, 37, black, 3)
      screen(c, x + 2, y + 2, 54, 32, (b) => {
        b.rect(0, 0, 54, 32, (i, j) =>
          blue(5 - Math.floor((y + j + (i % 2)) / 18) / 2 - ((x + i + j) % 44 < 6 ? 0 : 0.5)),
        )
        if (n > 3) {
          b.oval(-10 + n * 3, 26, 60, 14, sand(4))
          blades(
            b,
            8 + ((n * 13) % 36),
            30,
            [
              [-5, -14],
              [(frame % 2) * 2, -20],
              [6, -12],
            ],
            nth([green, pink], n),
          )
        }
        for (const i of [14, 40]) b.oval(i, 31 - ((frame * 8 + i * n) % 32), 3, 3, glass(5))
        for (let i = 0; i < 3; i++)
          b.art(((n * 17 + i * 9 + (12 - frame) * 6) % 72) - 9, 5 + ((n * 5 + i * 7) % 14), MINNOW, {
            o: nth([yellow, pink, teal], n)(5),
          })
        fish(
          b,
          ((frame + 4) % 12) * 23 - 30 - x,
          nth([12, 11, 14, 30, 48, 49, 47, 46, 28, 12, 14, 13], frame) - y,
          frame,
        )
      })
    }
    for (let n = 0; n < 4; n++) {
      c.lit(12 + n * 60, 82, 38, 5, black, 3.5)
      priceTag(c, 23 + n * 60, 93, nth(['399', '499', '599', '899'], n))
    }
  },
})

/** A fridge with round corners. If `open`, its lower door is open and shows the food inside. */
export const showFridge = (colour: RampName, price: string, open = false): Piece => ({
  name: `show-fridge-${colour}`,
  w: 48,
  h: 96,
  footprint: [2, 44, 24],
  spots: [spotInFront(24, 'shop')],
  draw(c) {
    const r = ramps[colour]
    for (const x of [6, 37]) c.lit(x, 90, 5, 5, steel, 4)
    c.round(2, 1, 44, 90, 7, r(2.5))
    c.round(2, 1, 44, 16, 7, r(5))
    c.round(3, 12, 41, 24, 4, r(4))
    c.round(3, 38, 41, 51, 4, r(4))
    for (const [y, h] of [
      [15, 17],
      [42, 42],
    ] as const)
      c.rect(6, y, 2, h, r(5))
    for (const y of [29, 43]) c.stamp(29, y, 11, 2, (b) => b.lit(0, 0, 11, 2, white, 3))
    priceTag(c, 11, 17, price)
    if (!open) {
      c.stamp(12, 60, 13, 17, (b) => {
        b.rect(0, 0, 13, 17, white(4))
        for (const [i, bar] of [green, yellow, orange, red].entries()) b.rect(2, 2 + i * 3, 4 + i * 2, 2, bar(3.5))
      })
      return
    }
    c.rect(5, 39, 34, 48, glass(5))
    for (let n = 0; n < 9; n++) {
      const [x, y] = [8 + (n % 3) * 10, 52 + Math.floor(n / 3) * 16]
      const high = nth([11, 7, 8, 6], n)
      c.stamp(x, y - high, 7, high, (b) => b.round(0, 0, 7, high, 2, nth([white, red, green, yellow, orange], n)(4)))
      c.rect(5, y, 34, 2, white(2))
    }
    c.stamp(39, 38, 7, 55, (b) => b.lit(0, 0, 7, 55, r, 4))
  },
})

/** A running washing machine; something of the colour `load` turns in its drum. */
export const showWasher = (colour: RampName, load: RampName, price: string): Piece => ({
  name: `show-washer-${colour}-${load}`,
  w: 44,
  h: 62,
  footprint: [1, 42, 22],
  frames: 4,
  loop: 200,
  spots: [spotInFront(22, 'shop')],
  draw(c, frame) {
    block(c, 1, 6, 42, 13, 42, ramps[colour], 4.5)
    c.rect(4, 22, 10, 4, ramps[colour](2))
    c.rect(27, 22, 12, 4, black(2))
    c.rect(28, 23, 3 + frame * 2, 2, teal(5))
    c.oval(18, 21, 6, 6, steel(3))
    c.oval(7, 28, 30, 30, steel(1))
    c.oval(8, 29, 28, 28, steel(5))
    c.oval(11, 32, 22, 22, navy(4))
    c.oval(12, 41, 20, 12, blue(5))
    const [dx, dy] = [Math.round(cos((frame * Math.PI) / 2) * 5), Math.round(sin((frame * Math.PI) / 2) * 5)]
    c.round(18 + dx, 40 + dy, 9, 6, 2, ramps[load](4))
    c.round(19 - dx, 41 - dy, 5, 4, 1, white(5))
    c.line(15, 38, 19, 35, white(5))
    priceTag(c, 6, 3, price)
  },
})

/** An air conditioner; fluttering ribbons show that it blows. */
export const showAirConditioner = (ribbon: RampName): Piece => ({
  name: `show-cooler-${ribbon}`,
  w: 58,
  h: 36,
  frames: 3,
  loop: 160,
  bare: true,
  draw(c, frame) {
    c.stamp(1, 1, 56, 18, (b) => {
      b.round(0, 0, 56, 18, 3, white(2.5))
      b.round(0, 0, 55, 12, 3, white(4))
      b.rect(4, 14, 48, 2, steel(1.5))
      figures(b, 43, 4, '18', blue(4))
      b.rect(4, 8, 20, 1, ramps[ribbon](4))
    })
    for (const x of [11, 27, 43])
      for (let j = 0; j < 16; j++)
        c.rect(x + Math.round((sin(j / 2.2 - frame * 2.1 + x) * j) / 6), 17 + j, 2, 1, ramps[ribbon](j % 6 < 3 ? 4 : 3))
  },
})

export const fanPodium = (): Piece => ({
  name: 'fan-podium',
  w: 116,
  h: 88,
  footprint: [3, 110, 26],
  shadow: 'round',
  frames: 3,
  loop: 110,
  spots: [spotInFront(58, 'shop')],
  draw(c, frame) {
    c.round(1, 58, 114, 29, 12, yellow(2))
    c.round(1, 54, 114, 26, 12, yellow(4.5))
    for (const [x, y, r] of [
      [24, 34, teal],
      [58, 18, red],
      [92, 38, blue],
    ] as const) {
      c.stamp(x - 10, y, 20, 74 - y, (b) => {
        b.oval(0, b.h - 8, 20, 8, r(3.5))
        b.lit(8, 0, 4, b.h - 4, white, 3)
      })
      c.stamp(x - 15, y - 15, 30, 30, (b) => {
        b.oval(0, 0, 30, 30, white(3.5))
        for (let n = 0; n < 3; n++) {
          const angle = ((n + frame / 3) * 2 * Math.PI) / 3
          b.oval(10 + Math.round(cos(angle) * 7), 10 + Math.round(sin(angle) * 7), 10, 10, r(4.5))
        }
        wheel(b, 15, 15, 15, r, 0, 0)
      })
    }
    priceTag(c, 70, 74, '39')
  },
})

type Gadget = (b: Canvas, r: Ramp) => void

// Each gadget is drawn in a square of 22 px, and stands on its lower edge.
const GADGETS = {
  kettle(b, r) {
    b.round(5, 2, 13, 12, 4, black(3))
    b.clear(7, 4, 9, 5)
    b.line(1, 10, 5, 16, r(3))
    b.line(2, 10, 6, 16, r(4))
    b.round(4, 8, 16, 13, 5, r(3.5))
    b.rect(7, 11, 2, 6, r(5))
    b.rect(4, 20, 16, 2, steel(4))
  },
  toaster(b, r) {
    for (const x of [4, 12]) b.round(x, 3, 7, 8, 2, ramps.woodPale(4))
    b.round(1, 8, 20, 14, 3, r(3))
    b.round(1, 8, 20, 4, 2, r(5))
    b.rect(3, 19, 16, 2, steel(5))
    b.rect(15, 14, 4, 2, black(2))
  },
  riceCooker(b, r) {
    b.round(1, 7, 20, 15, 5, white(3))
    b.round(1, 5, 20, 8, 4, r(4))
    b.rect(8, 4, 6, 2, white(4))
    b.rect(7, 15, 8, 4, black(2))
    b.rect(8, 16, 3, 2, orange(5))
  },
  blender(b, r) {
    b.slant(2, 12, [5, 17], [7, 15], glass(5))
    b.slant(7, 7, [7, 15], [8, 14], pink(4))
    b.rect(5, 0, 12, 2, r(2.5))
    b.slant(14, 8, [7, 15], [4, 18], r(3.5))
    b.oval(9, 16, 4, 4, white(4))
  },
  radio(b, r) {
    b.line(15, 9, 20, 0, steel(5))
    b.lit(0, 9, 22, 13, r, 3.5)
    b.rect(2, 12, 10, 8, (x, y) => ramps.cream((x + y) % 2 ? 4 : 1))
    b.rect(14, 12, 6, 3, yellow(5))
    b.oval(15, 16, 4, 4, white(4))
  },
  microwave(b, r) {
    block(b, 0, 4, 22, 5, 13, r, 4.5)
    b.rect(2, 11, 13, 8, black(2))
    b.rect(5, 15, 7, 3, yellow(4))
    for (const y of [11, 15]) b.rect(17, y, 3, 2, white(4))
  },
} satisfies Record<string, Gadget>

/** Two shelves of small appliances, each kind in several colours. */
export const gadgetStand = (upper: keyof typeof GADGETS, lower: keyof typeof GADGETS): Piece => ({
  name: `gadget-stand/${upper}-${lower}`,
  w: 116,
  h: 82,
  footprint: [1, 114, 30],
  spots: [spotInFront(30, 'shop'), spotInFront(86, 'shop')],
  draw(c) {
    block(c, 1, 16, 114, 12, 18, white)
    block(c, 1, 44, 114, 16, 21, white)
    c.lit(1, 64, 114, 14, navy, 4)
    for (let n = 0; n < 4; n++) {
      const colours = [red, teal, yellow, pink, blue, orange]
      c.stamp(6 + n * 27, 3, 22, 22, (b) => GADGETS[upper](b, nth(colours, n + upper.length)))
      c.stamp(6 + n * 27, 34, 22, 22, (b) => GADGETS[lower](b, nth(colours, n + lower.length + 3)))
      priceTag(c, 11 + n * 27, 67, nth(['19', '25', '49', '35'], n + lower.length))
    }
  },
})

/** Three laptops on a table; a game runs on one of them. */
export const laptopTable = (): Piece => ({
  name: 'laptop-table',
  w: 140,
  h: 64,
  footprint: [2, 136, 28],
  frames: 4,
  loop: 330,
  spots: [spotInFront(26, 'shop', 'computer'), spotInFront(112, 'shop', 'computer')],
  draw(c, frame) {
    trestle(c, 16, 26, ramps.woodPale, white, 4.5)
    for (let n = 0; n < 3; n++) {
      c.stamp(10 + n * 44, 4, 32, 30, (b) => {
        b.lit(2, 0, 28, 20, steel, 4.5)
        b.slant(20, 10, [2, 30], [0, 32], white(3))
        b.rect(5, 22, 22, 4, (x, y) => steel((x + y) % 2 ? 2 : 4))
        b.rect(4, 2, 24, 16, nth([ramps.purple, black, teal], n)(n === 1 ? 1 : 4))
        if (n === 0) b.oval(10, 5, 12, 10, pink(5))
        if (n === 2) writing(b, 7, 5, 18, 11, white(5))
        if (n !== 1) return
        for (const x of [6, 25]) b.rect(x, 4 + nth([0, 3, 6, 3], frame + (x % 2) * 2), 1, 6, white(5))
        b.rect(nth([8, 15, 22, 15], frame), nth([5, 9, 6, 13], frame), 2, 2, green(5))
      })
      priceTag(c, 18 + n * 44, 39, nth(['799', '999', '549'], n))
    }
  },
})

/** A cooker to try out, with noodles on the boil. */
export const showCooker = (): Piece => ({
  name: 'show-cooker',
  w: 96,
  h: 84,
  footprint: [1, 94, 26],
  frames: 4,
  loop: 240,
  spots: [spotInFront(70, 'shop')],
  draw(c, frame) {
    block(c, 1, 30, 94, 20, 33, red)
    c.lit(1, 30, 94, 20, black, 3.5)
    for (const x of [8, 38, 68]) {
      c.oval(x, 34, 20, 12, x === 38 ? orange(4) : steel(3))
      c.oval(x + 3, 36, 14, 8, black(2))
    }
    for (let x = 8; x < 90; x += 15) c.oval(x, 52, 5, 5, yellow(5))
    for (const x of [5, 50]) {
      c.lit(x, 59, 41, 21, red, 3.5)
      c.rect(x + 5, 66, 31, 11, x === 5 ? yellow(3) : glass(1))
      c.lit(x + 3, 61, 35, 2, steel, 4.5)
      glint(c, x + 18, 66, 11)
    }
    c.stamp(8, 26, 20, 16, (b) => {
      b.round(0, 2, 20, 14, 3, teal(3.5))
      b.oval(0, 0, 20, 8, teal(5))
      b.oval(2, 1, 16, 5, yellow(5))
    })
    steam(c, 18, 26, frame)
    priceTag(c, 74, 24, '459')
  },
})
