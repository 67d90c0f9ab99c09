/** Assigns each kind of place an icon, and a section of the map's list of places. */
import { sceneDefinitions, worldMapScene } from '@/game/core/world/scene-registry'

export const mapSections = [
  { id: 'street', title: 'chrome.map.sections.street' },
  { id: 'live', title: 'chrome.map.sections.live' },
  { id: 'eat', title: 'chrome.map.sections.eat' },
  { id: 'shop', title: 'chrome.map.sections.shop' },
  { id: 'service', title: 'chrome.map.sections.service' },
  { id: 'work', title: 'chrome.map.sections.work' },
  { id: 'public', title: 'chrome.map.sections.public' },
  { id: 'outdoor', title: 'chrome.map.sections.outdoor' },
  { id: 'farm', title: 'chrome.map.sections.farm' },
] as const

export type MapSection = (typeof mapSections)[number]['id']

export interface MapKind {
  section: MapSection
  icon: string
  grouped: boolean // a district lists several places of this kind as one group
}

const single = (section: MapSection, icon: string): MapKind => ({ section, icon, grouped: false })
const grouped = (section: MapSection, icon: string): MapKind => ({ section, icon, grouped: true })

/** Scene asset → kind of place. */
export const mapKinds = new Map(
  Object.entries({
    residential_street: single('street', 'map'),
    commercial_street: single('street', 'map'),
    downtown_street: single('street', 'map'),
    office_street: single('street', 'map'),
    agriculture_street: single('street', 'map'),
    courtyard: single('live', 'park'),
    home_public: grouped('live', 'housing'),
    unit_one_bedroom: grouped('live', 'housing'),
    unit_two_bedroom: grouped('live', 'housing'),
    unit_three_bedroom: grouped('live', 'housing'),
    garden: single('public', 'park'),
    pool: single('public', 'water'),
    restaurant: grouped('eat', 'restaurant'),
    bar: grouped('eat', 'drink'),
    ice_cream_shop: single('eat', 'ice_cream'),
    canteen: single('eat', 'meal'),
    convenience_store: grouped('shop', 'store'),
    clothing_store: single('shop', 'clothing'),
    appliance_store: single('shop', 'plug'),
    gym: grouped('service', 'gym'),
    tailor_studio: grouped('service', 'tailoring'),
    barbershop: grouped('service', 'haircut'),
    workshop: grouped('service', 'supply'),
    company: grouped('work', 'office'),
    hospital: single('public', 'medical'),
    library: single('public', 'log'),
    prison: single('public', 'police'),
    park: single('outdoor', 'park'),
    beach: grouped('outdoor', 'fishing'),
    farm: grouped('farm', 'farm'),
  }),
)

/** For places of a kind that this client doesn't know. */
export const newKind = single('public', 'pin')

// Without this check, the map would list a forgotten scene among the public places.
for (const asset of Object.keys(sceneDefinitions)) {
  if (asset !== 'bedroom' && asset !== worldMapScene && !mapKinds.has(asset)) {
    throw new Error(`[mapPresentation] 场景资产 ${asset} 没有地图种类`)
  }
}
