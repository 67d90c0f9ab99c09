/** Pictures that ship with the client. Each file is downloaded once and kept, undecoded, until it is given back. */
import { asImage, loadFile } from '@/app/waiting/files'
import { assetsRoot, assetUrl } from '@/ui-kit/asset-roots'

/** The address of a file in the folder `assets`, which also holds the residents' layers. */
export const assetAddress = (file: string): string => assetUrl(`${assetsRoot}/${file}`)

const files = new Map<string, Promise<Blob>>()

export const loadPicture = <Picture>(url: string, decode: (file: Blob) => Promise<Picture>): Promise<Picture> =>
  loadFile(url, decode, files)

/** As an element, which is what the engine takes. */
export const loadAssetImage = (url: string): Promise<HTMLImageElement> => loadPicture(url, asImage)

export const loadAssetImages = (urls: string[]): Promise<HTMLImageElement[]> =>
  Promise.all(urls.filter(Boolean).map(loadAssetImage))

export function evictAssetImages(urls: string[]): void {
  for (const url of urls) files.delete(url)
}
