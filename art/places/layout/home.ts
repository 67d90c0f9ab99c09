/** Where residents may put their own furniture. */
import type { FurnitureMap, InteractionPoint, MapRect } from '@/game/scene/map/map-data'
import type { Place } from '../place'
import { wallsOf } from './blocked'
import { floorOf, rect } from './geometry'

const HANGING = { above: 64, high: 48 } // px: the strip for pictures on a wall: its top over the floor, and its height
const KEPT_CLEAR = 24 // px: the side of the square round each door or exit where no furniture may stand

export const isHome = (place: Place): boolean => !!(place.hang ?? place.furniture)

export function furnitureOf(place: Place, points: InteractionPoint[]): FurnitureMap | undefined {
  if (!place.hang) return place.furniture
  const floorAreas: Record<string, MapRect[]> = {}
  for (const room of place.rooms ?? []) if (room.home) (floorAreas[room.home] ??= []).push(rect(floorOf(room)))
  return {
    width: place.w,
    height: place.h,
    floorAreas,
    wallAreas: place.hang.map(([room, x, y, w]) => ({
      room,
      bounds: rect([x, y - HANGING.above, w, HANGING.high]),
      depth: y + 0.1,
    })),
    walls: wallsOf(place),
    doors: points
      .filter((point) => point.class === 'doorway' || point.class === 'transition')
      .map(({ x, y }) => rect([x - KEPT_CLEAR / 2, y - KEPT_CLEAR / 2, KEPT_CLEAR, KEPT_CLEAR])),
  }
}
