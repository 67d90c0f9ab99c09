// Materials: functions that return the colour at x, y. For floors these are map pixels; for walls, y = 0 is the top.
import type { Material } from '../tools/canvas'
import { hypot, sin } from '../tools/maths'
import { makeRamp, ramps, shade, type Ramp } from '../tools/palette'

/** Height of a wall's front, from the cap down to the floor. */
export const WALL = 80

/** A "random" number in 0..1 that is always the same for the same x, y and salt. */
export function chance(x: number, y: number, salt = 0): number {
  let n = (x * 374761393 + y * 668265263 + salt * 974634777) | 0
  n = Math.imul(n ^ (n >>> 13), 1274126177)
  return ((n ^ (n >>> 16)) >>> 0) / 4294967296
}
const mod = (a: number, b: number): number => ((a % b) + b) % b

// ---- floors -------------------------------------------------------------------------------------------------

export const planks =
  (r: Ramp, long = 88, wide = 11): Material =>
  (x, y) => {
    const row = Math.floor(y / wide)
    const along = x + Math.floor(chance(row, 3) * long)
    const plank = Math.floor(along / long)
    const inX = mod(along, long)
    const inY = mod(y, wide)
    const tone = 3.5 + [0, 0, 0.5, 0, -0.5][Math.floor(chance(row, plank, 1) * 5)]!
    if (inY === wide - 1) return r(2.5)
    if (inX === 0) return r(2.5)
    if (inY === 0) return r(tone + 0.5)
    const streak = Math.floor((along + inY * 37) / 17)
    return r(tone - (inY % 3 === 1 && chance(streak, row * 11 + inY, 2) < 0.22 ? 0.5 : 0))
  }

export const tiles =
  (r: Ramp, size = 16, other: Ramp = r, dim = 0): Material =>
  (x, y) => {
    const i = Math.floor(x / size)
    const j = Math.floor(y / size)
    const inX = mod(x, size)
    const inY = mod(y, size)
    const odd = mod(i + j, 2) === 1
    const ramp = odd ? other : r
    if (inX === size - 1 || inY === size - 1) return r(2.5)
    const tone = 4 - (odd ? dim : 0) - (r === other && chance(i, j, 5) < 0.15 ? 0.5 : 0)
    if (inX === 0 || inY === 0) return ramp(tone + 0.5)
    return ramp(inX + inY === 7 && inX > 1 && inX < 5 ? tone + 0.5 : tone)
  }

/** Short boards laid in squares, every other one turned. */
export const parquet =
  (r: Ramp, wide = 8): Material =>
  (x, y) => {
    const size = 3 * wide
    const [i, j] = [Math.floor(x / size), Math.floor(y / size)]
    const turned = mod(i + j, 2) === 1
    const [across, along] = turned ? [mod(x, size), mod(y, size)] : [mod(y, size), mod(x, size)]
    if (across % wide === wide - 1 || along === size - 1) return r(2.5)
    return r(chance(i * 3 + Math.floor(across / wide), j, 7) < 0.25 ? 3 : turned ? 3.5 : 4)
  }

/** Eight-sided tiles with a small square of another colour where four meet. */
export const cabochons =
  (r: Ramp, dot: Ramp, size = 24, tone = 4): Material =>
  (x, y) => {
    const [inX, inY] = [mod(x, size), mod(y, size)]
    const corner = Math.min(inX, size - inX) + Math.min(inY, size - inY)
    if (corner < 4) return dot(inY && inY < 4 ? 3.5 : 4.5)
    if (corner === 4 || !inX || !inY) return r(tone - 1.5)
    return r(chance(Math.floor(x / size), Math.floor(y / size), 8) < 0.2 ? tone - 0.5 : tone)
  }

// ---- open ground --------------------------------------------------------------------------------------------

/** The lawn's green: warmer than that of the trees, so that crowns and hedges stand out. */
export const lawn = makeRamp(['#2c5c3b', '#417a43', '#5b964b', '#76ae55', '#90c166', '#b0d480'])

