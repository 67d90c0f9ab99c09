/** Fetches the data files of maps. Unlike the rest of this folder it needs a browser. */
import { asJson, loadFile } from '@/app/waiting/files'
import { assetAddress } from '@/game/sprites/asset-images'
import { sharedLoad } from '@/game/sprites/shared-load'
import type { MapData } from './map-data'

export const mapFileAddress = (assetKey: string, file: string): string => assetAddress(`maps/${assetKey}/${file}`)

/** Map files ship with the client, so their shape isn't checked. */
export const fetchMapJson = <File>(url: string): Promise<File> => loadFile(url, asJson<File>)

const maps = new Map<string, Promise<MapData>>() // kept while the page is open; failed loads are tried again

export const loadMapAssets = (assetKey: string): Promise<MapData> =>
  sharedLoad(maps, assetKey, async () => {
    const file = <Name extends keyof MapData>(name: Name) =>
      fetchMapJson<MapData[Name]>(mapFileAddress(assetKey, `${name}.json`))
    const [objects, interactions, collisions, layers] = await Promise.all([
      file('objects'),
      file('interactions'),
      file('collisions'),
      file('layers'),
    ])
    return { objects, interactions, collisions, layers }
  })
