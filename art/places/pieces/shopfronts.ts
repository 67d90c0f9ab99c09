// The shops of the shopping street: houses of one kind, each with its own things in the window.
import type { Canvas, Material } from '../../tools/canvas'
import { ramps, type RampName } from '../../tools/palette'
import { boards, chance, roofTiles } from '../materials'
import type { Part, Piece } from '../place'
import { airUnit, awning, hallway, houseDoor, lantern } from './buildings'
import { SIGNS } from './shop-signs'
import { board, books, foliage, folds } from './parts'

const { wood, woodPale, woodDark, white, cream, steel, glass, yellow, black, stone, red } = ramps

type Display = (c: Canvas, x: number, w: number, floor: number) => void

const dummy = (c: Canvas, x: number, floor: number, name: RampName, skirt: boolean): void =>
  c.stamp(x, floor - 42, 18, 42, (b) => {
    const r = ramps[name]
    b.oval(6, 0, 6, 7, cream(3.5))
    b.rect(8, 34, 2, 6, steel(2))
    b.rect(5, 40, 8, 2, steel(3))
    b.slant(8, 10, [5, 13], [3, 15], r(3.5))
    b.slant(18, skirt ? 17 : 14, [5, 13], skirt ? [1, 17] : [4, 14], r(skirt ? 3.5 : 2.5))
    b.rect(5, 17, 8, 2, yellow(4))
    folds(b, 2, 20, 14, 13, 5)
    b.rect(4, 9, 1, 8, r(5))
  })

