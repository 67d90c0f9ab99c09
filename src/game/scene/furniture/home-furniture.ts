import type * as Phaser from 'phaser'
import type { WorldPlace } from '@/game/core/world/records'
import type { MapRect } from '../map/map-data'
import type { MapPoints } from '../map/map-points'
import { mainRoomId } from '../map/room-partition'
import { buildFurnitureSprites } from './furniture-sprites'

export interface Home extends Phaser.Scene {
  assetKey: string
  points: MapPoints
  placeOfRoom(room: string): WorldPlace | undefined
  setObstacles(rects: MapRect[]): void
}

/** Keeps the furniture of a home as the world has it, for one visit. Call what it answers whenever places change. */
export function furnish(scene: Home): () => void {
  let groups: Phaser.GameObjects.Container[] = []
  let signature = '[]'
  return function syncHomeFurniture() {
    const rooms = [...new Set([mainRoomId, ...scene.points.rooms.keys()])]
    const pieces = rooms.flatMap((room) =>
      (scene.placeOfRoom(room)?.furniture ?? []).map((piece) => ({ ...piece, room })),
    )
    if (JSON.stringify(pieces) === signature) return
    const built = buildFurnitureSprites(scene, scene.assetKey, pieces)
    for (const group of groups) group.destroy()
    groups = built.groups
    scene.setObstacles(built.collisions)
    signature = JSON.stringify(pieces)
  }
}
