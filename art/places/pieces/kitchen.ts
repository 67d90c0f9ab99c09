// Kitchen furniture. A counter is one piece, made of cupboards, drawers and sinks that are 32 px wide each.
import type { Canvas } from '../../tools/canvas'
import { ramps, type RampName } from '../../tools/palette'
import type { Piece, Spot } from '../place'
import { block, board, foliage, pot } from './parts'

const { white, steel, glass, wood, woodPale, woodDark, cream, black, yellow, stone } = ramps

type Unit = 'cupboard' | 'drawers' | 'sink'
interface Thing {
  w: number
  h: number
  paint: (b: Canvas) => void
}
type OnTop = 'board' | 'kettle' | 'jars' | 'plant' | 'toaster' | 'bread' | 'blocks'

const thing = (w: number, h: number, paint: (b: Canvas) => void): Thing => ({ w, h, paint })

const things: Record<OnTop, Thing> = {
  board: thing(22, 11, (b) => {
    b.round(0, 1, 22, 10, 2, woodPale(3))
    b.round(0, 1, 22, 8, 2, woodPale(4.5))
    b.oval(3, 2, 7, 5, ramps.red(4))
    b.oval(9, 3, 6, 5, ramps.red(4))
    b.rect(10, 4, 3, 2, ramps.red(5))
    b.rect(16, 3, 4, 4, ramps.green(4))
  }),
  kettle: thing(17, 17, (b) => {
    b.round(2, 5, 12, 12, 4, ramps.red(3))
    b.rect(4, 6, 3, 7, ramps.red(5))
    b.rect(4, 1, 9, 2, black(3))
    b.rect(3, 2, 2, 5, black(3))
    b.rect(12, 2, 2, 5, black(3))
    b.rect(14, 7, 3, 2, ramps.red(3))
    b.rect(3, 15, 10, 2, ramps.red(1.5))
  }),
  jars: thing(24, 14, (b) => {
    for (const [i, n] of (['orange', 'green', 'cream'] as const).entries()) {
      b.round(i * 8, 2, 7, 12, 1, glass(4.5))
      b.rect(i * 8, 6, 7, 7, ramps[n](3.5))
      b.rect(i * 8 + 1, 4, 1, 8, white(5))
      b.rect(i * 8, 0, 7, 3, wood(3.5))
      b.rect(i * 8 + 6, 3, 1, 10, ramps[n](2))
    }
  }),
  plant: thing(18, 22, (b) => {
    foliage(b, 0, 0, 18, 15, ramps.hedge, 3, 7)
    pot(b, 3, 11, 12, 11, ramps.orange)
  }),
  toaster: thing(19, 14, (b) => {
    b.round(0, 3, 19, 11, 3, steel(3.5))
    b.rect(3, 4, 13, 1, steel(5))
    b.rect(4, 0, 11, 4, ramps.sand(3))
    b.rect(5, 0, 9, 1, ramps.sand(1))
    b.rect(1, 11, 17, 2, steel(2))
    b.rect(16, 7, 2, 2, black(3))
  }),
  bread: thing(22, 12, (b) => {
    b.round(0, 2, 22, 10, 4, woodPale(2))
    b.round(0, 2, 22, 8, 4, woodPale(4))
    for (const x of [5, 10, 15]) b.line(x, 4, x + 2, 7, woodPale(5))
  }),
  blocks: thing(12, 17, (b) => {
    b.rect(0, 6, 12, 11, wood(3))
    b.rect(0, 6, 12, 2, wood(5))
    for (const x of [1, 5, 9]) {
      b.rect(x, 0, 2, 7, black(3))
      b.rect(x, 1, 1, 1, steel(5))
    }
  }),
}

/** Draws a thing that stands on a worktop: x is its middle, y its lower edge. */
const stand = (c: Canvas, t: Thing, x: number, y: number): void => c.stamp(x - (t.w >> 1), y - t.h, t.w, t.h, t.paint)

