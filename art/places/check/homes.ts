/** Checks that an empty home obeys the furniture rules, and that its beds are as the scene expects. */
import { cutOffPoint } from '@/game/scene/furniture/blocked-ways'
import { templateOf } from '@/game/scene/furniture/catalogue'
import type { MapRect } from '@/game/scene/map/map-data'
import { footprintOf } from '../layout/blocked'
import { overlap } from '../layout/geometry'
import { at, objectCalled, pointsOf, type Shipped } from './rule'

const FLUSH = 8 // px: a piece that stands less than this far in front of a wall counts as hanging on it
const RIM = 8 // px: so much of a rug's edge may lie under furniture

export function* furnitureRules(place: Shipped) {
  const { furniture, width, height, data } = place
  if (!furniture) return
  if (furniture.width !== width || furniture.height !== height) yield 'furniture.json has another size than the map'
  const obstacles = data.collisions.filter((shape): shape is MapRect => !('polygon' in shape))
  if (obstacles.length < data.collisions.length) yield 'only rectangles may block the ground of a home'

  const [entrance] = pointsOf(place, 'spawn')
  const requiredPoints = pointsOf(place, 'target', 'pose', 'spawn', 'doorway', 'transition').filter(
    (point) => !(point.class === 'pose' && point.capabilities?.includes('renovate')),
  )
  const lost =
    entrance && cutOffPoint({ width, height, fixed: [...furniture.walls, ...obstacles], entrance, requiredPoints })
  if (lost) yield `${at(lost)} can't be reached in the empty home`

  for (const room of new Set(['main', ...pointsOf(place, 'room').map(({ name }) => name)])) {
    const floors = furniture.floorAreas[room] ?? []
    if (!floors.length) yield `${room} has no floor for furniture`
    if (floors.some((floor) => furniture.walls.some((wall) => overlap(wall, floor))))
      yield `a wall stands on the floor of ${room}`
    if (!furniture.wallAreas.some((area) => area.room === room)) yield `${room} has no wall for pictures`
  }
}

/**
 * Checks that each room has bare floor for a resident's rug. The rug must not cover a painted one, and only its edge
 * may lie under furniture.
 */
export function* bareFloor({ furniture, standing }: Shipped, asset: string) {
  const painted = standing
    .filter(({ piece }) => piece.layer === 'floor')
    .map(({ piece, x, y }): MapRect => ({ x, y: y - piece.h, width: piece.w, height: piece.h }))
  const feet = standing.flatMap((each) => footprintOf(each) ?? [])
  const isBare = (rug: MapRect) => {
    const middle = { x: rug.x + RIM, y: rug.y + RIM, width: rug.width - 2 * RIM, height: rug.height - 2 * RIM }
    return !painted.some((other) => overlap(rug, other)) && !feet.some((foot) => overlap(middle, foot))
  }
  for (const [room, floors] of Object.entries(furniture?.floorAreas ?? {})) {
    const kind = room === 'main' && asset !== 'bedroom' ? 'large_brown_rug' : 'bedroom_rug'
    const { width, height } = templateOf({ template_id: `tpl:furniture.${kind}` })
    if (!floors.some((floor) => [...placings(floor, width, height)].some(isBare)))
      yield `${room} has no bare floor for a rug of ${width} x ${height}`
  }
}

function* placings(floor: MapRect, width: number, height: number): Generator<MapRect> {
  for (let y = floor.y; y + height <= floor.y + floor.height; y += 4)
    for (let x = floor.x; x + width <= floor.x + floor.width; x += 4) yield { x, y, width, height }
}

/** Checks the parts of walls where residents hang pictures: furniture may stand there, but nothing else may hang. */
export function* freeWalls({ furniture, standing }: Shipped) {
  for (const { bounds, depth } of furniture?.wallAreas ?? [])
    for (const { piece, x, y, name } of standing) {
      const before = y - (piece.sort ?? 0) - depth
      const hangs = !piece.footprint && y < depth && before > 0 && before < FLUSH
      const isOnWall = piece.layer === 'wall' || piece.states?.opening || hangs
      if (isOnWall && overlap(bounds, { x, y: y - piece.h, width: piece.w, height: piece.h }))
        yield `${name} is in the way of pictures on the wall at ${at(bounds)}`
    }
}

/** Only the map `bedroom` switches between a single and a double bed. The scene finds the beds' parts by name. */
export function* sharedBed(place: Shipped, asset: string) {
  const changing = place.data.objects.filter((object) => object.requires_bed_capacity)
  if (asset !== 'bedroom') {
    for (const { file } of changing) yield `${file} depends on a bed's capacity outside the bedroom`
    return
  }
  for (const [name, side] of [
    ['bed', 'left'],
    ['bed_2', 'right'],
  ]) {
    const pose = pointsOf(place, 'pose').find((each) => each.name === name)
    if (pose && (pose.swap !== 'bed_blanket' || pose.swap_slot !== side || pose.sleep_overlay))
      yield `${name} must lie under the ${side} half of bed_blanket`
  }
  for (const [name, capacity] of [
    ['bed_blanket', 2],
    ['bed_single_blanket', 1],
  ] as const)
    if (objectCalled(place, name)?.requires_bed_capacity !== capacity)
      yield `${name} belongs to the bed for ${capacity}`
}
