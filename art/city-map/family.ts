import { drawing, type Family } from '../family'
import { Canvas } from '../tools/canvas'
import { colourOf } from '../tools/colour'
import * as downtown from './downtown'
import * as homes from './homes'
import type { Prop } from './kit'
import * as offices from './offices'
import * as outdoors from './outdoors'
import * as shops from './shops'
import * as trees from './trees'

const PROPS: Record<string, Prop> = { ...downtown, ...homes, ...offices, ...outdoors, ...shops, ...trees }

/** Each picture contains its shadow, which is transparent because the client paints the ground below it. */
const SHADOW = colourOf('#0b2230', 0.28)

function paint({ w, h, draw, shadow, bare }: Prop): Canvas {
  const prop = new Canvas(w, h)
  draw(prop)
  if (!bare) prop.outlineOnce()
  const c = new Canvas(w, h)
  if (shadow === 'below') c.oval(Math.round(w * 0.18), h - 12, Math.round(w * 0.78), 12, SHADOW)
  if (shadow === 'beside')
    c.rect(0, h >> 2, w, h, (x, y) => (prop.get(x - 5, y - 5) && prop.get(x - 5, h - 3) ? SHADOW : 0))
  c.draw(prop, 0, 0)
  return c
}

/** Buildings, trees and other things on the city's map. The client itself paints the ground. */
export const cityMap: Family = {
  name: 'city-map',
  pictures: () =>
    Object.entries(PROPS).map(([name, prop]) => drawing(`public/assets/maps/world_map/${name}.png`, () => paint(prop))),
}
