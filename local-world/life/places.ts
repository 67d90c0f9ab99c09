/** Where the city's life goes on: two quarters, a park, and the homes of whoever lives here. */
import type { Housing, PlaceRuntime, PlaceType, TopologyPlace } from '@/game/core/world/records'
import type { World } from '../memory'
import type { Pair } from '../words'

interface Place {
  name: Pair
  type: PlaceType
  scene?: string // places without one are only walked past
  asset?: string // the map that draws the scene
  outside?: string // the place behind its door; a street leads to the whole city
}

export const STREET = 'place:residential.street'
export const GARDEN = 'place:residential.garden'
export const MARKET = 'place:residential.mini_market'
export const RESTAURANT = 'place:residential.restaurant_1'
export const COURTYARD = 'place:residential.compound_001.courtyard'
export const SHOPPING_STREET = 'place:commercial.street'
export const ICE_CREAM = 'place:commercial.ice_cream_shop'
export const TAILOR = 'place:commercial.city_tailor_studio'
export const PARK = 'place:outdoor.park'

const COMPOUND = 'place:residential.compound_001'
const own = (id: string, asset: string) => ({ scene: id, asset })
const shared = (scene: string) => ({ scene, asset: scene })

const district = (en: string, zh: string): Place => ({ name: { en, zh }, type: 'district' })

const PLACES: Record<string, Place> = {
  'place:residential': district('Residential', '居住区'),
  'place:downtown': district('Downtown', '市区'),
  'place:office': district('Office Park', '办公区'),
  'place:agriculture': district('Farmland', '农业区'),
  [STREET]: { name: { en: 'Willow Street', zh: '柳树街' }, type: 'street', ...shared('residential_street') },
  [GARDEN]: { name: { en: 'Pocket Park', zh: '小公园' }, type: 'venue', ...shared('garden'), outside: STREET },
  [MARKET]: {
    name: { en: 'Corner Market', zh: '街角小超市' },
    type: 'venue',
    ...own(MARKET, 'convenience_store'),
    outside: STREET,
  },
  [RESTAURANT]: {
    name: { en: 'The Blue Bowl', zh: '蓝碗食堂' },
    type: 'venue',
    ...own(RESTAURANT, 'restaurant'),
    outside: STREET,
  },
  [COMPOUND]: { name: { en: 'Willow Court', zh: '柳苑' }, type: 'compound' },
  [COURTYARD]: {
    name: { en: 'Courtyard', zh: '院子' },
    type: 'courtyard',
    ...own(COURTYARD, 'courtyard'),
    outside: STREET,
  },
  'place:commercial': district('Commercial', '商业区'),
  [SHOPPING_STREET]: { name: { en: 'Lantern Row', zh: '灯笼街' }, type: 'street', ...shared('commercial_street') },
  [ICE_CREAM]: {
    name: { en: 'Snowdrop Ices', zh: '雪铃冰淇淋' },
    type: 'venue',
    ...shared('ice_cream_shop'),
    outside: SHOPPING_STREET,
  },
  [TAILOR]: {
    name: { en: 'The Thimble', zh: '顶针裁缝铺' },
    type: 'venue',
    ...own(TAILOR, 'tailor_studio'),
    outside: SHOPPING_STREET,
  },
  'place:outdoor': district('Outdoors', '户外'),
  [PARK]: { name: { en: 'Forest Park', zh: '森林公园' }, type: 'venue', ...shared('park') },
}

const HOMES_A_BUILDING = 4

/** The n-th home of the compound, from 0. */
export const homeId = (n: number) =>
  `${COMPOUND}.building_${Math.floor(n / HOMES_A_BUILDING) + 1}.unit_${(n % HOMES_A_BUILDING) + 1}`

export function addressOf(home: string): Pair {
  const [, building, unit] = home.match(/building_(\d+)\.unit_(\d+)$/) ?? []
  return { en: `Willow Court ${building}-${unit}`, zh: `柳苑${building}-${unit}` }
}

const isHome = (place: string) => /\.unit_\d+$/.test(place)

export const sceneOf = (place: string): string => PLACES[place]?.scene ?? place

