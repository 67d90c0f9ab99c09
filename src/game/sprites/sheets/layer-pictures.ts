/**
 * The layers that residents are composed of, decoded off the main thread. The most recently used ones stay in memory,
 * because the next resident often has the same body or eyes. The others are freed after use.
 */
import { asBitmap } from '@/app/waiting/files'
import { loadPicture } from '../asset-images'

const layerUrlCacheSize = 16

interface Layer {
  picture: Promise<ImageBitmap>
  users: number // how many drawings wait for the picture or use it
}

const layers = new Map<string, Layer>() // by address, the least recently used first

function load(url: string): Layer {
  const layer = { picture: loadPicture(url, asBitmap), users: 0 }
  layer.picture.catch(() => layers.delete(url)) // the next request loads it again
  return layer
}

function borrow(url: string): Layer {
  const layer = layers.get(url) ?? load(url)
  layer.users++
  layers.delete(url)
  layers.set(url, layer)
  return layer
}

export function forgetLayerUrls(urls: Iterable<string>): void {
  for (const url of urls) {
    const layer = layers.get(url)
    if (!layer || layer.users > 0) continue
    layers.delete(url)
    void layer.picture.then((picture) => picture.close())
  }
}

/** Calls `draw` with the loaded layers. `draw` must not keep the layers, because they may be freed afterwards. */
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