/** Grass: calm, with wide lighter patches that end in tufts, and single tufts between. */
export const grass =
  (r: Ramp = lawn): Material =>
  (x, y) => {
    const [i, j] = [Math.floor(x / 16), Math.floor(y / 12)]
    const [px, py] = [
      Math.floor((x + (Math.floor(y / 4) & 1) * 3) / 6) * 6,
      Math.floor((y + (mod(x, 3) === 1 ? 1 : 0)) / 4) * 4,
    ]
    const wave = sin(px / 41 + sin(py / 29) * 1.7) + sin(py / 23 + px / 67) + (chance(px, py, 10) - 0.5) * 0.35
    const base = wave > 0.75 ? 3.5 : 3
    const pick = chance(i, j, 11)
    const [tx, ty] = [
      mod(x, 16) - 2 - Math.floor(chance(i, j, 12) * 9),
      mod(y, 12) - 2 - Math.floor(chance(i, j, 13) * 6),
    ]
    if (pick < 0.42 && tx >= 0 && tx < 5 && ty >= 0 && ty < 4) {
      const blade = ['l   l', 'l l l', 'dldld', ' d d '][ty]![tx]
      if (blade === 'l') return r(4.5)
      if (blade === 'd') return r(2)
    } else if (pick > 0.93 && ty === 0 && tx >= 0 && tx < 3) return r(4)
    return r(base)
  }

export const slabs =
  (r: Ramp = ramps.plaza, w = 32, h = 16, tone = 3.5): Material =>
  (x, y) => {
    const row = Math.floor(y / h)
    const along = x + (row & 1 ? w / 2 : 0)
    const [inX, inY, slab] = [mod(along, w), mod(y, h), Math.floor(along / w)]
    if (inX === w - 1 || inY === h - 1) return r(tone - 1.5)
    const t = tone + [0, 0, 0, 0.5, -0.5][Math.floor(chance(slab, row, 21) * 5)]!
    if (inX === 0 || inY === 0) return r(t + 0.5)
    // Here and there a chipped corner or a fine crack.
    const mark = chance(slab, row, 22)
    if (mark < 0.08 && inX > 4 && inX < 14 && inY === 4 + (inX >> 1)) return r(t - 0.5)
    if (mark > 0.9 && inX + inY < 5) return r(tone - 1)
    return r(t)
  }

/** The colours of paving bricks that the sun has bleached. */
export const clay = makeRamp(['#76524a', '#946a5a', '#b0846c', '#c69c80', '#d6b296', '#e4c8ae'])

/** Bricks laid flat in pairs, like the weave of a basket. Here and there, one has the colour `odd`. */
export const pavers =
  (r: Ramp, odd: Ramp = r, tone = 3): Material =>
  (x, y) => {
    const [i, j] = [Math.floor(x / 20), Math.floor(y / 16)]
    const upright = mod(i + j, 2) === 1
    const [inX, inY] = [mod(x, upright ? 10 : 20), mod(y, upright ? 16 : 8)]
    if (!inX || !inY) return r(tone - 1)
    const pick = chance(upright ? Math.floor(x / 10) : 2 * i, upright ? 2 * j : Math.floor(y / 8), 24)
    if (pick < 0.07) return odd(tone)
    return r(pick > 0.72 ? tone + 0.5 : tone)
  }

export const cobbles =
  (r: Ramp = ramps.stone): Material =>
  (x, y) => {
    const row = Math.floor(y / 7)
    const along = x + (row & 1 ? 5 : 0)
    const [inX, inY] = [mod(along, 10), mod(y, 7)]
    if (inX === 9 || inY === 6 || ((inX === 0 || inX === 8) && (inY === 0 || inY === 5))) return r(1.5)
    const t = 3 + Math.floor(chance(Math.floor(along / 10), row, 23) * 3) / 2
    return r(inY === 0 || inX === 0 ? t + 0.5 : inY === 5 ? t - 0.5 : t)
  }

export const asphalt =
  (r: Ramp = ramps.asphalt): Material =>
  (x, y) => {
    const grit = chance(x >> 1, y, 31)
    if (grit < 0.018) return r(2.5)
    if (grit > 0.988) return r(1.5)
    return r(2)
  }

/** Trodden earth or gravel for paths and beds. */
export const earth =
  (r: Ramp = ramps.sand, tone = 3): Material =>
  (x, y) => {
    const [i, j] = [Math.floor(x / 8), Math.floor(y / 6)]
    const [tx, ty] = [mod(x, 8) - Math.floor(chance(i, j, 33) * 6), mod(y, 6) - Math.floor(chance(i, j, 34) * 4)]
    if (chance(i, j, 35) < 0.4 && tx >= 0 && tx < 2 && ty >= 0 && ty < 2) return r(ty ? tone - 1 : tone + 1)
    return r(tone)
  }

