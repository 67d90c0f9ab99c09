/**
 * Finds the scene of a place, and the map and name of a scene. There are three kinds of keys: a place id
 * (`place:commercial.city_bar`), an asset key (an entry of the catalogue below), and a scene key. The scene key is the
 * id of a place that is a scene of its own, or the asset key of a scene that the city has only once.
 */
import { shallowRef, triggerRef } from 'vue'
import { currentLocale } from '@/app/messages/catalogue'
import type { TopologyPlace } from './records'

export interface SceneCamera {
  readonly mode: 'follow' | 'fit' // follows the player's resident, or shows the whole map
  readonly allowOverview?: boolean // the player may switch between the two modes
}

export interface SceneDefinition {
  readonly name: string // in the player's language
  readonly tiled: boolean // drawn from map files
  readonly outdoor: boolean // has weather
  readonly worldMap?: boolean
  readonly camera?: SceneCamera // by default, it follows the player's resident
}

export const worldMapScene = 'world_map'
export const mainRoomId = 'main' // the public room of every scene

const sceneCatalogue: [asset: string, zh: string, en: string, air?: 'outdoor'][] = [
  [worldMapScene, '大地图', 'City Map'],
  ['home_public', '公寓', 'Apartment'],
  ['unit_one_bedroom', '一居室', 'One-bedroom Home'],
  ['unit_two_bedroom', '两居室', 'Two-bedroom Home'],
  ['unit_three_bedroom', '三居室', 'Three-bedroom Home'],
  ['bedroom', '卧室', 'Bedroom'],
  ['convenience_store', '超市', 'Supermarket'],
  ['clothing_store', '服装店', 'Clothing Store'],
  ['restaurant', '餐厅', 'Restaurant'],
  ['bar', '酒吧', 'Bar', 'outdoor'],
  ['ice_cream_shop', '冰淇淋店', 'Ice Cream Shop'],
  ['appliance_store', '家电店', 'Appliance Store'],
  ['gym', '健身房', 'Gym'],
  ['tailor_studio', '服装工作室', 'Tailoring Studio'],
  ['barbershop', '造型沙龙', 'Styling Salon'],
  ['workshop', '作坊', 'Workshop'],
  ['residential_street', '小区街道', 'Residential Street', 'outdoor'],
  ['commercial_street', '商业街', 'Shopping Street', 'outdoor'],
  ['downtown_street', '市区街道', 'Downtown Street', 'outdoor'],
  ['office_street', '办公区街道', 'Office Street', 'outdoor'],
  ['agriculture_street', '田园路', 'Country Lane', 'outdoor'],
  ['farm', '农场', 'Farm', 'outdoor'],
  ['hospital', '医院', 'Hospital'],
  ['library', '图书馆', 'Library'],
  ['prison', '监狱', 'Prison'],
  ['canteen', '食堂', 'Canteen'],
  ['garden', '小公园', 'Pocket Park', 'outdoor'],
  ['pool', '小区泳池', 'Community Pool', 'outdoor'],
  ['courtyard', '小区院子', 'Courtyard', 'outdoor'],
  ['company', '公司', 'Office'],
  ['park', '森林公园', 'Forest Park', 'outdoor'],
  ['beach', '海滩', 'Beach', 'outdoor'],
]

export const sceneDefinitions: Readonly<Record<string, SceneDefinition>> = Object.fromEntries(
  sceneCatalogue.map(([asset, zh, en, air]) => [
    asset,
    {
      tiled: asset !== worldMapScene,
      outdoor: air === 'outdoor',
      worldMap: asset === worldMapScene,
      camera: asset === worldMapScene ? { mode: 'fit', allowOverview: true } : undefined,
      get name() {
        return currentLocale() === 'zh' ? zh : en
      },
    },
  ]),
)

export const listSceneKeys = (): string[] => Object.keys(sceneDefinitions)

type Match = 'exact' | 'prefix' | 'numbered' | 'pattern' | 'last' | 'last_prefix'

/**
 * Ids of places that are scenes of their own, and their asset keys. `placeToScene` and `resolveSceneAsset` use these
 * rules only if the backend names no scene or asset for the place. `last` rules look at the id's last segment.
 */
