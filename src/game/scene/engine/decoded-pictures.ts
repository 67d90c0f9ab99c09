/**
 * Pictures that are decoded while the page has other things to do. The engine would decode each, and turn it upside
 * down as the graphics card wants it, while everything waits.
 */
import type * as Phaser from 'phaser'
import { assetAddress } from '@/game/sprites/asset-images'

export interface Decoded {
  address: string
  picture: ImageBitmap
}

const KEEP_MS = 10_000 // by then the engine has started, or has troubles of its own

/** A white pixel below a clear one: not every browser turns what it decodes. */
const SAMPLE =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAACCAQAAAAziH6sAAAADklEQVR42mNgYGD4/x8AAwMB/y/vTRwAAAAASUVORK5CYII='

const pictures = new Map<string, ImageBitmap>() // by address

/** Files of the folder `assets`. What fails or comes too late, the engine decodes itself. */
export function decodeAhead(files: string[]): void {
  const decoder = new Worker(new URL('./picture-decoder.ts', import.meta.url))
  decoder.addEventListener('message', ({ data }: MessageEvent<Decoded>) => pictures.set(data.address, data.picture))
  const addresses = files.map((file) => new URL(assetAddress(file), location.href).href) // as an element has it
  for (const address of [SAMPLE, ...addresses]) decoder.postMessage(address)
  setTimeout(() => {
    decoder.terminate()
    for (const picture of pictures.values()) picture.close()
    pictures.clear()
  }, KEEP_MS)
}

function areTurned(): boolean {
  const sample = pictures.get(SAMPLE)
  const context = document.createElement('canvas').getContext('2d', { willReadFrequently: true })
  if (sample) context?.drawImage(sample, 0, 0)
  return context?.getImageData(0, 0, 1, 1).data[3] === 255
}

const [PIXELS, FLIP_Y] = [6, 11] as const // among what the engine says of a texture

/** The texture keeps the element, from which a card that has lost its memory is filled again. */
export function handOverDecoded(renderer: Phaser.Renderer.WebGL.WebGLRenderer): void {
  const createTexture = renderer.createTexture2D.bind(renderer)
  renderer.createTexture2D = (...texture) => {
    const element: unknown = texture[PIXELS]
    const picture = element instanceof HTMLImageElement && pictures.get(element.src)
    if (!picture || !areTurned()) return createTexture(...texture)
    texture[PIXELS] = picture
    texture[FLIP_Y] = false
    return Object.assign(createTexture(...texture), { pixels: element, flipY: true })
  }
}
