/** Furniture stands where the player put it, or else as near to a likely spot as the layout rules allow. */
import { readFileSync, statSync } from 'node:fs'
import type { FurnitureLayout, FurniturePiece, PiecePosition } from '@/app/api/furniture'
import type { FurnitureItem } from '@/game/core/world/records'
import { templateOf, type FurnitureCategory } from '@/game/scene/furniture/catalogue'
import { centerDecorationOnSupport } from '@/game/scene/furniture/editor/snapping'
import { homeLayout, type HomeLayout, type HomeMapBundle } from '@/game/scene/furniture/layout-model'
import { validateFurnitureLayout } from '@/game/scene/furniture/layout-rules'
import { supportsFor } from '@/game/scene/furniture/pieces'
import { mapOf } from '../../catalogue/places/city-plan'
import { mapFile } from '../../ground/maps'
import type { Resident, World } from '../../memory'

type Unplaced = Omit<FurniturePiece, 'position'> & { position?: PiecePosition }

/** The preferred spot in a room, as fractions of its width and height. Other furniture goes to the back wall. */
const LIKELY: Partial<Record<FurnitureCategory, [number, number]>> = { rug: [0.54, 0.64], plant: [0.88, 0] }
const STEP = 8

export const layoutOf = (world: World, { home, bedroom, household }: Resident): FurnitureLayout => ({
  unit_id: home,
  revision: household.revision,
  map_key: mapOf(world, home),
  room_keys: { shared: 'main', bedroom },
})

export const livingIn = ({ residents }: World, flat: string): Resident[] =>
  Object.values(residents).filter(({ home, household }) => home === flat && !household.homeless)

export const piecesAround = (world: World, me: Resident): Unplaced[] =>
  livingIn(world, me.home).flatMap((owner) =>
    owner.household.furniture
      .filter(({ room }) => owner === me || room === 'shared')
      .map((piece) => ({ ...piece, editable: owner === me })),
  )

function readBundle(map: string): HomeMapBundle {
  const read = (name: keyof HomeMapBundle) => JSON.parse(readFileSync(mapFile(map, `${name}.json`), 'utf8'))
  const [furniture, collisions, interactions] = [read('furniture'), read('collisions'), read('interactions')]
  return { furniture, collisions, interactions, objects: [], layers: { foreground: false, objects: {} } }
}

function* spotsFor(piece: FurniturePiece, home: HomeLayout): Generator<PiecePosition> {
  const { placement, category, width, height } = templateOf(piece)
  for (const { support } of supportsFor(piece, home.pieces.slice(0, -1), home.positions))
    yield centerDecorationOnSupport(home, piece.id, support.id)
  if (placement === 'wall_object')
    for (const { bounds } of home.scene.wallAreas)
      for (const along of [0.5, 0, 1])
        yield { x: Math.round(bounds.x + along * (bounds.width - width)), y: bounds.y + 12 }

  const room = home.scene.rooms[piece.room]
  if (!room || !('footprint' in templateOf(piece))) return
  const [across, down] = LIKELY[category] ?? [0.3, 0]
  const away = ({ x, y }: PiecePosition) =>
    Math.hypot(x + width / 2 - room.x - across * room.width, y + height / 2 - room.y - down * room.height)
  const spots: PiecePosition[] = []
  for (let y = room.y - height; y < room.y + room.height; y += STEP)
    for (let x = room.x; x < room.x + room.width; x += STEP) spots.push({ x, y })
  yield* spots.sort((a, b) => away(a) - away(b))
}

function arrange(layout: FurnitureLayout, unplaced: Unplaced[]): HomeLayout {
  const home = homeLayout(layout, [], readBundle(layout.map_key))
  const isDecoration = (piece: Unplaced) => Number(templateOf(piece).placement === 'surface_object')
  const inTurn = unplaced.toSorted(
    (a, b) => isDecoration(a) - isDecoration(b) || Number(!a.position) - Number(!b.position),
  )
  for (const { position: chosen, ...known } of inTurn) {
    const piece = { ...known, position: { x: 0, y: 0 } }
    const stands = (position: PiecePosition) => {
      home.positions[piece.id] = piece.position = position
      return !validateFurnitureLayout(home, home.positions)
    }
    home.pieces.push(piece)
    if ((chosen && stands(chosen)) || [...spotsFor(piece, home)].some(stands)) continue
    home.pieces.pop() // there is no room for it
    delete home.positions[piece.id]
  }
  return home
}

const arranged = new WeakMap<Resident, { from: string; home: HomeLayout }>()

/**
 * Returns the resident's home with its furniture, except pieces for which there is no room. Arranging it can take 0.1 s
 * or more, so the result is cached until the map or the furniture changes.
 */
export function furnishing(world: World, me: Resident): HomeLayout | null {
  const [layout, pieces] = [layoutOf(world, me), piecesAround(world, me)]
  const drawnAt = statSync(mapFile(layout.map_key, 'furniture.json'), { throwIfNoEntry: false })?.mtimeMs
  if (me.household.homeless || !drawnAt) return null
  const from = JSON.stringify([drawnAt, layout, pieces])
  if (arranged.get(me)?.from !== from) arranged.set(me, { from, home: arrange(layout, pieces) })
  return arranged.get(me)!.home
}

/** `place`: the id of a bedroom, or the flat's own id for its shared room. */
export function furnitureIn(world: World, flat: string, place: string): FurnitureItem[] {
  const room = place === flat ? 'shared' : 'bedroom'
  const someone = livingIn(world, flat).find(({ bedroom }) => room === 'shared' || place === `${flat}.${bedroom}`)
  const pieces = (someone && furnishing(world, someone)?.pieces) ?? []
  return pieces
    .filter((piece) => piece.room === room)
    .map(({ id, template_id, position }) => ({ id, template_id, position }))
}
