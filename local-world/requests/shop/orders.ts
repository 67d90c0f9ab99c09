/** Buying in the shop, and using month cards. The payment itself is in practice-checkout.ts. */
import { residentsOf } from '../../backend'
import { refuse } from '../../ground/refusal'
import type { Account } from '../../memory'
import { once } from '../../state/account/allowances'
import { useMonthCard } from '../../state/account/month-cards'
import { cancelOrder, checkOut, resumeOrder, type Order } from '../../state/account/shop-orders'
import { CHANNELS, PRODUCT_IDS, shopOrder, shopOverview } from '../../state/account/shop-overview'
import { DONE, type Operations, type SignedCall } from '../operation'
import { settledFirst } from './energy'
import { checkoutAddress } from './practice-checkout'

/**
 * Searches the orders of the signed-in account alone, so the id of another account's order gives
 * the same 404 as an unknown id.
 */
const orderOf = ({ orders }: Account, id: string): Order =>
  orders.find((order) => order.id === id) ?? refuse(404, 'There is no such order.', '没有这个订单。')

/**
 * Either resumes an order or opens a new one. With a resume_order_id, the product, channel and
 * quantity in the body are not even read, because the order already holds them. An empty id counts
 * as none and leads to a new order.
 */
function checkout({ backend, account, body, played }: SignedCall): Order {
  const { world, resident } = played(body.text('role_id'))
  const from = { world: world.id, role: resident.id }
  const resumed = body.textOr('resume_order_id', null, 64)
  if (resumed) return resumeOrder(orderOf(account, resumed), from)
  const [product, channel] = [body.oneOf('product_id', PRODUCT_IDS), body.oneOf('channel', CHANNELS)]
  const quantity = body.whole('quantity', 1)
  return checkOut(account, { product, channel, quantity, ...from }, residentsOf(backend, account).length)
}

/**
 * Shared by the three Apple routes below, which answer 409 whatever the request contains.
 */
const refuseAppStore = () =>
  refuse(409, 'This city sells nothing through the App Store.', '这座城市不通过 App Store 销售。')

export const orders: Operations = settledFirst({
  'POST /shop/overview': ({ backend, account, body, played }) =>
    shopOverview(account, played(body.text('role_id')).resident.id, residentsOf(backend, account).length),

  'GET /shop/orders': ({ account }) => account.orders.toReversed().map(shopOrder),

  'POST /shop/checkout': (call) => {
    const order = checkout(call)
    return { order_id: order.id, url: checkoutAddress(order) }
  },

  'POST /shop/refresh': ({ account, body }) => shopOrder(orderOf(account, body.text('order_id', 64))),

  'POST /shop/cancel-checkout': ({ account, body }) => {
    // The order is looked up before anything changes, so an unknown id ends here with 404.
    const order = orderOf(account, body.text('order_id', 64))
    cancelOrder(account, order)
    // Shown after the cancellation, so the client learns the real result. That can be "paid" if a
    // payment was already under way.
    return shopOrder(order)
  },

  'POST /shop/items/use': ({ account, body, played }) => {
    // A repeated request_id skips the callback and still gets DONE, so a client may retry without
    // using up a second card. A refusal inside the callback does not use up the id: the same
    // request can succeed once there is a card.
    once(account, body.text('request_id', 64), () => {
      const { resident } = played(body.text('role_id'))
      if (body.text('item_id', 64) !== 'month_card') refuse(404, 'There is no such item.', '没有这种道具。')
      useMonthCard(account, resident.id)
    })
    return DONE
  },

  'POST /shop/apple/checkout': refuseAppStore,
  'POST /shop/apple/cancel': refuseAppStore,
  'POST /shop/apple/transaction': refuseAppStore,
})
