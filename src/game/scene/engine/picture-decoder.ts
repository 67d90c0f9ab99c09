/** A web worker. It gets a picture's address and posts the picture back, decoded and flipped for WebGL. */
import { asBitmap, loadFile } from '@/app/waiting/files'
import type { Decoded } from './decoded-pictures'

async function decode(address: string): Promise<void> {
  const picture = await loadFile(address, (file) =>
    asBitmap(file, { imageOrientation: 'flipY', premultiplyAlpha: 'premultiply' }),
  )
  const answer: Decoded = { address, picture }
  postMessage(answer) // a copy: WebKit can't draw a transferred picture with WebGL
}

// A failure is ignored: the engine then decodes the picture itself, and reports if that fails, too.
onmessage = ({ data }: MessageEvent<string>) => void decode(data).catch(() => {})
