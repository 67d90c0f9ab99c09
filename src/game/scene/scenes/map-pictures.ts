import type { MapData } from '../map/map-data'

export const backgroundKey = (assetKey: string): string => `${assetKey}_bg`
export const foregroundKey = (assetKey: string): string => `${assetKey}_fg`
export const lightsKey = (assetKey: string): string => `${assetKey}_lights`
/** The sheet of a map's objects; its frames are named for their files. */
export const objectsKey = (assetKey: string): string => `${assetKey}_objects`

export function hasForeground(assetKey: string, { layers }: MapData): boolean {
  if (typeof layers.foreground !== 'boolean')
    throw new Error(`[RoomScene] ${assetKey} 缺少 layers.json 的 foreground 标记，先重新导出地图`)
  return layers.foreground
}

/** Every texture of a map, with its file in the folder `assets`. */
export function mapPictures(assetKey: string, map: MapData): Map<string, string> {
  const folder = `maps/${assetKey}`
  const pictures = new Map([[backgroundKey(assetKey), `${folder}/background.png`]])
  pictures.set(lightsKey(assetKey), `${folder}/lights.png`)
  pictures.set(objectsKey(assetKey), `${folder}/objects.png`)
  if (hasForeground(assetKey, map)) pictures.set(foregroundKey(assetKey), `${folder}/foreground.png`)
  return pictures
}
