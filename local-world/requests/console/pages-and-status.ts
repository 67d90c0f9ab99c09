/*
 * Cuts lists that are already in memory into pages by `offset` and `limit`, and reads an optional
 * status filter.
 */
import type { Fields } from '../../ground/request-fields'

const LONGEST_PAGE = 100

export function pageOf<Row>(query: Fields, rows: Row[]) {
  const offset = query.wholeOr('offset', 0)
  const end = offset + query.whole('limit', 1, LONGEST_PAGE)
  // With 30 rows, offset 20 and limit 10, `end` is 30, so `has_more` is false.
  return { items: rows.slice(offset, end), has_more: rows.length > end }
}

const MOST_ROWS = 200

export function countedPage<Row>(rows: Row[], query: Fields) {
  const offset = query.wholeOr('offset', 0)
  return { items: rows.slice(offset, offset + Math.min(query.wholeOr('limit', 50), MOST_ROWS)), total: rows.length }
}

export const statusIn = <Status extends string>(query: Fields, choices: Status[]) =>
  query.textOr('status', null) === null ? null : query.oneOf('status', choices)