const displays: Record<'clothes' | 'ice' | 'appliances' | 'sewing' | 'tools' | 'hair', Display> = {
  clothes(c, x, w, floor) {
    const colours = ['red', 'teal', 'yellow', 'purple', 'navy', 'pink'] as const
    for (let i = 0, at = x + 6; at + 20 < x + w; i++, at += 26) dummy(c, at, floor, colours[i % 6]!, i % 2 === 0)
    for (let at = x + 22; at + 8 < x + w; at += 52) {
      c.oval(at, floor - 7, 9, 6, ramps.orange(4))
      c.rect(at + 2, floor - 9, 5, 4, ramps.orange(3))
    }
  },
  ice(c, x, w, floor) {
    const cone = (at: number, size: number, names: RampName[]): void => {
      c.slant(floor - size, size, [at, at + size * 0.7], [at + size * 0.33, at + size * 0.37], woodPale(4))
      for (let j = 2; j < size - 4; j += 4)
        c.rect(Math.round(at + j * 0.34), floor - size + j, Math.round((size - j) * 0.65), 1, woodPale(2.5))
      names.forEach((name, i) => {
        const d = Math.round(size * 0.72) - i * 2
        c.oval(Math.round(at - 1 + i), Math.round(floor - size - d * 0.6 - i * d * 0.6), d + 2, d, ramps[name](4))
        c.oval(Math.round(at + 2 + i), Math.round(floor - size - d * 0.5 - i * d * 0.6), 4, 3, ramps[name](5))
      })
    }
    cone(x + 8, 19, ['pink', 'cream'])
    for (let i = 0, at = x + 30; at + 14 < x + w; i++, at += 15) {
      const r = ramps[(['pink', 'yellow', 'leaf', 'wood', 'blue'] as const)[i % 5]!]
      c.lit(at, floor - 8, 13, 8, steel, 4)
      c.oval(at + 1, floor - 15, 11, 10, r(4))
      c.rect(at + 3, floor - 13, 3, 1, r(5))
    }
  },
  appliances(c, x, w, floor) {
    for (let i = 0, at = x + 4; at + 28 < x + w; i++, at += 32) {
      c.stamp(at, floor - 42, 27, 19, (b) => {
        b.rect(0, 0, 27, 19, black(3))
        b.rect(2, 2, 23, 14, ramps[(['blue', 'orange', 'leaf'] as const)[i % 3]!](4))
        b.oval(14, 4, 7, 7, yellow(5))
        b.slant(9, 7, [8, 10], [3, 18], ramps.teal(3))
      })
      c.rect(at - 2, floor - 22, 32, 2, wood(4))
      if (i % 2)
        c.stamp(at + 3, floor - 19, 20, 19, (b) => {
          b.lit(0, 0, 20, 19, white, 4)
          b.oval(4, 5, 12, 12, steel(3))
          b.oval(6, 7, 8, 8, ramps.navy(3))
        })
      else
        c.stamp(at + 4, floor - 15, 19, 15, (b) => {
          b.lit(0, 3, 19, 12, red, 3.5)
          b.rect(4, 0, 11, 3, woodPale(4))
        })
    }
  },
  sewing(c, x, w, floor) {
    dummy(c, x + 5, floor, 'purple', true)
    c.stamp(x + 29, floor - 19, 28, 19, (b) => {
      b.lit(0, 14, 28, 5, wood, 4)
      b.lit(4, 3, 20, 5, black, 4)
      b.lit(19, 3, 6, 11, black, 4)
      b.rect(5, 8, 3, 6, steel(4))
      b.rect(9, 5, 8, 1, yellow(4))
      b.oval(24, 6, 4, 6, yellow(4))
    })
    for (let i = 0, at = x + 62; at + 9 < x + w; i++, at += 10) {
      const r = ramps[(['red', 'yellow', 'teal', 'pink', 'blue'] as const)[i % 5]!]
      c.rect(at, floor - 30 + (i % 3) * 3, 8, 30 - (i % 3) * 3, r(3.5))
      c.rect(at, floor - 30 + (i % 3) * 3, 2, 30 - (i % 3) * 3, r(5))
      c.rect(at + 2, floor - 31 + (i % 3) * 3, 4, 2, woodPale(4))
    }
  },
  tools(c, x, w, floor) {
    const chair = (at: number, r: typeof wood): void =>
      c.stamp(at, floor - 30, 18, 30, (b) => {
        b.lit(0, 0, 3, 30, r, 3.5)
        for (const y of [2, 7]) b.rect(3, y, 12, 3, r(4))
        b.lit(0, 15, 17, 4, r, 4)
        b.lit(14, 1, 3, 29, r, 2.5)
      })
    chair(x + 5, woodPale)
    c.stamp(x + 29, floor - 24, 26, 24, (b) => {
      b.lit(0, 4, 26, 4, wood, 4)
      b.lit(2, 8, 3, 16, wood, 3)
      b.lit(21, 8, 3, 16, wood, 3)
      b.lit(9, 0, 8, 4, ramps.teal, 4)
    })
    if (w > 84) chair(x + 61, wood)
    for (let at = x + 84; at + 14 < x + w; at += 17)
      c.stamp(at, floor - 36, 13, 36, (b) => {
        b.lit(0, 0, 13, 36, woodPale, 3.5)
        for (const y of [4, 14, 24]) b.lit(2, y, 9, 8, woodPale, 4)
      })
  },
  hair(c, x, w, floor) {
    for (let i = 0, at = x + 6; at + 34 < x + w; i++, at += 42) {
      c.stamp(at, floor - 44, 22, 24, (b) => {
        b.round(0, 0, 22, 24, 8, yellow(3.5))
        b.round(2, 2, 18, 20, 7, glass(5))
        b.slant(4, 15, [12, 15], [6, 9], white(5))
      })
      c.stamp(at + 2, floor - 22, 22, 22, (b) => {
        b.lit(0, 0, 6, 15, i % 2 ? ramps.teal : red, 3.5)
        b.lit(0, 9, 20, 6, i % 2 ? ramps.teal : red, 4)
        b.rect(9, 15, 3, 5, steel(4))
        b.rect(4, 20, 13, 2, steel(3))
      })
      for (const [k, name] of (['pink', 'blue', 'yellow'] as const).entries())
        c.lit(at + 27 + k * 4, floor - 12 - (k % 2) * 3, 3, 12 + (k % 2) * 3, ramps[name], 4)
    }
  },
}

interface Shopfront {
  name: string
  w: number
  h?: number
  wall: Material
  trim?: RampName
  main: RampName // the colour of the sign and awning
  roof?: 'flat' | 'tiles'
  shows: keyof typeof displays
  door?: RampName
  doorLeft?: boolean
  exit: string
  neon?: Piece
}

