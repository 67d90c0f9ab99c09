/** Pictures that ship with the client. Each file is downloaded once and kept, undecoded, until it is given back. */
import { withinLimit } from '@/app/start/time-limit'
import { AssetMissingError, EnvironmentFailure, isAssetMissing } from '@/app/telemetry/fault-or-environment'
import { assetsRoot, assetUrl } from '@/ui-kit/asset-roots'
import { sharedLoad } from './shared-load'

/** The address of a file in the folder `assets`, which also holds the residents' layers. */
export const assetAddress = (file: string): string => assetUrl(`${assetsRoot}/${file}`)

const imageRetryDelays = [300, 900]
const longestStepMs = 20_000 // to download a file, or to decode it

const files = new Map<string, Promise<Blob>>()

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

const download = (url: string): Promise<Blob> =>
  withinLimit(longestStepMs, async (signal) => {
    const answer = await fetch(url, { signal })
    if (!answer.ok) throw new Error(`${answer.status} ${url}`)
    return answer.blob()
  })

/** Three attempts; then a file that the server doesn't have is told from one that didn't get through. */
export async function loadPicture<Picture>(url: string, decode: (file: Blob) => Promise<Picture>): Promise<Picture> {
  for (const delay of [0, ...imageRetryDelays]) {
    if (delay) await wait(delay)
    const file = sharedLoad(files, url, () => download(url))
    try {
      const blob = await file
      return await withinLimit(longestStepMs, () => decode(blob))
    } catch {
      if (files.get(url) === file) files.delete(url) // it may have been the sign-in page of a hotel's network
    }
  }
  if (await isAssetMissing(url)) throw new AssetMissingError(`素材不存在: ${url}`, url)
  throw new EnvironmentFailure('asset_download', `load failed: ${url}`)
}

function asImage(file: Blob): Promise<HTMLImageElement> {
  const address = URL.createObjectURL(file)
  return new Promise<HTMLImageElement>((resolve, reject) => {
    const image = new Image()
    image.addEventListener('load', () => resolve(image))
    image.addEventListener('error', reject)
    image.src = address
  }).finally(() => URL.revokeObjectURL(address))
}

/** As an element, which is what the engine takes. */
export const loadAssetImage = (url: string): Promise<HTMLImageElement> => loadPicture(url, asImage)

export const loadAssetImages = (urls: string[]): Promise<HTMLImageElement[]> =>
  Promise.all(urls.filter(Boolean).map(loadAssetImage))

export function evictAssetImages(urls: string[]): void {
  for (const url of urls) files.delete(url)
}
