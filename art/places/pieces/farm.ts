// A farm's pens and its butcher's block. The scene shows each as the farm stands; crops and animals are its own.
import type { MapObject } from '@/game/scene/map/map-data'
import { ramps } from '../../tools/palette'
import { boards, earth, roofTiles } from '../materials'
import type { Piece, Placed } from '../place'
import { fence, rock } from './nature'
import { block, grain } from './parts'

const { wood, woodPale, woodDark, yellow, white, red } = ramps

export const PEN = { w: 192, h: 128 }

export const bareEarth = (w: number, h: number): Piece => ({
  name: 'bare-earth',
  w,
  h,
  layer: 'floor',
  bare: true,
  draw: (c) => c.round(0, 0, w, h, 10, earth(ramps.soil, 4)),
})

const shed = (): Piece => ({
  name: 'shed',
  w: 96,
  h: 92,
  foot: [6, 84, 30],
  draw(c) {
    c.rect(6, 36, 84, 55, boards(red, 3, 7))
    c.shift(6, 40, 84, 5, -1)
    c.slant(1, 38, [8, 88], [1, 95], roofTiles(ramps.stone))
    c.lit(1, 37, 94, 4, white, 3.5)
    c.lit(31, 50, 34, 41, white, 3.5)
    c.rect(34, 53, 28, 38, woodDark(1))
    c.rect(34, 85, 28, 6, yellow(3))
  },
})

const trough = (filled: boolean): Piece => ({
  name: `trough-${filled ? 'full' : 'empty'}`,
  w: 48,
  h: 22,
  draw(c) {
    block(c, 1, 2, 46, 10, 9, wood)
    c.rect(4, 4, 40, 6, filled ? earth(yellow, 4) : wood(1))
  },
})

const nest: Piece = {
  name: 'nest',
  w: 28,
  h: 18,
  draw(c) {
    c.oval(1, 4, 26, 13, earth(yellow, 3))
    for (const x of [6, 12, 17]) c.stamp(x, 4 + (x % 3), 5, 6, (b) => b.oval(0, 0, 5, 6, white(4)))
  },
}

/** Everything of one pen, from the upper left corner of its ground. Nothing is in the way: it may not be built yet. */
export function pen(id: number, x: number, y: number): Placed[] {
  const when = (piece: Piece, record: Partial<MapObject>): Piece => ({
    ...piece,
    foot: undefined,
    record: { farm_pen_id: id, farm_pen_built: true, ...record },
  })
  return [
    [bareEarth(PEN.w, PEN.h), x, y + PEN.h],
    [when(shed(), {}), x + 48, y - 8],
    [when(fence(PEN.w, 'woodPale'), {}), x, y],
    [when(fence(76, 'woodPale'), {}), x, y + PEN.h + 10],
    [when(fence(76, 'woodPale'), {}), x + PEN.w - 76, y + PEN.h + 10],
    [when(trough(true), { farm_pen_resource: 'feed', farm_pen_filled: true }), x + 6, y + 24],
    [when(trough(false), { farm_pen_resource: 'feed', farm_pen_filled: false }), x + 6, y + 24],
    [when(nest, { farm_pen_resource: 'eggs', farm_pen_filled: true }), x + PEN.w - 36, y + 22],
    [when(rock(), { farm_pen_built: false }), x + 40, y + 56],
    [when(rock(), { farm_pen_built: false }), x + 116, y + 96],
  ]
}

const meat: Piece = {
  name: 'meat',
  w: 26,
  h: 18,
  states: { ready: [0] },
  record: { hidden_when_idle: true },
  draw(c) {
    c.lit(16, 7, 9, 4, white, 4)
    c.oval(1, 2, 19, 14, red(3))
    c.oval(4, 4, 10, 7, ramps.pink(4))
  },
}

export const butchersBlock = (): Piece => ({
  name: 'butchers-block',
  w: 60,
  h: 44,
  foot: [1, 58, 20],
  parts: [[meat, 17, 22, 'meat']],
  spots: [{ does: 'use', x: -12, up: 6, face: 'right', can: ['work'], anim: { self: 'meat' } }],
  draw(c) {
    for (const x of [5, 49]) c.lit(x, 30, 6, 13, wood, 2.5)
    block(c, 1, 4, 58, 20, 9, woodPale)
    grain(c, 3, 5, 54, 18, 3)
  },
})
