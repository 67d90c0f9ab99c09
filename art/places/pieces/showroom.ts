// What an appliance shop has besides appliances.ts: things to try, the till, the repair bench and the stock.
import { cos, sin } from '../../tools/maths'
import { ramps } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece } from '../place'
import { priceTag } from './appliances'
import {
  carton,
  emblem,
  EMBLEMS,
  figures,
  monitor,
  mug,
  nth,
  servedAt,
  sheet,
  spotInFront,
  trestle,
} from './indoor-parts'
import { block, board, cushion, grain } from './parts'

const { white, steel, black, yellow, red, navy, teal, green, wood, woodPale, woodDark, cream, orange, pink, purple } =
  ramps

export const loudspeaker = (): Piece => ({
  name: 'loudspeaker',
  w: 28,
  h: 60,
  footprint: [2, 24, 14],
  frames: 2,
  loop: 260,
  draw(c, frame) {
    block(c, 2, 1, 24, 8, 50, wood)
    c.rect(4, 11, 20, 45, black(2))
    c.oval(10, 13, 8, 8, steel(4))
    for (const y of [23, 39]) {
      c.oval(6 - frame, y - frame, 16 + 2 * frame, 15 + 2 * frame, yellow(3 + frame))
      c.oval(8, y + 2, 12, 11, black(4))
      c.oval(12, y + 5, 4, 4, black(1))
    }
  },
})

export const massageChair = (): Piece => ({
  name: 'massage-chair',
  w: 62,
  h: 64,
  footprint: [3, 56, 24],
  sort: 26,
  spots: [{ does: 'sit', x: 30, up: 22, face: 'right', lounging: true }],
  draw(c) {
    c.round(6, 52, 46, 11, 3, black(3))
    c.slant(6, 44, [1, 15], [8, 24], red(2.5))
    for (let n = 0; n < 4; n++) cushion(c, 8 + n * 2, 2 + n * 9, 13, 11, cream, 3.5)
    cushion(c, 16, 32, 32, 14, cream, 3.5)
    c.stamp(47, 38, 12, 22, (b) => cushion(b, 0, 0, 12, 22, red))
    c.stamp(7, 44, 40, 15, (b) => {
      b.round(0, 0, 40, 15, 6, red(3))
      b.rect(5, 2, 30, 1, red(5))
      b.rect(6, 10, 28, 2, teal(5))
    })
  },
})

/** A small pen in which a robot vacuum cleaner drives round some crumbs. */
export const robotPen = (): Piece => ({
  name: 'robot-pen',
  w: 104,
  h: 64,
  footprint: [1, 102, 56],
  sort: 50,
  frames: 12,
  loop: 300,
  spots: [spotInFront(52, 'shop')],
  draw(c, frame) {
    block(c, 1, 3, 102, 54, 6, yellow)
    c.rect(5, 7, 94, 46, (x, y) => teal(y < 11 || x < 8 ? 2 : (x + y) % 4 ? 4 : 4.5))
    for (let n = 0; n < 9; n++) c.rect(44 + ((n * 7) % 16), 27 + ((n * 5) % 7), 2, 1, nth([white, pink, yellow], n)(5))
    const angle = (frame * Math.PI) / 6
    c.stamp(41 + Math.round(cos(angle) * 32), 20 + Math.round(sin(angle) * 14), 22, 17, (b) => {
      b.oval(0, 3, 22, 14, black(3))
      b.oval(0, 0, 22, 14, white(4))
      b.oval(7, 3, 8, 6, steel(3))
      b.rect(10, 5, 2, 2, frame % 2 ? green(5) : red(4))
    })
    priceTag(c, 82, 52, '199')
  },
})

export const saleSign = (): Piece => ({
  name: 'sale-sign',
  w: 48,
  h: 70,
  footprint: [14, 20, 8],
  shadow: 'round',
  draw(c) {
    c.oval(13, 62, 22, 7, steel(3))
    c.lit(22, 36, 4, 29, steel, 4)
    for (let n = 0; n < 12; n++)
      c.oval(
        20 + Math.round(cos((n * Math.PI) / 6) * 18),
        18 + Math.round(sin((n * Math.PI) / 6) * 16),
        8,
        8,
        yellow(4),
      )
    c.oval(5, 5, 38, 34, red(3.5))
    figures(c, 13, 17, '30%', white(5), 2)
  },
})

