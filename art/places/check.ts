// Finds points that nobody could walk to, and draws the plan behind a picture.
import { Canvas } from '../tools/canvas'
import type { Composed } from './compose'
import { ramps } from '../tools/palette'

const STEP = 4

/** Names of the "use" and "stand" points that cannot be reached from the first door. */
export function unreachable(place: Composed): string[] {
  const { w, h } = place.background
  const [cols, rows] = [Math.ceil(w / STEP), Math.ceil(h / STEP)]
  const taken = new Uint8Array(cols * rows)
  for (const [x, y, bw, bh] of place.blocked)
    for (let j = Math.floor(y / STEP); j < (y + bh) / STEP; j++)
      for (let i = Math.floor(x / STEP); i < (x + bw) / STEP; i++)
        if (i >= 0 && j >= 0 && i < cols && j < rows) taken[j * cols + i] = 1
  const cell = (p: { x: number; y: number }): number => Math.floor(p.y / STEP) * cols + Math.floor(p.x / STEP)
  const wanted = Object.entries(place.points).filter(([, p]) => p.does === 'use' || p.does === 'stand')
  const start = wanted.find(([name]) => name.includes('door'))
  if (!start) return []
  const queue = [cell(start[1])]
  taken[queue[0]!] = 2
  for (let at = queue.pop(); at !== undefined; at = queue.pop())
    for (const next of [at - cols, at + cols, at % cols ? at - 1 : -1, (at + 1) % cols ? at + 1 : -1])
      if (taken[next] === 0) {
        taken[next] = 2
        queue.push(next)
      }
  return wanted.filter(([, p]) => taken[cell(p)] !== 2).map(([name]) => name)
}

/** The picture with blocked ground in red and the named points in yellow. */
export function plan(picture: Canvas, place: Composed): Canvas {
  const c = new Canvas(picture.w, picture.h)
  c.draw(picture, 0, 0)
  for (const [x, y, w, h] of place.blocked)
    c.rect(x, y, w, h, (i, j) =>
      (i + j) % 4 === 0 || i === x || j === y || i === x + w - 1 || j === y + h - 1 ? ramps.red(3) : 0,
    )
  for (const p of Object.values(place.points)) {
    c.round(p.x - 3, p.y - 3, 7, 7, 2, ramps.black(0))
    c.rect(p.x - 1, p.y - 1, 3, 3, ramps.yellow(4))
  }
  return c
}
