import { drawing, type Family } from '../family'
import { Canvas } from '../tools/canvas'
import * as homes from './homes'
import type { Prop } from './kit'
import * as outdoors from './outdoors'
import * as town from './town'

export const PROPS: Record<string, Prop> = { ...homes, ...outdoors, ...town }

export function paint({ w, h, draw, bare }: Prop): Canvas {
  const c = new Canvas(w, h)
  draw(c)
  if (!bare) c.outline()
  return c
}

/** What stands on the map of the whole city; its ground is painted by the client. */
export const cityMap: Family = {
  name: 'city-map',
  code: ['art/city-map', 'art/places/pieces', 'art/places/materials.ts'],
  pictures: () =>
    Object.entries(PROPS).map(([name, prop]) => drawing(`public/assets/maps/world_map/${name}.png`, () => paint(prop))),
}
