/** Reduces a picture to at most 256 colours, which makes its file about four times smaller. */
import type { Canvas } from './canvas'
import { unpack } from './colour'

interface Tint {
  colour: number
  count: number
  at: readonly number[] // red, green, blue, alpha
}

// Differences in green are seen best, those in blue worst.
const WEIGHT = [3, 6, 1.5, 6]

function spread(box: Tint[]): { axis: number; error: number } {
  const all = box.reduce((sum, { count }) => sum + count, 0)
  const errors = WEIGHT.map((weight, axis) => {
    const mean = box.reduce((sum, { at, count }) => sum + at[axis]! * count, 0) / all
    return weight * box.reduce((sum, { at, count }) => sum + (at[axis]! - mean) ** 2 * Math.sqrt(count), 0)
  })
  const error = Math.max(...errors)
  return { axis: errors.indexOf(error), error }
}

/** A group is reduced to its commonest colour, because its mean would be a new colour. */
const commonest = (box: Tint[]): Tint => box.reduce((best, tint) => (tint.count > best.count ? tint : best))

const distance = (a: Tint['at'], b: Tint['at']): number =>
  a.reduce((sum, value, axis) => sum + WEIGHT[axis]! * (value - b[axis]!) ** 2, 0)

/** Splits the most varied group of colours until there are `most` groups, then keeps the commonest colour of each. */
export function reduceColours(picture: Canvas, most = 256): Canvas {
  const counts = new Map<number, number>()
  for (const colour of picture.data) counts.set(colour, (counts.get(colour) ?? 0) + 1)
  if (counts.size <= most) return picture
  const tints = [...counts].map(([colour, count]): Tint => ({ colour, count, at: [...unpack(colour), colour >>> 24] }))
  const boxes = [{ box: tints, ...spread(tints) }]
  while (boxes.length < most) {
    const widest = boxes.reduce((best, group, i) => (group.error > boxes[best]!.error ? i : best), 0)
    const { box, axis, error } = boxes[widest]!
    if (!error) break
    const sorted = box.toSorted((a, b) => a.at[axis]! - b.at[axis]! || a.colour - b.colour)
    const mean = sorted.reduce((sum, { at }) => sum + at[axis]!, 0) / sorted.length
    const half = Math.max(
      1,
      sorted.findIndex(({ at }) => at[axis]! > mean),
    )
    const parts = [sorted.slice(0, half), sorted.slice(half)]
    boxes.splice(widest, 1, ...parts.map((part) => ({ box: part, ...spread(part) })))
  }
  const kept = boxes.map(({ box }) => commonest(box))
  const nearest = new Map(
    tints.map(({ colour, at }) => [
      colour,
      kept.reduce((best, tint) => (distance(tint.at, at) < distance(best.at, at) ? tint : best)).colour,
    ]),
  )
  picture.data.forEach((colour, i) => (picture.data[i] = nearest.get(colour)!))
  return picture
}
