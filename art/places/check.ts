/** Walks a place as the client will, and says in plain words what is wrong with it. */
import { distanceToShape } from '@/game/scene/map/collision-shapes'
import { cutOffPoint } from '@/game/scene/map/home-paths'
import type { FurnitureMap, InteractionPoint, MapData, MapObject, MapPoint, MapRect } from '@/game/scene/map/map-data'
import { parseRoomPartition, roomAtPoint, roomQualifiedName } from '@/game/scene/map/room-partition'
import { sceneTransitionRoutes } from '@/game/scene/map/transition-routes'
import { areaAt, buildWalkGrid, cellSize, collisionClearance, isInAnyShape } from '@/game/scene/map/walk-grid'

/** What the client asks for by name, besides the ways out. */
const NEEDED: Record<string, string[]> = {
  residential_street: ['busking_area'],
  commercial_street: ['busking_area'],
  downtown_street: ['busking_area'],
  office_street: ['busking_area'],
  farm: ['plot_1_area', 'plot_2_area', 'pen_1_area', 'pen_2_area', 'pen_3_area', 'butcher_meat'],
  bar: ['stage_performance_area', 'stage_deck', 'upper_light_left', 'upper_light_right'],
  prison: ['cell_1_area', 'cell_2_area', 'cell_3_area'],
  hospital: ['patient_bed_0_blanket', 'patient_bed_1_blanket'],
  tailor_studio: Array.from({ length: 6 }, (_, i) => `sewing_machine_${i}`),
  workshop: Array.from({ length: 6 }, (_, i) => `mill_${i}`),
  bedroom: ['bed', 'bed_2', 'bed_blanket', 'bed_single_blanket'],
}
const SIZES: Record<string, [w: number, h: number]> = {
  bedroom: [256, 384],
  unit_one_bedroom: [832, 672],
  unit_two_bedroom: [1152, 672],
  unit_three_bedroom: [1152, 800],
}
const SLEEPERS = ['', '_sleep_left', '_sleep_right', '_sleep_both']
const DOOR_SPACING = [36, 104] as const
const DETOUR = 6 // cells that may be narrow at the end of a way: the gap beside a bed, the space behind a counter
const ELBOW = 13 // px between people who do something at the same time

type Named = Exclude<InteractionPoint, { class: 'spawn' }>
const at = ({ x, y }: MapPoint): string => `(${Math.round(x)}, ${Math.round(y)})`

