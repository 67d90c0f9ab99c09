/** What a resident's ledger lines come to. */
import type { RoleChanges } from '@/app/api/dossier'
import { DAY, dayOf } from '../../ground/game-time'
import { linesOf, transaction } from '../../state/money/ledger-lines'
import { daySummary } from '../../state/story/day-summary'
import { eventsSince } from '../../state/story/recap'
import type { Operations } from '../operation'

const PAGE = 20

export const ledgers: Operations = {
  'GET /game/finance/transactions': ({ account, query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    const before = query.wholeOr('before_id', Infinity) // ids grow with time, so the time of the cursor adds nothing
    const older = linesOf(world, resident).filter(({ id }) => id < before)
    const page = older.slice(-PAGE).toReversed()
    const transactions = page.map((line) => transaction(world, line, account.locale))
    const last = older.length > PAGE ? transactions.at(-1) : undefined
    return {
      transactions,
      has_more: Boolean(last),
      next_before_datetime: last?.current_datetime ?? null,
      next_before_id: last?.id ?? null,
    }
  },

  'GET /game/role-changes': ({ account, query, watched }): RoleChanges => {
    const { world, resident } = watched(query.text('role_id'))
    const through_day = dayOf(world.time)
    const oldest = Math.max(dayOf(resident.arrivedAt), world.ledger.firstDay)
    const from_day = Math.max(oldest, through_day - query.whole('days', 1, 30) + 1)
    const summaries = Array.from({ length: through_day - from_day + 1 }, (_, index) => ({
      day_number: from_day + index,
      summary: daySummary(world, resident, from_day + index, account.locale),
    }))
    return { from_day, through_day, events: eventsSince(resident, (from_day - 1) * DAY).toReversed(), summaries }
  },
}
