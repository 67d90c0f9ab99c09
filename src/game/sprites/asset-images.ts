/** Pictures that ship with the client. Each is loaded once and kept until it is given back. */
import { AssetMissingError, EnvironmentFailure, isAssetMissing } from '@/app/telemetry/failures'
import { assetUrl, characterGeneratorRoot } from '@/ui-kit/asset-roots'
import { sharedLoad } from './shared-load'

/** The address of a file in the folder `assets`, which also holds the residents' layers. */
export const assetAddress = (file: string): string => assetUrl(characterGeneratorRoot.replace(/[^/]+$/, file))

const imageRetryDelays = [300, 900]

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

/** Three attempts; then a file that the server doesn't have is told from one that didn't get through. */
export async function loadAsset<Asset>(url: string, attempt: (url: string) => Promise<Asset>): Promise<Asset> {
  for (const delay of imageRetryDelays)
    try {
      return await attempt(url)
    } catch {
      await wait(delay)
    }
  try {
    return await attempt(url)
  } catch {
    if (await isAssetMissing(url)) throw new AssetMissingError(`素材不存在: ${url}`, url)
    throw new EnvironmentFailure('asset_download', `load failed: ${url}`)
  }
}

const loadImageOnce = (url: string) =>
  new Promise<HTMLImageElement>((resolve, reject) => {
    const image = new Image()
    image.crossOrigin = 'anonymous'
    image.addEventListener('load', () => resolve(image))
    image.addEventListener('error', reject)
    image.src = url
  })

const images = new Map<string, Promise<HTMLImageElement>>()

export const loadAssetImage = (url: string): Promise<HTMLImageElement> =>
  sharedLoad(images, url, () => loadAsset(url, loadImageOnce))

export const loadAssetImages = (urls: string[]): Promise<HTMLImageElement[]> =>
  Promise.all(urls.filter(Boolean).map(loadAssetImage))

export function evictAssetImages(urls: string[]): void {
  for (const url of urls) images.delete(url)
}
