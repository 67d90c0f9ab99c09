/** All drawings by set. Names are unique within a set only. */
import { DOCK } from './drawings/dock'
import { FOOD } from './drawings/food'
import { HOME } from './drawings/home'
import { ITEMS } from './drawings/items'
import { NATURE } from './drawings/nature'
import { PURSUITS } from './drawings/pursuits'
import { SIGNS } from './drawings/signs'
import { TOWN } from './drawings/town'

interface IconSet {
  folder: string
  grid: number // width and height
  rim: number // strength of the pale edge round the outline
  drawings: Record<string, string>
}

export const ICONS = { ...SIGNS, ...NATURE, ...FOOD, ...HOME, ...TOWN, ...PURSUITS }

/** An edge that glows softly on dark ground, and can't be seen on cream. */
const GLOW = 0.19
const KIT = 'src/ui-kit/assets'

export const SETS: IconSet[] = [
  {
    folder: `${KIT}/icons`,
    grid: 32,
    rim: GLOW,
    drawings: ICONS,
  },
  { folder: `${KIT}/dock`, grid: 32, rim: GLOW, drawings: DOCK },
  { folder: `${KIT}/items`, grid: 32, rim: GLOW, drawings: ITEMS },
]