export const vacuumStand = (): Piece => ({
  name: 'vacuum-stand',
  w: 84,
  h: 70,
  footprint: [1, 82, 18],
  spots: [spotInFront(42, 'shop')],
  draw(c) {
    block(c, 1, 50, 82, 13, 6, navy, 5)
    for (const [n, r] of [purple, orange, teal].entries())
      c.stamp(6 + n * 25, 3, 22, 57, (b) => {
        b.round(8, 0, 9, 9, 3, black(3.5))
        b.clear(10, 2, 5, 4)
        b.lit(9, 8, 3, 44, steel, 4.5)
        b.round(5, 18, 12, 26, 4, r(3.5))
        b.round(7, 27, 8, 12, 2, ramps.glass(4.5))
        b.rect(7, 35, 8, 3, ramps.stone(3))
        block(b, 0, 49, 22, 4, 4, r)
      })
    priceTag(c, 34, 59, '89')
  },
})

export const applianceTill = (): Piece => ({
  name: 'appliance-till',
  w: 140,
  h: 64,
  footprint: [1, 138, 28],
  spots: servedAt(74, 'checkout', 'work'),
  draw(c) {
    block(c, 2, 20, 136, 18, 25, navy, 5)
    block(c, 1, 18, 138, 18, 4, white)
    c.rect(2, 56, 136, 3, yellow(4))
    for (const x of [12, 114]) emblem(c, x, 41, EMBLEMS.bolt, yellow(4.5), 2)
    monitor(c, 102, 5, 28, 19, (b) => {
      b.rect(0, 0, 24, 15, teal(2))
      figures(b, 6, 5, '499', teal(5))
    })
    c.stamp(7, 3, 34, 28, (b) => {
      b.lit(0, 0, 34, 28, yellow, 4)
      for (let n = 0; n < 10; n++) {
        b.rect(3 + (n % 5) * 6, 4 + Math.floor(n / 5) * 12, 4, 9, black(3))
        b.rect(3 + (n % 5) * 6, 4 + Math.floor(n / 5) * 12, 4, 3, nth([orange, green, red], n)(4))
      }
    })
    sheet(c, 48, 23, 11, 10)
  },
})

/** A repair bench with an opened television that shows only noise. */
export const repairBench = (): Piece => ({
  name: 'repair-bench',
  w: 104,
  h: 76,
  footprint: [2, 100, 24],
  glow: 110,
  lit: true,
  frames: 3,
  loop: 150,
  spots: [{ ...spotInFront(64, 'work'), baseName: 'repair' }],
  draw(c, frame) {
    trestle(c, 32, 22, wood, steel)
    grain(c, 2, 33, 100, 20)
    c.lit(52, 36, 34, 15, green, 2)
    for (let n = 0; n < 6; n++) c.lit(55 + n * 5, 39 + (n % 2) * 5, 4, 4, nth([black, yellow, steel], n), 3.5)
    c.line(26, 14, 17, 2, steel(5))
    c.line(27, 14, 38, 3, steel(5))
    c.stamp(7, 14, 40, 33, (b) => {
      block(b, 0, 0, 40, 7, 26, woodDark, 5)
      b.round(3, 10, 26, 20, 4, (x, y) => white(chance(x, y, frame) * 4))
      for (const y of [11, 19]) b.oval(32, y, 5, 5, cream(4))
    })
    c.line(88, 38, 96, 18, red(3))
    c.line(96, 18, 80, 10, red(3))
    c.stamp(70, 9, 16, 9, (b) => {
      b.slant(0, 8, [5, 11], [0, 16], red(4))
      b.rect(3, 8, 10, 1, yellow(5))
    })
    mug(c, 91, 43, yellow)
    c.stamp(13, 61, 26, 13, (b) => board(b, 0, 0, 26, 13, red))
  },
})