function upperWindow(c: Canvas, x: number, y: number, lit: boolean, curtain: RampName): void {
  c.stamp(x, y, 28, 34, (b) => {
    b.lit(0, 0, 28, 34, cream, 4)
    b.rect(3, 3, 22, 27, lit ? yellow(4.5) : glass(3))
    b.rect(3, 3, 22, 3, lit ? yellow(2.5) : glass(1))
    b.slant(5, 20, [3, 9], [3, 5], ramps[curtain](3.5))
    b.slant(5, 20, [19, 25], [23, 25], ramps[curtain](3.5))
    if (!lit) b.slant(7, 20, [14, 18], [8, 12], glass(5))
    b.rect(13, 3, 2, 27, cream(4))
    b.rect(3, 15, 22, 2, cream(4))
  })
  c.lit(x - 2, y + 33, 32, 4, cream, 4)
}

const roofGarden = (c: Canvas, x: number, y: number): void =>
  c.stamp(x, y, 34, 26, (b) => {
    b.lit(1, 15, 32, 11, wood, 3.5)
    foliage(b, 0, 2, 18, 16, ramps.leaf, 4, x)
    foliage(b, 15, 0, 19, 18, ramps.hedge, 4, y)
  })

export function shopfront(o: Shopfront): Piece {
  const { w, h = 232 } = o
  const trim = ramps[o.trim ?? 'cream']
  const main = ramps[o.main]
  const door = o.doorLeft ? 18 : w - 56
  const [left, wide] = o.doorLeft ? [70, w - 84] : [14, w - 84]
  const eaves = h - 176
  return {
    name: o.name,
    lit: true,
    w,
    h,
    layer: 'wall',
    footprint: [0, w, h],
    parts: [[houseDoor(o.door ?? o.main, o.exit), door, 0], ...(o.neon ? [[o.neon, door + 5, 82] satisfies Part] : [])],
    draw(c) {
      c.rect(1, eaves, w - 2, h - eaves - 1, o.wall)
      if (o.roof === 'tiles') {
        c.slant(4, eaves - 2, [12, w - 12], [1, w - 1], roofTiles(ramps.roof))
        c.lit(10, 2, w - 20, 5, ramps.roof, 4.5)
        c.lit(1, eaves, w - 2, 5, wood, 3.5)
      } else {
        c.lit(1, 1, w - 2, eaves - 2, trim, 4)
        c.rect(7, 7, w - 14, eaves - 12, (x, y) => (chance(x >> 1, y, 51) < 0.07 ? stone(2.5) : stone(3)))
        c.rect(7, 7, w - 14, 4, stone(1.5))
        airUnit(c, Math.round(w * (0.3 + chance(w, h) * 0.25)), eaves - 42)
        roofGarden(c, o.doorLeft ? w - 50 : 14, eaves - 34)
        c.lit(1, eaves - 2, w - 2, 8, trim, 4)
        c.rect(1, eaves + 6, w - 2, 1, trim(0.5))
      }
      c.shift(1, eaves + 7, w - 2, 4, -0.5)
      const count = Math.floor(w / 62)
      const curtains = ['white', 'pink', 'blue', 'cream', 'yellow'] as const
      for (let i = 0; i < count; i++) {
        const x = Math.round(((i + 0.5) * w) / count) - 14
        upperWindow(c, x, eaves + 14, chance(i, w, 64) < 0.3, curtains[Math.floor(chance(i, w, 65) * 5)]!)
        if (chance(i, w, 66) < 0.5)
          c.stamp(x - 2, eaves + 41, 32, 13, (b) => {
            foliage(b, 0, 0, 17, 9, ramps.leaf, 4, i)
            foliage(b, 15, 0, 17, 9, ramps.leaf, 4, i + 1)
            for (let k = 2; k < 30; k += 6) b.rect(k, 1 + (k % 4), 3, 3, ramps[curtains[(i + 1) % 5]!](4))
            b.lit(0, 8, 32, 5, wood, 3)
          })
      }
      // The ground floor, with the shop
      const top = h - 112
      c.rect(1, top, w - 2, 111, boards(main, 2.5, 12))
      c.lit(1, top, w - 2, 26, main, 3.5)
      c.rect(1, top + 26, w - 2, 1, main(0))
      c.stamp(left + (wide >> 1) - 52, top - 5, 104, 30, (b) => {
        b.round(0, 0, 104, 30, 4, yellow(3.5))
        b.round(2, 2, 100, 26, 3, cream(4))
        for (const [i, emblem] of SIGNS[o.shows].entries()) b.stamp(11 + i * 30, 4, 22, 22, emblem)
      })
      const floor = h - 18
      c.rect(left - 3, top + 36, wide + 6, floor - top - 33, woodDark(1))
      c.lit(left - 2, top + 37, wide + 4, floor - top - 36, trim, 4)
      c.rect(left + 1, top + 40, wide - 2, floor - top - 42, yellow(5))
      c.rect(left + 1, top + 40, wide - 2, 5, yellow(3))
      displays[o.shows](c, left + 2, wide - 4, floor - 2)
      for (let i = 0; i < 2; i++)
        for (let j = 0; j < 40; j++) {
          const x = left + Math.round(wide * (0.35 + i * 0.42)) - (j >> 1)
          if (j % 8 < 5) c.rect(x, top + 46 + j, 2, 1, white(5))
        }
      c.lit(left - 4, floor, wide + 8, 5, trim, 4)
      c.lit(1, h - 12, w - 2, 11, stone, 3.5)
      c.rect(door - 5, h - 77, 48, 77, trim(0.5))
      c.lit(door - 4, h - 76, 46, 76, trim, 4)
      hallway(c, door - 1, 40, 71)
      lantern(c, o.doorLeft ? door - 15 : door + 44, h - 68)
      awning(c, left - 6, top + 28, wide + 12, 18, main)
    },
  }
}

