/** Draws a place's map data (blocked ground, points and areas) over its picture, to check it by eye. */
import { pointInShape } from '@/game/scene/map/collision-shapes'
import type { MapPoint, MapRect } from '@/game/scene/map/map-data'
import { Canvas } from '../tools/canvas'
import { ramps, type Colour } from '../tools/palette'
import type { Layout } from './layout'

const POINTS = {
  pose: ramps.yellow(4),
  target: ramps.white(5),
  transition: ramps.green(5),
  doorway: ramps.blue(5),
  spawn: ramps.pink(4),
}

/** Blocked ground is hatched red; rooms have blue frames, areas purple ones, walls for pictures orange ones. */
export function mapOverlay(picture: Canvas, { data, furniture }: Layout): Canvas {
  const c = new Canvas(picture.w, picture.h)
  c.draw(picture, 0, 0)
  c.rect(0, 0, c.w, c.h, (x, y) =>
    (x + y) % 6 === 0 && data.collisions.some((shape) => pointInShape(shape, x, y)) ? ramps.red(3) : 0,
  )
  for (const { bounds } of furniture?.wallAreas ?? []) frame(c, bounds, ramps.orange(4))
  for (const point of data.interactions) {
    if (point.class === 'room') frame(c, point, ramps.blue(4))
    else if (point.class === 'field_area') frame(c, point, ramps.purple(5))
    else mark(c, point, POINTS[point.class])
    if (point.class !== 'pose') continue
    const from = data.interactions.find((other) => other.class === 'target' && other.name === point.approach)
    if (from) c.line(from.x, from.y, point.x, point.y, POINTS.pose)
  }
  return c
}

function frame(c: Canvas, { x, y, width, height }: MapRect, colour: Colour): void {
  for (const top of [y, y + height - 1]) c.rect(x, top, width, 1, colour)
  for (const left of [x, x + width - 1]) c.rect(left, y, 1, height, colour)
}

function mark(c: Canvas, { x, y }: MapPoint, colour: Colour): void {
  c.round(x - 3, y - 3, 7, 7, 1, ramps.black(0))
  c.rect(x - 2, y - 2, 5, 5, colour)
}
