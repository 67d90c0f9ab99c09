/** The city's places, including the residents' homes, and the ways between them. */
import type { Housing, PlaceRuntime, TopologyPlace } from '@/game/core/world/records'
import { spotsOf } from '../../ground/maps'
import { say, type Pair } from '../../ground/words'
import type { World } from '../../memory'
import { FACILITIES, FAR_PLACES, OWNERS } from './city-map-details'
import { COMPOUND, COURTYARD, LODGE, PLACES, POOL, SHOPPING_STREET, TAILOR, WORKSHOP, type Place } from './places'

/**
 * Splits a running number into building and unit, both counted from 1. For n = 11, floor(11 / 4) +
 * 1 gives building 3 and 11 % 4 + 1 gives unit 4.
 */
const HOMES_A_BUILDING = 4

/** `n` counts the compound's homes from 0. */
export const homeId = (n: number) =>
  `${COMPOUND}.building_${Math.floor(n / HOMES_A_BUILDING) + 1}.unit_${(n % HOMES_A_BUILDING) + 1}`

/** The large flat that is always being renovated. Nobody can move in. */
export const BUILDING_SITE = homeId(11)

/**
 * Reads the address back out of an id made by homeId(): building_3.unit_4 becomes "Willow Court
 * 3-4".
 */
export function addressOf(home: string): Pair {
  const [, building, unit] = home.match(/building_(\d+)\.unit_(\d+)$/) ?? []
  return { en: `Willow Court ${building}-${unit}`, zh: `柳苑${building}-${unit}` }
}

/**
 * The pattern is tied to the end of the id, so a bedroom inside a flat doesn't count as a home.
 */
export const isHome = (place: string) => /\.unit_\d+$/.test(place)

/**
 * Flats have no row in PLACES, so their own id serves as the scene id.
 */
export const sceneOf = (place: string): string => PLACES[place]?.scene ?? place

/**
 * The reverse of sceneOf(), limited to scenes whose id differs from the place's:
 * residential_street leads back to STREET. Two places with the same such scene would collide, and
 * the later row would win.
 */
const SHARED_SCENES = new Map(
  Object.entries(PLACES).flatMap(([id, { scene }]) => (scene && scene !== id ? [[scene, id]] : [])),
)

export const placeOfScene = (scene: string): string => SHARED_SCENES.get(scene) ?? scene

/**
 * A flat's map isn't stored anywhere; it follows from the number of bedrooms in use.
 */
export const mapOf = (world: World, place: string): string =>
  isHome(place) ? HOME_MAPS[bedroomsIn(world, place) - 1]! : (PLACES[place]?.asset ?? place)

/**
 * The index is the number of bedrooms minus one, so the order must stay from small to large.
 */
const HOME_MAPS = ['unit_one_bedroom', 'unit_two_bedroom', 'unit_three_bedroom']

/**
 * A flat counts as having two bedrooms as soon as one of its residents is assigned bedroom_02. Its
 * map and its list of rooms therefore change together when such a resident moves in or out.
 */
function bedroomsIn({ residents }: World, flat: string): number {
  if (flat === BUILDING_SITE) return 3
  return Object.values(residents).some(({ home, bedroom }) => home === flat && bedroom === 'bedroom_02') ? 2 : 1
}

/**
 * Takes what stands before the first dot: place:downtown.library gives place:downtown.
 */
export const districtOf = (place: string) => place.split('.')[0]!
/**
 * The door of a flat leads to the courtyard and skips the building, which has no scene of its own.
 */
const outsideOf = (place: string) => (isHome(place) ? COURTYARD : PLACES[place]?.outside)

/**
 * Follows the doors from a place until one leads to the city map. A flat gives itself, the
 * courtyard and Willow Street. The loop has no other end, so `outside` must never form a circle.
 */
function outward(place: string): string[] {
  const steps = [place]
  for (let next = outsideOf(place); next; next = outsideOf(next)) steps.push(next)
  return steps
}

/** The scenes to which the doors of a public place lead, except residents' homes. */
export const doorsOf = (place: string): string[] => [
  sceneOf(outsideOf(place) ?? 'world_map'),
  ...Object.keys(PLACES).flatMap((id) => (PLACES[id]!.outside === place ? sceneOf(id) : [])),
]

/** Lists the places on the way to another place, door by door. Null stands for the way across the city. */
export function way(from: string, to: string): (string | null)[] {
  // From the pool to the restaurant, `out` is pool, courtyard, street and `back` is restaurant,
  // street. They meet at the street, so the result is courtyard, street, restaurant. The start is
  // left out and the goal is included; if both are the same place, the list is empty.
  const out = outward(from)
  const back = outward(to)
  const meeting = out.find((place) => back.includes(place))
  // Without a common place the route crosses the city. Garden to gym gives Willow Street, null,
  // Clock Street, gym.
  if (!meeting) return [...out.slice(1), null, ...back.toReversed()]
  return [...out.slice(1, out.indexOf(meeting) + 1), ...back.slice(0, back.indexOf(meeting)).toReversed()]
}

export const placeName = (place: string): Pair => PLACES[place]?.name ?? addressOf(place)

/**
 * Besides the fixed places, this lists the flats in which someone lives and the building site, so
 * the result changes as residents move.
 */
export function topology(world: World): Record<string, TopologyPlace> {
  const places = Object.entries({ ...PLACES, ...FAR_PLACES }).map(([id, at]) => ({
    ...node(id, at),
    ...notes(world, id),
  }))
  // The set drops repeats, since flatmates share a home.
  const homes = [...new Set([BUILDING_SITE, ...Object.values(world.residents).map(({ home }) => home)])].toSorted()
  const rooms = homes.flatMap((home) => homeNodes(world, home))
  // Flats in one building each bring a node for that building. The nodes are equal, and keying by
  // id leaves one of them.
  return Object.fromEntries([...places, ...rooms].map((at) => [at.id, at]))
}