/** A barber's pole with red, white and blue stripes that move upwards. */
export const barberPole = (): Piece => ({
  name: 'barber-pole',
  w: 16,
  h: 50,
  frames: 4,
  loop: 160,
  draw(c, frame) {
    c.round(2, 1, 12, 8, 3, steel(4))
    c.round(2, 41, 12, 8, 3, steel(3))
    for (let y = 8; y < 42; y++)
      for (let x = 3; x < 13; x++) {
        const band = Math.floor((y + x + frame * 3) / 4) % 3
        const r = band === 0 ? red : band === 1 ? white : ramps.blue
        c.dot(x, y, r(x < 5 ? 5 : x > 10 ? 2.5 : 3.5))
      }
  },
})

/** A neon sign whose colours go out one after the other. */
export const neon = (what: 'cone' | 'scissors' | 'bolt'): Piece => {
  const art: Record<typeof what, string[]> = {
    cone: ['..aaa..', '.a...a.', 'a.....a', 'bbbbbbb', '.b...b.', '.b...b.', '..b.b..', '..b.b..', '...b...'],
    scissors: ['a.....b', '.a...b.', '..a.b..', '...a...', '..b.a..', 'bb...aa', 'b.b.a.a', 'bbb.aaa'],
    bolt: ['...aaa.', '..aaa..', '.aaaaa.', '...aa..', '..aa...', '.bb....', 'bb.....'],
  }
  return {
    name: `neon-${what}`,
    w: 28,
    h: 32,
    frames: 3,
    loop: 520,
    draw(c, frame) {
      c.round(1, 1, 26, 30, 4, black(1))
      c.round(2, 2, 24, 28, 3, black(2.5))
      const [a, b] = [frame !== 1, frame !== 2]
      const rows = art[what]
      const top = 16 - rows.length
      rows.forEach((row, j) =>
        [...row].forEach((k, i) => {
          if (k === 'a') c.rect(7 + i * 2, top + j * 2, 2, 2, a ? ramps.pink(5) : ramps.pink(1))
          if (k === 'b') c.rect(7 + i * 2, top + j * 2, 2, 2, b ? glass(5) : glass(0))
        }),
      )
    },
  }
}

