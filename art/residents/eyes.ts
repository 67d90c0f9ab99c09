/** The eyes: dark lashes, an iris that brightens downwards, one glint at the upper left. */
import { Layer, type Pixels } from './layer'
import { inFront } from './props'
import { type Eyes, type Figure, type View } from './rig'
import { stamp } from './stamp'

const LOOK: Record<View, Record<Eyes, string[]>> = {
  front: {
    open: ['000', '052', '022', '132', '233', '344'],
    half: ['...', '...', '000', '132', '233', '344'],
    shut: ['', '', '', '0...0', '.000.'],
  },
  side: {
    open: ['.000', '.052', '.022', '.132', '.233', '.344'],
    half: ['', '', '.000', '.132', '.233', '.344'],
    shut: ['', '', '', '0..0', '.00.'],
  },
  back: { open: [], half: [], shut: [] },
}
const PLACES: Record<View, number[]> = { front: [10, 19], side: [19], back: [] }

export function drawEyes(figure: Figure): Pixels {
  const { view, head, eyes } = figure
  const layer = new Layer(figure.stage)
  for (const left of PLACES[view])
    layer.lay(stamp(LOOK[view][eyes], [left + head[0] - (view === 'front' && eyes === 'shut' ? 1 : 0), 33 + head[1]]))
  inFront(figure).forEach((mask) => layer.hide(mask))
  return layer.finish()
}
