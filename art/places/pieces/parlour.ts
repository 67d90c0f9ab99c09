// The floors, walls and furniture of an ice-cream parlour.
import type { Canvas, Material } from '../../tools/canvas'
import { ramps } from '../../tools/palette'
import { chance, WALL } from '../materials'
import type { Piece } from '../place'
import { cocoa, FLAVOURS, mint, scoop, wafer } from './ices'
import { cushion, mirrored } from './parts'
import { arch, facingSeats, turned } from './shop-parts'

const { pink, cream, white, steel, yellow, woodPale, wood, red, glass, black, blue } = ramps

/** A cream-coloured floor with coloured sprinkles. */
export const sprinkles: Material = (x, y) => {
  const [i, j] = [Math.floor(x / 18), Math.floor(y / 14)]
  const [u, v] = [(x % 18) - 2 - Math.floor(chance(i, j, 61) * 11), (y % 14) - 2 - Math.floor(chance(i, j, 62) * 8)]
  const pick = Math.floor(chance(i, j, 63) * 10)
  const isOn = pick % 2 ? u >= 0 && u < 4 && v === u >> 1 : v >= 0 && v < 3 && u === 0
  if (isOn && pick < 5) return [pink(4), mint(2), yellow(4), blue(5), pink(4.5)][pick]!
  return cream(x % 72 === 16 || y % 56 === 40 ? 2.5 : 3)
}

/** A mint-green wall with pink icing running down it, above a skirting board like a wafer. */
export const icedWall: Material = (x, y) => {
  if (y >= WALL - 22)
    return y < WALL - 19 ? cream(5) : woodPale(y > WALL - 3 ? 1.5 : (x + y) % 8 && (x - y + 800) % 8 ? 4 : 2.5)
  const across = ((x % 14) - 6.5) / 7
  const round = Math.sqrt(1 - across * across) * 6
  const drip = Math.floor(x / 14) % 2 ? 12 + chance(Math.floor(x / 14), 64) * 16 + round : 14 - round
  if (y < drip) return pink(y > drip - 2 ? 3 : x % 14 === 3 && y > 12 ? 5 : 4)
  return mint(y < drip + 2 ? 2.5 : x % 14 < 7 ? 4 : 3.5)
}

export const giantCone = (): Piece => ({
  name: 'giant-cone',
  w: 48,
  h: 112,
  footprint: [7, 34, 12],
  shadow: 'round',
  draw(c) {
    c.oval(7, 99, 34, 12, mint(2))
    c.oval(7, 97, 34, 11, mint(4))
    c.slant(58, 46, [7, 41], [21, 27], wafer)
    c.slant(58, 46, [33, 41], [25, 27], (x, y) => woodPale((x + y) % 5 ? 3 : 2))
    for (const [i, r] of [wood, mint, pink].entries())
      c.stamp(5 + i * 2, 37 - i * 15, 38 - i * 4, 28, (b) => {
        b.oval(1, 0, b.w - 2, 44, (x, y) => (y > 22 ? 0 : r(x > b.w - 10 ? 3 : 4)))
        for (let x = 0; x < b.w - 4; x += 7) b.oval(x, 18 + (x % 2) * 2, 9, 8, r(x > b.w - 14 ? 3 : 4))
        b.rect(7, 8, 3, 5, r(5))
      })
    c.stamp(21, 2, 7, 7, (b) => scoop(b, 0, 0, 7, red))
  },
})

function sundae(c: Canvas, x: number, y: number, n: number): void {
  c.stamp(x, y, 14, 20, (b) => {
    b.line(10, 6, 13, 0, woodPale(4))
    scoop(b, 0, 5, 7, FLAVOURS[n % 8]!)
    scoop(b, 6, 5, 7, FLAVOURS[(n + 3) % 8]!)
    scoop(b, 3, 2, 7, FLAVOURS[(n + 1) % 8]!)
    b.rect(5, 0, 3, 3, red(3.5))
    b.slant(10, 6, [0, 13], [4, 9], glass(5))
    b.rect(5, 16, 3, 2, glass(3))
    b.rect(3, 18, 7, 2, glass(4))
  })
}

