/** The eyes: dark lashes, an iris that brightens downwards, one glint at the upper left. */
import { Layer, type Pixels } from './layer'
import { inFront } from './props'
import type { Eyes, Figure, View } from './rig'
import { flipped, stamp } from './stamp'

/** The eye on the left of the picture, with a column to spare on either side. */
const EYE: Record<Eyes, string[]> = {
  open: ['.000.', '.052.', '.022.', '.132.', '.233.', '.344.'],
  lowered: ['', '.000.', '.052.', '.132.', '.233.', '.344.'],
  half: ['', '', '.000.', '.132.', '.233.', '.344.'],
  keen: ['00...', '.000.', '.052.', '.132.', '.233.', '.344.'],
  shut: ['', '', '', '0...0', '.000.'],
  glad: ['', '', '.000.', '0...0', '0...0'],
  pained: ['', '00...', '..00.', '.000.', '0....'],
}
/** Shut eyes from the side. There, the curved lid of the front view would look like a mouth. */
const IN_PROFILE: Partial<Record<Eyes, string[]>> = {
  shut: ['', '', '', '0...', '.000'],
  glad: ['', '', '.000', '0...'],
}
const PLACES: Record<View, number[]> = { front: [9, 18], side: [19], back: [] }

/** Lids are mirrored in the other eye; the iris is not, because light falls on both from the same side. */
const otherEye = (rows: string[]): string[] => rows.map((row) => (/[1-5]/.test(row) ? row : flipped(row)))

export function drawEyes(figure: Figure): Pixels {
  const { view, head, eyes } = figure
  const layer = new Layer(figure.frame)
  const eye = (view === 'side' && IN_PROFILE[eyes]) || EYE[eyes]
  PLACES[view].forEach((left, i) => layer.lay(stamp(i ? otherEye(eye) : eye, [left + head[0], 33 + head[1]])))
  inFront(figure).forEach((mask) => layer.hide(mask))
  return layer.finish()
}
