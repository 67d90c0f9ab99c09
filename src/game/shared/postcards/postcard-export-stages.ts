/** The steps of an export. A failure names its step. Every step that waits has a time limit, except for sharing. */
import { requestWithLimit } from '@/app/http/other-requests'
import { asImage, imageAt } from '@/app/waiting/files'
import { TooLate, withinLimit } from '@/app/waiting/time-limit'

export type PostcardStage =
  | 'render'
  | 'fonts'
  | 'photo'
  | 'decoration'
  | 'encode'
  | 'file_read'
  | 'file_write'
  | 'native_share'
  | 'web_share'
  | 'download'

export const postcardStageTimeoutMs = 15_000

export class PostcardExportError extends Error {
  override name = 'PostcardExportError'
  readonly stage: PostcardStage
  readonly failure: 'timeout' | 'failed'
  readonly errorClass: 'environment' | 'bug'

  constructor(stage: PostcardStage, failure: 'timeout' | 'failed') {
    super(`Postcard ${stage} ${failure}`)
    this.stage = stage
    this.failure = failure
    // Only an encoding that fails outright counts as a bug. If it runs out of time, or another
    // step fails, the environment is blamed.
    this.errorClass = stage === 'encode' && failure === 'failed' ? 'bug' : 'environment'
  }
}

/**
 * Runs one step within its own 15 seconds, and turns what it throws into an error that names the
 * step. `work` gets a signal that it can use to stop.
 */
export async function runPostcardStage<Value>(
  stage: PostcardStage,
  work: (signal: AbortSignal) => Promise<Value>,
): Promise<Value> {
  try {
    return await withinLimit(postcardStageTimeoutMs, work)
  } catch (error) {
    // An error from a step inside this one already names its stage and keeps it.
    if (error instanceof PostcardExportError) throw error
    throw new PostcardExportError(stage, error instanceof TooLate ? 'timeout' : 'failed')
  }
}

/** Bypasses the cache: the copy loaded for the screen may lack the CORS headers that exporting a canvas needs. */
const PHOTO = { limitMs: postcardStageTimeoutMs, mode: 'cors', credentials: 'omit', cache: 'reload' } as const

export const loadPostcardPhoto = (url: string): Promise<HTMLImageElement> =>
  runPostcardStage('photo', async () => {
    const file = await requestWithLimit(url, PHOTO, (answer) => {
      // `fetch` doesn't reject for a status such as 404; without this check the error page would
      // be taken for the photo.
      if (!answer.ok) throw new Error('Photo request failed')
      return answer.blob()
    })
    return asImage(file)
  })

export const loadPostcardDecoration = (url: string): Promise<HTMLImageElement> =>
  runPostcardStage('decoration', () => imageAt(url, postcardStageTimeoutMs))

export const encodePostcardPng = (canvas: HTMLCanvasElement): Promise<Blob> =>
  runPostcardStage('encode', async () => {
    // `toBlob` gives null when it can't encode and throws if the canvas is tainted. Both end as a
    // failure of this step.
    const png = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/png'))
    if (!png) throw new Error('Canvas returned no image')
    return png
  })

/**
 * Resolves to the bare base64 text. An abort stops the reader, whose own `abort` event then
 * rejects the promise, so the caller isn't left waiting.
 */
export function readBlobAsBase64(blob: Blob, signal: AbortSignal): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    // Cuts off everything up to the first comma: `data:image/png;base64,AAAA` becomes `AAAA`.
    reader.addEventListener('load', () => resolve(String(reader.result).replace(/^[^,]*,/, '')))
    reader.addEventListener('error', () => reject(new Error('Image reading failed')))
    reader.addEventListener('abort', () => reject(new Error('Image reading aborted')))
    signal.addEventListener('abort', () => reader.abort())
    reader.readAsDataURL(blob)
  })
}
