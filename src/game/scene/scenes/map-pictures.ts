/*
 * Names the textures of a map and pairs them with picture files under `maps/`. The background and
 * the object sheet are listed for any map, the foreground only if the map data flags one. The
 * lights are kept out of that list and come as a separate decoration.
 */
import type { MapData } from '../map/map-data'
import type { Decoration } from './common-pictures'

export const backgroundKey = (assetKey: string): string => `${assetKey}_bg`
export const foregroundKey = (assetKey: string): string => `${assetKey}_fg`
export const lightsKey = (assetKey: string): string => `${assetKey}_lights`
/** The key of the sprite sheet for a map's objects. A frame's name is the `file` of an object or animation frame. */
export const objectsKey = (assetKey: string): string => `${assetKey}_objects`

export function hasForeground(assetKey: string, { layers }: MapData): boolean {
  // A missing flag must not pass for `false`, or the foreground would be left out without notice.
  if (typeof layers.foreground !== 'boolean')
    throw new Error(`[RoomScene] ${assetKey} 缺少 layers.json 的 foreground 标记，先重新导出地图`)
  return layers.foreground
}

export const picturesOfEveryMap = (assetKey: string): Map<string, string> =>
  new Map([
    [backgroundKey(assetKey), `maps/${assetKey}/background.png`],
    [objectsKey(assetKey), `maps/${assetKey}/objects.png`],
  ])

export const lightsOf = (assetKey: string): [key: string, Decoration] => [
  lightsKey(assetKey),
  { file: `maps/${assetKey}/lights.png` },
]

export function mapPictures(assetKey: string, map: MapData): Map<string, string> {
  const pictures = picturesOfEveryMap(assetKey)
  if (hasForeground(assetKey, map)) pictures.set(foregroundKey(assetKey), `maps/${assetKey}/foreground.png`)
  return pictures
}
