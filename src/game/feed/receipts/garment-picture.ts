import { baseSheetSize, idlePreviewFrame } from '@/game/sprites/portraits/full-body'
import { assetUrl, characterGeneratorRoot } from '@/ui-kit/asset-roots'

const SCALE = 3 // whole, so that every stitch is as large as the next

const twoDigits = (value: number) => String(value).padStart(2, '0')
const scaled = (...lengths: number[]) => lengths.map((length) => `${length * SCALE}px`).join(' ')

/** Shows a garment with nobody in it: the standing frame, cut from the outfit's own sheet. */
export function outfitSheetStyle(style: number, variant: number) {
  const file = `Outfit_${twoDigits(style)}_32x32_${twoDigits(variant)}.png`
  const { sx, sy, sw, sh } = idlePreviewFrame('down')
  const { width, height } = baseSheetSize()
  return {
    width: scaled(sw),
    height: scaled(sh),
    backgroundImage: `url("${assetUrl(`${characterGeneratorRoot}/bundles/base/Outfits/${file}`)}")`,
    backgroundSize: scaled(width, height),
    backgroundPosition: scaled(-sx, -sy),
  }
}
