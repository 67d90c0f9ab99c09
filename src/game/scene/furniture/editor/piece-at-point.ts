import type { MapPoint } from '../../map/map-data'
import type { FurniturePart } from '../catalogue'
import { type DrawEntry, type LayoutImages, sourceOf } from './layout-drawing'

/** The alpha of a pixel of a part's picture, from 0 to 255. */
type AlphaReader = (part: FurniturePart, x: number, y: number) => number

const OPAQUE = 64 // fainter pixels are shadows

/** Returns the player's frontmost own piece in `room` at the point, even if a housemate's furniture hides it. */
export function pickFurnitureAt(
  order: DrawEntry[],
  room: string,
  point: MapPoint,
  alphaAt: AlphaReader,
): string | null {
  for (const { part, piece, selectBlocker, x, y } of [...order].reverse()) {
    if (piece ? piece.room !== room || !piece.editable : !selectBlocker) continue
    const [across, down] = [point.x - x - part.x, point.y - (y + part.y - part.height)]
    if (across < 0 || down < 0 || across >= part.width || down >= part.height) continue
    if (alphaAt(part, across, down) > OPAQUE) return piece?.id ?? null
  }
  return null
}

export function alphaReader(images: LayoutImages): AlphaReader {
  const pixels = new Map<string, Uint8ClampedArray | undefined>()
  return (part, x, y) => {
    const image = images[part.file]
    if (!image) return 0
    const { width, height } = image
    if (!pixels.has(part.file)) {
      const context = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')
      context?.drawImage(image, 0, 0)
      pixels.set(part.file, context?.getImageData(0, 0, width, height).data)
    }
    const [left, top, across, down] = sourceOf(part, image)
    const [column, row] = [Math.floor(left + (x * across) / part.width), Math.floor(top + (y * down) / part.height)]
    return pixels.get(part.file)?.[(row * width + column) * 4 + 3] ?? 0
  }
}
