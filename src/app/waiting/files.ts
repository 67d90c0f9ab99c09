/**
 * Loads pictures, maps and fonts. A load may take half a minute at most. If it fails, the caller goes on without the
 * file or tells the player.
 */
import { AssetMissingError, EnvironmentFailure } from '@/app/telemetry/fault-or-environment'
import { withinLimit } from './time-limit'

const PAUSES_MS = [0, 300, 900] // ms before each try
const LONGEST_TRY_MS = 9600 // to download and decode a file; three tries and their pauses take half a minute
const LONGEST_MS = 30_000 // for files that are tried only once

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

async function download(url: string, cache: RequestCache, signal: AbortSignal): Promise<Blob> {
  const answer = await fetch(url, { cache, signal })
  if (answer.status === 404) throw new AssetMissingError(`素材不存在: ${url}`, url)
  if (!answer.ok) throw new Error(`${answer.status} ${url}`)
  return answer.blob()
}

/**
 * Loads a file and decodes it with `read`. Throws an `AssetMissingError` at once if the server doesn't have the file.
 * After a success, the downloaded data stays in `kept` until the caller removes it.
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
      // Some networks answer with their sign-in page instead of the file. The next try must download it again.
      if (kept.get(url) === file) kept.delete(url)
      if (error instanceof AssetMissingError) throw error
    }
  }
  throw new EnvironmentFailure('asset_download', `load failed: ${url}`)
}

export const asJson = async <Content>(file: Blob): Promise<Content> => JSON.parse(await file.text())

export const asBitmap = (file: Blob): Promise<ImageBitmap> => createImageBitmap(file)

/** Decodes a picture as an image element, which the game's engine needs. */
export function asImage(file: Blob): Promise<HTMLImageElement> {
  const address = URL.createObjectURL(file)
  return imageAt(address).finally(() => URL.revokeObjectURL(address))
}

export const imageAt = (address: string, longestMs = LONGEST_MS): Promise<HTMLImageElement> =>
  withinLimit(longestMs, (signal) => {
    const image = new Image()
    image.crossOrigin = 'anonymous' // else neither the engine nor a canvas may read a picture from another server
    image.fetchPriority = 'high' // else Chromium makes it wait for other requests, even if the picture is cached
    return new Promise((resolve, reject) => {
      image.addEventListener('load', () => resolve(image))
      image.addEventListener('error', () => reject(new Error(`no picture: ${address}`)))
      signal.addEventListener('abort', () => {
        if (!image.complete) image.src = ''
      })
      image.src = address
    })
  })

/** Loads the characters of `text` in a font, for use on a canvas. Without them, the canvas uses a system font. */
export const loadFont = async (font: string, text: string): Promise<void> =>
  void (await withinLimit(LONGEST_MS, () => document.fonts.load(font, text)))