/** A counter. `units` lists its parts from left to right, `onTop` what stands on each of them (null: nothing). */
export function counter(units: Unit[], onTop: (OnTop | null)[] = [], front: RampName = 'teal'): Piece {
  const r = ramps[front]
  const w = units.length * 32 + 2
  const sinks = units.flatMap((u, i): Spot[] =>
    u === 'sink' ? [{ does: 'use', x: i * 32 + 17, up: -10, face: 'up', can: ['wash', 'cook'], baseName: 'sink' }] : [],
  )
  return {
    name: `counter/${units.map((u) => u[0]).join('')}-${front}-${onTop.map((t) => t?.[0] ?? '').join('')}`,
    w,
    h: 78,
    footprint: [1, w - 2, 30],
    spots: sinks,
    draw(c) {
      c.rect(2, 72, w - 4, 5, woodDark(1))
      block(c, 1, 14, w - 2, 27, 32, r, 4)
      // The worktop: pale stone with a few flecks and a lit front edge.
      c.rect(1, 14, w - 2, 25, cream(3))
      c.rect(1, 14, w - 2, 1, cream(1.5))
      c.rect(1, 37, w - 2, 3, cream(4.5))
      c.rect(1, 40, w - 2, 1, cream(0.5))
      for (let x = 6; x < w - 6; x += 11) c.rect(x, 18 + ((x * 7) % 17), 2, 1, cream(2))
      units.forEach((unit, i) => {
        const x = 2 + i * 32
        if (unit === 'drawers')
          for (const y of [43, 53, 62]) {
            board(c, x, y, 30, y === 43 ? 9 : 8, r, 3.5)
            c.rect(x + 11, y + 3, 8, 1, yellow(4.5))
            c.rect(x + 11, y + 4, 8, 1, r(1))
          }
        else {
          board(c, x, 43, 30, 28, r, 3.5)
          board(c, x + 4, 47, 22, 20, r, 3.5)
          c.rect(x + 26, 48, 2, 7, yellow(4))
        }
        if (unit === 'sink') {
          c.round(x + 1, 17, 28, 18, 3, steel(1.5))
          c.round(x + 2, 18, 26, 17, 3, steel(4.5))
          c.round(x + 4, 20, 22, 13, 2, steel(2))
          c.round(x + 5, 22, 20, 11, 2, steel(3.5))
          c.rect(x + 13, 27, 4, 2, steel(1))
          c.stamp(x + 12, 7, 6, 15, (b) => {
            b.lit(2, 0, 2, 13, steel, 4)
            b.rect(0, 0, 6, 2, steel(5))
            b.rect(0, 0, 2, 4, steel(4))
            b.rect(1, 12, 5, 3, steel(3))
          })
        }
        const top = onTop[i]
        if (top) stand(c, things[top], x + 15, 32)
      })
    },
  }
}

/** What is on the stove while somebody cooks: an egg in a pan, with steam. */
const pan: Piece = {
  name: 'pan',
  w: 21,
  h: 34,
  frames: 4,
  states: { running: [1, 2, 3] },
  objectFields: { hidden_when_idle: true },
  draw(c, frame) {
    c.stamp(2, 25, 17, 8, (b) => {
      b.oval(0, 0, 17, 8, black(2))
      b.oval(2, 1, 13, 5, yellow(5))
      b.oval(6 + (frame === 2 ? 1 : 0), 2, 5, 3, ramps.orange(4))
    })
    for (const [i, x] of [7, 12, 6].entries()) {
      const up = (frame * 3 + i * 5) % 13
      c.rect(x + ((up >> 2) & 1), 18 - up, 2, 4, white(4))
    }
  },
}

/** Gas flames round the pan. */
const flames: Piece = {
  name: 'flames',
  w: 21,
  h: 12,
  frames: 4,
  states: { running: [1, 2, 3] },
  objectFields: { hidden_when_idle: true },
  bare: true,
  draw(c, frame) {
    for (let i = 0; i < 6; i++) {
      const high = 3 + ((i * 5 + frame * 3) % 4)
      c.rect(1 + i * 3, 11 - high, 2, high, ramps.orange(4))
      c.rect(1 + i * 3, 11 - high + 2, 1, high - 2, yellow(5))
      c.rect(2 + i * 3, 10, 1, 2, ramps.blue(4))
    }
  },
}