/** A bus shelter with a bench. Its exit leads to the map of the city. */
export const busStop = (exit?: string): Piece => ({
  name: 'bus-stop',
  w: 124,
  h: 92,
  footprint: [4, 92, 22],
  sort: 16,
  spots: [
    { does: 'sit', x: 28, up: 12, face: 'right' },
    { does: 'sit', x: 66, up: 12, face: 'left' },
    { does: 'use', x: 134, up: -8, face: 'down', can: ['queue'], baseName: 'bus_queue' },
    { does: 'exit', x: 72, up: -22, face: 'down', exactName: exit },
  ],
  draw(c) {
    for (const x of [5, 90]) c.lit(x, 14, 4, 77, steel, 3.5)
    c.rect(9, 22, 81, 46, (x, y) => ((x + y * 2) % 46 < 9 ? glass(5) : glass(4)))
    c.rect(48, 22, 2, 46, steel(4))
    c.stamp(14, 28, 22, 30, (b) => {
      b.rect(0, 0, 22, 30, white(4))
      b.rect(2, 2, 18, 15, ramps.leaf(4))
      b.line(3, 14, 18, 4, red(3))
      b.line(4, 5, 17, 14, ramps.blue(3))
      for (const y of [20, 23, 26]) b.rect(3, y, 15 - (y % 5), 1, black(3))
    })
    c.lit(1, 8, 98, 9, ramps.blue, 3.5)
    c.rect(3, 9, 94, 1, ramps.blue(5))
    for (const y of [66, 71]) c.lit(12, y, 74, 4, wood, 4)
    for (const x of [18, 78]) c.rect(x, 75, 3, 14, steel(2))
    c.lit(112, 26, 3, 64, steel, 3.5)
    c.stamp(104, 4, 18, 22, (b) => {
      b.round(0, 0, 18, 22, 3, yellow(4))
      b.rect(3, 5, 12, 9, black(2))
      b.rect(4, 6, 10, 4, glass(5))
      b.rect(4, 14, 3, 2, black(2))
      b.rect(11, 14, 3, 2, black(2))
    })
  },
})

export const bookCart = (): Piece => ({
  name: 'book-cart',
  w: 76,
  h: 56,
  footprint: [4, 66, 14],
  spots: [{ does: 'use', x: 88, up: 0, face: 'down', can: ['read', 'shop'] }],
  draw(c) {
    for (const x of [10, 56]) {
      c.oval(x, 44, 11, 11, woodDark(3))
      c.oval(x + 3, 47, 5, 5, yellow(4))
    }
    board(c, 2, 8, 70, 38, wood, 3.5)
    for (const [row, y] of [10, 28].entries()) {
      c.rect(5, y, 64, 15, woodDark(1))
      books(c, 6, y + 1, 62, 14, 20 + row)
      c.rect(4, y + 15, 66, 2, wood(5))
    }
    awning(c, 2, 1, 70, 7, ramps.green)
  },
})

/** Buckets of flowers on steps. */
export const flowerStall = (): Piece => ({
  name: 'flower-stall',
  w: 104,
  h: 92,
  footprint: [4, 96, 22],
  spots: [
    { does: 'use', x: 52, up: -10, face: 'up', can: ['shop'] },
    { does: 'use', x: 118, up: 4, face: 'left', can: ['work'], baseName: 'florist' },
  ],
  draw(c) {
    for (const x of [4, 96]) c.lit(x, 18, 3, 72, wood, 3.5)
    for (let row = 0; row < 3; row++) {
      const y = 46 + row * 15
      c.lit(6, y + 8, 92, 5, wood, 4)
      for (let i = 0; i < 6; i++) {
        const x = 8 + i * 15
        const r = ramps[(['red', 'yellow', 'pink', 'purple', 'white', 'orange'] as const)[(i + row * 2) % 6]!]
        foliage(c, x, y - 10, 14, 11, ramps.leaf, 4, i + row)
        for (const [dx, dy] of [
          [1, -12],
          [6, -14],
          [10, -11],
          [4, -8],
          [9, -7],
        ] as const) {
          c.rect(x + dx, y + dy, 4, 4, r(4))
          c.rect(x + dx + 1, y + dy + 1, 2, 2, r === yellow ? ramps.orange(4) : yellow(5))
        }
        c.slant(y, 9, [x + 1, x + 13], [x + 3, x + 11], steel(3.5))
        c.rect(x + 2, y, 2, 7, steel(5))
      }
    }
    awning(c, 2, 4, 100, 20, ramps.pink)
  },
})
