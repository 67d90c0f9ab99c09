/*
 * Turns a city census into the facts and sorted lists of the city page, and works out the day
 * shown, its neighbours and the change from the day before. Any section of the census may be
 * absent. Missing figures are passed on to the formatters, which show them as unknown; they count
 * as zero only for sorting and bar lengths.
 */
import { formatCount } from '@/admin/admin-format'
import type { CensusPayload, CityCensusReport } from '@/app/api/admin-records'
import { enumLabel } from '@/app/labels/enum-labels'
import { largestFirst } from '../report/numbers'
import { scaledBars } from '../report/scaled-bars'
import {
  barPercent,
  formatMinutes,
  interactionKindLabel,
  placeLabel,
  placeTypeLabel,
  travelPairLabel,
} from './city-labels'

type Counts = Partial<Record<string, number>> | undefined

const TRAVEL_PAIRS = 6

/** Returns the day in the address. Null if it is missing or invalid: then the backend chooses a day. */
export function chosenDay(query: unknown): number | null {
  // A repeated parameter is an array and a missing one is undefined. Both become 0, which the next
  // line rejects.
  const day = typeof query === 'string' ? Number(query) : 0
  // Refuses fractions, NaN, zero and negative numbers, so "2.5" and "abc" both give null.
  return Number.isSafeInteger(day) && day > 0 ? day : null
}

/**
 * Finds the neighbours by position in the daily list, so that list must be in ascending order of
 * days.
 */
export function daysAround({ snapshot, daily }: CityCensusReport) {
  const at = daily.findIndex(({ day_number }) => day_number === snapshot?.day_number)
  // At either end of the list the missing neighbour is undefined. Without a snapshot, or if its
  // day is not listed, all three are missing.
  return at < 0 ? {} : { previous: daily[at - 1], current: daily[at], next: daily[at + 1] }
}

/**
 * Either number missing gives a dash. Otherwise a rise gets a plus sign: 1320 after 118 shows
 * +1,202, while 118 after 120 shows -2.
 */
export function dayOverDayText(current: number | undefined, previous: number | undefined): string {
  if (typeof current !== 'number' || typeof previous !== 'number') return '较前一日 —'
  return `较前一日 ${current > previous ? '+' : ''}${formatCount(current - previous)}`
}

/**
 * Sorts the counts, largest first. A missing count sorts as zero but stays missing in the row, so
 * the text can still show it as unknown.
 */
function countRows(counts: Counts, labelOf: (key: string) => string) {
  const rows = Object.entries(counts ?? {}).map(([key, count]) => ({ key, label: labelOf(key), count }))
  return largestFirst(rows, ({ count }) => count ?? 0)
}

/**
 * The same rows with bars, which are scaled among each other. The raw key becomes the title, next
 * to the translated label.
 */
const countBarRows = (counts: Counts, labelOf: (key: string) => string) =>
  scaledBars(
    countRows(counts, labelOf),
    ({ count }) => count ?? 0,
    ({ key, label, count }) => ({ key, label, title: key, value: formatCount(count) }),
  )

function compoundRows(housing: CensusPayload['housing']) {
  const compounds = largestFirst(Object.entries(housing?.by_compound_id ?? {}), ([, one]) => one.resident_count ?? 0)
  return compounds.map(([id, { resident_count, opened_bed_count, display_names }]) => {
    const [residents, beds] = [resident_count ?? 0, opened_bed_count ?? 0]
    // Compares only if the number of beds is known. Zero known beds with three residents is
    // overcrowded; an unknown number is not.
    const isOverfull = typeof opened_bed_count === 'number' && residents > beds
    return {
      key: id,
      label: display_names?.zh || placeLabel(id),
      title: id,
      value: `${formatCount(resident_count)} / ${formatCount(opened_bed_count)}`,
      percent: barPercent(residents, beds),
      tone: isOverfull ? ('danger' as const) : undefined,
    }
  })
}

/**
 * Trimming removes the space that is left over if a figure has no unit.
 */
const fact = (label: string, count: number | null | undefined, unit = '') => ({
  label,
  value: `${formatCount(count)} ${unit}`.trim(),
})

const countLines = (counts: Counts, labelOf: (key: string) => string, unit?: string) =>
  countRows(counts, labelOf).map(({ label, count }) => fact(label, count, unit))

/**
 * Each list is sorted by count, and the routes are cut only after sorting, so the six that remain
 * are the most frequent. An absent section gives an empty list.
 */
export const censusLists = ({ housing, geography, mobility, role_interaction, production }: CensusPayload) => ({
  compounds: compoundRows(housing),
  placeTypes: countBarRows(geography?.by_place_type, placeTypeLabel),
  travelPairs: countLines(mobility?.completed_by_origin_destination, travelPairLabel).slice(0, TRAVEL_PAIRS),
  interactions: countLines(role_interaction?.by_kind, interactionKindLabel),
  farmWork: countLines(
    production?.farming_completed_operations_by_kind,
    (operation) => enumLabel('FarmOperation', operation),
    '次',
  ),
})

/**
 * Keeps every label even if its section is absent, so the page's layout does not depend on which
 * data was collected.
 */
export const censusFacts = ({ housing, mobility, production, player_activity: players }: CensusPayload) => ({
  housing: [
    fact('公租床位', housing?.public_bed_count),
    fact('商品房', housing?.market_unit_count, '套'),
    fact('商品房床位', housing?.market_bed_count),
    fact('在售空房', housing?.available_market_unit_count, '套'),
  ],
  mobility: [
    fact('开始', mobility?.started_trip_count),
    fact('跨区', mobility?.cross_district_trip_count),
    { label: '合计耗时', value: formatMinutes(mobility?.travel_game_minutes) },
  ],
  production: [
    fact('完成农活', production?.farming_completed_operation_count, '次'),
    fact('收获农产品', production?.farming_harvest_item_count, '件'),
    fact('完成甩杆', production?.fishing_completed_cast_count, '次'),
    fact('获得渔获', production?.fishing_catch_item_count, '件'),
  ],
  players: [
    fact('私信', players?.message_count),
    fact('角色回复', players?.role_reply_count),
    fact('赠礼', players?.gift_count, '次'),
    fact('赠送物品', players?.gift_item_count, '件'),
  ],
})
