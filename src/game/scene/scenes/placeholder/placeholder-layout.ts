/*
 * Works out the geometry of a plain room: its walls, a grid of boxes for the places within it, and
 * a point for an exit. It also finds the place that a scene stands for. Nothing is drawn here.
 */
import type { WorldPlace } from '@/game/core/world/records'
import { isScenePlaceType, liesInScene } from '@/game/core/world/scene-registry'
import { hashString } from '@/game/sprites/looks/appearance-layers'
import type { MapPoint, MapRect } from '../../map/map-data'

export const room = { width: 640, height: 480 }
const wall = 8
const inner = { x: 48, y: 56, width: 544, height: 344 }
const boxMargin = 8
const connectorInset = 42

export const walls: MapRect[] = [
  { x: 0, y: 0, width: room.width, height: wall },
  { x: 0, y: room.height - wall, width: room.width, height: wall },
  { x: 0, y: 0, width: wall, height: room.height },
  { x: room.width - wall, y: 0, width: wall, height: room.height },
]

export const findScenePlace = (
  sceneKey: string,
  places: WorldPlace[],
  placeToScene: (placeId: string) => string,
): WorldPlace | undefined =>
  places.find((place) => liesInScene(place.id, sceneKey, placeToScene) && isScenePlaceType(place))

/**
 * Fills rows of up to three columns. With a `count` of 4, a cell is about 181 by 172, so index 3
 * opens the second row at x 56, y 236. `count` must be at least 1.
 */
export function childBox(index: number, count: number): MapRect {
  const columns = Math.min(3, count)
  const [width, height] = [inner.width / columns, inner.height / Math.ceil(count / columns)]
  return {
    x: inner.x + (index % columns) * width + boxMargin,
    y: inner.y + Math.floor(index / columns) * height + boxMargin,
    width: width - 2 * boxMargin,
    height: height - 2 * boxMargin,
  }
}

/** Returns where to draw the exit to the scene `name`: a point on an ellipse within the walls, the same every time. */
export function connectorPoint(sceneKey: string, name: string): MapPoint {
  const angle = ((hashString(`${sceneKey}:${name}`) % 997) / 997) * 2 * Math.PI
  const [x, y] = [room.width / 2, room.height / 2]
  // The radii are 278 and 198, which keeps the point at least 42 from the room's edges.
  return { x: x + Math.cos(angle) * (x - connectorInset), y: y + Math.sin(angle) * (y - connectorInset) }
}
