/** One picture of a resident standing still, cut from the layers of its base sheet. */
import type { Appearance } from '@/game/core/world/records'
import { cityCharacterAnims, sheetDirections, type Direction } from '../animations/city-animations'
import { appearanceKey } from '../looks/appearance-layers'
import { sharedLoad } from '../shared-load'
import { bundleLayerUrls } from '../sheets/character-sheets'
import { withLayers } from '../sheets/layer-pictures'
import { baseBundle } from '../sheets/sheet-keys'
import {
  bundleFramePosition,
  bundleSheetLayout,
  sheetFrameHeight,
  sheetFrameWidth,
  sourceSheetColumns,
  type BundleSheetLayout,
} from '../sheets/sheet-layout'

interface IdlePreviewRect {
  sx: number
  sy: number
  sw: number
  sh: number
}

export const baseSheetSize = (): BundleSheetLayout => bundleSheetLayout(baseBundle)

export function idlePreviewFrame(direction: Direction = 'down'): IdlePreviewRect {
  if (!sheetDirections.includes(direction)) throw new Error(`Unknown idle preview direction: ${String(direction)}`)
  const { row, start = 0 } = cityCharacterAnims.idle[direction]
  const { x, y } = bundleFramePosition(baseBundle, row * sourceSheetColumns + start)
  return { sx: x, sy: y, sw: sheetFrameWidth, sh: sheetFrameHeight }
}

const previews = new Map<string, Promise<HTMLCanvasElement>>()

/** Returns a shared canvas: copy from it, but never draw on it. */
export async function renderIdlePreview(look: Appearance, direction: Direction = 'down'): Promise<HTMLCanvasElement> {
  const { sx, sy, sw, sh } = idlePreviewFrame(direction)
  return sharedLoad(previews, `${appearanceKey(look)}:${direction}`, () =>
    withLayers(bundleLayerUrls(look, baseBundle), (layers) => {
      const canvas = document.createElement('canvas')
      canvas.width = sw
      canvas.height = sh
      const context = canvas.getContext('2d')
      if (!context) throw new Error('idle preview canvas unavailable')
      for (const layer of layers) context.drawImage(layer, sx, sy, sw, sh, 0, 0, sw, sh)
      return canvas
    }),
  )
}

export const preloadBaseLayers = (look: Appearance): Promise<void> =>
  withLayers(bundleLayerUrls(look, baseBundle), () => {})