const dynamicSceneRules: [match: Match, value: string, asset: string][] = [
  ['numbered', 'place:commercial.furniture_workshop_', 'workshop'],
  ['exact', 'place:commercial.city_workshop', 'workshop'],
  ['exact', 'place:commercial.city_tailor_studio', 'tailor_studio'],
  ['exact', 'place:downtown.city_gym', 'gym'],
  ['exact', 'place:commercial.city_barbershop', 'barbershop'],
  ['exact', 'place:commercial.city_bar', 'bar'],
  ['exact', 'place:downtown.hospital_canteen', 'canteen'],
  ['exact', 'place:residential.mini_market', 'convenience_store'],
  ['exact', 'place:commercial.city_restaurant', 'restaurant'],
  ['exact', 'place:outdoor.moon_bay_beach', 'beach'],
  ['exact', 'place:outdoor.sunset_beach', 'beach'],
  ['pattern', String.raw`place:outdoor\.beach_(00[4-9]|0[1-9]\d|[1-9]\d{2,})`, 'beach'],
  ['last', 'pool', 'pool'],
  ['last_prefix', 'bedroom_', 'bedroom'],
  ['last_prefix', 'unit_', 'home_public'],
  ['last', 'courtyard', 'courtyard'],
  ['prefix', 'place:residential.apartment_', 'home_public'],
  ['numbered', 'place:office.tech_company_', 'company'],
  ['numbered', 'place:office.quant_company_', 'company'],
  ['numbered', 'place:commercial.restaurant_', 'restaurant'],
  ['numbered', 'place:office.restaurant_', 'restaurant'],
  ['numbered', 'place:residential.restaurant_', 'restaurant'],
  ['numbered', 'place:commercial.bar_', 'bar'],
  ['numbered', 'place:commercial.supermarket_', 'convenience_store'],
  ['numbered', 'place:downtown.gym_', 'gym'],
  ['numbered', 'place:commercial.tailor_studio_', 'tailor_studio'],
  ['numbered', 'place:commercial.barbershop_', 'barbershop'],
  ['numbered', 'place:commercial.workshop_', 'workshop'],
  ['numbered', 'place:commercial.grocery_', 'convenience_store'],
  ['pattern', String.raw`place:agriculture\.street\.zone_(00[1-9]|0[1-9]\d|[1-9]\d{2,})`, 'agriculture_street'],
  [
    'pattern',
    String.raw`place:agriculture\.street\.zone_(00[1-9]|0[1-9]\d|[1-9]\d{2,})\.farm_(0[1-9]|[12]\d|3[0-2])`,
    'farm',
  ],
]

const lastSegment = (id: string): string => id.slice(id.lastIndexOf('.') + 1)

const matchers: Record<Match, (value: string) => (id: string) => boolean> = {
  exact: (value) => (id) => id === value,
  prefix: (value) => (id) => id.startsWith(value),
  numbered: (value) => (id) => id.startsWith(value) && /^\d+$/.test(id.slice(value.length)),
  pattern: (value) => {
    const pattern = new RegExp(`^${value}$`)
    return (id) => pattern.test(id)
  },
  last: (value) => (id) => lastSegment(id) === value,
  last_prefix: (value) => (id) => lastSegment(id).startsWith(value),
}

const compiledRules = dynamicSceneRules.map(([match, value, asset]) => ({
  asset,
  broad: match === 'prefix', // a more specific rule takes precedence
  fits: matchers[match](value),
}))

/** The asset key of a place that is a scene of its own according to these rules; null for any other place. */
export function dynamicSceneAsset(id: unknown): string | null {
  if (typeof id !== 'string') return null
  const fitting = compiledRules.filter((rule) => rule.fits(id))
  const [rule, another] = fitting.length > 1 ? fitting.filter(({ broad }) => !broad) : fitting
  if (another) throw new Error(`[sceneRegistry] ${id} 命中多条动态场景规则`)
  return rule?.asset ?? null
}

const isDynamicScenePlace = (id: unknown): boolean => dynamicSceneAsset(id) !== null
export const isFarmScene = (id: unknown): boolean => dynamicSceneAsset(id) === 'farm'

const hostedPlaces = [
  { place: 'place:downtown.prison_canteen', host: 'place:downtown.prison', scene: 'prison', room: 'prison_canteen' },
]
const hostedPlace = (id: string) => hostedPlaces.find(({ place }) => place === id)

type PlaceIndex = Readonly<Record<string, TopologyPlace>>

const places = shallowRef<PlaceIndex>({}) // of the current world

/** `index` may be the same object as before with changes in it, so `triggerRef` is needed. */
export function setScenePlaceIndex(index: PlaceIndex): void {
  places.value = index
  triggerRef(places)
}

