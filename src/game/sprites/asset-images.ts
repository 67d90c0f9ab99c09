/** Pictures that ship with the client. Each file is downloaded once and kept, undecoded, until it is evicted. */
import { createRetryTimer } from '@/app/http/retry'
import { reportError } from '@/app/telemetry/crash-reports'
import { environmentKind } from '@/app/telemetry/fault-or-environment'
import { asImage, loadFile } from '@/app/waiting/files'
import { assetsRoot, assetUrl } from '@/ui-kit/asset-roots'

export const assetAddress = (file: string): string => assetUrl(`${assetsRoot}/${file}`)

const files = new Map<string, Promise<Blob>>()

export const loadPicture = <Picture>(url: string, decode: (file: Blob) => Promise<Picture>): Promise<Picture> =>
  loadFile(url, decode, files)

export const loadAssetImage = (url: string): Promise<HTMLImageElement> => loadPicture(url, asImage)

export const loadAssetImages = (urls: string[]): Promise<HTMLImageElement[]> =>
  Promise.all(urls.filter(Boolean).map(loadAssetImage))

export function evictAssetImages(urls: string[]): void {
  for (const url of urls) files.delete(url)
}

/** Loads decorative pictures. After a network failure, the load is repeated while `isWanted` is true. */
export async function loadMeanwhile(
  isWanted: () => boolean,
  load: () => Promise<unknown>,
  retry = createRetryTimer(),
): Promise<void> {
  try {
    await load()
  } catch (error) {
    reportError(error, { stage: 'decoration', errorClass: 'bug' })
    if (environmentKind(error) && isWanted()) retry.later(() => void loadMeanwhile(isWanted, load, retry))
  }
}
