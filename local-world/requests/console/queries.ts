/** What the console's lists and reports are asked with: a world, a window of days, a page, a status. */
import { refuseField, type Fields } from '../../ground/request-fields'
import type { World } from '../../memory'
import { worldOf } from '../../town'
import type { Call } from '../operation'

export const CENSUS_WINDOWS = [7, 14, 30]
export const LEDGER_WINDOWS = [1, 3, 7]

const LONGEST_PAGE = 100

export function windowAsked({ town, query }: Call, onOffer: number[]): [world: World, days: number] {
  const world = worldOf(town, query.text('world_id'))
  const days = query.whole('days')
  return onOffer.includes(days) ? [world, days] : refuseField('days')
}

export function pageOf<Row>(query: Fields, rows: Row[]) {
  const offset = query.wholeOr('offset', 0)
  const end = offset + query.whole('limit', 1, LONGEST_PAGE)
  return { items: rows.slice(offset, end), has_more: rows.length > end }
}

const MOST_ROWS = 200

/** Of a list whose length is told, too. */
export function countedPage<Row>(rows: Row[], query: Fields) {
  const offset = query.wholeOr('offset', 0)
  return { items: rows.slice(offset, offset + Math.min(query.wholeOr('limit', 50), MOST_ROWS)), total: rows.length }
}

export const statusIn = <Status extends string>(query: Fields, choices: Status[]) =>
  query.textOr('status', null) === null ? null : query.oneOf('status', choices)