/**
 * Leaves a key out entirely, rather than setting it to null, if there is no owner or no facility
 * to report.
 */
function notes({ residents }: World, id: string): Pick<TopologyPlace, 'owner_ids' | 'interactables'> {
  const owner = Object.values(residents).find(({ persona }) => persona === OWNERS[id])
  const facilities = FACILITIES[id]?.map((name, at) => [`facility_${at}`, { id: `facility_${at}`, name }] as const)
  return {
    ...(owner && { owner_ids: [owner.id] }),
    ...(facilities && { interactables: Object.fromEntries(facilities) }),
  }
}

/**
 * The flat and its bedrooms carry the flat's id as their scene, while the building has none;
 * fittings() relies on this to pick them out. The id must end in building and unit numbers, or the
 * match is null and this throws.
 */
function homeNodes(world: World, home: string): TopologyPlace[] {
  const [, building, unit] = home.match(/building_(\d+)\.unit_(\d+)$/)!
  const asset = mapOf(world, home)
  const rooms = ['bedroom_01', 'bedroom_02', 'bedroom_03'].slice(0, bedroomsIn(world, home))
  return [
    node(home.slice(0, home.lastIndexOf('.')), {
      name: { en: `Building ${building}`, zh: `${building}号楼` },
      type: 'building',
    }),
    node(home, {
      name: { en: `Flat ${building}-${unit}`, zh: `${building}-${unit}室` },
      type: 'unit',
      scene: home,
      asset,
    }),
    ...rooms.map((room, index) =>
      node(`${home}.${room}`, {
        name: { en: `Bedroom ${index + 1}`, zh: `卧室${index + 1}` },
        type: 'bedroom',
        scene: home,
        asset,
      }),
    ),
  ]
}

/**
 * The parent is the id up to its last dot unless the row names one, and an id without a dot has
 * none. Places inside Willow Court get its name in front of their full name, except the pool,
 * whose name already contains it.
 */
function node(id: string, { name, type, scene, asset, parent }: Place): TopologyPlace {
  return {
    id,
    name: id === POOL ? say('Pool', '泳池') : name, // the client's map puts the compound's name before it
    full_name:
      id.startsWith(`${COMPOUND}.`) && id !== POOL
        ? { en: `Willow Court, ${name.en.toLowerCase()}`, zh: `柳苑${name.zh}` }
        : name,
    parent_id: parent ?? (id.includes('.') ? id.slice(0, id.lastIndexOf('.')) : null),
    place_type: type,
    scene: scene ?? null,
    scene_asset: asset ?? null,
    ...(type === 'bedroom' && { bed_capacity: 1 }),
  }
}

/**
 * `room` decides who gets an appliance in a flat: shared ones belong to the flat, the others to
 * each bedroom. The lodge gets the whole list.
 */
export const APPLIANCES: NonNullable<Housing['appliances']> = [
  { template_id: 'tpl:appl.tv', room: 'shared' },
  { template_id: 'tpl:appl.washing_machine', room: 'shared' },
  { template_id: 'tpl:appl.computer', room: 'bedroom' },
]

/**
 * Keyed by place id but looked up by scene. That works because oneOf() gives both of these places
 * a scene equal to their id.
 */
const MACHINES: Record<string, string> = { [TAILOR]: 'sewing_machine', [WORKSHOP]: 'mill' }

/** The spot on Lantern Row where Granny Gu has her stall. */
export const STALL = 'stand_3'

/** What the client adds to a scene's fixed objects: appliances, sewing machines, mills, a stall or a building site. */
export function fittings(world: World, scene: string): PlaceRuntime[] {
  // A refitted scene replaces all the defaults below, so this check has to come first.
  const refitted = world.refitted?.[scene]
  if (refitted) return [refitted]
  const machine = MACHINES[scene]
  if (machine) {
    const machines = Array.from({ length: 6 }, (_, index) => `${machine}_${index}`)
    return [{ place_id: scene, installed_appliances: [], active_workstations: machines }]
  }
  // Lantern Row's scene is named after its map, so the comparison needs sceneOf(), while the
  // record carries the place's id.
  if (scene === sceneOf(SHOPPING_STREET)) {
    const stalls = spotsOf(scene).flatMap(({ name, x, y }) => (name === STALL ? { x, y } : []))
    return [{ place_id: SHOPPING_STREET, installed_appliances: [], street_stalls: stalls }]
  }
  // Must come before the isHome() check: the building site's id is that of a flat, and it would
  // otherwise be reported as finished.
  if (scene === BUILDING_SITE) return [{ place_id: scene, installed_appliances: [], fitout_stage: 'renovating' }]
  // The prefix also covers the guest room, whose id starts with the lodge's.
  if (scene.startsWith(LODGE)) return [{ place_id: scene, installed_appliances: APPLIANCES, fitout_stage: 'finished' }]
  if (!isHome(scene)) return []
  // The filter drops the building, whose scene is null. A flat with two bedrooms yields three
  // records: the flat with television and washing machine, and two bedrooms with a computer each.
  return homeNodes(world, scene)
    .filter((place) => place.scene === scene)
    .map(({ id }) => ({
      place_id: id,
      installed_appliances: APPLIANCES.filter(({ room }) => room === (id === scene ? 'shared' : 'bedroom')),
      fitout_stage: 'finished',
    }))
}

/** Maps a place to its scene, if the two have different ids. Clients get this with the config. */
export const sceneByPlace = Object.fromEntries([...SHARED_SCENES].map(([scene, id]) => [id, scene]))