/** The map that draws a scene. Homes with two residents have two bedrooms. */
export const mapOf = (world: World, place: string): string =>
  isHome(place) ? homeMap(sharedHomes(world).has(place)) : (PLACES[place]?.asset ?? place)

const homeMap = (shared: boolean) => (shared ? 'unit_two_bedroom' : 'unit_one_bedroom')

const sharedHomes = ({ residents }: World) =>
  new Set(Object.values(residents).flatMap(({ home, bedroom }) => (bedroom === 'bedroom_02' ? home : [])))

export const districtOf = (place: string) => place.split('.')[0]!
const outsideOf = (place: string) => (isHome(place) ? COURTYARD : PLACES[place]?.outside)

function outward(place: string): string[] {
  const steps = [place]
  for (let next = outsideOf(place); next; next = outsideOf(next)) steps.push(next)
  return steps
}

/** The places from one to another, door by door; null stands for the way across the city. */
export function way(from: string, to: string): (string | null)[] {
  const out = outward(from)
  const back = outward(to)
  const meeting = out.find((place) => back.includes(place))
  if (!meeting) return [...out.slice(1), null, ...back.toReversed()]
  return [...out.slice(1, out.indexOf(meeting) + 1), ...back.slice(0, back.indexOf(meeting)).toReversed()]
}

export const placeName = (place: string): Pair => PLACES[place]?.name ?? addressOf(place)

/** The place tree as players see it. */
export function topology(world: World): Record<string, TopologyPlace> {
  const places = Object.entries(PLACES).map(([id, place]) => node(id, place))
  const homes = [...new Set(Object.values(world.residents).map(({ home }) => home))].toSorted()
  const shared = sharedHomes(world)
  const rooms = homes.flatMap((home) => homeNodes(home, shared.has(home)))
  return Object.fromEntries([...places, ...rooms].map((at) => [at.id, at]))
}

function homeNodes(home: string, shared: boolean): TopologyPlace[] {
  const [, building, unit] = home.match(/building_(\d+)\.unit_(\d+)$/)!
  const asset = homeMap(shared)
  const rooms = shared ? ['bedroom_01', 'bedroom_02'] : ['bedroom_01']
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
    ...rooms.map((room, index) => ({
      ...node(`${home}.${room}`, {
        name: { en: `Bedroom ${index + 1}`, zh: `卧室${index + 1}` },
        type: 'bedroom',
        scene: home,
        asset,
      }),
      bed_capacity: 1,
    })),
  ]
}

function node(id: string, { name, type, scene, asset }: Place): TopologyPlace {
  const parent = id.includes('.') ? id.slice(0, id.lastIndexOf('.')) : null
  return {
    id,
    name,
    full_name: id.startsWith(`${COMPOUND}.`)
      ? { en: `Willow Court, ${name.en.toLowerCase()}`, zh: `柳苑${name.zh}` }
      : name,
    parent_id: parent,
    place_type: type,
    scene: scene ?? null,
    scene_asset: asset ?? null,
  }
}

/** What every home comes with. */
export const APPLIANCES: Housing['appliances'] = [
  { template_id: 'tpl:appl.tv', room: 'shared' },
  { template_id: 'tpl:appl.washing_machine', room: 'shared' },
  { template_id: 'tpl:appl.computer', room: 'bedroom' },
]

/** What stands in the places of a scene. Without it a flat is a building site, and the tailor has no machines. */
export function fittings(world: World, scene: string): PlaceRuntime[] {
  if (scene === TAILOR) {
    const machines = Array.from({ length: 6 }, (_, index) => `sewing_machine_${index}`)
    return [{ place_id: TAILOR, installed_appliances: [], active_workstations: machines }]
  }
  if (!isHome(scene)) return []
  return homeNodes(scene, sharedHomes(world).has(scene))
    .filter((place) => place.scene === scene)
    .map(({ id }) => ({
      place_id: id,
      installed_appliances: APPLIANCES.filter(({ room }) => room === (id === scene ? 'shared' : 'bedroom')),
      fitout_stage: 'finished',
    }))
}

/** Which place each shared scene stands for; the config tells it to the client. */
export const sceneByPlace = Object.fromEntries(
  Object.entries(PLACES).flatMap(([id, { scene }]) => (scene && scene !== id ? [[id, scene]] : [])),
)
