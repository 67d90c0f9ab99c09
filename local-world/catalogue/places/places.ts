/*
 * Builds the table of the city's places, keyed by ids that are exported as constants so that other
 * modules can name a place without repeating the string. Small builders settle how id, scene and
 * map relate: a unique place takes its scene id from the map, while a place with a reusable map
 * takes its own id. Two separate relations link the rows: doors lead outward through `outside`,
 * and containment follows the dots in the id unless a row names a parent. The constants must stay
 * above the table, which reads them as the module loads.
 */
import type { PlaceType } from '@/game/core/world/records'
import { say, type Pair } from '../../ground/words'

/**
 * `outside` and `parent` are independent. The courtyard's door leads to Willow Street, though the
 * courtyard is contained in the compound.
 */
export interface Place {
  name: Pair
  type: PlaceType
  scene?: string // a place without a scene can't be entered
  asset?: string // name of the scene's map, which several places can share
  outside?: string // the place to which its door leads; if missing, the door leads to the city map
  parent?: string // the place that contains it, if that doesn't follow from the id
}

export const STREET = 'place:residential.street'
export const GARDEN = 'place:residential.garden'
export const MARKET = 'place:residential.mini_market'
export const RESTAURANT = 'place:residential.restaurant_1'
export const COMPOUND = 'place:residential.compound_001'
/**
 * Building on the compound's id is what places the courtyard inside it in the topology and gives
 * it the Willow Court prefix.
 */
export const COURTYARD = `${COMPOUND}.courtyard`
export const POOL = `${COMPOUND}.pool`
/**
 * fittings() matches this id as a prefix, so whatever is named below it is furnished like the
 * lodge.
 */
export const LODGE = 'place:residential.apartment_1'
export const SHOPPING_STREET = 'place:commercial.street'
export const ICE_CREAM = 'place:commercial.ice_cream_shop'
export const TAILOR = 'place:commercial.city_tailor_studio'
export const BARBER = 'place:commercial.city_barbershop'
export const CLOTHING_STORE = 'place:commercial.clothing_store'
export const APPLIANCE_STORE = 'place:commercial.appliance_store'
export const WORKSHOP = 'place:commercial.city_workshop'
export const HIGH_STREET = 'place:downtown.street'
export const GYM = 'place:downtown.city_gym'
export const LIBRARY = 'place:downtown.library'
export const HOSPITAL = 'place:downtown.hospital'
export const CANTEEN = 'place:downtown.hospital_canteen'
export const PRISON = 'place:downtown.prison'
export const OFFICE_STREET = 'place:office.street'
export const COMPANY = 'place:office.tech_company_1'
export const PARK = 'place:outdoor.park'
export const BEACH = 'place:outdoor.beach'
/**
 * The id begins with the commercial district, so the bar's row has to name its parent to be listed
 * under the outdoor district.
 */
export const BAR = 'place:commercial.city_bar'
/**
 * Cutting this id at the last dot would give place:agriculture.street, which has no row. The
 * lane's row therefore names the district as its parent.
 */
export const LANE = 'place:agriculture.street.zone_001'
export const FARM = `${LANE}.farm_01`

/**
 * Without a scene, a map or a door, a district serves as a parent for other places and as a name.
 */
const district = (en: string, zh: string): Place => ({ name: say(en, zh), type: 'district' })

/** Makes a place that exists only once in the city: its scene is named after the map. */
const only = (type: PlaceType, map: string, name: Pair, outside?: string): Place => ({
  name,
  type,
  scene: map,
  asset: map,
  outside,
})

/** Makes a place whose map other places can use, too. Its scene is therefore named after the place's id. */
export const oneOf = (id: string, type: PlaceType, map: string, name: Pair, outside?: string, parent?: string) => ({
  [id]: { name, type, scene: id, asset: map, outside, parent },
})

/**
 * Each chain of `outside` has to end at a row without one, as canteen, hospital, Clock Street
 * does; way() compares such chains. Rows that share the end of their chain can be reached from
 * each other on foot, and the rest need the trip across the city. A new place with a door also
 * shows up in doorsOf() of the place it opens to, in the order of this table.
 */
