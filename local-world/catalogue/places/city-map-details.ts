/** Details for the city map: who owns a place, what it offers, and places where no resident stays. */
import { say, type Pair } from '../../ground/words'
import { BEACH, FARM, GARDEN, GYM, LANE, LIBRARY, MARKET, oneOf, RESTAURANT, TAILOR, type Place } from './places'

/** The persona of each place's owner. */
export const OWNERS: Record<string, string> = { [RESTAURANT]: 'mei', [TAILOR]: 'ines', [GYM]: 'kofi', [FARM]: 'tomas' }

/**
 * The order of each list matters, because notes() in city-plan.ts numbers the facilities by
 * position: the market's till becomes facility_2. An entry added in front would shift the ids of
 * those behind it. A place without a row here simply gets no interactables.
 */
export const FACILITIES: Record<string, Pair[]> = {
  [RESTAURANT]: [say('Noodle counter', '面档'), say('Tables by the window', '靠窗的桌子')],
  [MARKET]: [say('Greens and fruit', '蔬果架'), say('Freezer', '冰柜'), say('Till', '收银台')],
  [GARDEN]: [say('Benches', '长椅'), say('Flower beds', '花坛')],
  [TAILOR]: [say('Sewing machines', '缝纫机'), say('Fitting mirror', '试衣镜')],
  [GYM]: [say('Treadmills', '跑步机'), say('Free weights', '哑铃区')],
  [LIBRARY]: [say('Reading room', '阅览室'), say('Lending desk', '借书台')],
  [BEACH]: [say('Fishing spots', '钓位')],
  [FARM]: [say('Two fields', '两块田'), say('Animal pens', '畜栏')],
}

/**
 * Ids below this one don't start with COMPOUND, so node() leaves their full names without the
 * Willow Court prefix.
 */
export const NEW_COURT = 'place:residential.compound_002'
/**
 * Nested below the lane's id, so cutting at the last dot makes Country Lane the parent of these
 * fields.
 */
const EAST_FIELDS = `${LANE}.zone_002`

/**
 * Kept apart from PLACES because only topology() merges these rows in. Lookups such as sceneOf(),
 * doorsOf() and way() read PLACES alone, so no door or route leads here.
 */
export const FAR_PLACES: Record<string, Place> = {
  world_map: { name: say('Ring Road', '环城路'), type: 'street' }, // residents are here on their way between districts
  ...oneOf('place:residential.restaurant_2', 'venue', 'restaurant', say('Three Dumplings', '三个饺子')),
  [NEW_COURT]: { name: say('Maple Court', '枫苑'), type: 'compound' },
  ...oneOf(`${NEW_COURT}.courtyard`, 'courtyard', 'courtyard', say('Maple Courtyard', '枫苑院子')),
  [`${NEW_COURT}.building_1`]: { name: say('Building 1', '1号楼'), type: 'building' },
  ...oneOf(`${NEW_COURT}.building_1.unit_1`, 'unit', 'unit_one_bedroom', say('Show Flat', '样板间')),
  ...oneOf(EAST_FIELDS, 'street', 'agriculture_street', say('East Fields', '东边田')),
  ...oneOf(`${EAST_FIELDS}.farm_01`, 'venue', 'farm', say('Bean Row Farm', '豆垄农场')),
  ...oneOf(`${EAST_FIELDS}.farm_02`, 'venue', 'farm', say('Windmill Farm', '风车农场')),
}
