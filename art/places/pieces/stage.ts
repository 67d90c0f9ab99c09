// A stage and its lamps. The scene draws the beams, and takes their colours from the lamps' lenses.
import { ramps } from '../../tools/palette'
import { planks } from '../materials'
import type { Piece } from '../place'
import { mirrored } from './parts'

const { black, steel, wood, woodDark } = ramps

export const stageDeck = (): Piece => ({
  name: 'stage-deck',
  w: 256,
  h: 96,
  named: true,
  sort: 96,
  spots: [64, 128, 192].map((x) => ({
    does: 'use',
    x,
    up: 40,
    face: 'down',
    can: ['perform'],
    called: `stage_${x / 64 - 1}`,
  })),
  draw(c) {
    c.rect(1, 1, 254, 84, planks(wood, 64))
    c.lit(1, 85, 254, 10, woodDark, 3.5)
  },
})

export const stageLamp = (side: 'left' | 'right'): Piece => ({
  name: `stage-lamp-${side}`,
  w: 31,
  h: 128,
  named: true,
  foot: [side === 'left' ? 2 : 17, 12, 8],
  shadow: 'round',
  draw: (c) =>
    mirrored(c, side === 'right', (d) => {
      const glass = side === 'left' ? ramps.yellow : ramps.pink
      d.lit(6, 14, 4, 108, steel, 3)
      d.lit(2, 121, 12, 6, black, 4)
      d.round(4, 3, 20, 18, 4, black(4))
      d.oval(18, 4, 11, 17, glass(4))
      d.oval(20, 8, 5, 9, glass(5))
    }),
})
