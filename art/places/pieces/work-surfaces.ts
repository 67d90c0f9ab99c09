// The floors and walls of places where people work. For a wall, y = 0 is its top.
import type { Material } from '../../tools/canvas'
import { makeRamp, ramps, type Ramp } from '../../tools/palette'
import { bricks, chance, render, WALL } from '../materials'

/** A calm green for hospital and prison. */
export const mint = makeRamp(['#4d7f78', '#6b9f92', '#8dbfae', '#aed8c4', '#c8e8d6', '#e2f5e8'])

/** Large, smooth tiles with small chips of stone in them. */
export const terrazzo =
  (r: Ramp, size = 48, tone = 4): Material =>
  (x, y) => {
    if (x % size === size - 1 || y % size === size - 1) return r(tone - 1)
    const chip = chance(x >> 1, y, 51)
    return r(chip < 0.025 ? tone - 0.5 : chip > 0.975 ? tone + 0.5 : tone)
  }

/** Squares of ribbed carpet, every other one turned by 90 degrees. */
export const carpetTiles =
  (r: Ramp, tone = 3): Material =>
  (x, y) => {
    const turned = ((x >> 5) + (y >> 5)) % 2
    const [across, along] = turned ? [x, y] : [y, x]
    return r(across % 4 === 0 && chance(across, along >> 3, 52) < 0.7 ? tone + 0.5 : tone)
  }

/** A shop wall with grooves for hooks, and a band in the shop's colour. */
export const slatWall =
  (r: Ramp, band: Ramp, tone = 3): Material =>
  (_, y) => {
    if (y < 9) return band([1, 5, 4, 4, 4, 4, 3, 2, 1][y]!)
    if (y > WALL - 6) return ramps.steel(y === WALL - 5 ? 5 : 2)
    return r(y % 9 === 7 ? tone - 1.5 : y % 9 === 8 ? tone + 0.5 : tone)
  }

/** Wooden beams with white plaster between them, above a base of stone. */
export const halfTimbered = (): Material => {
  const [wash, footing] = [render(ramps.plaster, 3.5), bricks(ramps.stone, 3.5)]
  return (x, y) => {
    const [inX, brace] = [x % 96, Math.min(x % 96, 103 - (x % 96)) + y]
    if (y >= 62) return y === WALL - 1 ? ramps.stone(1) : footing(x, y)
    if (y < 8 || y >= 56) return ramps.wood(y % 56 === 0 ? 3.5 : y % 54 === 7 ? 0.5 : 2)
    if (inX < 8) return ramps.wood(inX === 0 ? 3.5 : inX === 7 ? 0.5 : 2)
    if (brace > 32 && brace < 40) return ramps.wood(brace === 39 ? 0.5 : 2)
    return y < 11 || inX < 10 ? ramps.plaster(2.5) : wash(x, y)
  }
}

/** Concrete blocks under many coats of paint: dark to the height of a shoulder, with a line above. */
export const paintedBlocks =
  (lower: Ramp, upper: Ramp, line: Ramp): Material =>
  (x, y) => {
    if (y >= WALL - 3) return lower(0.5)
    if (y >= 46 && y < 50) return line(y === 46 ? 4.5 : 3.5)
    const [r, tone] = y < 46 ? [upper, y < 6 ? 2 : 3] : [lower, 2.5]
    const row = Math.floor(y / 10)
    const along = x + (row % 2) * 12
    if (y % 10 === 9 || along % 24 === 23) return r(tone - 1)
    return r(chance(Math.floor(along / 24), row, 54) < 0.2 ? tone + 0.5 : tone)
  }

/** Smooth paint above a rail that trolleys may bump into. */
export const railedWall =
  (upper: Ramp, lower: Ramp, rail: Ramp): Material =>
  (x, y) => {
    if (y < 6) return ramps.white([1, 4, 3.5, 3, 2, 2][y]!)
    if (y >= WALL - 5) return lower(y === WALL - 5 ? 4.5 : 1.5)
    if (y >= 50 && y < 56) return rail([5, 4, 4, 3.5, 2.5, 1][y - 50]!)
    if (y >= 56) return lower(y < 58 || x % 48 === 0 ? 2.5 : 3.5)
    return upper(y < 9 ? 3 : 3.5)
  }
