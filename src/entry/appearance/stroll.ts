/** A resident who stands still, walks, and turns once round, as one row of frames: what is on the back shows too. */
import type { Appearance } from '@/game/core/world/records'
import { bundleLayerUrls } from '@/game/sprites/character-sheets'
import { withLayers } from '@/game/sprites/layer-pictures'
import {
  bundleFramePosition,
  cityCharacterAnims,
  sheetFrameHeight,
  sheetFrameWidth,
  sourceFramesOf,
} from '@/game/sprites/sheet-layout'

const { idle, walk } = cityCharacterAnims
const frames = [idle.down, walk.down, walk.down, walk.right, walk.up, walk.up, walk.left]
  .flatMap(sourceFramesOf)
  .map((frame) => bundleFramePosition('base', frame))

export const strollFrames = frames.length
export const strollSeconds = frames.length / walk.down.rate

export const renderStroll = (look: Appearance): Promise<HTMLCanvasElement> =>
  withLayers(bundleLayerUrls(look, 'base'), (layers) => {
    const canvas = document.createElement('canvas')
    canvas.width = frames.length * sheetFrameWidth
    canvas.height = sheetFrameHeight
    const context = canvas.getContext('2d')
    if (!context) throw new Error('stroll canvas unavailable')
    frames.forEach(({ x, y }, i) => {
      for (const layer of layers)
        context.drawImage(
          layer,
          x,
          y,
          sheetFrameWidth,
          sheetFrameHeight,
          i * sheetFrameWidth,
          0,
          sheetFrameWidth,
          sheetFrameHeight,
        )
    })
    return canvas
  })
