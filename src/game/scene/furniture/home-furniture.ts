/** Shows a home's furniture in the live scene. The editor draws it with `layout-drawing.ts`. */
import type * as Phaser from 'phaser'
import { reportError } from '@/app/telemetry/crash-reports'
import type { FurnitureItem, WorldPlace } from '@/game/core/world/records'
import { loadMeanwhile } from '@/game/sprites/asset-images'
import { fetchMapJson, mapFileAddress } from '../map/load-map'
import type { FurnitureMap, MapPoint, MapRect } from '../map/map-data'
import type { MapPoints } from '../map/map-points'
import { mainRoomId } from '../map/room-partition'
import { decorate } from '../scenes/common-pictures'
import { furnitureFiles, furnitureImagePath, type FurniturePart, isKnownKind, templateOf } from './catalogue'
import { decorationSortKey, decorationsOn, pieceDepth, positionsOf, solidRects } from './pieces'

type InstalledPiece = FurnitureItem & { room: string } // the room's name on the map

const facesKey = (assetKey: string) => `furniture-faces:${assetKey}`
const textureKey = (file: string) => `furniture:${file}`

/** Loads furniture without delaying the scene. `onLate` is called whenever more furniture can be shown. */
export function loadHomeFurniture(scene: Parameters<typeof decorate>[0], assetKey: string, onLate: () => void): void {
  decorate(
    scene,
    furnitureFiles.map((file) => [textureKey(file), { file: furnitureImagePath(file) }]),
    onLate,
  )
  if (scene.cache.json.exists(facesKey(assetKey))) return
  void loadMeanwhile(
    () => !scene.isShuttingDown,
    async () => {
      const faces = await fetchMapJson<FurnitureMap>(mapFileAddress(assetKey, 'furniture.json'))
      if (scene.isShuttingDown) return
      scene.cache.json.add(facesKey(assetKey), faces)
      onLate()
    },
  )
}

function addPart(scene: Phaser.Scene, { file, src, x, y, width, height }: FurniturePart, offset: MapPoint) {
  if (!scene.textures.exists(textureKey(file))) return []
  const texture = scene.textures.get(textureKey(file))
  if (src && !texture.has(src.join(':'))) texture.add(src.join(':'), 0, ...src)
  return scene.add
    .image(offset.x + x, offset.y + y, textureKey(file), src?.join(':'))
    .setOrigin(0, 1)
    .setDisplaySize(width, height)
}

/** Whether `check` runs without an error. An error is only reported, so that the other pieces are still drawn. */
function isSound(check: () => unknown): boolean {
  try {
    check()
    return true
  } catch (error) {
    reportError(error, { stage: 'home_furniture', errorClass: 'bug' })
    return false
  }
}

/** Creates one group for each piece on the floor or on a wall. What stands on a piece is in the same group. */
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
    const hangs = templateOf(piece).placement === 'wall_object'
    if (hangs && !faces) return // the file with the wall areas isn't loaded yet
    const depth = pieceDepth(piece, piece.position, faces?.wallAreas ?? [])
    if (depth === undefined) {
      throw new Error(`Furniture ${piece.id} ${hangs ? 'is outside its wall face' : 'has no support'}`)
    }
    const images = [piece, ...decorationsOn(piece, carried, positions)].flatMap((each) =>
      templateOf(each).parts.flatMap((part) => addPart(scene, part, each === piece ? { x: 0, y: 0 } : each.position)),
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

/**
 * Returns a function that draws a home's furniture. Call that function again whenever places change, and whenever
 * `loadHomeFurniture` calls `onLate`.
 */
export function furnish(scene: Home): () => void {
  let groups: Phaser.GameObjects.Container[] = []
  let signature = ''
  return function syncHomeFurniture() {
    const rooms = [...new Set([mainRoomId, ...scene.points.rooms.keys()])]
    const pieces = rooms.flatMap((room) =>
      (scene.placeOfRoom(room)?.furniture ?? []).map((piece) => ({ ...piece, room })),
    )
    const parts = pieces.filter(isKnownKind).flatMap((piece) => templateOf(piece).parts)
    const drawn = parts.filter(({ file }) => scene.textures.exists(textureKey(file)))
    const state = JSON.stringify([pieces, drawn.length, scene.cache.json.exists(facesKey(scene.assetKey))])
    if (state === signature) return
    const built = buildFurnitureSprites(scene, scene.assetKey, pieces)
    for (const group of groups) group.destroy()
    groups = built.groups
    scene.setObstacles(built.collisions)
    signature = state
  }
}