/** A marble table with two wire chairs, a sundae, and a second sundae or a milkshake. */
export const parlourTable = (n: number): Piece => ({
  name: `table-for-two/parlour-${n}`,
  w: 112,
  h: 58,
  footprint: [4, 104, 20],
  sort: 14,
  table: true,
  spots: facingSeats(112, ['eat', 'rest']),
  draw(c) {
    const r = n % 2 ? pink : mint
    for (const flip of [false, true])
      mirrored(c, flip, (d) => {
        d.slant(42, 14, [9, 11], [6, 8], white(3.5))
        d.slant(42, 14, [21, 23], [24, 26], white(3))
        d.slant(22, 18, [4, 6], [6, 8], white(4))
        d.art(
          1,
          13,
          [
            '.oo...oo.',
            'oooo.oooo',
            'ooooooooo',
            'ooooooooo',
            'ooooooooo',
            '.ooooooo.',
            '..ooooo..',
            '...ooo...',
            '....o....',
          ],
          { o: red(4.5) },
        )
        d.oval(5, 36, 22, 9, r(2))
        d.oval(5, 34, 22, 9, r(4))
      })
    c.oval(45, 50, 22, 7, yellow(3))
    c.lit(54, 36, 4, 17, yellow, 3.5)
    c.oval(29, 17, 54, 23, r(2))
    c.oval(29, 14, 54, 23, r(3.5))
    c.oval(33, 16, 46, 18, white(4))
    sundae(c, 38, 8, n)
    if (n % 3) sundae(c, 61, 10, n + 2)
    else
      c.stamp(64, 9, 9, 20, (b) => {
        b.rect(5, 0, 1, 6, red(4))
        b.oval(0, 3, 9, 6, white(5))
        b.slant(7, 13, [0, 9], [2, 7], turned(pink, 0, 9, 4))
      })
  },
})

export const macaronSeat = (r: 'pink' | 'yellow' | 'purple', face: 'left' | 'right'): Piece => ({
  name: `macaron-seat-${r}`,
  w: 36,
  h: 30,
  footprint: [3, 30, 14],
  shadow: 'round',
  sort: 14,
  spots: [{ does: 'sit', x: 18, up: 13, face, can: ['eat', 'rest'] }],
  draw(c) {
    c.oval(1, 12, 34, 17, ramps[r](3.5))
    c.oval(2, 8, 32, 16, cream(5))
    c.oval(1, 4, 34, 17, (x) => ramps[r](x % 2 ? 3 : 4))
    c.oval(1, 1, 34, 17, ramps[r](4.5))
    c.oval(7, 4, 12, 4, ramps[r](5))
  },
})

export const doughnutTable = (): Piece => ({
  name: 'doughnut-table',
  w: 62,
  h: 42,
  footprint: [3, 56, 22],
  shadow: 'round',
  table: true,
  draw(c) {
    c.oval(1, 8, 60, 33, woodPale(3))
    c.oval(1, 2, 60, 33, woodPale(4))
    c.oval(2, 1, 58, 28, (x, y) => (chance(x >> 1, y, 65) < 0.07 ? FLAVOURS[((x + y * 2) % 8) >> 1]!(5) : wood(2)))
    c.oval(22, 10, 18, 9, woodPale(3.5))
    c.oval(24, 14, 14, 5, wood(0))
  },
})

