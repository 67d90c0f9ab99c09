import type { Direction } from '@/game/core/playback/beats'
import { worldMapHeight, worldMapWidth, type CommutePath } from '@/game/core/world/city-map-layout'
import { pointAlongPath } from '@/game/core/world/map-travel'
import type { RolePresence } from '@/game/core/world/records'

export interface CityMapTraveler {
  roleId: string
  name: string
  initial: string
  color: string
  pos: { x: number; y: number } // in percent of the map's width and height
  direction: Direction
  fromRoot: string
  toRoot: string
  pathPoints: string
}

export const travelersOf = (
  presences: Readonly<Record<string, Pick<RolePresence, 'name' | 'visual_state'>>>,
  paths: Readonly<Record<string, CommutePath>>,
  colorOf: (roleId: string) => string,
): CityMapTraveler[] =>
  Object.entries(presences).flatMap(([roleId, presence]) => {
    const { body } = presence.visual_state
    if (body?.action !== 'traveling') return []
    const path = paths[`${body.from_place_id}-${body.to_place_id}`]
    const point = pointAlongPath(path, body.progress ?? 0)
    if (!path || !point) return []
    const name = presence.name || roleId
    const [initial = '?'] = name
    return {
      roleId,
      name,
      initial,
      color: colorOf(roleId),
      pos: { x: (point.x / worldMapWidth) * 100, y: (point.y / worldMapHeight) * 100 },
      direction: point.direction,
      fromRoot: body.from_place_id,
      toRoot: body.to_place_id,
      pathPoints: path.join(' '),
    }
  })