export function faultsOf(
  asset: string,
  { objects, interactions, collisions }: MapData,
  size: [w: number, h: number],
  furniture?: FurnitureMap,
): string[] {
  const faults: string[] = []
  const fault = (text: string) => faults.push(`${asset}: ${text}`)
  const [width, height] = size
  const wanted = SIZES[asset]
  if (wanted && wanted.join() !== size.join()) fault(`is ${size.join(' x ')}, not ${wanted.join(' x ')}`)

  const named = interactions.filter((point): point is Named => point.class !== 'spawn')
  const pick = <Kind extends InteractionPoint['class']>(kind: Kind) =>
    interactions.filter((point): point is Extract<InteractionPoint, { class: Kind }> => point.class === kind)
  const [poses, targets, doorways, transitions] = [pick('pose'), pick('target'), pick('doorway'), pick('transition')]
  const byName = new Map(objects.filter(({ name }) => name).map((object) => [object.name!, object]))
  const targetOf = new Map(targets.map((target) => [target.name, target]))

  const seen = new Set<string>()
  for (const { class: kind, name } of named) {
    if (kind !== 'room' && seen.has(`${kind} ${name}`)) fault(`two points are called ${name}`)
    seen.add(`${kind} ${name}`)
  }
  const everyName = new Set([...named.map(({ name }) => name), ...byName.keys()])
  for (const name of NEEDED[asset] ?? []) if (!everyName.has(name)) fault(`${name} is missing`)
  for (const name of new Set(
    sceneTransitionRoutes.filter((route) => route.asset_key === asset).map(({ transition }) => transition),
  ))
    if (!transitions.some((transition) => transition.name === name)) fault(`the way out "${name}" is missing`)

  // Rooms
  const rooms = parseRoomPartition(interactions)
  const roomOf = (what: string, point: MapPoint): string | null => {
    try {
      return roomAtPoint(rooms, point.x, point.y)
    } catch {
      fault(`${what} at ${at(point)} lies in no room or in several`)
      return null
    }
  }
  const spawns = pick('spawn')
  const homes = spawns.map((spawn) => roomOf('a spawn point', spawn))
  for (const room of rooms.size ? rooms.keys() : ['main'])
    if (homes.filter((each) => each === room).length !== 1) fault(`room ${room} needs exactly one spawn point`)
  for (const point of named) {
    if (point.class === 'room' || point.class === 'field_area') continue
    const room = roomOf(point.name, point)
    if (room && room !== 'main' && !point.name.startsWith(`${room}.`))
      fault(`${point.name} lies in ${room} and should be called ${roomQualifiedName(room, point.name)}`)
  }
  for (const object of objects)
    if (object.requires_appliance || object.requires_workstation || object.seat_pose || object.requires_bed_capacity)
      roomOf(object.name ?? object.file, { x: object.x, y: object.y - 1 })

  // Ways
  const blocked = isInAnyShape(collisions)
  const grid = buildWalkGrid(width, height, blocked)
  const tight = (x: number, y: number) =>
    x < 0 || collisions.some((shape) => distanceToShape(shape, x, y) < collisionClearance)
  const wide = buildWalkGrid(width, height, tight)
  const start = spawns[homes.indexOf('main')]
  const near = start && reachOf(grid, wide, start)
  const walkedTo = (what: string, point: MapPoint) => {
    if (point.x < 0 || point.y < 0 || point.x >= width || point.y >= height)
      fault(`${what} ${at(point)} is off the map`)
    else if (blocked(point.x, point.y) || areaAt(grid, point.x, point.y) < 0) fault(`${what} ${at(point)} is blocked`)
    else if (start && areaAt(grid, point.x, point.y) !== areaAt(grid, start.x, start.y))
      fault(`${what} ${at(point)} can't be reached from the spawn point`)
    else if (near && !near(point))
      fault(`the way to ${what} ${at(point)} is narrower than ${2 * collisionClearance} px for too long`)
  }
  spawns.forEach((spawn, i) => walkedTo(`the spawn point of ${homes[i]}`, spawn))
  for (const point of [...targets, ...doorways, ...transitions]) walkedTo(point.name, point)

  // Poses
  for (const pose of poses) {
    if (!pose.approach) walkedTo(pose.name, pose)
    for (const name of [pose.approach, pose.departure])
      if (name && !targetOf.has(name)) fault(`${pose.name} is entered or left by ${name}, which is missing`)
    for (const name of [...Object.values(pose.anim ?? {}), pose.sleep_overlay])
      if (name && !byName.has(name)) fault(`${pose.name} moves ${name}, which is missing`)
    if (pose.swap)
      for (const sleeper of SLEEPERS)
        if (!byName.has(pose.swap + sleeper)) fault(`${pose.name} needs the blanket ${pose.swap}${sleeper}`)
    if (pose.swap && !pose.swap_slot) fault(`${pose.name} has a blanket, but no side of the bed`)
    if (pose.pool && !pose.approach) fault(`${pose.name} is in the water and needs an approach`)
    const close = poses.find((other) => other !== pose && Math.hypot(other.x - pose.x, other.y - pose.y) < ELBOW)
    if (close && close.name > pose.name) fault(`${pose.name} and ${close.name} stand in one another at ${at(pose)}`)
  }
  for (const { seat_pose, file } of objects)
    if (seat_pose && !poses.some(({ name }) => name === seat_pose)) fault(`${file} waits for the pose ${seat_pose}`)

  // Doors
  for (const door of doorways) {
    const pair = doorways.find(({ name }) => name === door.pair)
    if (!pair || pair.pair !== door.name || pair.animated_obj !== door.animated_obj) {
      fault(`${door.name} and ${door.pair} are not the two sides of one door`)
      continue
    }
    const far = Math.hypot(door.x - pair.x, door.y - pair.y)
    if (far < DOOR_SPACING[0] || far > DOOR_SPACING[1]) fault(`${door.name} and ${pair.name} are ${far} px apart`)
    if (!door.animated_obj) continue
    for (const state of ['opening', 'closing'])
      if (!playsOnce(byName.get(door.animated_obj), state)) fault(`${door.animated_obj} needs "${state}", played once`)
  }

  if (furniture) faults.push(...homeFaults(asset, furniture, { interactions, collisions }, size))
  return faults
}

