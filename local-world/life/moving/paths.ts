/** Finds paths across a map. Uses the client's code, so that server and client agree on every path. */
import { readFileSync } from 'node:fs'
import { clampAxisCenter } from '@/game/scene/camera/zoom'
import type { MapPoint } from '@/game/scene/map/map-data'
import { Ground } from '@/game/scene/walk/ground'
import { mapFile, spotsOf, type Spot } from '../../ground/maps'

interface Walkable {
  ground: Ground
  paths: Map<string, MapPoint[]> // 'x,y x,y' of both ends → the path between them
}

const walkables = new WeakMap<Spot[], Walkable>() // keyed by `spotsOf(map)`: a map whose spots change is read again

/**
 * Returns the corners of the path, including both ends. If there is no path, returns only the start. If the map's files
 * can't be read, returns null.
 */
export function pathBetween(map: string, from: Spot, to: Spot): MapPoint[] | null {
  const walkable = walkableOf(map)
  if (!walkable) return null
  const { ground, paths } = walkable
  const footing = (spot: Spot) => {
    const { x, y } = spotsOf(map).find(({ name }) => name === spot.approach) ?? spot
    return ground.findApproachPoint(x, y)
  }
  const id = `${from.x},${from.y} ${to.x},${to.y}`
  const start = footing(from)
  const path = paths.get(id) ?? [start, ...(ground.findPath(start, footing(to)) ?? [])]
  paths.set(id, path)
  return path
}

const distance = (a: MapPoint, b: MapPoint) => Math.hypot(a.x - b.x, a.y - b.y)

export const lengthOf = (path: MapPoint[]): number =>
  path.reduce((sum, corner, index) => sum + distance(path[index - 1] ?? corner, corner), 0)

/** Returns points along a path, `apart` px from each other, without its ends. */
export function pointsAlong(path: MapPoint[], apart: number): MapPoint[] {
  let gone = 0 // px since the last point
  return path.flatMap((corner, index) => {
    const before = path[index - 1] ?? corner
    const length = distance(before, corner)
    const points: MapPoint[] = []
    for (let at = apart - gone; at < length; at += apart) {
      const share = at / length
      const between = (from: number, to: number) => Math.round(from + (to - from) * share)
      points.push({ x: between(before.x, corner.x), y: between(before.y, corner.y) })
    }
    gone = (gone + length) % apart
    return points
  })
}

/** Whether somebody can walk to a point and stand on it. */
export function isOpenGround(map: string, { x, y }: MapPoint): boolean {
  const ground = walkableOf(map)?.ground
  if (!ground?.isWalkablePoint(x, y)) return false
  const near = ground.findApproachPoint(x, y) // another point if nobody could walk away from this one
  return near.x === x && near.y === y
}

const PHONE = 0.6 // a phone shows a map's full height; the visible part's width is this fraction of that height
const EDGE = 20 // px at the view's sides, where figures are cut off

/** Whether `other` is visible on a phone whose camera follows `me`. */
export function isInPicture(map: string, me: MapPoint, other: MapPoint): boolean {
  const ground = walkableOf(map)?.ground
  if (!ground) return true
  const width = ground.height * PHONE
  return Math.abs(other.x - clampAxisCenter(me.x, ground.width, width)) < width / 2 - EDGE
}

function walkableOf(map: string): Walkable | null {
  const spots = spotsOf(map)
  const walkable = walkables.get(spots) ?? readGround(map)
  if (walkable) walkables.set(spots, walkable)
  return walkable
}

function readGround(map: string): Walkable | null {
  try {
    const picture = readFileSync(mapFile(map, 'background.png'))
    const [width, height] = [picture.readUInt32BE(16), picture.readUInt32BE(20)] // from the PNG header
    const shapes = JSON.parse(readFileSync(mapFile(map, 'collisions.json'), 'utf8'))
    return { ground: new Ground(width, height, shapes), paths: new Map() }
  } catch {
    return null
  }
}
