/** The maps that the client ships, read from their files in public/. */
import { readFileSync } from 'node:fs'
import { sceneDefinitions } from '@/game/core/world/scene-registry'
import type { MapData } from '../map-data'

export const tiledAssets = Object.keys(sceneDefinitions).filter((key) => sceneDefinitions[key]?.tiled)

export function drawnMap(assetKey: string): MapData & { width: number; height: number } {
  // The path is relative, so the process must run in the directory that contains public/.
  const file = (name: string) => readFileSync(`public/assets/maps/${assetKey}/${name}`)
  const json = (name: keyof MapData) => JSON.parse(file(`${name}.json`).toString())
  // A PNG starts with an 8-byte signature and the 8-byte head of its IHDR chunk, so width and
  // height follow as big-endian numbers at bytes 16 and 20.
  const background = file('background.png')
  return {
    objects: json('objects'),
    interactions: json('interactions'),
    collisions: json('collisions'),
    layers: json('layers'),
    width: background.readUInt32BE(16),
    height: background.readUInt32BE(20),
  }
}
