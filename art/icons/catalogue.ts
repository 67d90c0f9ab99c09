/** All drawings by set. Names are unique within a set only. */
import { BADGES } from './drawings/badges'
import { DOCK } from './drawings/dock'
import { FOOD } from './drawings/food'
import { HOME } from './drawings/home'
import { ITEMS } from './drawings/items'
import { NATURE } from './drawings/nature'
import { PURSUITS } from './drawings/pursuits'
import { SIGNS } from './drawings/signs'
import { TOWN } from './drawings/town'

export interface IconSet {
  /** The grid the drawings are made for. */
  grid: number
  /** The sizes a picture is drawn at; larger ones are these, enlarged without smoothing. */
  sizes: number[]
  /** Strength of the pale edge; a full one sets badges off from the scene behind them. */
  rim?: number
  drawings: Record<string, string>
}

export const SETS: Record<string, IconSet> = {
  interface: {
    grid: 32,
    sizes: [16, 24, 32],
    drawings: { ...SIGNS, ...NATURE, ...FOOD, ...HOME, ...TOWN, ...PURSUITS },
  },
  dock: { grid: 32, sizes: [16, 24, 32], drawings: DOCK },
  items: { grid: 32, sizes: [16, 24, 32], drawings: ITEMS },
  badges: { grid: 24, sizes: [24], rim: 0.9, drawings: BADGES },
}
