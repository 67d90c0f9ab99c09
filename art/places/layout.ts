/** Turns a place into its map data: objects, blocked ground and every named point. Nothing is drawn here. */
import type { FurnitureMap, InteractionPoint, MapData } from '@/game/scene/map/map-data'
import { collisionsOf } from './layout/blocked'
import { doorwaysOf } from './layout/doors'
import { rect } from './layout/geometry'
import { furnitureOf, isHome } from './layout/home'
import { houseDoorwaysOf } from './layout/house-doors'
import { namerOf, roomsOf } from './layout/names'
import { exitsOf, posesOf } from './layout/poses'
import { sheetOf } from './layout/sheet'
import { groundOf, standingRoom, withSteps } from './layout/targets'
import { nightsOf, standingIn, thingsOf, type Standing, type Thing } from './layout/things'
import type { Place } from './place'

export interface Layout {
  width: number
  height: number
  standing: Standing[]
  things: Thing[]
  nights: Thing[]
  data: MapData
  furniture?: FurnitureMap
}

export function layOut(place: Place): Layout {
  const fullName = namerOf(place)
  const standing = standingIn(place)
  const things = thingsOf(place)
  const nights = nightsOf(place)
  const objects = things.map(({ object }) => object)
  const collisions = collisionsOf(place, standing)
  const ground = groundOf(place, collisions)
  const { poses, steps } = withSteps([...posesOf(standing, fullName), ...(place.poses ?? [])], ground, place.rooms)
  const doorways = [...doorwaysOf(place, standing, fullName), ...houseDoorwaysOf(standing)]
  const points = [...pointsOf(place), ...exitsOf(standing), ...doorways, ...steps, ...poses]
  // A home gets no extra points to stand at. They would limit the furniture, which must not cut off any point.
  const open = isHome(place) ? [] : standingRoom(place, ground, objects, points)
  const interactions = [
    ...roomsOf(place),
    ...points,
    ...open.map(({ x, y }, i): InteractionPoint => ({ class: 'target', name: fullName(`stand_${i}`, x, y), x, y })),
    ...Object.entries(place.areas ?? {}).map(([name, box]): InteractionPoint => ({
      class: 'field_area',
      name,
      ...rect(box),
    })),
  ]
  return {
    width: place.w,
    height: place.h,
    standing,
    things,
    nights,
    data: {
      objects,
      interactions,
      collisions,
      layers: {
        foreground: !!place.foreground,
        objects: sheetOf([...things, ...nights]),
        ...(nights.length && { night: nights.map(({ object }) => object) }),
      },
    },
    furniture: furnitureOf(place, interactions),
  }
}

/** Returns the points that belong to no piece. `main` must be the first spawn point: it is a home's entrance. */
function pointsOf({ spawn: { main, ...others }, exits = {}, targets = {} }: Place): InteractionPoint[] {
  return [
    ...[main, ...Object.values(others)].map(([x, y]): InteractionPoint => ({ class: 'spawn', x, y })),
    ...Object.entries(exits).map(([name, [x, y]]): InteractionPoint => ({ class: 'transition', name, x, y })),
    ...Object.entries(targets).map(([name, [x, y]]): InteractionPoint => ({ class: 'target', name, x, y })),
  ]
}
