// Barn, farmhouse and mill.
import type { Canvas, Material } from '../../tools/canvas'
import { cos, sin } from '../../tools/maths'
import { makeRamp, ramps, shade, type RampName } from '../../tools/palette'
import { boards, bricks, chance, cobbles, render, roofTiles } from '../materials'
import type { Piece } from '../place'
import { lantern } from './buildings'
import { beam, clapboard, pairs, rounded, shape, straw } from './outdoor-parts'
import { block, board, foliage, knob } from './parts'

const { red, white, steel, wood, woodPale, woodDark, yellow, cream, black, plaster, leaf } = ramps

/** A yellow for walls. The palette's own yellow would shine at night. */
const butter = makeRamp(['#7a4a28', '#b0782f', '#d9a544', '#efc65f', '#f9dd82', '#fff0b4'])

function barnDoor(c: Canvas, x: number, y: number, w: number, h: number): void {
  c.stamp(x, y, w, h, (b) => {
    b.lit(0, 0, w, h, white, 3.5)
    b.rect(4, 4, w - 8, h - 8, boards(red, 2.5, 6))
    beam(b, 2, 3, w - 6, h - 4, white, 4, 3.5)
    beam(b, w - 6, 3, 2, h - 4, white, 4, 3.5)
  })
}

/** A barn with its door open, full of hay. */
export const barn = (): Piece => ({
  name: 'barn',
  w: 208,
  h: 228,
  footprint: [8, 192, 100],
  glow: 190,
  lit: true,
  draw(c) {
    const gable = pairs(2, 134, 34, 78, 104, 46, 174, 78, 206, 134)
    const slopes = gable.slice(1).map((to, i) => [...gable[i]!, ...to] as const)
    for (const [i, [x0, y0, x1, y1]] of slopes.entries()) {
      const tone = [4.5, 4, 2.5, 1.5][i]!
      shape(c, (x) => steel(x % 7 ? tone : tone - 1), x0, y0 - 44, x1, y1 - 44, x1, y1, x0, y0)
    }
    const wall = boards(red, 3, 8)
    shape(
      c,
      (x, y) => shade(wall(x, y), chance(x >> 3, y >> 4, 191) < 0.15 ? 0.5 : 0),
      8,
      132,
      36,
      80,
      104,
      48,
      172,
      80,
      200,
      132,
      200,
      227,
      8,
      227,
    )
    for (const x of [8, 195]) c.lit(x, 130, 5, 90, white, 3.5)
    c.lit(8, 136, 192, 4, white, 3.5)
    for (const [x0, y0, x1, y1] of slopes)
      beam(c, x0 - (x0 > 170 ? 4 : 0), y0, x1 - (x0 > 170 ? 4 : 0), y1, white, 6, 3.5)
    c.rect(8, 216, 192, 11, cobbles())
    c.lit(84, 84, 40, 44, white, 3.5)
    c.rect(88, 88, 32, 38, woodDark(0.5))
    c.round(86, 108, 36, 24, 9, straw(yellow, 2.5))
    c.lit(101, 66, 6, 9, wood, 3)
    c.rect(104, 75, 1, 24, cream(2))
    c.rect(66, 150, 76, 77, woodDark(0.5))
    for (const [x, y] of pairs(70, 204, 96, 204, 80, 186))
      c.stamp(x, y, 25, 17, (b) => b.rect(0, 0, 25, 17, straw(yellow, 1.5)))
    c.oval(66, 219, 60, 14, straw(yellow, 2.5))
    c.lit(26, 145, 156, 4, black, 4)
    barnDoor(c, 30, 150, 40, 76)
    barnDoor(c, 112, 150, 40, 76)
    lantern(c, 168, 166)
  },
})

