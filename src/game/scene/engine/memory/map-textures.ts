/** Limits the GPU memory for maps. The textures of earlier maps are kept for a quick return, up to a budget. */

interface Texture {
  source: { width: number; height: number }[]
}

interface Textures {
  exists(key: string): boolean
  get(key: string): Texture
  remove(key: string): unknown
}

interface MapTextures {
  assetKey: string
  textureKeys: readonly string[]
  isInUse: boolean // its scene is shown
}

const MEBIBYTE = 1024 * 1024
const BUDGET = 16 * MEBIBYTE

export const textureBytes = ({ source }: Texture): number =>
  source.reduce((sum, { width, height }) => sum + width * height * 4, 0)

export const toMegabytes = (bytes: number): number => Math.round((bytes / MEBIBYTE) * 10) / 10

export function createMapTextureRecycler() {
  const lastUse = new Map<string, number>() // by asset: the number of the latest sweep that found it in use
  let sweeps = 0

  /** Frees textures of unused maps, longest unused first, until the rest fits the budget. Returns the freed keys. */
  return function sweep(textures: Textures, maps: MapTextures[], displayed: ReadonlySet<string>): string[] {
    sweeps++
    const inUse = maps.filter(({ isInUse }) => isInUse)
    for (const { assetKey } of inUse) lastUse.set(assetKey, sweeps)
    const kept = new Set([...displayed, ...inUse.flatMap(({ textureKeys }) => textureKeys)])

    const unused = new Map<string, Set<string>>() // by asset: the textures that could be freed
    for (const { assetKey, textureKeys } of maps) {
      if (lastUse.get(assetKey) === sweeps) continue
      const keys = textureKeys.filter((key) => !kept.has(key) && textures.exists(key))
      unused.set(assetKey, new Set([...(unused.get(assetKey) ?? []), ...keys]))
    }

    const freed: string[] = []
    let total = 0
    for (const [assetKey, keys] of [...unused].sort(([a], [b]) => (lastUse.get(b) ?? 0) - (lastUse.get(a) ?? 0))) {
      const held = [...keys].filter((key) => textures.exists(key))
      for (const key of held) total += textureBytes(textures.get(key))
      if (total <= BUDGET) continue
      for (const key of held) textures.remove(key)
      freed.push(...held)
      lastUse.delete(assetKey)
    }
    return freed
  }
}