/** Whether a point is near ground that can be walked to with room on both sides. */
function reachOf(grid: ReturnType<typeof buildWalkGrid>, wide: typeof grid, start: MapPoint) {
  const { columns, rows } = grid
  const steps = new Int16Array(columns * rows).fill(-1)
  const queue: number[] = []
  const open = areaNear(wide, start)
  wide.areas.forEach((area, cell) => {
    if (area < 0 || area !== open) return
    steps[cell] = 0
    queue.push(cell)
  })
  for (let i = 0; i < queue.length; i++) {
    const cell = queue[i]!
    if (steps[cell]! >= DETOUR) continue
    for (const next of [
      cell - columns,
      cell + columns,
      cell % columns ? cell - 1 : -1,
      (cell + 1) % columns ? cell + 1 : -1,
    ])
      if (next >= 0 && next < steps.length && steps[next]! < 0 && grid.areas[next]! >= 0) {
        steps[next] = steps[cell]! + 1
        queue.push(next)
      }
  }
  return ({ x, y }: MapPoint) => steps[Math.floor(y / cellSize) * columns + Math.floor(x / cellSize)]! >= 0
}

/** The wide ground nearest to a point, which may itself stand close to a wall. */
function areaNear(wide: ReturnType<typeof buildWalkGrid>, { x, y }: MapPoint): number {
  for (let far = 0; far <= 4; far++)
    for (let j = -far; j <= far; j++)
      for (let i = -far; i <= far; i++) {
        const area = areaAt(wide, x + i * cellSize, y + j * cellSize)
        if (area >= 0) return area
      }
  return -1
}

function playsOnce(object: MapObject | undefined, state: string): boolean {
  const spec = object?.animationStates?.[state]
  return !!spec && 'frames' in spec && spec.loop === false && spec.frames.length > 0
}

function homeFaults(
  asset: string,
  home: FurnitureMap,
  { interactions, collisions }: Pick<MapData, 'interactions' | 'collisions'>,
  size: [w: number, h: number],
): string[] {
  const faults: string[] = []
  if (home.width !== size[0] || home.height !== size[1]) faults.push(`${asset}: furniture.json has another size`)
  const obstacles = collisions.filter((shape): shape is MapRect => !('polygon' in shape))
  if (obstacles.length < collisions.length) faults.push(`${asset}: homes are blocked by rectangles only`)
  const entrance = interactions.find((point) => point.class === 'spawn')
  const requiredPoints = interactions.filter(
    (point) =>
      ['target', 'pose', 'spawn', 'doorway', 'transition'].includes(point.class) &&
      !(point.class === 'pose' && point.capabilities?.includes('renovate')),
  )
  const lost = entrance && cutOffPoint({ ...home, fixed: [...home.walls, ...obstacles], entrance, requiredPoints })
  if (lost) faults.push(`${asset}: ${at(lost)} can't be reached in the empty home`)
  for (const [room, floors] of Object.entries(home.floorAreas))
    for (const floor of floors)
      if (home.walls.some((wall) => overlap(wall, floor)))
        faults.push(`${asset}: a wall stands on the floor of ${room}`)
  for (const { room } of home.wallAreas)
    if (!home.floorAreas[room]) faults.push(`${asset}: pictures hang in ${room}, which has no floor`)
  return faults
}

const overlap = (a: MapRect, b: MapRect): boolean =>
  a.x < b.x + b.width && a.x + a.width > b.x && a.y < b.y + b.height && a.y + a.height > b.y
