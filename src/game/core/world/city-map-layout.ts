/** The layout of the city map, in map pixels: where the six districts and the roads between them are. */
import { keysOf } from '@/app/labels/keys-of'

/**
 * `inPercent` divides by this size and `mapPercentToWorld` multiplies by it, so pixels survive the
 * way to percent and back.
 */
export const worldMapWidth = 1600
export const worldMapHeight = 1120

export type District = 'residential' | 'commercial' | 'downtown' | 'office' | 'outdoor' | 'agriculture'
type Crossing = 'nw' | 'ne' | 'w' | 'c' | 'e' | 'sw' | 'se' | 'parkJ'
type MapNode = Crossing | District
export type MapPoint = [x: number, y: number]
export type CommutePath = MapPoint[]

/**
 * Two nodes joined by a road share their x or their y, so roads run straight across or straight
 * down. Moving a single node can tilt its roads and changes the lengths that decide between
 * routes.
 */
export const worldMapNodes: Readonly<Record<MapNode, MapPoint>> = {
  nw: [480, 320],
  ne: [1120, 320],
  w: [480, 760],
  c: [810, 760],
  e: [1120, 760],
  sw: [480, 900],
  se: [1120, 900],
  parkJ: [1120, 1010],
  commercial: [280, 320],
  office: [1290, 320],
  downtown: [810, 760], // at the crossing c
  residential: [290, 900],
  agriculture: [1370, 900],
  outdoor: [1000, 1010],
}

type RoadEdge = [from: MapNode, to: MapNode, kind: 'main' | 'lane' | 'path']

/**
 * Each road is listed once and can be used both ways. The kind has no influence on the route
 * search, which compares lengths only. `downtown` has no road here because it lies on `c`.
 */
export const worldMapRoads: readonly RoadEdge[] = [
  ['nw', 'ne', 'main'],
  ['nw', 'w', 'main'],
  ['ne', 'e', 'main'],
  ['w', 'c', 'main'],
  ['c', 'e', 'main'],
  ['w', 'sw', 'lane'],
  ['e', 'se', 'lane'],
  ['se', 'parkJ', 'lane'],
  ['nw', 'commercial', 'lane'],
  ['ne', 'office', 'lane'],
  ['sw', 'residential', 'lane'],
  ['se', 'agriculture', 'lane'],
  ['parkJ', 'outdoor', 'path'],
]

interface MapDistrict {
  label: MapPoint
  door: MapPoint // where the footpath from the district to the road begins
  icon: string
}

export const worldMapDistricts: Readonly<Record<District, MapDistrict>> = {
  residential: { label: [260, 944], door: [290, 868], icon: 'apartment' },
  commercial: { label: [265, 350], door: [280, 298], icon: 'shop' },
  downtown: { label: [795, 804], door: [810, 723], icon: 'downtown' },
  office: { label: [1310, 345], door: [1290, 294], icon: 'office' },
  outdoor: { label: [851, 1080], door: [975, 1010], icon: 'park' },
  agriculture: { label: [1350, 944], door: [1370, 859], icon: 'farm' },
}

/**
 * Pins and paths are built from this list, so a new district gets both once it is in
 * `worldMapDistricts`, but it also needs a road, or the search throws while this module loads.
 */
const districts = keysOf(worldMapDistricts)

const neighbours = new Map<MapNode, MapNode[]>(keysOf(worldMapNodes).map((node) => [node, []]))
// The extra link has length 0. Without it `downtown` would have no neighbours, and a search from
// or to it would throw. It stays out of `worldMapRoads`, so the layout gets no road without
// length.
for (const [a, b] of [...worldMapRoads, ['c', 'downtown'] as const]) {
  neighbours.get(a)?.push(b)
  neighbours.get(b)?.push(a)
}

function roadLength(a: MapNode, b: MapNode): number {
  const [[ax, ay], [bx, by]] = [worldMapNodes[a], worldMapNodes[b]]
  return Math.hypot(bx - ax, by - ay)
}

/**
 * Dijkstra's algorithm: settles the nearest open node and extends its way to the neighbours, until
 * `to` is settled. From `commercial` to `downtown`, `nw` is settled at 200 px, `w` at 640, `c` at
 * 970 and then `downtown`, also at 970.
 */
export function findCommutePath(from: District, to: District): CommutePath {
  const ways = new Map<MapNode, { length: number; nodes: MapNode[] }>([[from, { length: 0, nodes: [from] }]])
  const open = new Set(keysOf(worldMapNodes))
  const lengthTo = (node: MapNode) => ways.get(node)?.length ?? Infinity
  while (open.has(to)) {
    // The set can't be empty here, as it still holds `to`. Nodes without a way count as infinitely
    // far and come last.
    const nearest = [...open].reduce((best, node) => (lengthTo(node) < lengthTo(best) ? node : best))
    const way = ways.get(nearest)
    // If even the nearest open node has no way, none of the open nodes can be reached, including
    // `to`.
    if (!way) throw new Error(`通勤路径未连通：${from} → ${to}`)
    open.delete(nearest)
    for (const next of neighbours.get(nearest) ?? []) {
      const length = way.length + roadLength(nearest, next)
      // The strict comparison keeps the first of two equally long ways. It also leaves settled
      // nodes alone, since no road has a negative length.
      if (length < lengthTo(next)) ways.set(next, { length, nodes: [...way.nodes, next] })
    }
  }
  const points = (ways.get(to)?.nodes ?? []).map((node) => worldMapNodes[node])
  // Drops a point that repeats the one before it, as `c` and `downtown` do, so that the path has
  // no segment without length. The first point has no predecessor and stays.
  return points.filter(([x, y], index) => x !== points[index - 1]?.[0] || y !== points[index - 1]?.[1])
}

const inPercent = ([x, y]: MapPoint): MapPoint => [(x / worldMapWidth) * 100, (y / worldMapHeight) * 100]

interface DistrictPin {
  x: number
  y: number
  icon: string
}

/** The map in percent of its size, for screens that draw it at any size. */
export const worldMapLayout = {
  scene_key: 'world_map',
  positions: Object.fromEntries(
    districts.map((district): [string, DistrictPin] => {
      const [x, y] = inPercent(worldMapNodes[district])
      return [`place:${district}`, { x, y, icon: worldMapDistricts[district].icon }]
    }),
  ),
  paths: Object.fromEntries(
    districts.flatMap((from) =>
      districts
        .filter((to) => to !== from)
        .map((to): [string, CommutePath] => [`place:${from}-place:${to}`, findCommutePath(from, to).map(inPercent)]),
    ),
  ),
  roads: worldMapRoads.map(([a, b]): [MapPoint, MapPoint] => [
    inPercent(worldMapNodes[a]),
    inPercent(worldMapNodes[b]),
  ]),
}
