/** Checks that each quarter of an outdoor map has a lamp, so that no large part of it is dark at night. */
import { shines } from '../paint/night'
import { NEEDS } from './needs'
import type { Shipped } from './rule'

export function* lights({ width, height, standing }: Shipped, asset: string) {
  if (!NEEDS[asset]?.outdoor) return
  const quarterOf = (x: number, y: number) =>
    `${y < height / 2 ? 'upper' : 'lower'} ${x < width / 2 ? 'left' : 'right'}`
  const lit = standing.filter(({ piece }) => shines(piece)).map(({ piece, x, y }) => quarterOf(x + piece.w / 2, y))
  for (const quarter of ['upper left', 'upper right', 'lower left', 'lower right'])
    if (!lit.includes(quarter)) yield `the ${quarter} quarter has no light at night`
}
