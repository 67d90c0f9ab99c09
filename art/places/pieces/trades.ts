// What people work at: counters, sewing machines, mills, a barber's chair.
import type { Canvas } from '../../tools/canvas'
import { ramps, type RampName } from '../../tools/palette'
import type { Capability, Piece, Spot } from '../place'
import { block, board, folds, grain, mirrored } from './parts'

const { wood, woodPale, woodDark, white, cream, steel, black, yellow, red, stone } = ramps

/** Somebody serves behind it, somebody is served before it, and two wait their turn. */
export const serviceCounter = (front: RampName, serves: Capability[], asks: Capability[] = ['queue']): Piece => ({
  name: `service-counter-${front}`,
  w: 132,
  h: 60,
  foot: [1, 130, 28],
  spots: [
    { does: 'use', x: 60, up: 38, face: 'down', can: serves, as: 'counter' },
    { does: 'use', x: 60, up: -12, face: 'up', can: asks, as: 'served' },
    ...[30, 2].map((x): Spot => ({ does: 'use', x, up: -24, face: 'right', can: ['queue'], as: 'queue' })),
  ],
  draw(c) {
    block(c, 3, 14, 126, 18, 27, ramps[front], 4)
    for (let x = 6; x < 120; x += 30) board(c, x, 36, 28, 19, ramps[front], 3.5)
    block(c, 1, 12, 130, 18, 3, woodPale)
    grain(c, 3, 13, 126, 16, 2)
    c.stamp(98, 3, 22, 22, (b) => {
      b.lit(0, 10, 22, 12, steel, 3.5)
      b.lit(3, 0, 16, 11, black, 3)
      b.rect(5, 2, 12, 6, ramps.green(4))
    })
    c.stamp(14, 16, 16, 9, (b) => b.lit(0, 0, 16, 9, cream, 4))
  },
})

function stoolSeat(c: Canvas): void {
  c.round(1, 1, 24, 12, 4, red(2.5))
  c.round(1, 1, 24, 8, 4, red(4))
}

/** Bench and stool are there while the studio has set this machine up; the seat hides the legs of whoever sews. */
export function sewingMachine(n: number): Piece {
  const name = `sewing_machine_${n}`
  const record = { requires_workstation: name }
  const stool: Piece = {
    name: 'sewing-stool',
    w: 26,
    h: 26,
    record,
    draw(c) {
      for (const x of [4, 19]) c.lit(x, 10, 3, 15, wood, 2.5)
      stoolSeat(c)
    },
  }
  const seat: Piece = { ...stool, name: 'sewing-stool-seat', sort: 0, record: { ...record, seat_pose: name } }
  return {
    name: 'sewing-machine',
    w: 76,
    h: 62,
    foot: [1, 74, 22],
    record,
    frames: 2,
    states: { running: [0, 1] },
    spots: [{ does: 'sit', x: 38, up: -6, face: 'up', can: ['sew', 'work'], called: name, anim: { self: '' } }],
    parts: [
      [stool, 25, -22],
      [seat, 25, -22],
    ],
    draw(c, frame) {
      for (const x of [5, 66]) c.lit(x, 38, 5, 23, black, 3.5)
      block(c, 1, 18, 74, 20, 5, wood)
      c.stamp(8, 24, 26, 11, (b) => b.lit(0, 0, 26, 11, ramps.pink, 4))
      c.stamp(22, 4, 38, 26, (b) => {
        b.lit(0, 22, 38, 4, black, 3)
        b.lit(26, 4, 9, 19, black, 3.5)
        b.round(2, 4, 32, 9, 3, black(3.5))
        b.rect(8, 7, 16, 1, yellow(4))
        b.rect(5, 13, 2, 5 + frame * 3, steel(5))
        b.lit(27, 0, 4, 4, red, 4)
        b.oval(34, 6, 4, 11, steel(3 + frame))
      })
    },
  }
}

