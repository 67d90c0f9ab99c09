/**
 * Which point of a map leads to which scene. Many scenes share a map, so a route names the map and the scene keys that
 * it applies to. An actor that comes from another scene arrives at the point that leads to that scene.
 */
import { fnv1a } from '@/app/format/text-hash'

type MatchKind = 'exact' | 'prefix' | 'segment_prefix' // segment_prefix: a prefix of the part after the key's last dot

export interface SceneTransitionRoute {
  scene_match: { kind: MatchKind; value: string }
  asset_key: string
  transition: string
  to: string
  from: string
  building_bucket?: number // which of a courtyard's three house doors
}

/**
 * A map point followed by the scenes it leads to. `['street', 'residential_street', 'world_map']`
 * becomes two routes through the same point.
 */
type Ways = [transition: string, ...to: string[]][]

/**
 * `as const` keeps the literal type; otherwise `kind` would widen to `string` and no longer fit
 * `MatchKind`.
 */
const exact = (value: string) => ({ kind: 'exact' as const, value })
const prefix = (value: string) => ({ kind: 'prefix' as const, value })
const segment = (value: string) => ({ kind: 'segment_prefix' as const, value })

const street = (to: string): Ways => [['street', to]]
/**
 * Each house door of a courtyard lists all of these, so the target alone leaves three candidates,
 * and the building has to decide.
 */
const homes = ['home_public', 'unit_one_bedroom', 'unit_two_bedroom', 'unit_three_bedroom']
/**
 * The index in this list is the `building_bucket`, and the length is the divisor in
 * `courtyardBucket`. Adding, removing or reordering doors therefore moves homes to other doors.
 */
const houseDoors = ['home_northwest', 'home_northeast', 'home_southwest']

/**
 * A row stands for each of its matches combined with each target of its ways. The courtyard row
 * has one match and 2 + 1 + 3 × 4 targets, which makes 15 routes. A map may have several rows when
 * its exits depend on the scene: `home_public` leads to the residential street for an apartment,
 * but to the courtyard for a unit.
 */
