/*
 * Serves a player's energy, the entries of its account, boosts and month cards. `settledFirst`
 * wraps the whole table, so a balance is read or spent only after the account is up to date.
 */
import { runningOf } from '../../backend'
import { energyOf, once } from '../../state/account/allowances'
import { boost } from '../../state/account/boost'
import { cardUntil } from '../../state/account/month-cards'
import { settleAccount } from '../../state/account/shop-orders'
import { tellStatus } from '../../state/shown/tell'
import type { Operations, SignedCall } from '../operation'

const PAGE = 20

/** Wraps operations, so that each first updates the caller's account: paid or expired orders, and daily energy. */
export const settledFirst = (operations: Operations): Operations =>
  Object.fromEntries(
    Object.entries(operations).map(([name, operation]) => [
      name,
      (call: SignedCall) => {
        // Must come before the operation, which would otherwise work with yesterday's energy or
        // miss a paid order.
        settleAccount(call.account)
        return operation(call)
      },
    ]),
  )

export const shop: Operations = settledFirst({
  'POST /shop/energy': ({ account }) => ({ energy: energyOf(account) }),

  'POST /shop/boost': ({ backend, account, body, played }) => {
    // A repeated `request_id` skips the whole callback, including its checks, so a request sent
    // again is neither charged nor refused if the activity has ended meanwhile. The balance is
    // returned outside it, so both get an answer.
    once(account, body.text('request_id', 64), () => {
      const { world, resident } = played(body.text('role_id'))
      boost(world, account, resident, body.text('activity_id', 64), body.whole('energy', 1))
      tellStatus(runningOf(backend, world).stage, resident)
    })
    return { energy: energyOf(account) }
  },

  'GET /shop/entries': ({ account, query }) => {
    const before = query.wholeOr('before_id', Infinity)
    // Ids are strings and are compared as numbers; as text, "10" would come before "9".
    const older = account.energy.filter(({ id }) => Number(id) < before)
    const entries = older.slice(-PAGE).toReversed()
    return { entries, next_entry_before_id: older.length > PAGE ? entries.at(-1)!.id : null }
  },

  'GET /shop/month-card': ({ account, query, watched }) => {
    const { resident } = watched(query.text('role_id'))
    return { month_card_expires_at: cardUntil(account, resident.id), unused_month_cards: account.monthCards.unused }
  },
})
