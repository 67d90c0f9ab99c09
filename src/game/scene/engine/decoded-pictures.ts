/**
 * Decodes pictures in a worker. The engine would decode them, and flip them vertically for WebGL, on the main thread,
 * which blocks the page.
 */
import type * as Phaser from 'phaser'
import { assetAddress } from '@/game/sprites/asset-images'

export interface Decoded {
  address: string
  picture: ImageBitmap
}

const KEEP_MS = 10_000 // by then, the engine has usually started and taken the pictures

/** A white pixel below a transparent one, for `doesBrowserFlip`. */
const SAMPLE =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAACCAQAAAAziH6sAAAADklEQVR42mNgYGD4/x8AAwMB/y/vTRwAAAAASUVORK5CYII='

const pictures = new Map<string, ImageBitmap>()

/** Decodes `files` of the folder `assets`. The engine itself decodes those that fail or are ready too late. */
export function decodeAhead(files: string[]): void {
  const decoder = new Worker(new URL('./picture-decoder.ts', import.meta.url))
  decoder.addEventListener('message', ({ data }: MessageEvent<Decoded>) => pictures.set(data.address, data.picture))
  // Absolute addresses, because `handOverDecoded` looks up the pictures by the `src` of image elements.
  const addresses = files.map((file) => new URL(assetAddress(file), location.href).href)
  for (const address of [SAMPLE, ...addresses]) decoder.postMessage(address)
  setTimeout(() => {
    decoder.terminate()
    for (const picture of pictures.values()) picture.close()
    pictures.clear()
  }, KEEP_MS)
}

/** Whether this browser flips pictures while it decodes them, as picture-decoder.ts tells it to. */
function doesBrowserFlip(): boolean {
  const sample = pictures.get(SAMPLE)
  const context = document.createElement('canvas').getContext('2d', { willReadFrequently: true })
  if (sample) context?.drawImage(sample, 0, 0)
  return context?.getImageData(0, 0, 1, 1).data[3] === 255
}

const [PIXELS, FLIP_Y] = [6, 11] as const // positions of these arguments of `createTexture2D`

/** Gives the engine the decoded pictures. Textures keep only the image elements, for uploads after a lost context. */
export function handOverDecoded(renderer: Phaser.Renderer.WebGL.WebGLRenderer): void {
  const createTexture = renderer.createTexture2D.bind(renderer)
  renderer.createTexture2D = (...texture) => {
    const element: unknown = texture[PIXELS]
    const picture = element instanceof HTMLImageElement && pictures.get(element.src)
    if (!picture || !doesBrowserFlip()) return createTexture(...texture)
    texture[PIXELS] = picture
    texture[FLIP_Y] = false
    return Object.assign(createTexture(...texture), { pixels: element, flipY: true })
  }
}
