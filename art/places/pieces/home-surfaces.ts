// Floors and walls that make each flat look different.
import type { Material } from '../../tools/canvas'
import { makeRamp, ramps, shade, type Ramp } from '../../tools/palette'
import { bricks, chance, panelled, WALL } from '../materials'

/**
 * Each surface below is a function that takes its colours first and returns a material, which
 * works out any pixel from x and y alone. Floors repeat in both directions, while walls count rows
 * from the top and use WALL to find the bottom.
 */
export const sage = makeRamp(['#35523f', '#4c6d54', '#668a6a', '#82a47f', '#a1bd98', '#c2d6b4'])
export const driftwood = makeRamp(['#5d514c', '#786a62', '#95867a', '#b0a293', '#c5b9a9', '#dbd1c2'])

/** Short floorboards in a zigzag pattern. */
export const chevrons =
  (r: Ramp, tone = 3.5): Material =>
  (x, y) => {
    const [column, inX] = [x >> 5, x & 31]
    // The boards slope down in even columns and up in odd ones. At x 31 and 32 the shift is 15 on
    // both sides, so the boards meet at the joint.
    const down = y + ((column & 1 ? 31 - inX : inX) >> 1)
    if (!inX || down % 10 === 0) return r(tone - 1)
    const pick = chance(column, Math.floor(down / 10), 91)
    // Odd columns turn lighter far more often, from 0.35 instead of 0.8, which sets the two
    // directions apart.
    return r(tone + (pick < 0.2 ? -0.5 : pick > (column & 1 ? 0.35 : 0.8) ? 0.5 : 0))
  }

/** Small six-sided tiles with a flower of darker ones here and there. */
export const mosaic =
  (r: Ramp, flower: Ramp): Material =>
  (x, y) => {
    const row = Math.floor(y / 7)
    const along = x + (row & 1) * 4
    const [i, inX, inY] = [along >> 3, along & 7, y % 7]
    // Besides the joints, two pixels at the upper corners are filled in to make the tile look
    // six-sided.
    if (!inX || !inY || (inY === 1 && (inX === 1 || inX === 7))) return r(3)
    const [dx, dy] = [((i + (Math.floor(row / 6) & 1) * 3) % 6) - 2, (row % 6) - 2]
    // Odd rows are shifted by half a tile, so the centre touches tiles 0 and 1 above and below it.
    // With one on either side that makes six petals; the centre stays plain.
    const isPetal = dy === 0 ? Math.abs(dx) === 1 : Math.abs(dy) === 1 && (dx === 0 || dx === 1)
    return isPetal ? flower(4) : r(4)
  }

const MOTIFS = {
  sprig: ['..f..', '.fof.', '..f..', 'l.l..', '.ll.l', '..ll.', '..l..'],
  star: ['..o..', '..o..', 'ooooo', '.ooo.', '.o.o.'],
  lily: ['..l..', '.lll.', 'l.l.l', 'lllll', '..l..', '.l.l.'],
}

/** Wallpaper with a printed pattern, above low wooden panels. */
export function printed(paper: Ramp, motif: keyof typeof MOTIFS, panel = ramps.cream, high = 26): Material {
  const panels = panelled(paper, panel, high)
  const inks: Record<string, number> = {
    f: ramps.red(4.5),
    o: ramps.yellow(5),
    l: motif === 'lily' ? paper(4.5) : sage(2.5),
  }
  return (x, y) => {
    if (y < 9 || WALL - 1 - y < high) return panels(x, y)
    const row = Math.floor((y - 10) / 14)
    // Motifs repeat every 20 columns and 14 rows, every other row moved by 10. Dots and places
    // outside the motif find no ink and fall back to plain paper.
    return inks[MOTIFS[motif][(y - 10) % 14]?.[(x + (row & 1) * 10) % 20] ?? ''] ?? paper(3.5)
  }
}

/** White tiles, every other one painted blue by hand. */
export const paintedTiles = (): Material => (x, y) => {
  const [inX, inY] = [x % 12, y % 12]
  if (y < 6) return ramps.cream([1.5, 4, 3.5, 3, 2, 2][y]!)
  if (!inX || !inY) return ramps.white(2.5)
  // Counted in steps across and down, 0 is the centre, 3 a diamond around it and 10 the four
  // corners inside the joints.
  const far = Math.abs(inX - 6) + Math.abs(inY - 6)
  const isPainted = (Math.floor(x / 12) + Math.floor(y / 12)) % 2
  return isPainted && (far === 3 || far === 0 || far === 10) ? ramps.blue(3.5) : ramps.white(4)
}

/** A brick wall below a steel girder, as in a warehouse. */
export function girdered(brick: Ramp, tone = 3.5): Material {
  const wall = bricks(brick, tone)
  return (x, y) => {
    if (y < 10) return ramps.steel(y > 3 && y < 6 && x % 14 < 2 ? 4 : [1, 3, 1, 1.5, 2, 2, 2, 2, 3, 0][y]!)
    if (y >= WALL - 6) return ramps.steel([0, 3, 2, 2, 2, 0.5][y - WALL + 6]!)
    // The four rows below the girder are one step darker, as its shadow.
    return shade(wall(x, y), y < 14 ? -1 : 0)
  }
}