/** Returns a smooth curve from the first point to the last. It passes near the points between, not through them. */
export function curve(...points: [number, number][]): [number, number][] {
  const towards = ([ax, ay]: [number, number], [bx, by]: [number, number]): [number, number] => [
    (3 * ax + bx) / 4,
    (3 * ay + by) / 4,
  ]
  const cut = (line: [number, number][]) => [
    line[0]!,
    ...line.slice(1).flatMap((to, i) => [towards(line[i]!, to), towards(to, line[i]!)]),
    line.at(-1)!,
  ]
  return cut(cut(cut(points)))
}

type Stretch = [from: [number, number], to: [number, number]]

function distanceTo([[ax, ay], [bx, by]]: Stretch, x: number, y: number): number {
  const along = ((x - ax) * (bx - ax) + (y - ay) * (by - ay)) / ((bx - ax) ** 2 + (by - ay) ** 2)
  const t = Math.max(0, Math.min(1, along))
  return hypot(x - ax - t * (bx - ax), y - ay - t * (by - ay))
}

/** Paths through grass: the material follows one or more lines of points, with uneven edges. */
export function trail(what: Material, width: number, ...lines: [number, number][][]): Material {
  const stretches = lines.flatMap((points) => points.slice(1).map((to, i): Stretch => [points[i]!, to]))
  // A curve has hundreds of stretches. This caches, for each square of 16 px, the few that reach it.
  const squares = new Map<number, Stretch[]>()
  const reaching = (i: number, j: number): Stretch[] => {
    const key = i * 1024 + j
    if (!squares.has(key))
      squares.set(
        key,
        stretches.filter((each) => distanceTo(each, i * 16 + 8, j * 16 + 8) < width / 2 + 16),
      )
    return squares.get(key)!
  }
  return (x, y) => {
    const near = reaching(x >> 4, y >> 4).reduce((least, each) => Math.min(least, distanceTo(each, x, y)), Infinity)
    const rim = width / 2 - near + (chance(Math.floor(x / 3), Math.floor(y / 4), 36) - 0.5) * 4
    if (rim < 0) return 0
    if (rim < 1.5) return lawn(2)
    return rim < 5 ? shade(what(x, y), -0.5) : what(x, y)
  }
}

// ---- walls --------------------------------------------------------------------------------------------------

const skirting = (y: number, r: Ramp): number | undefined => {
  const up = WALL - 1 - y
  if (up > 8) return undefined
  return r([1.5, 3, 3, 3, 3, 3.5, 4.5, 5, 1.5][up]!)
}

/** Wallpaper with soft stripes and tiny flowers. */
export const papered =
  (r: Ramp, trim: Ramp = ramps.cream): Material =>
  (x, y) => {
    const board = skirting(y, trim)
    if (board) return board
    if (y < 6) return trim([1.5, 4, 3.5, 3, 2, 2][y]!)
    const tone = mod(x, 16) < 8 ? 3.5 : 4
    const dx = mod(x, 16) - 12
    const dy = mod(y + (mod(Math.floor(x / 16), 2) ? 8 : 0), 16) - 8
    if (Math.abs(dx) + Math.abs(dy) === 1) return r(3)
    return r(y < 9 ? tone - 0.5 : tone)
  }

/** Plain plaster above a panelled lower half. */
export const panelled =
  (r: Ramp, panel: Ramp = ramps.cream, high = 34): Material =>
  (x, y) => {
    const board = skirting(y, panel)
    if (board) return board
    const up = WALL - 1 - y
    if (y < 6) return panel([1.5, 4, 3.5, 3, 2, 2][y]!)
    if (up < high) {
      if (up >= high - 4) return panel([1.5, 3.5, 5, 4.5][up - high + 4]!)
      const inX = mod(x, 20)
      if (up === high - 5) return panel(2.5)
      if (inX < 2 || up < 11 || up > high - 8) return panel(4)
      if (inX === 2 || up === high - 8) return panel(2.5)
      if (inX === 19 || up === 11) return panel(5)
      return panel(3.5)
    }
    if (y < 9) return r(3)
    return r(chance(x >> 2, y >> 1, 4) < 0.04 ? 4 : 3.5)
  }

