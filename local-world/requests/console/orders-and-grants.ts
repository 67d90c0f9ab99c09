/** The shop's orders, and energy that operators give away. */
import type { AdminShopOrder } from '@/app/api/admin-records'
import type { ShopOrderStatus } from '@/app/api/shop'
import { refuse } from '../../ground/refusal'
import type { Memory } from '../../memory'
import { energyOf, enterEnergy } from '../../state/account/allowances'
import type { Order } from '../../state/account/records'
import { allOrders, isPending, settleAccount } from '../../state/account/shop-orders'
import type { Operations } from '../operation'
import { countedPage, statusIn } from './pages-and-status'
import { activeAccountOf } from './users'

/**
 * A request id is recognised only while its grant is among the latest 500, counted over all
 * accounts together.
 */
const GRANTS_KEPT = 500
const MOST_ENERGY = 1e9 // per grant, so that balances stay exact numbers
const ORDER_STATUSES: ShopOrderStatus[] = ['checkout_pending', 'paid', 'checkout_expired', 'payment_failed', 'refunded']

/**
 * An order has no delivery time of its own: the time of payment stands for it once the order is
 * paid, and also after a refund. For other statuses it is null.
 */
const orderRow = (user_id: number, order: Order): AdminShopOrder => ({
  order_id: order.id,
  user_id,
  product_id: order.product,
  quantity: order.quantity,
  channel: order.channel,
  status: order.status,
  pending: isPending(order),
  refunded_units: order.refundedUnits,
  created_at: order.createdAt,
  delivered_at: order.status === 'paid' || order.status === 'refunded' ? order.paidAt : null,
})

/**
 * Joins the orders of existing accounts with those kept from departed ones, newest first. The sort
 * is stable, so orders with equal times stay as they were put in; the reversal decides their order
 * for departed accounts.
 */
function orderRows(memory: Memory): AdminShopOrder[] {
  const open = allOrders(memory).map(({ account, order }) => orderRow(account.id, order))
  const closed = memory.departures.accounts.flatMap(({ id, orders = [] }) =>
    orders.toReversed().map((one) => orderRow(id, one)),
  )
  return [...open, ...closed].toSorted((a, b) => b.created_at.localeCompare(a.created_at))
}

export const ordersAndGrants: Operations = {
  'GET /admin/shop/orders': ({ backend: { memory }, query }) => {
    const [user, status] = [query.wholeOr('user_id', null), statusIn(query, ORDER_STATUSES)]
    const found = orderRows(memory).filter(
      (row) => (user === null || row.user_id === user) && (!status || row.status === status),
    )
    // The last 20 entries of the list, turned round on return so that the latest comes first.
    const failed_events = memory.failedCallbacks
      .slice(-20)
      .map(({ id, type, error }) => ({ event_id: id, type, error }))
    return { orders: countedPage(found, query).items, failed_events: failed_events.toReversed() }
  },

  'POST /admin/shop/grant-energy': ({ backend, body }) => {
    const { memory } = backend
    const [user, energy] = [body.whole('user_id', 1), body.whole('energy', 1, MOST_ENERGY)]
    const request = body.text('request_id', 64)
    // A repeated request must name the same user and amount. With 50 entered under an id, 50 again
    // is answered as before and 51 gets a 409.
    const known = memory.grants.find((grant) => grant.request === request)
    if (known && (known.user !== user || known.energy !== energy))
      refuse(409, 'This request id belongs to another grant.', '这个请求编号已用于另一次补偿。')
    // A repeat skips the check for an active account, so it can still be answered after a ban. A
    // new grant needs an active account.
    const account = (known && memory.accounts[user]) ?? activeAccountOf(backend, user)
    settleAccount(account)
    // Nothing is awaited between the search for the id and its storing, so two simultaneous
    // requests cannot both find it unknown.
    if (!known) {
      enterEnergy(account, 'admin_grant', energy)
      memory.grants = [...memory.grants, { request, user, energy }].slice(-GRANTS_KEPT)
    }
    return { energy: energyOf(account) }
  },
}
