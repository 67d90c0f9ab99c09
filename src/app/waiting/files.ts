/**
 * The door for what is shown: pictures, maps and fonts. A file is tried three times within half a minute. Then whoever
 * asked goes without it, or says so.
 */
import { AssetMissingError, EnvironmentFailure } from '@/app/telemetry/fault-or-environment'
import { withinLimit } from './time-limit'

const PAUSES_MS = [0, 300, 900] // before each try
const LONGEST_TRY_MS = 9600 // to download a file and to read it; three of them, with their pauses, take half a minute
const LONGEST_MS = 30_000 // for what is tried once

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

async function download(url: string, cache: RequestCache, signal: AbortSignal): Promise<Blob> {
  const answer = await fetch(url, { cache, signal })
  if (answer.status === 404) throw new AssetMissingError(`素材不存在: ${url}`, url)
  if (!answer.ok) throw new Error(`${answer.status} ${url}`)
  return answer.blob()
}

/**
 * One that the server doesn't have fails at once, and is told from one that didn't get through. Files stay in `kept`,
 * as they came, until the caller removes them.
 */
export async function loadFile<Value>(
  url: string,
  read: (file: Blob) => Promise<Value>,
  kept = new Map<string, Promise<Blob>>(),
): Promise<Value> {
  for (const ms of PAUSES_MS) {
    if (ms) await pause(ms)
    let file: Promise<Blob> | undefined
    try {
      return await withinLimit(LONGEST_TRY_MS, async (signal) => {
        file = kept.get(url) ?? download(url, ms ? 'reload' : 'default', signal)
        kept.set(url, file)
        return read(await file)
      })
    } catch (error) {
      if (kept.get(url) === file) kept.delete(url) // it may have been the sign-in page of a hotel's network
      if (error instanceof AssetMissingError) throw error
    }
  }
  throw new EnvironmentFailure('asset_download', `load failed: ${url}`)
}

export const asJson = async <Content>(file: Blob): Promise<Content> => JSON.parse(await file.text())

export const asBitmap = (file: Blob, options?: ImageBitmapOptions): Promise<ImageBitmap> =>
  createImageBitmap(file, options)

/** As an element, which is what the engine takes. */
export function asImage(file: Blob): Promise<HTMLImageElement> {
  const address = URL.createObjectURL(file)
  return imageAt(address).finally(() => URL.revokeObjectURL(address))
}

/** For a file that is here already, or will be asked for again. */
export const imageAt = (address: string, longestMs = LONGEST_MS): Promise<HTMLImageElement> =>
  withinLimit(longestMs, (signal) => {
    const image = new Image()
    image.crossOrigin = 'anonymous' // else neither the engine nor a canvas may read one that another server sends
    return new Promise((resolve, reject) => {
      image.addEventListener('load', () => resolve(image))
      image.addEventListener('error', () => reject(new Error(`no picture: ${address}`)))
      signal.addEventListener('abort', () => {
        if (!image.complete) image.src = ''
      })
      image.src = address
    })
  })

/** Resolves when a canvas can write `text` in that font; until then, and should it fail, it takes the system's letters. */
export const loadFont = async (font: string, text: string): Promise<void> =>
  void (await withinLimit(LONGEST_MS, () => document.fonts.load(font, text)))
