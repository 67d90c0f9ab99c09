/** Runs beside the page: answers an address with its picture, ready for the graphics card. */
import type { Decoded } from './decoded-pictures'

async function decode(address: string): Promise<void> {
  const file = await (await fetch(address)).blob()
  const picture = await createImageBitmap(file, { imageOrientation: 'flipY', premultiplyAlpha: 'premultiply' })
  const answer: Decoded = { address, picture }
  postMessage(answer, { transfer: [picture] })
}

onmessage = ({ data }: MessageEvent<string>) => void decode(data).catch(() => {}) // the engine will find out, and tell