export const stove = (): Piece => ({
  name: 'stove',
  w: 42,
  h: 92,
  footprint: [1, 40, 30],
  spots: [{ does: 'use', x: 21, up: -10, face: 'up', can: ['cook'], anim: { fire: 'fire', pan: 'pan' } }],
  parts: [
    [flames, 2, 40, 'fire'],
    [pan, 2, 42, 'pan'],
  ],
  draw(c) {
    c.rect(3, 86, 36, 5, black(1))
    block(c, 1, 28, 40, 27, 32, white, 4)
    c.lit(2, 29, 38, 24, black, 3)
    for (const [x, y] of [
      [5, 32],
      [23, 32],
      [5, 42],
      [23, 42],
    ] as const) {
      c.oval(x, y, 14, 9, black(0))
      c.oval(x + 1, y, 12, 8, steel(1.5))
      c.oval(x + 4, y + 2, 6, 4, black(1))
    }
    for (const x of [4, 11, 27, 34]) {
      c.rect(x, 57, 4, 4, black(3))
      c.rect(x, 57, 2, 1, white(5))
    }
    c.rect(18, 57, 6, 4, black(2))
    board(c, 4, 64, 34, 21, white, 3.5)
    c.rect(8, 70, 26, 12, black(1))
    c.rect(8, 70, 26, 1, black(0))
    c.slant(71, 10, [20, 24], [12, 16], black(4))
    c.lit(8, 66, 26, 2, steel, 3)
    c.stamp(22, 22, 17, 15, (b) => {
      b.round(1, 3, 15, 12, 2, ramps.blue(3))
      b.rect(2, 5, 2, 8, ramps.blue(5))
      b.oval(1, 0, 15, 7, ramps.blue(4))
      b.rect(7, 0, 3, 2, black(3))
      b.rect(0, 6, 1, 2, black(3))
      b.rect(16, 6, 1, 2, black(3))
      b.rect(2, 6, 13, 1, ramps.blue(1.5))
    })
  },
})

export const fridge = (): Piece => ({
  name: 'fridge',
  w: 46,
  h: 108,
  footprint: [1, 44, 28],
  spots: [{ does: 'use', x: 23, up: -10, face: 'up', can: ['operate'] }],
  draw(c) {
    c.rect(4, 103, 38, 4, black(2))
    block(c, 1, 10, 44, 18, 75, ramps.plasterBlue, 4)
    for (const [y, h] of [
      [30, 26],
      [58, 43],
    ] as const) {
      board(c, 3, y, 40, h, ramps.plasterBlue, 3.5)
      c.rect(6, y + 5, 2, 13, steel(1))
      c.rect(5, y + 4, 2, 13, white(5))
    }
    c.rect(18, 62, 9, 11, yellow(5))
    c.rect(20, 65, 5, 1, yellow(1))
    c.rect(20, 67, 4, 1, yellow(1))
    c.rect(21, 61, 3, 2, ramps.red(3))
    c.rect(30, 66, 9, 8, white(5))
    c.oval(32, 68, 5, 4, ramps.pink(3))
    c.rect(33, 65, 2, 2, ramps.blue(3))
    c.rect(30, 36, 3, 3, ramps.green(3))
    c.rect(35, 41, 3, 3, ramps.orange(3))
    c.stamp(8, 5, 27, 13, (b) => {
      b.round(0, 3, 27, 10, 2, woodPale(3))
      b.oval(0, 0, 27, 8, woodPale(4.5))
      b.oval(3, 1, 21, 5, woodPale(1))
      b.oval(5, 0, 8, 5, ramps.green(4))
      b.oval(13, 0, 8, 5, ramps.orange(4))
    })
  },
})