export const jukebox = (): Piece => ({
  name: 'jukebox',
  w: 50,
  h: 76,
  footprint: [2, 46, 18],
  glow: 110,
  frames: 3,
  loop: 360,
  spots: [{ does: 'use', x: 25, up: -12, face: 'up', can: ['operate'] }],
  draw(c, frame) {
    const lights = [pink, yellow, mint]
    arch(c, 1, 1, 48, 72, red(2))
    for (const i of [0, 1])
      arch(c, 3 + i * 4, 4 + i * 4, 44 - i * 8, 66 - i * 4, (_, y) => lights[((y >> 3) + frame + i) % 3]!(5 - i))
    arch(c, 11, 12, 28, 58, wood(2))
    arch(c, 13, 14, 24, 20, glass(5))
    c.oval(17, 19, 16, 14, black(2))
    c.rect(23, 24, 4, 4, red(4))
    c.rect(13, 36, 24, 6, (x) => (x % 3 ? cream(5) : red(3)))
    c.round(14, 46, 22, 22, 4, (x, y) => ((x + y) % 4 && (x - y + 80) % 4 ? wood(0.5) : yellow(4)))
    c.lit(1, 69, 48, 6, steel, 4)
  },
})

export const droppedCone = (): Piece => ({
  name: 'dropped-cone',
  w: 30,
  h: 24,
  layer: 'floor',
  draw(c) {
    c.oval(1, 14, 24, 9, pink(4))
    c.oval(24, 19, 5, 3, pink(4))
    scoop(c, 7, 9, 11, pink)
    c.slant(1, 11, [17, 19], [8, 18], wafer)
  },
})

/** A carpet like a boiled sweet. */
export const swirlRug = (): Piece => ({
  name: 'swirl-rug',
  w: 196,
  h: 112,
  layer: 'floor',
  draw(c) {
    for (let i = 0; i < 7; i++)
      c.oval(1 + i * 13 + (i % 2) * 3, 1 + i * 8 - (i % 2), 194 - i * 26, 110 - i * 15, (x, y) =>
        i % 2 ? cream(4) : mint((x + y * 2) % 4 ? 2.5 : 2),
      )
  },
})

/** A long seat under the window, ribbed like a wafer roll. */
export const windowSeat = (): Piece => ({
  name: 'window-seat',
  w: 124,
  h: 52,
  footprint: [1, 122, 22],
  sort: 16,
  spots: [
    { does: 'sit', x: 26, up: 13, face: 'right', can: ['eat', 'rest'] },
    { does: 'sit', x: 98, up: 13, face: 'left', can: ['eat', 'rest'] },
  ],
  draw(c) {
    for (let x = 2; x < 120; x += 12) c.round(x, 1, 12, 30, 5, turned(pink, x, 12, 3.5))
    c.rect(2, 38, 120, 13, wafer)
    for (const x of [1, 62]) cushion(c, x, 24, 61, 16, pink, 4)
    sundae(c, 55, 15, 4)
  },
})

/** A floor like a bar of milk chocolate. */
export const chocolate: Material = (x, y) => {
  const [u, v] = [(x + 28) % 44, (y + 20) % 25]
  if (u < 2 || v < 2) return cocoa(2.5)
  return cocoa(u < 4 || v < 4 ? 4.5 : u > 41 || v > 22 ? 3 : 3.5)
}

/** A machine that sells bubble gum. */
export const gumballs = (): Piece => ({
  name: 'gumballs',
  w: 36,
  h: 66,
  footprint: [6, 24, 10],
  shadow: 'round',
  draw(c) {
    c.slant(30, 35, [10, 26], [5, 31], turned(red, 5, 26))
    c.lit(13, 38, 10, 9, steel, 4.5)
    c.rect(15, 42, 6, 1, black(2))
    arch(c, 14, 51, 8, 8, black(2))
    c.oval(2, 3, 32, 30, glass(5))
    c.oval(4, 5, 28, 26, (x, y) => {
      const [i, j] = [x + ((y >> 2) % 2) * 2, y]
      if (y < 12) return 0
      return FLAVOURS[Math.floor(chance(i >> 2, j >> 2) * 8)]!(i % 4 && j % 4 ? 4.5 : 3)
    })
    c.round(11, 1, 14, 5, 2, red(4))
  },
})
