/** Orders of the shop. Before reading them, call `settleAccount`: it updates orders that were paid or have expired. */
import { randomUUID } from 'node:crypto'
import { CURRENCIES, PRODUCTS } from '../../catalogue/products'
import { Refusal, refuse } from '../../ground/refusal'
import { newSecret } from '../../ground/secrets'
import { say, type Pair } from '../../ground/words'
import type { Account, Memory } from '../../memory'
import { enterEnergy } from './allowances'
import { payCardEnergy } from './month-cards'
import { quotaOf } from './purchase-limits'
import type { Order } from './records'

export type { Order }

const EXPIRY = 30 * 60_000
const ORDERS_KEPT = 200

export const isPending = ({ status }: Order): boolean => status === 'checkout_pending'

/** Whether the player can still pay. A pending order with `paidAt` has been paid, and only awaits confirmation. */
export const isPayable = (order: Order): boolean => isPending(order) && order.paidAt === null

const CLOSED = say('This order no longer awaits payment.', '这个订单已经不用付款了。')
const ON_ITS_WAY = say('The payment is on its way, and will be confirmed shortly.', '已经付款，正在等待确认。')

export const whyNotPayable = (order: Order): Pair | null =>
  isPayable(order) ? null : isPending(order) ? ON_ITS_WAY : CLOSED

type Wish = Pick<Order, 'product' | 'quantity' | 'channel' | 'world' | 'role'>

export function checkOut(account: Account, wish: Wish, residents: number): Order {
  if (account.orders.some(isPending)) refuse(409, 'Another order still awaits payment.', '还有一个订单在等待付款。')
  if (wish.quantity > quotaOf(account, wish.product, residents).max_per_order)
    refuse(409, 'That is more than can be bought now.', '超过了现在能买的数量。')
  return placeOrder(account, wish)
}

/** Lets the player go on with an unpaid order. Its checkout then leads back to where the player is now. */
export function resumeOrder(order: Order, from: Pick<Order, 'world' | 'role'>): Order {
  const why = whyNotPayable(order)
  if (why) throw new Refusal(409, why)
  return Object.assign(order, from)
}

/** If a payment is being confirmed, it is too late to cancel: the order counts as paid at once. */
export function cancelOrder(account: Account, order: Order) {
  if (isPayable(order)) order.status = 'checkout_expired'
  else deliverOrder(account, order)
}

export function placeOrder(account: Account, wish: Wish) {
  const order: Order = {
    ...wish,
    id: randomUUID(),
    token: newSecret(),
    currency: CURRENCIES[wish.channel],
    amount: PRODUCTS[wish.product].prices[wish.channel] * wish.quantity,
    status: 'checkout_pending',
    refundedUnits: 0,
    createdAt: new Date().toISOString(),
    paidAt: null,
  }
  // If there are too many orders, an unpaid one is deleted first, because paid ones count for the quota.
  const spare = account.orders.findIndex(({ paidAt }) => paidAt === null)
  if (account.orders.length >= ORDERS_KEPT) account.orders.splice(Math.max(0, spare), 1)
  account.orders.push(order)
  return order
}

/** Marks a pending order as paid, and credits its goods. This happens nowhere else. */
export function deliverOrder(account: Account, order: Order) {
  if (!isPending(order)) return
  const { energy } = PRODUCTS[order.product]
  order.status = 'paid'
  order.paidAt = new Date(Math.min(Date.now(), Date.parse(order.paidAt ?? '') || Infinity)).toISOString()
  if (energy) enterEnergy(account, 'purchase', energy * order.quantity)
  else account.monthCards.unused += order.quantity
}

/** Takes back energy even if it was spent, but no month card that was used. */
export function refundOrder(account: Account, order: Order, units: number) {
  if (order.status !== 'paid' || units < 1 || units > order.quantity - order.refundedUnits)
    throw new Error(`Order ${order.id} has no ${units} units to refund`)
  const { energy } = PRODUCTS[order.product]
  order.refundedUnits += units
  if (order.refundedUnits === order.quantity) order.status = 'refunded'
  if (energy) enterEnergy(account, 'order_refund', -energy * units)
  else account.monthCards.unused = Math.max(0, account.monthCards.unused - units)
}

/** Does what is due by now: confirms slow payments, ends unpaid checkouts, and adds the month cards' daily energy. */
export function settleAccount(account: Account) {
  for (const order of account.orders.filter(isPending)) {
    if (order.paidAt === null && Date.parse(order.createdAt) + EXPIRY <= Date.now()) order.status = 'checkout_expired'
    if (order.paidAt !== null && Date.parse(order.paidAt) <= Date.now()) deliverOrder(account, order)
  }
  payCardEnergy(account)
}

export function allOrders({ accounts }: Memory): { account: Account; order: Order }[] {
  Object.values(accounts).forEach(settleAccount)
  return Object.values(accounts)
    .flatMap((account) => account.orders.toReversed().map((order) => ({ account, order })))
    .toSorted((a, b) => b.order.createdAt.localeCompare(a.order.createdAt))
}
