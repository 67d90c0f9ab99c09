/**
 * The layers that residents are composed of, decoded away from the page's own thread. The most recently used stay at
 * hand, since the next resident often shares a body or a pair of eyes; the others give their memory back at once.
 */
import { loadAsset } from './asset-images'
import { sharedLoad } from './shared-load'

const layerUrlCacheSize = 16
const downloadTimeoutMs = 20_000 // two downloads that never end would hold up every resident after them

interface Layer {
  picture: Promise<ImageBitmap>
  users: number // drawings that wait for it or use it
}

const layers = new Map<string, Layer>() // by address, the least recently used first

const files = new Map<string, Promise<Blob>>() // a few kilobytes each, so they stay

async function download(url: string): Promise<Blob> {
  const answer = await fetch(url, { signal: AbortSignal.timeout(downloadTimeoutMs) })
  if (!answer.ok) throw new Error(`${answer.status} ${url}`)
  return answer.blob()
}

async function decode(url: string): Promise<ImageBitmap> {
  const file = await sharedLoad(files, url, () => download(url))
  try {
    return await createImageBitmap(file)
  } catch (error) {
    files.delete(url) // it may have been the sign-in page of a hotel's network
    throw error
  }
}

function load(url: string): Layer {
  const layer = { picture: loadAsset(url, decode), users: 0 }
  layer.picture.catch(() => layers.delete(url)) // the next request tries afresh
  return layer
}

function borrow(url: string): Layer {
  const layer = layers.get(url) ?? load(url)
  layer.users++
  layers.delete(url)
  layers.set(url, layer)
  return layer
}

/** Gives the memory of layers back, except of those that a drawing still uses. */
export function forgetLayerUrls(urls: Iterable<string>): void {
  for (const url of urls) {
    const layer = layers.get(url)
    if (!layer || layer.users > 0) continue
    layers.delete(url)
    void layer.picture.then((picture) => picture.close())
  }
}

/** Draws with the layers once they are all there; fails with the first that can't be had. */
export async function withLayers<Drawing>(
  urls: string[],
  draw: (pictures: ImageBitmap[]) => Drawing,
): Promise<Drawing> {
  const borrowed = urls.map(borrow)
  try {
    const outcomes = await Promise.allSettled(borrowed.map(({ picture }) => picture))
    const pictures = outcomes.map((outcome) => {
      if (outcome.status === 'rejected') throw outcome.reason
      return outcome.value
    })
    return draw(pictures)
  } finally {
    for (const layer of borrowed) layer.users--
    forgetLayerUrls([...layers.keys()].slice(0, -layerUrlCacheSize))
  }
}