const table: [asset: string, matches: SceneTransitionRoute['scene_match'][], ways: Ways][] = [
  [
    'agriculture_street',
    [exact('agriculture_street'), segment('zone_')],
    [
      ['farm', 'farm'],
      ['world_map_exit', 'agriculture_street', 'world_map'],
    ],
  ],
  ['farm', [exact('farm'), segment('farm_')], street('agriculture_street')],
  [
    'bedroom',
    [exact('bedroom'), prefix('place:residential.bedroom_'), segment('bedroom_')],
    [['main_door', 'home_public']],
  ],
  [
    'home_public',
    [exact('home_public'), prefix('place:residential.apartment_')],
    [
      ['bedroom_door', 'bedroom'],
      ['street', 'residential_street'],
    ],
  ],
  [
    'home_public',
    [segment('unit_')],
    [
      ['bedroom_door', 'bedroom'],
      ['street', 'courtyard'],
    ],
  ],
  ['unit_one_bedroom', [segment('unit_')], street('courtyard')],
  ['unit_two_bedroom', [segment('unit_')], street('courtyard')],
  ['unit_three_bedroom', [segment('unit_')], street('courtyard')],
  [
    'courtyard',
    [segment('courtyard')],
    [
      ['street', 'residential_street', 'world_map'],
      ['pool', 'pool'],
      ...houseDoors.map((door): Ways[0] => [door, ...homes]),
    ],
  ],
  ['pool', [segment('pool')], [['courtyard', 'courtyard']]],
  [
    'residential_street',
    [exact('residential_street')],
    [
      ['apartment', 'home_public', 'courtyard'],
      ['garden', 'garden'],
      ['mini_market', 'convenience_store'],
      ['restaurant', 'restaurant'],
      ['world_map_exit', 'world_map'],
    ],
  ],
  ['garden', [exact('garden')], street('residential_street')],
  [
    'convenience_store',
    [exact('convenience_store'), prefix('place:commercial.supermarket_'), prefix('place:commercial.grocery_')],
    street('commercial_street'),
  ],
  ['convenience_store', [exact('place:residential.mini_market')], street('residential_street')],
  [
    'commercial_street',
    [exact('commercial_street')],
    [
      ...[
        'convenience_store',
        'clothing_store',
        'restaurant',
        'ice_cream_shop',
        'appliance_store',
        'tailor_studio',
        'workshop',
        'barbershop',
      ].map((shop): Ways[0] => [shop, shop]),
      ['world_map_exit', 'world_map'],
    ],
  ],
  ['clothing_store', [exact('clothing_store')], street('commercial_street')],
  ['ice_cream_shop', [exact('ice_cream_shop')], street('commercial_street')],
  ['appliance_store', [exact('appliance_store')], street('commercial_street')],
  [
    'tailor_studio',
    [exact('tailor_studio'), prefix('place:commercial.tailor_studio_'), exact('place:commercial.city_tailor_studio')],
    street('commercial_street'),
  ],
  [
    'workshop',
    [
      exact('workshop'),
      prefix('place:commercial.workshop_'),
      exact('place:commercial.city_workshop'),
      prefix('place:commercial.furniture_workshop_'),
    ],
    street('commercial_street'),
  ],
  [
    'barbershop',
    [exact('barbershop'), prefix('place:commercial.barbershop_'), exact('place:commercial.city_barbershop')],
    street('commercial_street'),
  ],
  [
    'restaurant',
    [exact('restaurant'), prefix('place:commercial.restaurant_'), exact('place:commercial.city_restaurant')],
    [['street_exit', 'commercial_street']],
  ],
  ['restaurant', [prefix('place:office.restaurant_')], [['street_exit', 'office_street']]],
  ['restaurant', [prefix('place:residential.restaurant_')], [['street_exit', 'residential_street']]],
  [
    'downtown_street',
    [exact('downtown_street')],
    [
      ...['gym', 'hospital', 'library', 'prison'].map((house): Ways[0] => [house, house]),
      ['world_map_exit', 'world_map'],
    ],
  ],
  ['gym', [exact('gym'), prefix('place:downtown.gym_'), exact('place:downtown.city_gym')], street('downtown_street')],
  ['hospital', [exact('hospital')], [...street('downtown_street'), ['canteen', 'canteen']]],
  ['library', [exact('library')], street('downtown_street')],
  ['prison', [exact('prison')], street('downtown_street')],
  ['canteen', [exact('canteen')], ['hospital', 'prison', 'company'].map((house): Ways[0] => [house, house])],
  ['canteen', [exact('place:downtown.hospital_canteen')], [['hospital', 'hospital']]],
  [
    'office_street',
    [exact('office_street')],
    [
      ['company', 'company'],
      ['restaurant', 'restaurant'],
      ['world_map_exit', 'world_map'],
    ],
  ],
  [
    'company',
    [exact('company'), prefix('place:office.tech_company_'), prefix('place:office.quant_company_')],
    [...street('office_street'), ['canteen', 'canteen']],
  ],
  [
    'park',
    [exact('park')],
    [
      ['world_map_exit', 'world_map'],
      ['beach', 'beach'],
      ['bar', 'bar'],
    ],
  ],
  [
    'beach',
    [
      exact('beach'),
      exact('place:outdoor.moon_bay_beach'),
      exact('place:outdoor.sunset_beach'),
      prefix('place:outdoor.beach_'),
    ],
    [['park', 'park']],
  ],
  ['bar', [exact('bar'), prefix('place:commercial.bar_'), exact('place:commercial.city_bar')], [['park', 'park']]],
]

/**
 * Keeps the order of the table, which matters because a lookup returns the first of several
 * equivalent routes.
 */
export const sceneTransitionRoutes: readonly SceneTransitionRoute[] = table.flatMap(([asset_key, matches, ways]) =>
  matches.flatMap((scene_match) =>
    ways.flatMap(([transition, ...targets]) =>
      targets.map((to): SceneTransitionRoute => {
        // `from` repeats `to`, so a single row serves departures as well as arrivals.
        const route = { scene_match, asset_key, transition, to, from: to }
        const door = houseDoors.indexOf(transition)
        // Routes through other points get no `building_bucket` at all; the lookup recognises house
        // doors by that field being defined.
        return door < 0 ? route : { ...route, building_bucket: door }
      }),
    ),
  ),
)

