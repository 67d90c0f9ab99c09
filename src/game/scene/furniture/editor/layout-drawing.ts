import { shallowReactive } from 'vue'
import type { FurniturePiece } from '@/app/api/furniture'
import { reportError } from '@/app/telemetry/crash-reports'
import { withinLimit } from '@/app/waiting/time-limit'
import { assetAddress, loadAssetImage } from '@/game/sprites/asset-images'
import type { MapPoint } from '../../map/map-data'
import { furnitureFiles, type FurniturePart, type FurnitureTemplate, templateOf } from '../catalogue'
import type { HomeLayout } from '../layout-model'
import { absolutePiecePosition, byId, decorationsOn, pieceDepth, positionOf, type Positions } from '../pieces'

export type LayoutImages = Record<string, HTMLImageElement>

export interface DrawEntry extends MapPoint {
  part: FurniturePart // its own x and y are relative to the entry's
  piece?: FurniturePiece // missing if the part belongs to the home's map, not to furniture
  selectBlocker?: boolean
}

export const THUMBNAIL_SIZE = 96

const PATIENCE_MS = 2000 // the longest wait for a picture of furniture; if the picture arrives later, it still appears

/** Loads pictures. Rejects if a picture of the map can't be loaded. For furniture, this is only reported. */
export async function decodeLayoutImages(paths: Record<string, string>): Promise<LayoutImages> {
  const images = shallowReactive<LayoutImages>({})
  async function load([file, path]: [string, string]): Promise<void> {
    const arrival = loadAssetImage(assetAddress(path)).then((image) => void (images[file] = image))
    if (!furnitureFiles.includes(file)) return arrival
    await withinLimit(PATIENCE_MS, () => arrival).catch((error: unknown) =>
      reportError(error, { stage: 'furniture_picture', errorClass: 'environment' }),
    )
  }
  await Promise.all(Object.entries(paths).map(load))
  return images
}

/** Lists what to draw, from back to front. A dragged piece is shown even while it is off its wall or tabletop. */
export function furnitureDrawOrder({ scene, pieces }: HomeLayout, positions: Positions): DrawEntry[] {
  const entriesOf = (piece: FurniturePiece): DrawEntry[] =>
    templateOf(piece).parts.map((part) => ({ part, piece, ...absolutePiecePosition(piece.id, positions) }))
  const ofMap = scene.fixed.map((part) => ({
    depth: part.y + (part.delta ?? 0),
    entries: [{ part, x: 0, y: 0, selectBlocker: part.selectBlocker }],
  }))
  const standing = pieces.filter(({ id }) => !positions[id]?.supportId).sort(byId)
  const ofPieces = standing.map((piece) => {
    const [at, { placement, height }] = [positionOf(piece.id, positions), templateOf(piece)]
    const loose = placement === 'wall_object' ? at.y + height : Number.MAX_SAFE_INTEGER
    return {
      depth: pieceDepth(piece, at, scene.wallAreas) ?? loose,
      entries: [piece, ...decorationsOn(piece, pieces, positions)].flatMap(entriesOf),
    }
  })
  return [...ofMap, ...ofPieces].sort((a, b) => a.depth - b.depth).flatMap<DrawEntry>(({ entries }) => entries)
}

export const sourceOf = (part: FurniturePart, image: HTMLImageElement) => part.src ?? [0, 0, image.width, image.height]

export function drawFurniturePart(
  context: CanvasRenderingContext2D,
  images: LayoutImages,
  part: FurniturePart,
  x = 0,
  y = 0,
) {
  const image = images[part.file]
  if (!image) return
  const [left, top, across, down] = sourceOf(part, image)
  context.drawImage(image, left, top, across, down, x + part.x, y + part.y - part.height, part.width, part.height)
}

export function drawFurnitureThumbnail(canvas: HTMLCanvasElement, template: FurnitureTemplate, images: LayoutImages) {
  const context = canvas.getContext('2d')
  if (!context) return
  const scale = Math.min((THUMBNAIL_SIZE - 8) / Math.max(template.width, template.height), 2)
  const margin = (side: number) => Math.round((THUMBNAIL_SIZE - side * scale) / 2)
  context.resetTransform()
  context.clearRect(0, 0, THUMBNAIL_SIZE, THUMBNAIL_SIZE)
  context.imageSmoothingEnabled = false
  context.setTransform(scale, 0, 0, scale, margin(template.width), margin(template.height))
  for (const part of template.parts) drawFurniturePart(context, images, part)
}