export const silo = (): Piece => ({
  name: 'silo',
  w: 72,
  h: 204,
  footprint: [3, 66, 60],
  shadow: 'round',
  draw(c) {
    const sheets: Material = (x, y) =>
      ramps.tile((y - Math.round(sin(((x - 3) / 66) * Math.PI) * 6)) % 18 < 2 ? 1 : x % 6 ? 3 : 2.5)
    c.round(3, 30, 66, 173, 12, rounded(sheets, 3, 66))
    for (let y = 4; y < 44; y++) {
      const half = Math.round(35 * Math.sqrt(1 - (Math.max(0, 40 - y) / 37) ** 2)) - 1
      c.rect(
        36 - half,
        y,
        2 * half,
        1,
        rounded(() => red(y > 40 ? 2 : 3.5), 36 - half, 2 * half),
      )
    }
    c.lit(33, 1, 6, 5, white, 3)
    for (const x of [42, 53]) c.rect(x, 46, 2, 154, steel(1))
    for (let y = 50; y < 198; y += 7) c.rect(42, y, 12, 2, steel(2))
  },
})

function cottageWindow(c: Canvas, x: number, y: number, shutters: RampName): void {
  for (const dx of [-10, 28]) board(c, x + dx, y, 10, 30, ramps[shutters], 3.5)
  c.lit(x, y, 28, 30, white, 4)
  c.rect(x + 3, y + 3, 22, 24, (i, j) =>
    i === x + 14 || j === y + 14 ? white(3) : Math.abs(i - x - 14) > 3 + (j - y) / 3 ? yellow(4) : yellow(5),
  )
  foliage(c, x - 1, y + 22, 29, 12, leaf, 3, x)
  for (let i = 1; i < 26; i += 6) c.rect(x + i, y + 23 + (i % 4), 3, 3, red(4.5))
  c.lit(x - 1, y + 31, 30, 6, wood, 3)
}

function cottageDoor(c: Canvas, x: number, y: number, colour: RampName): void {
  c.lit(x - 3, y - 3, 40, 67, white, 3.5)
  c.rect(x, y, 34, 64, boards(ramps[colour], 3, 7))
  c.lit(x + 9, y + 8, 16, 16, white, 3.5)
  c.rect(x + 11, y + 10, 12, 12, yellow(5))
  c.rect(x, y + 32, 34, 2, ramps[colour](1))
  knob(c, x + 27, y + 37)
}

function chimney(c: Canvas, x: number): void {
  c.stamp(x, 4, 20, 30, (b) => {
    b.rect(1, 6, 18, 24, bricks())
    block(b, 0, 0, 20, 6, 3, ramps.plaza)
    b.rect(5, 1, 10, 3, black(2))
  })
}

/** A farmhouse with a pie on the window sill and boots at the door. */
export const farmhouse = (): Piece => ({
  name: 'farmhouse',
  w: 212,
  h: 160,
  footprint: [8, 196, 96],
  glow: 190,
  lit: true,
  draw(c) {
    c.rect(8, 74, 196, 82, clapboard(butter, 4))
    for (const x of [8, 200]) c.lit(x, 74, 4, 82, white, 3.5)
    c.rect(8, 146, 196, 10, cobbles())
    c.shift(8, 78, 196, 7, -1)
    c.slant(16, 60, [16, 196], [1, 211], roofTiles(ramps.brick, 3))
    c.lit(15, 13, 182, 5, ramps.brick, 4)
    c.lit(1, 75, 210, 4, white, 3.5)
    chimney(c, 156)
    c.stamp(84, 28, 44, 40, (b) => {
      shape(b, clapboard(butter, 4), 22, 2, 40, 18, 40, 40, 4, 40, 4, 18)
      for (const x of [0, 43]) beam(b, x, 18, 22, 0, white, 3, 3.5)
      b.oval(13, 17, 18, 18, white(4))
      b.oval(15, 19, 14, 14, (x, y) => (x === 22 || y === 26 ? white(3) : yellow(5)))
    })
    for (const x of [34, 150]) cottageWindow(c, x, 94, 'green')
    cottageDoor(c, 89, 89, 'green')
    c.stamp(156, 113, 17, 8, (b) => {
      b.oval(0, 2, 17, 6, white(3))
      b.oval(1, 0, 15, 6, (x, y) => (x % 3 && y % 2 ? red(2) : woodPale(4)))
    })
    block(c, 82, 151, 48, 5, 3, ramps.plaza)
    for (const x of [134, 143])
      c.stamp(x, 144, 8, 14, (b) => shape(b, ramps.teal(3.5), 0, 0, 5, 0, 5, 9, 8, 11, 8, 14, 0, 14))
  },
})

