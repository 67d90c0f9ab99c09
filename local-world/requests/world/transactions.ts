/** A resident's payments, and what has changed in its life day by day. */
import type { RoleChanges } from '@/app/api/dossier'
import { linesOf, transaction } from '../../state/money/ledger-lines'
import { changesSoFar } from '../../state/story/day-summary'
import type { Operations } from '../operation'

const PAGE = 20

export const ledgers: Operations = {
  'GET /game/finance/transactions': ({ account, query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    const before = query.wholeOr('before_id', Infinity) // ids grow with time, so `before_datetime` isn't needed
    const older = linesOf(world, resident).filter(({ id }) => id < before)
    // The lines run from old to new, so the page is cut from the end and turned round. Of 45
    // lines, the first page holds the 45th down to the 26th.
    const page = older.slice(-PAGE).toReversed()
    const transactions = page.map((line) => transaction(world, line, account.locale))
    // The last line on the page is its oldest, and its id is the `before_id` of the next page.
    // With exactly 20 lines left there is no next page, and both cursors are null.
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
    return changesSoFar(world, resident, query.whole('days', 1, 30), account.locale)
  },
}