export const PLACES: Record<string, Place> = {
  'place:residential': district('Residential', '居住区'),
  [STREET]: only('street', 'residential_street', say('Willow Street', '柳树街')),
  [GARDEN]: only('venue', 'garden', say('Pocket Park', '小公园'), STREET),
  ...oneOf(MARKET, 'venue', 'convenience_store', say('Corner Market', '街角小超市'), STREET),
  ...oneOf(RESTAURANT, 'venue', 'restaurant', say('The Blue Bowl', '蓝碗食堂'), STREET),
  [COMPOUND]: { name: say('Willow Court', '柳苑'), type: 'compound' },
  ...oneOf(COURTYARD, 'courtyard', 'courtyard', say('Courtyard', '院子'), STREET),
  ...oneOf(POOL, 'venue', 'pool', say('Willow Court Pool', '柳苑泳池'), COURTYARD),
  ...oneOf(LODGE, 'venue', 'home_public', say('Willow Lodge', '柳荫公寓'), STREET),
  ...oneOf(`${LODGE}.bedroom_01`, 'bedroom', 'bedroom', say('Guest Room', '客房'), LODGE),

  'place:commercial': district('Commercial', '商业区'),
  [SHOPPING_STREET]: only('street', 'commercial_street', say('Lantern Row', '灯笼街')),
  [ICE_CREAM]: only('venue', 'ice_cream_shop', say('Snowdrop Ices', '雪铃冰淇淋'), SHOPPING_STREET),
  ...oneOf(TAILOR, 'venue', 'tailor_studio', say('The Thimble', '顶针裁缝铺'), SHOPPING_STREET),
  ...oneOf(BARBER, 'venue', 'barbershop', say('Short & Sweet', '剪一剪沙龙'), SHOPPING_STREET),
  [CLOTHING_STORE]: only('venue', 'clothing_store', say('Second Skin', '合身服装店'), SHOPPING_STREET),
  [APPLIANCE_STORE]: only('venue', 'appliance_store', say('Watt & Sons', '老瓦家电'), SHOPPING_STREET),
  ...oneOf(WORKSHOP, 'venue', 'workshop', say('The Old Mill', '老磨坊'), SHOPPING_STREET),

  'place:downtown': district('Downtown', '市区'),
  [HIGH_STREET]: only('street', 'downtown_street', say('Clock Street', '钟楼街')),
  ...oneOf(GYM, 'venue', 'gym', say('Iron Heron Gym', '铁鹤健身房'), HIGH_STREET),
  [LIBRARY]: only('venue', 'library', say('City Library', '市图书馆'), HIGH_STREET),
  [HOSPITAL]: only('venue', 'hospital', say('Riverside Hospital', '河畔医院'), HIGH_STREET),
  ...oneOf(CANTEEN, 'venue', 'canteen', say('Hospital Canteen', '医院食堂'), HOSPITAL),
  [PRISON]: only('venue', 'prison', say('City Prison', '市监狱'), HIGH_STREET),

  'place:office': district('Office Park', '办公区'),
  [OFFICE_STREET]: only('street', 'office_street', say('Glass Avenue', '玻璃大道')),
  ...oneOf(COMPANY, 'venue', 'company', say('Paper Kite Software', '纸鸢软件'), OFFICE_STREET),

  'place:outdoor': district('Outdoors', '户外'),
  [PARK]: only('venue', 'park', say('Forest Park', '森林公园')),
  [BEACH]: only('venue', 'beach', say('Golden Sands', '金沙海滩'), PARK),
  ...oneOf(BAR, 'venue', 'bar', say('The Firefly', '萤火虫酒吧'), PARK, 'place:outdoor'),

  'place:agriculture': district('Farmland', '农业区'),
  ...oneOf(LANE, 'street', 'agriculture_street', say('Country Lane', '田园路'), undefined, 'place:agriculture'),
  ...oneOf(FARM, 'venue', 'farm', say('Sunflower Farm', '向阳农场'), LANE),
}