/** Boxed appliances that are sold and wait for delivery. */
export const boxedStock = (): Piece => ({
  name: 'boxed-stock',
  w: 108,
  h: 86,
  footprint: [1, 106, 26],
  draw(c) {
    block(c, 1, 66, 106, 14, 5, wood)
    carton(c, 4, 3, 38, 12, 62)
    c.lit(13, 26, 20, 32, white, 3.5)
    c.rect(13, 37, 20, 1, woodPale(1))
    c.rect(16, 41, 2, 7, woodPale(1))
    emblem(c, 8, 65, EMBLEMS.bolt, navy(3))
    carton(c, 46, 38, 58, 10, 30)
    c.lit(52, 55, 30, 18, navy, 4)
    c.rect(55, 58, 24, 12, ramps.blue(5))
    sheet(c, 87, 56, 12, 14, pink)
    carton(c, 54, 16, 32, 9, 19)
    c.oval(63, 30, 12, 12, teal(3))
    c.oval(66, 33, 6, 6, woodPale(3))
  },
})

/** A bin of cheap cables. */
export const bargainBin = (): Piece => ({
  name: 'bargain-bin',
  w: 62,
  h: 52,
  footprint: [2, 58, 22],
  draw(c) {
    block(c, 2, 10, 58, 18, 23, steel, 2)
    for (let n = 0; n < 12; n++)
      c.stamp(5 + (n % 4) * 13 + (n % 3), 3 + (n >> 2) * 7 + ((n * 5) % 4), 11, 10, (b) => {
        b.lit(0, 0, 11, 10, nth([orange, white, teal, pink, yellow], n), 4)
        b.art(3, 3, ['.ooo.', 'o...o', 'o..oo', '.oo..'], { o: black(3) })
      })
    block(c, 2, 28, 58, 2, 21, red, 4.5)
    figures(c, 16, 35, '1.99', white(5), 2)
  },
})

/** A stand with a racing game that customers can play. */
export const gameStand = (): Piece => ({
  name: 'game-stand',
  w: 58,
  h: 84,
  footprint: [3, 52, 18],
  frames: 4,
  loop: 140,
  spots: [spotInFront(29, 'shop')],
  draw(c, frame) {
    c.round(3, 1, 52, 56, 5, purple(3))
    c.rect(6, 6, 46, 36, black(2))
    c.rect(8, 8, 42, 32, (_, y) => (y < 20 ? ramps.glass(4) : green((y + frame * 2) % 8 < 4 ? 4 : 3)))
    c.slant(20, 20, [27, 31], [12, 46], ramps.asphalt(3))
    c.rect(29, 20, 1, 20, (_, y) => ((y + 8 - frame * 2) % 8 < 4 ? white(5) : 0))
    c.stamp(nth([20, 23, 26, 23], frame), 32, 10, 6, (b) => b.lit(0, 0, 10, 6, red, 4))
    block(c, 3, 48, 52, 13, 22, purple, 4.5)
    for (const [x, r] of [
      [9, yellow],
      [34, teal],
    ] as const)
      c.stamp(x, 51, 15, 7, (b) => {
        b.round(0, 0, 15, 7, 3, r(4.5))
        for (const i of [3, 10]) b.rect(i, 2, 2, 2, black(3))
      })
    emblem(c, 22, 65, EMBLEMS.star, yellow(4.5), 2)
  },
})

/** Headphones above, telephones below, each secured by a cable. */
export const phoneStand = (): Piece => ({
  name: 'phone-stand',
  w: 100,
  h: 64,
  footprint: [1, 98, 22],
  spots: [spotInFront(50, 'shop')],
  draw(c) {
    c.lit(3, 1, 94, 28, navy, 4.5)
    block(c, 1, 27, 98, 18, 18, white)
    c.rect(1, 54, 98, 3, yellow(4))
    for (const [n, r] of [pink, white, orange, green].entries()) {
      const x = 9 + n * 22
      c.round(x + 1, 5, 14, 14, 6, r(4))
      c.round(x + 3, 7, 10, 14, 4, navy(4.5))
      for (const i of [0, 11]) c.round(x + i, 14, 5, 9, 2, r(4.5))
      c.stamp(x + 4, 29, 8, 12, (b) => {
        b.rect(0, 0, 8, 12, black(3))
        b.rect(1, 1, 6, 9, nth([teal, purple, yellow, red], n)(5))
      })
    }
  },
})
