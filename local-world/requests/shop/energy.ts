/** Energy, and what it is good for: one shortens an activity by a game minute. */
import { MINUTE } from '../../ground/game-time'
import { refuse } from '../../ground/refusal'
import { tellStatus } from '../../life/moving/beats'
import { enterEnergy, once } from '../../state/account/allowances'
import { cardUntil, energyOf } from '../../state/account/balances'
import { settleAccount } from '../../state/account/shop-orders'
import { isBoostable } from '../../state/shown/visible'
import { runningOf } from '../../town'
import type { Operations, SignedCall } from '../operation'

const PAGE = 20

function boost({ town, account, body, played }: SignedCall) {
  const { world, resident } = played(body.text('role_id'))
  const [activity, energy] = [body.text('activity_id', 64), body.whole('energy', 1)]
  const { doing } = resident
  if (doing?.id !== activity || !isBoostable(resident) || doing.until <= world.time) {
    return refuse(409, 'This activity cannot be sped up any more.', '这个活动已经不能加速了。')
  }
  if (energy > energyOf(account)) refuse(409, 'You do not have so much energy.', '能量不够了。')
  const needed = Math.ceil((doing.until - world.time) / MINUTE)
  enterEnergy(account, 'boost', -energy)
  enterEnergy(account, 'boost_refund', Math.max(0, energy - needed))
  const saved = Math.min(energy * MINUTE, doing.until - world.time)
  doing.until -= saved
  tellStatus(runningOf(town, world).stage, resident)
}

/** The same operations, each after what has come due in the caller's account. */
export const settledFirst = (operations: Operations): Operations =>
  Object.fromEntries(
    Object.entries(operations).map(([name, operation]) => [
      name,
      (call: SignedCall) => {
        settleAccount(call.account)
        return operation(call)
      },
    ]),
  )

export const shop: Operations = settledFirst({
  'POST /shop/energy': ({ account }) => ({ energy: energyOf(account) }),

  'POST /shop/boost': (call) => {
    once(call.account, call.body.text('request_id', 64), () => boost(call))
    return { energy: energyOf(call.account) }
  },

  'GET /shop/entries': ({ account, query }) => {
    const before = query.wholeOr('before_id', Infinity)
    const older = account.energy.filter(({ id }) => id < before)
    const entries = older.slice(-PAGE).toReversed()
    return { entries, next_entry_before_id: older.length > PAGE ? entries.at(-1)!.id : null }
  },

  'GET /shop/month-card': ({ account, query, watched }) => {
    const { resident } = watched(query.text('role_id'))
    return { month_card_expires_at: cardUntil(account, resident.id), unused_month_cards: account.monthCards.unused }
  },
})
