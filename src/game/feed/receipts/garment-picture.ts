import { baseSheetSize, idlePreviewFrame } from '@/game/sprites/portraits/full-body'
import { assetUrl, characterGeneratorRoot } from '@/ui-kit/asset-roots'

const SCALE = 3 // an integer, so that all pixels are equally large

const twoDigits = (value: number) => String(value).padStart(2, '0')
const scaled = (...lengths: number[]) => lengths.map((length) => `${length * SCALE}px`).join(' ')

/** Returns the style that shows a garment without a person: the standing frame of the outfit's own sheet. */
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
