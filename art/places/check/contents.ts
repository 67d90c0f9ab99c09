/** Checks that a map has everything that the client and the backend look up by name. */
import { sceneTransitionRoutes } from '@/game/scene/map/transition-routes'
import { NEEDS } from './needs'
import { objectCalled, pointsOf, type Shipped } from './rule'

const PLOT = { width: 256, height: 96 } // px: 8 by 3 cells of soil
const SWIMMERS = [186, 320, 454].flatMap((x) => Array.from({ length: 8 }, (_, slot) => ({ x, slot })))
// Columns that must have a colour in row 12 of a lamp's picture. The client reads the light's colours there, except in
// column 26.
const LAMP_COLOURS = { upper_light_left: [22, 26], upper_light_right: [8, 4] }

export function* needs(place: Shipped, asset: string) {
  const {
    size,
    foreground = false,
    home,
    rooms = [],
    areas = [],
    objects = [],
    poses = [],
    can = [],
    busy = 0,
  } = NEEDS[asset] ?? {}
  const { width, height, data } = place
  if (size && (size[0] !== width || size[1] !== height)) yield `is ${width} x ${height}, not ${size.join(' x ')}`
  if (data.layers.foreground !== foreground) yield foreground ? 'needs a foreground' : 'must have no foreground'
  if (home && !place.furniture) yield 'is a home and needs room for furniture'
  for (const [kind, names] of [
    ['room', rooms],
    ['field_area', areas],
    ['pose', poses],
  ] as const)
    for (const name of names)
      if (!pointsOf(place, kind).some((point) => point.name === name)) yield `the ${kind} ${name} is missing`
  for (const name of objects) if (!objectCalled(place, name)) yield `the object ${name} is missing`
  const useful = pointsOf(place, 'pose').filter(({ capabilities }) => capabilities?.length)
  for (const what of can)
    if (!useful.some(({ capabilities }) => capabilities?.includes(what))) yield `no pose allows "${what}"`
  if (useful.length < busy) yield `has something to do for ${useful.length} people, not for ${busy}`
}

export function* routes(place: Shipped, asset: string) {
  const routed = new Set(
    sceneTransitionRoutes.filter((route) => route.asset_key === asset).map((route) => route.transition),
  )
  const there = new Set(pointsOf(place, 'transition').map(({ name }) => name))
  for (const name of routed) if (!there.has(name)) yield `the way out "${name}" is missing`
  for (const name of there) if (!routed.has(name)) yield `no route leads through the way out "${name}"`
}

export function* uniqueNames(place: Shipped) {
  const points = pointsOf(place, 'transition', 'doorway', 'target', 'field_area', 'pose')
  const names = [
    ...points.map((point) => `${point.class}s are called ${point.name}`),
    ...place.data.objects.flatMap(({ name }) => (name ? [`objects are called ${name}`] : [])),
  ]
  for (const [i, name] of names.entries()) if (names.indexOf(name) < i) yield `two ${name}`
}

export function* plots(place: Shipped) {
  for (const { name, width, height } of pointsOf(place, 'field_area'))
    if (name.startsWith('plot_') && (width !== PLOT.width || height !== PLOT.height))
      yield `${name} is ${width} x ${height}, not ${PLOT.width} x ${PLOT.height}`
}

export function* lanes(place: Shipped, asset: string) {
  if (asset !== 'pool') return
  const poses = pointsOf(place, 'pose')
  for (const { x, slot } of SWIMMERS)
    if (!poses.some((pose) => pose.x === x && pose.pool?.mode === 'swim' && pose.pool.slot === slot))
      yield `the lane at x ${x} has no swimmer ${slot}`
}

export function* stageLamps(place: Shipped) {
  for (const [name, columns] of Object.entries(LAMP_COLOURS)) {
    const lamp = objectCalled(place, name)
    for (const x of lamp ? columns : [])
      if (!place.pictures.get(lamp!.file)?.get(x, 12)) yield `${name} has no colour for its beam at (${x}, 12)`
  }
}