export function resolveSceneAsset(id: string): string {
  if (id in sceneDefinitions) return id
  const place = places.value[id]
  if (place?.scene_asset) return place.scene_asset
  if (!place && lastSegment(id).startsWith('unit_') && Object.keys(places.value).length > 0) {
    throw new Error(`[sceneRegistry] 拓扑里没有户 ${id}，不能按规则表猜它的地图资源`)
  }
  return dynamicSceneAsset(id) ?? id
}

export const getSceneDefinition = (id: string): SceneDefinition | undefined => sceneDefinitions[resolveSceneAsset(id)]

export const isTiledScene = (id: string): boolean => getSceneDefinition(id)?.tiled ?? false

export const sceneDisplayName = (id: string): string => getSceneDefinition(id)?.name ?? id

const drawnAsScene: Record<string, boolean> = {
  district: false,
  compound: false,
  building: false,
  street: true,
  courtyard: true,
  venue: true,
  unit: true,
  bedroom: true,
}

export function isScenePlaceType({ place_type }: { place_type: string }): boolean {
  const drawn = drawnAsScene[place_type]
  if (drawn === undefined) throw new Error(`未知 place_type: ${place_type}`)
  return drawn
}

type SceneByPlace = Readonly<Record<string, string>>

export function placeToScene(id: string, sceneByPlace: SceneByPlace): string {
  if (!id) throw new Error('placeToScene 缺少 placeId')
  const scene = places.value[id]?.scene || hostedPlace(id)?.scene || (isDynamicScenePlace(id) ? id : sceneByPlace[id])
  if (!scene) throw new Error(`未知场景映射: ${id}`)
  return scene
}

/** All places that a scene contains, the scene's own place first. */
export function sceneToPlaceIds(scene: string, sceneByPlace: SceneByPlace): string[] {
  if (!scene) throw new Error('sceneToPlaceIds 缺少 sceneKey')
  if (scene === worldMapScene) return []
  const hosted = hostedPlaces.filter((place) => place.scene === scene).map(({ place }) => place)
  const within = Object.keys(places.value).filter((id) => places.value[id]?.scene === scene)
  return [...new Set([ownPlace(scene, sceneByPlace), ...hosted, ...within])]
}

function ownPlace(scene: string, sceneByPlace: SceneByPlace): string {
  if (isDynamicScenePlace(scene)) return scene
  const [own, ...others] = Object.keys(sceneByPlace).filter((id) => sceneByPlace[id] === scene)
  if (own === undefined || others.length > 0) {
    throw new Error(`场景 ${scene} 对应 ${own === undefined ? 0 : others.length + 1} 个地点，无法反查`)
  }
  return own
}

type PlaceTree = Readonly<Record<string, { id: string; parent_id: string | null }>>

/** Returns false for a place without a scene, for which `placeToScene` throws. */
export function liesInScene(placeId: string, sceneKey: string, placeToScene: (placeId: string) => string): boolean {
  try {
    return placeToScene(placeId) === sceneKey
  } catch {
    return false
  }
}

/** The district that a scene lies in. */
export function rootPlaceForScene(
  sceneKey: string | null | undefined,
  places: PlaceTree,
  placeToScene: (placeId: string) => string,
): string | null {
  let place = sceneKey ? Object.values(places).find(({ id }) => liesInScene(id, sceneKey, placeToScene)) : undefined
  const passed = new Set<string>() // prevents an endless loop if two places contain each other
  while (place?.parent_id && places[place.parent_id] && !passed.has(place.id)) {
    passed.add(place.id)
    place = places[place.parent_id]
  }
  return place?.id ?? null
}

export function roomForPlace(id: string): string {
  const hosted = hostedPlace(id)
  if (hosted) return hosted.room
  const place = places.value[id]
  const insideAnother = place?.place_type === 'bedroom' && place.scene && place.scene !== id
  return insideAnother ? lastSegment(id) : mainRoomId
}

export function placeForRoom(scene: string, room: string): string {
  if (room === mainRoomId) return scene
  const hosted = hostedPlaces.find((place) => place.room === room && (place.host === scene || place.scene === scene))
  if (hosted) return hosted.place
  if (/^bedroom_(?!00)\d\d$/.test(room)) return `${scene}.${room}`
  throw new Error(`[sceneRegistry] ${scene} 没有房间地点绑定: ${room}`)
}
