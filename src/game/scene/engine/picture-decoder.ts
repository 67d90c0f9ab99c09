/** Runs beside the page: answers an address with its picture, ready for the graphics card. */
import { asBitmap, loadFile } from '@/app/waiting/files'
import type { Decoded } from './decoded-pictures'

async function decode(address: string): Promise<void> {
  const picture = await loadFile(address, (file) =>
    asBitmap(file, { imageOrientation: 'flipY', premultiplyAlpha: 'premultiply' }),
  )
  const answer: Decoded = { address, picture }
  postMessage(answer, { transfer: [picture] })
}

onmessage = ({ data }: MessageEvent<string>) => void decode(data).catch(() => {}) // the engine will find out, and tell
