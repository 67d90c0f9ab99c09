/** The data of a home for the furniture rules and the editor. Needs no browser, because the local city uses it, too. */
import type { FurnitureLayout, FurniturePiece, HomeRoom } from '@/app/api/furniture'
import type { FurnitureMap, MapData, MapPoint, MapRect } from '../map/map-data'
import { type FurniturePart, furnitureFiles, furnitureImagePath } from './catalogue'
import { type Positions, positionsOf } from './pieces'
import { boundingRect } from './rectangles'

export type HomeMapBundle = MapData & { furniture: FurnitureMap }

/** A picture that belongs to the home's map. It is drawn behind the furniture, between the pieces or in front. */
interface FixedDrawable extends FurniturePart {
  delta?: number // drawn at depth y + delta
  selectBlocker: boolean // what is behind its opaque pixels can't be picked
}

export interface LayoutScene {
  width: number
  height: number
  images: Record<string, string> // `file` of a part → path of its picture below the folder `assets`
  fixed: FixedDrawable[]
  rooms: Partial<Record<HomeRoom, MapRect>>
  floorAreas: Partial<Record<HomeRoom, MapRect[]>>
  wallAreas: FurnitureMap['wallAreas'] // the areas' `room` is a `HomeRoom`, not the map file's key such as "main"
  walls: MapRect[]
  obstacles: MapRect[]
  doors: MapRect[]
  requiredPoints: MapPoint[] // seats, doors and other points that furniture must not cut off
  entrance: MapPoint
}

export interface HomeLayout {
  pieces: FurniturePiece[]
  positions: Positions // as last saved
  scene: LayoutScene
}

export interface FurnitureEditorModel extends HomeLayout, Pick<FurnitureLayout, 'unit_id' | 'revision'> {
  untouched: FurniturePiece[] // can't be moved: pieces of kinds newer than this client, and what stands on them
  address: string
  warmth: number
}

export const HOME_ROOMS: readonly HomeRoom[] = ['shared', 'bedroom']

const OBJECTS = 'objects' // `file` of every map object: their pictures are all on one sheet

/**
 * Returns the pictures that belong to the home's map, which the player can't move. They show the home after its
 * renovation, with a double bed and nobody inside.
 */
function fixedPictures(folder: string, { objects, layers, furniture: { width, height } }: HomeMapBundle) {
  const shown = objects.filter(
    (object) =>
      (object.fitout_stage ?? 'finished') === 'finished' &&
      !object.seat_pose &&
      object.requires_bed_capacity !== 1 &&
      object.class !== 'sleep_overlay' &&
      !object.name?.includes('_sleep_'),
  )
  const images: LayoutScene['images'] = { [OBJECTS]: `${folder}/objects.png` }
  const layer = (file: string, delta: number, selectBlocker: boolean): FixedDrawable => {
    images[file] = `${folder}/${file}.png`
    return { file, x: 0, y: height, width, height, delta, selectBlocker }
  }
  const fixed: FixedDrawable[] = [
    layer('background', -height, false),
    ...shown.map((object) => ({ ...object, file: OBJECTS, src: layers.objects[object.file], selectBlocker: true })),
    ...(layers.foreground ? [layer('foreground', 10_000, true)] : []),
  ]
  return { images, fixed }
}

function layoutScene({ map_key, room_keys }: FurnitureLayout, bundle: HomeMapBundle): LayoutScene {
  const { width, height, walls, doors, floorAreas, wallAreas } = bundle.furniture
  const rooms = HOME_ROOMS.flatMap((room) => {
    const onMap = room_keys[room]
    if (!onMap) return []
    const floors = floorAreas[onMap]
    if (!floors?.length) throw new Error(`${map_key} has no room ${onMap}`)
    return [{ room, onMap, floors }]
  })
  const entrance = bundle.interactions.find((point) => point.class === 'spawn')
  if (!entrance) throw new Error(`${map_key} has no entrance`)
  const { images, fixed } = fixedPictures(`maps/${map_key}`, bundle)
  for (const file of furnitureFiles) images[file] = furnitureImagePath(file)

  return {
    width,
    height,
    images,
    fixed,
    rooms: Object.fromEntries(rooms.map(({ room, floors }) => [room, boundingRect(floors)])),
    floorAreas: Object.fromEntries(rooms.map(({ room, floors }) => [room, floors])),
    wallAreas: wallAreas.flatMap((area) =>
      rooms.filter(({ onMap }) => onMap === area.room).map(({ room }) => ({ ...area, room })),
    ),
    walls,
    obstacles: bundle.collisions.filter((shape): shape is MapRect => !('polygon' in shape)),
    doors,
    requiredPoints: bundle.interactions.filter((point) =>
      point.class === 'pose' ? !point.capabilities?.includes('renovate') : !('width' in point),
    ),
    entrance,
  }
}

export const homeLayout = (layout: FurnitureLayout, pieces: FurniturePiece[], bundle: HomeMapBundle): HomeLayout => ({
  pieces,
  positions: positionsOf(pieces),
  scene: layoutScene(layout, bundle),
})

export function pieceById({ pieces }: HomeLayout, id: string): FurniturePiece {
  const piece = pieces.find((piece) => piece.id === id)
  if (!piece) throw new Error(`Unknown furniture ${id}`)
  return piece
}
