/** Makes a place of every map, with all the equipment that it can have. The place's id is the key of its scene. */
import { worldMapDistricts } from '@/game/core/world/city-map-layout'
import type { FarmState, WorldPlace } from '@/game/core/world/records'
import { listSceneKeys, sceneDisplayName } from '@/game/core/world/scene-registry'

/**
 * The placeholder is added by hand, so that it gets a place like the listed scenes.
 */
export const studioPlaces = [...listSceneKeys(), 'placeholder']

const APPLIANCES = ['air_conditioner', 'computer', 'tv', 'washing_machine']
/**
 * Twelve ids, a mill and a sewing machine for each number from 0 to 5. Every place gets all of
 * them.
 */
const WORKSTATIONS = [0, 1, 2, 3, 4, 5].flatMap((n) => [`mill_${n}`, `sewing_machine_${n}`])
/**
 * Besides the number of bedrooms, the keys tell `kindOf` which scenes are units.
 */
const BEDROOMS: Record<string, number> = { unit_one_bedroom: 1, unit_two_bedroom: 2, unit_three_bedroom: 3 }

export function equippedPlaces(fitout_stage: string): Record<string, WorldPlace> {
  // The defaults describe a venue whose scene has the same key as its id. `more` is spread last,
  // so it can replace any of them.
  const place = (id: string, name: string, more: Partial<WorldPlace>): WorldPlace => ({
    id,
    name,
    full_name: name,
    parent_id: null,
    place_type: 'venue',
    scene: id,
    scene_asset: null,
    furniture: [],
    installed_appliances: APPLIANCES.map((kind) => ({ template_id: `tpl:appl.${kind}` })),
    active_workstations: WORKSTATIONS,
    fitout_stage,
    ...more,
  })
  // The bedrooms are places of their own, but share the scene of their home. A key that is not in
  // `BEDROOMS` gets none. The three of `unit_three_bedroom` end in `bedroom_01` to `bedroom_03`
  // and hold 2, 2 and 1.
  const bedroomsOf = (home: string) =>
    Array.from({ length: BEDROOMS[home] ?? 0 }, (_, n) =>
      place(`${home}.bedroom_0${n + 1}`, `Bedroom ${n + 1}`, {
        place_type: 'bedroom',
        parent_id: home,
        scene: home,
        bed_capacity: n === 2 ? 1 : 2,
      }),
    )
  // The scene called `bedroom` stands alone, without a parent. An empty result keeps the defaults,
  // so any other scene stays a venue.
  const kindOf = (key: string): Partial<WorldPlace> =>
    key === 'bedroom' ? { place_type: 'bedroom', bed_capacity: 2 } : key in BEDROOMS ? { place_type: 'unit' } : {}

  // The districts all share the scene `world_map`, and their ids have the prefix `place:`, the
  // form that the travelling sample beat uses.
  const places = [
    ...studioPlaces.flatMap((key) => [place(key, sceneDisplayName(key), kindOf(key)), ...bedroomsOf(key)]),
    ...Object.keys(worldMapDistricts).map((name) =>
      place(`place:${name}`, name, { place_type: 'district', scene: 'world_map' }),
    ),
  ]
  return Object.fromEntries(places.map((each) => [each.id, each]))
}

/**
 * The cells take these in turn, in rows of eight: cell 13 is at column 5, row 1, and is `mature`,
 * as 13 leaves 3 when divided by 5.
 */
const STAGES = ['tilled', 'fallow', 'growing', 'mature', 'dead']

/** Crops in every stage, and every pen with its animals. */
export const sampleFarm: FarmState = {
  farm_place_id: 'farm',
  plots: ['wheat', 'tomato'].map((crop, plot) => ({
    plot_id: String(plot + 1),
    visual_stage: 'growing',
    crop,
    cells: Array.from({ length: 24 }, (_, n) => ({
      cell_index: n,
      column: n % 8,
      row: Math.floor(n / 8),
      visual_stage: STAGES[n % STAGES.length]!,
      crop,
      wet: n % 2 === 0,
    })),
  })),
  pens: (['chicken', 'pig', 'cow'] as const).map((livestock, pen) => {
    // Halves the herd from pen to pen: 8 chickens, 4 pigs and 2 cows.
    const heads = 8 >> pen
    return {
      pen_id: String(pen + 1),
      construction: 'built',
      livestock,
      heads,
      animals: Array.from({ length: heads }, (_, slot) => ({
        animal_id: `${livestock}_${slot}`,
        slot,
        stage: slot % 2 ? ('young' as const) : ('adult' as const),
      })),
      feed_filled: true,
      eggs_filled: livestock === 'chicken',
    }
  }),
}