/** Millstones under a hopper, there while the workshop has set this one up. */
export const mill = (n: number): Piece => ({
  name: 'mill',
  w: 72,
  h: 84,
  foot: [3, 66, 26],
  record: { requires_workstation: `mill_${n}` },
  frames: 4,
  states: { running: [1, 2, 3] },
  spots: [{ does: 'use', x: 36, up: -12, face: 'up', can: ['mill', 'work'], anim: { self: '' } }],
  draw(c, frame) {
    block(c, 3, 44, 66, 20, 19, wood)
    board(c, 24, 67, 24, 13, wood, 2.5)
    c.round(11, 32, 50, 28, 10, stone(2.5))
    c.oval(11, 28, 50, 22, stone(4.5))
    for (let x = 14 + frame * 3; x < 58; x += 12) c.rect(x, 50, 1, 7, stone(1))
    c.stamp(18, 3, 36, 34, (b) => {
      b.slant(6, 28, [0, 36], [14, 22], woodPale(3.5))
      b.slant(6, 28, [28, 36], [19, 22], woodPale(2))
      b.lit(0, 0, 36, 8, woodPale, 4)
      b.rect(3, 2, 30, 4, yellow(4.5))
    })
    if (frame) c.rect(34, 70, 3, 4 + frame * 2, white(5))
  },
})

export const barberChair = (face: 'left' | 'right' = 'right'): Piece => ({
  name: `barber-chair-${face}`,
  w: 44,
  h: 56,
  foot: [6, 32, 14],
  shadow: 'round',
  sort: 20,
  spots: [
    { does: 'sit', x: 22, up: 17, face, can: ['haircut'] },
    { does: 'use', x: face === 'right' ? -12 : 56, up: 8, face, can: ['work'], as: 'barber' },
  ],
  draw: (c) =>
    mirrored(c, face === 'left', (d) => {
      d.oval(7, 47, 30, 8, steel(3))
      d.lit(18, 38, 7, 12, steel, 4)
      d.round(5, 28, 32, 12, 3, red(3))
      d.rect(8, 29, 26, 2, red(5))
      d.round(3, 4, 9, 32, 3, red(3.5))
      d.rect(5, 6, 2, 24, red(5))
      d.lit(35, 42, 8, 3, steel, 4)
    }),
})

/** The hood over a perm; its lamp blinks while it dries. */
export const hoodDryer = (): Piece => ({
  name: 'hood-dryer',
  w: 36,
  h: 76,
  foot: [6, 24, 10],
  shadow: 'round',
  frames: 2,
  states: { running: [1, 0] },
  spots: [{ does: 'use', x: 18, up: -12, face: 'up', can: ['operate'], anim: { self: '' } }],
  draw(c, frame) {
    c.oval(6, 67, 24, 8, steel(3))
    c.lit(16, 24, 4, 46, steel, 4)
    c.round(3, 2, 30, 26, 11, ramps.teal(4))
    c.rect(9, 5, 9, 2, ramps.teal(5))
    c.oval(5, 20, 26, 9, ramps.teal(1.5))
    c.rect(16, 12, 4, 3, frame ? yellow(5) : ramps.teal(2))
  },
})

export const clothesRail = (salt = 0): Piece => ({
  name: `clothes-rail-${salt}`,
  w: 108,
  h: 68,
  foot: [3, 102, 12],
  spots: [30, 78].map((x) => ({ does: 'use', x, up: -12, face: 'up', can: ['shop'] })),
  draw(c) {
    for (const x of [3, 102]) c.lit(x, 4, 3, 63, steel, 4)
    c.lit(3, 4, 102, 3, steel, 4)
    const cloths = ['red', 'cream', 'teal', 'navy', 'yellow', 'pink', 'purple', 'green'] as const
    for (let i = 0; i < 7; i++) {
      const [r, long] = [ramps[cloths[(i * 3 + salt) % 8]!], 30 + ((i + salt) % 3) * 8]
      c.stamp(9 + i * 13, 9, 12, long, (b) => {
        b.slant(0, 5, [4, 8], [0, 12], r(4.5))
        b.rect(0, 5, 12, long - 5, r(3.5))
        folds(b, 0, 6, 12, long - 6, 8)
      })
    }
  },
})

/** In at nine, out at five. */
export const timeClock = (): Piece => ({
  name: 'time-clock',
  w: 30,
  h: 64,
  foot: [3, 24, 10],
  spots: [{ does: 'use', x: 15, up: -12, face: 'up', can: ['clock'] }],
  draw(c) {
    block(c, 3, 2, 24, 6, 55, woodDark, 4)
    c.oval(6, 11, 18, 18, white(4))
    c.rect(15, 14, 1, 7, black(2))
    c.rect(10, 20, 5, 1, black(2))
    c.rect(8, 36, 14, 2, black(0))
    c.rect(11, 32, 8, 5, cream(4))
  },
})
