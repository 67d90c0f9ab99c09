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

const KEEP_MS = 20_000 // by then, the engine has usually started and taken the pictures

/** A white pixel below a transparent one, for `isFlipped`. */
const SAMPLE =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAACCAQAAAAziH6sAAAADklEQVR42mNgYGD4/x8AAwMB/y/vTRwAAAAASUVORK5CYII='

const pictures = new Map<string, ImageBitmap>()
let doesBrowserFlip = false // whether this browser flips pictures while it decodes them, as picture-decoder.ts tells it to

/**
 * Starts a worker, and returns a function that decodes `files` of the folder `assets`. The engine itself decodes those
 * that fail or are ready too late.
 */
export function startDecoder(): (files: string[]) => void {
  const decoder = new Worker(new URL('./picture-decoder.ts', import.meta.url))
  decoder.addEventListener('message', ({ data: { address, picture } }: MessageEvent<Decoded>) => {
    if (address === SAMPLE) doesBrowserFlip = isFlipped(picture)
    else pictures.set(address, picture)
  })
  decoder.postMessage(SAMPLE)
  setTimeout(() => {
    decoder.terminate()
    for (const picture of pictures.values()) picture.close()
    pictures.clear()
  }, KEEP_MS)
  return (files) => {
    // Absolute addresses, because `handOverDecoded` looks up the pictures by the `src` of image elements.
    for (const file of files) decoder.postMessage(new URL(assetAddress(file), location.href).href)
  }
}

function isFlipped(sample: ImageBitmap): boolean {
  // `willReadFrequently` keeps the canvas in main memory, so that reading it doesn't wait for the GPU.
  const context = document.createElement('canvas').getContext('2d', { willReadFrequently: true })
  context?.drawImage(sample, 0, 0)
  return context?.getImageData(0, 0, 1, 1).data[3] === 255
}

const [PIXELS, FLIP_Y] = [6, 11] as const // positions of these arguments of `createTexture2D`

/** Gives the engine the decoded pictures. Textures keep only the image elements, for uploads after a lost context. */
export function handOverDecoded(renderer: Phaser.Renderer.WebGL.WebGLRenderer): void {
  const createTexture = renderer.createTexture2D.bind(renderer)
  renderer.createTexture2D = (...texture) => {
    const element: unknown = texture[PIXELS]
    const picture = element instanceof HTMLImageElement && pictures.get(element.src)
    if (!picture || !doesBrowserFlip) return createTexture(...texture)
    texture[PIXELS] = picture
    texture[FLIP_Y] = false
    return Object.assign(createTexture(...texture), { pixels: element, flipY: true })
  }
}