/** Glazed tiles to shoulder height, plaster above. */
export const tiledWall =
  (r: Ramp, upper: Ramp, high = 52): Material =>
  (x, y) => {
    const up = WALL - 1 - y
    if (y < 6) return ramps.white([1, 4, 3.5, 3, 2, 2][y]!)
    if (up >= high) return upper(y < 9 ? 3 : 3.5)
    if (up >= high - 4) return r([1, 2, 3.5, 3][up - high + 4]!)
    if (up < 2) return r(1)
    const row = Math.floor(up / 8)
    const inX = mod(x + (row % 2) * 6, 12)
    const inY = up % 8
    if (inX === 11 || inY === 1) return r(3)
    if (inY === 0 || inX === 0) return r(5)
    return r(chance(Math.floor((x + (row % 2) * 6) / 12), row, 6) < 0.2 ? 3.5 : 4)
  }

export const brickAndPanels = (panel: Ramp, high = 30): Material => {
  const [panels, brick] = [panelled(ramps.plaster, panel, high), bricks(ramps.brick, 3.5)]
  return (x, y) => (y < 6 || WALL - 1 - y < high ? panels(x, y) : shade(brick(x, y), y < 10 ? -1 : 0))
}

// ---- house fronts -------------------------------------------------------------------------------------------

export const bricks =
  (r: Ramp = ramps.brick, tone = 3): Material =>
  (x, y) => {
    const row = Math.floor(y / 5)
    const along = x + (row & 1 ? 5 : 0)
    if (mod(y, 5) === 4 || mod(along, 10) === 9) return r(tone - 0.5)
    const pick = chance(Math.floor(along / 10), row, 41)
    return r(pick < 0.1 ? tone - 0.5 : pick > 0.86 ? tone + 0.5 : tone)
  }

export const render =
  (r: Ramp = ramps.plaster, tone = 3): Material =>
  (x, y) => {
    const [i, j] = [Math.floor(x / 22), Math.floor(y / 13)]
    const [tx, ty] = [mod(x, 22) - Math.floor(chance(i, j, 42) * 12), mod(y, 13) - Math.floor(chance(i, j, 43) * 8)]
    return r(chance(i, j, 44) < 0.3 && tx >= 0 && tx < 7 - ty * 2 && ty >= 0 && ty < 2 ? tone + 0.5 : tone)
  }

export const boards =
  (r: Ramp, tone = 3, wide = 8): Material =>
  (x) => {
    const inX = mod(x, wide)
    return r(inX === wide - 1 ? tone - 1.5 : inX === 0 ? tone + 0.5 : tone)
  }

/** Roof tiles with rounded lower edges. Each row casts a shadow on the row below. */
export const roofTiles =
  (r: Ramp = ramps.roof, tone = 3): Material =>
  (x, y) => {
    const row = Math.floor(y / 8)
    const along = x + (row & 1 ? 5 : 0)
    const [inX, inY] = [mod(along, 10), mod(y, 8)]
    if (inY === 7 || (inY === 6 && (inX < 2 || inX > 7)) || inX === 9) return r(tone - 1.5)
    const pick = chance(Math.floor(along / 10), row, 45)
    const t = pick < 0.12 ? tone - 0.5 : pick > 0.85 ? tone + 1 : tone + 0.5
    return r(inY === 0 ? t - 1 : inY === 5 ? t + 0.5 : t)
  }

// ---- homes before they are furnished ------------------------------------------------------------------------

/** A bare concrete floor with joints. */
export const screed = (): Material => {
  const rough = render(ramps.plaza, 2.5)
  return (x, y) => (mod(x, 128) === 80 || mod(y, 96) === 60 ? ramps.plaza(1.5) : rough(x, y))
}

/** A brick wall that is only partly plastered. */
export const bareWall = (): Material => {
  const [plaster, brick] = [render(ramps.plaster, 2), bricks(ramps.brick, 4)]
  return (x, y) => {
    const [i, j] = [Math.floor((x + (Math.floor(y / 5) & 1) * 5) / 10), Math.floor(y / 5)]
    if (y > WALL - 3) return ramps.plaza(1)
    return sin(i / 2.7) + sin(i / 6.1 + j / 2.5) + chance(i, j, 46) * 0.6 > 1.1 ? brick(x, y) : plaster(x, y)
  }
}