export const thatchedCottage = (): Piece => ({
  name: 'thatched-cottage',
  w: 232,
  h: 172,
  footprint: [10, 212, 100],
  glow: 190,
  lit: true,
  draw(c) {
    c.rect(10, 80, 212, 91, render(plaster, 4))
    c.rect(10, 160, 212, 11, cobbles())
    for (const x of [10, 84, 143, 217]) c.lit(x, 84, 5, 77, woodDark, 4)
    c.lit(10, 156, 212, 4, woodDark, 4)
    c.shift(10, 88, 212, 10, -1)
    for (const x of [35, 168]) cottageWindow(c, x, 108, 'blue')
    cottageDoor(c, 99, 107, 'blue')
    const thatch = straw(ramps.sand, 2.5)
    for (let x = 1; x < 231; x++) {
      const out = Math.max(0, Math.abs(x - 116) - 84) / 32
      const top = 16 + Math.round(out * out * 60)
      const eave = 93 - Math.round(Math.max(0, cos(Math.min(3, Math.abs(x - 116) / 18))) * 7) + (x % 3 ? 0 : 1)
      const cap = 30 + Math.round(Math.abs(sin(x / 6)) * 6)
      c.rect(x, top, 1, eave - top, (_, y) => {
        const course = (y + Math.round(sin(x / 9))) % 18
        const light =
          y > eave - 7 ? -1.5 : y < cap ? 1.5 : y < cap + 2 ? -1.5 : course < 2 ? -0.5 : x > 196 ? -0.5 : 0.5
        return shade(thatch(x, y), light)
      })
    }
    for (let x = 36; x < 192; x += 8) c.line(x, x % 16 === 4 ? 19 : 26, x + 8, x % 16 === 4 ? 26 : 19, wood(2))
    chimney(c, 48)
  },
})

const sails: Piece = {
  name: 'mill-sails',
  w: 156,
  h: 156,
  frames: 8,
  loop: 260,
  draw(c, frame) {
    for (let n = 0; n < 4; n++) {
      const turn = ((n + frame / 8 + 0.4) * Math.PI) / 2
      const [ux, uy] = [cos(turn), sin(turn)]
      const at = (out: number, side: number) =>
        [Math.round(78 + ux * out - uy * side), Math.round(78 + uy * out + ux * side)] as const
      shape(c, cream(4), ...at(18, 0), ...at(72, 0), ...at(72, 19), ...at(18, 15))
      for (let out = 18; out <= 72; out += 9) c.line(...at(out, 0), ...at(out, 14 + out / 15), woodPale(2))
      c.line(...at(18, 8), ...at(72, 10), woodPale(3))
      beam(c, ...at(0, 0), ...at(73, 0), wood, 3, 2.5)
    }
    c.oval(73, 73, 11, 11, woodDark(3))
    c.oval(75, 75, 5, 5, steel(5))
  },
}

export const windmill = (): Piece => ({
  name: 'windmill',
  w: 100,
  h: 150,
  footprint: [4, 92, 30],
  shadow: 'round',
  parts: [[sails, -28, 40]],
  lit: true,
  draw(c) {
    for (let y = 38; y < 149; y++) {
      const half = 27 + Math.round((y - 38) / 6)
      c.rect(50 - half, y, 2 * half, 1, rounded(y > 132 ? cobbles() : bricks(plaster, 3.5), 50 - half, 2 * half))
    }
    for (let y = 4; y < 42; y++) {
      const half = Math.round(Math.sqrt((y - 3) / 38) * 33)
      c.rect(50 - half, y, 2 * half, 1, rounded(roofTiles(ramps.roof, 3.5), 50 - half, 2 * half))
    }
    c.round(38, 112, 24, 46, 10, boards(wood, 2.5, 6))
    c.round(44, 76, 12, 16, 5, white(4))
    c.round(46, 78, 8, 12, 3, yellow(5))
  },
})
