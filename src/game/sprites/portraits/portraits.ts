/** Small portraits. A resident's head is composed of special portrait layers; a cat's portrait is a ready-made file. */
import type { Appearance } from '@/game/core/world/records'
import { assetUrl, portraitGeneratorRoot } from '@/ui-kit/asset-roots'
import { assetAddress, evictAssetImages, loadAssetImages } from '../asset-images'
import { coversHair, portraitCatalog } from '../looks/appearance-catalogue'
import { numberedFile, portraitKey, styleVariantFile } from '../looks/appearance-layers'
import { sharedLoad } from '../shared-load'

export const portraitSize = 64

export const catPortraitUrl = (appearance: string): string =>
  assetAddress(`characters/pets/cat_${encodeURIComponent(appearance)}_portrait.png`)

export function portraitLayerUrls(look: Appearance): string[] {
  const { skins, eyes, hairstyles, accessories } = portraitCatalog
  const layers = [
    `Skins/${numberedFile(skins, look.skin, 'pg skin')}`,
    `Eyes/${numberedFile(eyes, look.eyes, 'pg eyes')}`,
  ]
  if (!coversHair(look.accessory_style))
    layers.push(`Hairstyles/${styleVariantFile(hairstyles, look.hair_style, look.hair_variant, 'pg hair')}`)
  const accessory = accessories // some accessories, such as a backpack, have no portrait layer
    .find(({ style }) => style === look.accessory_style)
    ?.variants.find(({ variant }) => variant === look.accessory_variant)
  if (accessory) layers.push(`Accessories/${accessory.file}`)
  return layers.map((layer) => assetUrl(`${portraitGeneratorRoot}/${layer}`))
}

export async function preloadPortraitLayers(look: Appearance): Promise<void> {
  await loadAssetImages(portraitLayerUrls(look))
}

function context2d(canvas: HTMLCanvasElement): CanvasRenderingContext2D {
  const context = canvas.getContext('2d', { willReadFrequently: true })
  if (!context) throw new Error('portrait canvas unavailable')
  context.imageSmoothingEnabled = false
  return context
}

function newCanvas(): HTMLCanvasElement {
  const canvas = document.createElement('canvas')
  canvas.width = portraitSize
  canvas.height = portraitSize
  return canvas
}

const readPixels = (canvas: HTMLCanvasElement) => context2d(canvas).getImageData(0, 0, portraitSize, portraitSize)

const hasVisiblePixels = ({ data }: ImageData) => data.some((value, i) => i % 4 === 3 && value > 0)

/** Returns a canvas, not pixel data: browsers that protect against fingerprinting falsify the pixels they return. */
async function composePortrait(look: Appearance): Promise<HTMLCanvasElement> {
  const urls = portraitLayerUrls(look)
  try {
    const layers = await loadAssetImages(urls)
    const canvas = newCanvas()
    for (const layer of layers) context2d(canvas).drawImage(layer, 0, 0)
    if (!hasVisiblePixels(readPixels(canvas))) throw new Error(`Portrait has no visible pixels: ${portraitKey(look)}`)
    return canvas
  } finally {
    evictAssetImages(urls)
  }
}

const portraits = new Map<string, Promise<HTMLCanvasElement>>()

/** Returns a new canvas each time, so the caller may draw on it. */
export async function renderPortraitCanvas(look: Appearance): Promise<HTMLCanvasElement> {
  const portrait = await sharedLoad(portraits, portraitKey(look), () => composePortrait(look))
  const canvas = newCanvas()
  context2d(canvas).drawImage(portrait, 0, 0)
  return canvas
}

interface PixelBounds {
  x: number
  y: number
  width: number
  height: number
}

function visiblePixelBounds({ data, width }: ImageData): PixelBounds {
  let [left, top, right, bottom] = [Infinity, Infinity, -1, -1]
  for (let i = 3; i < data.length; i += 4) {
    if (!data[i]) continue
    const pixel = (i - 3) / 4
    const [x, y] = [pixel % width, Math.floor(pixel / width)]
    left = Math.min(left, x)
    right = Math.max(right, x)
    top = Math.min(top, y)
    bottom = y
  }
  if (right < 0) throw new Error('Portrait has no visible pixels')
  return { x: left, y: top, width: right - left + 1, height: bottom - top + 1 }
}

/** Every head and its hair lie in this part of a portrait. Some accessories reach beyond it. */
const USUAL_HEAD: PixelBounds = { x: 8, y: 14, width: 48, height: 50 }

/**
 * Returns the part with visible pixels. If that has the full height, the browser has falsified the pixels to prevent
 * fingerprinting, and an estimated part is returned.
 */
function visiblePart(canvas: HTMLCanvasElement): PixelBounds {
  const seen = visiblePixelBounds(readPixels(canvas))
  if (seen.height < portraitSize) return seen
  const { width, height } = canvas
  return width === portraitSize ? USUAL_HEAD : { x: 0, y: 0, width, height }
}

/** Draws the visible part in the middle of a square canvas. `scaleFor` gets the longer side of that part. */
export function drawVisiblePart(
  context: CanvasRenderingContext2D,
  portrait: HTMLCanvasElement,
  scaleFor: (side: number) => number,
): void {
  const { x, y, width, height } = visiblePart(portrait)
  const scale = scaleFor(Math.max(width, height))
  const [wide, high] = [Math.round(width * scale), Math.round(height * scale)]
  const edge = context.canvas.width
  context.drawImage(
    portrait,
    x,
    y,
    width,
    height,
    Math.floor((edge - wide) / 2),
    Math.floor((edge - high) / 2),
    wide,
    high,
  )
}
