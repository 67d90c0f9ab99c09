/** The furniture of a home, in the live scene. */
import type * as Phaser from 'phaser'
import { reportError } from '@/app/telemetry/crash-reports'
import type { FurnitureItem, WorldPlace } from '@/game/core/world/records'
import { assetAddress } from '@/game/sprites/asset-images'
import { mapFileAddress } from '../map/load-map'
import type { FurnitureMap, MapPoint, MapRect } from '../map/map-data'
import type { MapPoints } from '../map/map-points'
import { mainRoomId } from '../map/room-partition'
import { furnitureFiles, furnitureImagePath, type FurniturePart, homeSceneAssets, templateOf } from './catalogue'
import { decorationSortKey, decorationsOn, pieceDepth, positionsOf, solidRects } from './pieces'

type InstalledPiece = FurnitureItem & { room: string } // as the map names it

const facesKey = (assetKey: string) => `furniture-faces:${assetKey}`
const textureKey = (file: string) => `furniture:${file}`

export function preloadHomeFurniture(scene: Phaser.Scene, assetKey: string): void {
  if (!homeSceneAssets.has(assetKey)) return
  if (!scene.cache.json.exists(facesKey(assetKey)))
    scene.load.json(facesKey(assetKey), mapFileAddress(assetKey, 'furniture.json'))
  for (const file of furnitureFiles)
    if (!scene.textures.exists(textureKey(file)))
      scene.load.image(textureKey(file), assetAddress(furnitureImagePath(file)))
}

function addPart(scene: Phaser.Scene, { file, src, x, y, width, height }: FurniturePart, offset: MapPoint) {
  const texture = scene.textures.get(textureKey(file))
  if (src && !texture.has(src.join(':'))) texture.add(src.join(':'), 0, ...src)
  return scene.add
    .image(offset.x + x, offset.y + y, textureKey(file), src?.join(':'))
    .setOrigin(0, 1)
    .setDisplaySize(width, height)
}

/** A piece that makes no sense here, such as one of a kind that is newer than this client, is reported and left out. */
function isSound(check: () => unknown): boolean {
  try {
    check()
    return true
  } catch (error) {
    reportError(error, { stage: 'home_furniture', errorClass: 'bug' })
    return false
  }
}

/** One group for each piece that stands by itself, with its decorations in it. */
function buildFurnitureSprites(scene: Phaser.Scene, assetKey: string, pieces: readonly InstalledPiece[]) {
  const groups: Phaser.GameObjects.Container[] = []
  const collisions: MapRect[] = []
  const faces: FurnitureMap | undefined = scene.cache.json.get(facesKey(assetKey))
  const positions = positionsOf(pieces)
  const standing = pieces.filter(({ position }) => !position.supportId)
  const carried = pieces.filter(
    (piece) =>
      piece.position.supportId &&
      isSound(() => {
        if (!standing.some(({ id }) => id === piece.position.supportId))
          throw new Error(`Unknown furniture support for ${piece.id}`)
        decorationSortKey(piece, positions)
      }),
  )

  function stand(piece: InstalledPiece): void {
    const depth = pieceDepth(piece, piece.position, faces?.wallAreas ?? [])
    if (depth === undefined) {
      const hangs = templateOf(piece).placement === 'wall_object'
      throw new Error(`Furniture ${piece.id} ${hangs ? 'is outside its wall face' : 'has no support'}`)
    }
    const images = [piece, ...decorationsOn(piece, carried, positions)].flatMap((each) =>
      templateOf(each).parts.map((part) => addPart(scene, part, each === piece ? { x: 0, y: 0 } : each.position)),
    )
    groups.push(scene.add.container(piece.position.x, piece.position.y, images).setDepth(depth))
    collisions.push(...solidRects(piece, positions))
  }

  for (const piece of standing) isSound(() => stand(piece))
  return { groups, collisions }
}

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