function routeMatchesScene({ scene_match: { kind, value } }: SceneTransitionRoute, sceneKey: string): boolean {
  switch (kind) {
    case 'exact':
      return sceneKey === value
    case 'prefix':
      return sceneKey.startsWith(value)
    case 'segment_prefix':
      // Without a dot, `lastIndexOf` gives -1 and the slice starts at 0, so the whole key counts
      // as its last part. For `place:residential.compound_001.building_2.unit_5` the part compared
      // is `unit_5`.
      return sceneKey.slice(sceneKey.lastIndexOf('.') + 1).startsWith(value)
    default:
      throw new Error(`[sceneTransitionConfig] unknown scene_match.kind: ${String(kind)}`)
  }
}

/**
 * The group ends before `.unit_`, so it captures the building without the unit. The anchors demand
 * a complete key: a courtyard or `place:residential.apartment_3` does not match.
 */
const fullUnit = /^(place:residential\.(?:public_)?compound_\d+\.building_\d+)\.unit_\d+$/

/** Returns the index of the courtyard's house door for a unit: the same door for every unit of a building. */
export function courtyardBucket(sceneKey: string): number {
  const unit = fullUnit.exec(sceneKey)
  if (!unit) throw new Error(`courtyard building route requires a full unit scene: ${sceneKey}`)
  // Hashing only the building keeps its units together: `unit_5` and `unit_6` of one building give
  // the same text. The remainder is a valid index, 0 to 2, as long as the hash is a whole number
  // that is not negative.
  return fnv1a(unit[1]!) % houseDoors.length
}

/**
 * Looks up the route in three steps: it collects the routes of this map and scene whose `end` is
 * the other scene, narrows house doors down to the one of the building, and checks that the
 * remaining routes agree on the point. Returns null if nothing fits, and throws if different
 * points do.
 */
function matchTransitionRoute(
  sceneKey: string,
  sceneAsset: string,
  end: 'to' | 'from',
  otherScene: string,
  otherAsset: string,
): SceneTransitionRoute | null {
  // The other scene may be named by its key or by its map. A flat's key does not occur in the
  // table, so flats are found through an asset such as `unit_two_bedroom`.
  let found = sceneTransitionRoutes.filter(
    (route) =>
      route.asset_key === sceneAsset &&
      routeMatchesScene(route, sceneKey) &&
      (route[end] === otherScene || route[end] === otherAsset),
  )
  // For a flat in a courtyard, three routes are left at this stage, one for each house door. With
  // bucket 0 only `home_northwest` survives.
  if (found.some((route) => route.building_bucket !== undefined)) {
    // An actor may come from a home that has no courtyard, such as `apartment_3`. `courtyardBucket` would throw then.
    const bucket = end === 'from' && !fullUnit.test(otherScene) ? undefined : courtyardBucket(otherScene)
    // An undefined bucket equals no door's number, so all house doors drop out and the caller gets
    // null.
    found = found.filter((route) => route.building_bucket === bucket)
  }
  // Counts points, not routes, because one scene key can satisfy two matches of the same row. Only
  // different points are a conflict.
  if (new Set(found.map((route) => route.transition)).size > 1)
    throw new Error(`[sceneTransitionConfig] ${sceneKey} ${end}=${otherScene} 匹配到多个 transition routes`)
  return found[0] ?? null
}

/**
 * Gives the point through which an actor leaves for `toScene`. The scene's own key comes first and
 * its own asset last, with the other scene between them. From a courtyard to a home asset,
 * `toScene` must be a full unit key, or the call throws.
 */
export const findTransitionRouteTo = (sceneKey: string, toScene: string, toAsset: string, sceneAsset: string) =>
  matchTransitionRoute(sceneKey, sceneAsset, 'to', toScene, toAsset)

/**
 * Gives the point at which an actor from `fromScene` arrives. A home without a full unit key
 * yields null for a courtyard, so callers need a fallback for that.
 */
export const findTransitionRouteFrom = (sceneKey: string, fromScene: string, fromAsset: string, sceneAsset: string) =>
  matchTransitionRoute(sceneKey, sceneAsset, 'from', fromScene, fromAsset)