/** Kitchen island: a free-standing counter that people can eat at. */
export const island = (front: RampName = 'teal'): Piece => ({
  name: `island-${front}`,
  w: 132,
  h: 68,
  footprint: [3, 126, 34],
  table: true,
  spots: [34, 98].map((x) => ({ does: 'use', x, up: 57, face: 'down', can: ['cook'] })),
  draw(c) {
    c.rect(6, 61, 120, 6, woodDark(1))
    block(c, 5, 30, 122, 4, 30, ramps[front], 4)
    for (let x = 7; x < 120; x += 30) {
      board(c, x, 38, 28, 22, ramps[front], 3.5)
      board(c, x + 4, 42, 20, 14, ramps[front], 3.5)
    }
    c.round(1, 4, 130, 34, 3, wood(2))
    c.round(1, 4, 130, 31, 3, woodPale(4))
    c.rect(4, 5, 124, 1, woodPale(5))
    c.rect(2, 33, 128, 2, woodPale(5))
    c.rect(3, 37, 126, 1, wood(0.5))
    for (let x = 18; x < 126; x += 16) c.rect(x, 6, 1, 27, woodPale(3))
    for (let y = 9; y < 32; y += 4) c.rect(8 + ((y * 13) % 90), y, 14, 1, woodPale(3.5))
    stand(c, things.board, 26, 22)
    stand(c, things.plant, 66, 26)
    stand(c, things.jars, 104, 24)
  },
})

/** A bar stool whose seat hides the legs of whoever sits on it. */
export function stool(seat: RampName = 'red'): Piece {
  const r = ramps[seat]
  const cushion = (c: Canvas): void => {
    c.oval(1, 5, 24, 11, r(2))
    c.oval(1, 1, 24, 12, r(4))
    c.oval(4, 2, 13, 6, r(4.5))
  }
  return {
    name: `stool-${seat}`,
    w: 26,
    h: 36,
    footprint: [4, 18, 26],
    shadow: 'none',
    sort: 2,
    // The pose is 23 px above the stool's lower edge. Without `delta`, people would be drawn behind the stool.
    spots: [{ does: 'sit', x: 13, up: 23, face: 'up', can: ['eat', 'rest'], pose: { delta: 22 } }],
    draw(c) {
      for (const x of [5, 18]) c.lit(x, 12, 3, 23, wood, 2.5)
      c.rect(7, 25, 12, 2, wood(3))
      cushion(c)
    },
    front(c) {
      cushion(c)
      c.clear(0, 0, c.w, 9)
    },
  }
}

export const wallCupboards = (n: number, front: RampName = 'teal'): Piece => ({
  name: `wall-cupboards-${n}`,
  w: n * 32 + 2,
  h: 34,
  layer: 'wall',
  draw(c) {
    const r = ramps[front]
    block(c, 1, 1, c.w - 2, 3, 26, r, 4)
    c.rect(1, 30, c.w - 2, 3, cream(1))
    for (let i = 0; i < n; i++) {
      const x = 2 + i * 32
      board(c, x, 5, 30, 23, r, 3.5)
      if (i % 3 === 1) {
        c.rect(x + 4, 9, 22, 15, glass(3))
        c.slant(9, 15, [x + 17, x + 21], [x + 8, x + 12], glass(5))
        c.rect(x + 14, 9, 2, 15, r(3.5))
        c.rect(x + 4, 16, 22, 1, r(3.5))
      } else board(c, x + 4, 9, 22, 15, r, 3.5)
      c.rect(x + (i % 2 ? 3 : 25), 20, 2, 5, yellow(4))
    }
  },
})

export const hood = (): Piece => ({
  name: 'hood',
  w: 44,
  h: 46,
  layer: 'wall',
  draw(c) {
    c.rect(15, 1, 14, 28, steel(3.5))
    c.rect(15, 1, 2, 28, steel(5))
    c.rect(27, 1, 2, 28, steel(2))
    c.slant(28, 11, [14, 30], [2, 42], steel(3.5))
    c.slant(28, 11, [15, 17], [3, 7], steel(5))
    c.lit(1, 38, 42, 6, steel, 3)
    c.rect(18, 40, 8, 2, yellow(5))
  },
})

export const bin = (lid: RampName = 'steel'): Piece => ({
  name: `bin-${lid}`,
  w: 24,
  h: 36,
  footprint: [3, 18, 10],
  shadow: 'round',
  draw(c) {
    const r = ramps[lid]
    c.rect(3, 8, 18, 26, stone(3))
    c.rect(4, 8, 3, 26, stone(5))
    c.rect(17, 8, 4, 26, stone(1.5))
    c.rect(3, 32, 18, 2, stone(1))
    c.round(2, 2, 20, 9, 3, r(3))
    c.round(2, 1, 20, 7, 3, r(4.5))
    c.rect(9, 3, 6, 1, r(2))
  },
})
