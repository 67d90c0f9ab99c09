import { GIFTS } from '../../catalogue/products'
import { itemOf, nameOf } from '../../catalogue/things/items'
import { refuse } from '../../ground/refusal'
import type { Stage } from '../../ground/stage'
import { fill, say } from '../../ground/words'
import type { Resident } from '../../memory'
import { orderFood } from '../phone/deliveries'
import { menuItem } from '../phone/delivery-menu'
import { receiveTransfer, sendParcel } from '../player/gifts'
import type { Spend, Wallet } from './records'
import { balanceOf, enterSpend, lessFee } from './wallet'
import { addressesOf } from './wallet-menu'

const ASLEEP = say('Nobody came to the door: they were asleep.', '没人应门：正在睡觉。')

interface Goods {
  item: string
  quantity: number
}

export type Payment = { amount: number; note: string } & (
  | { operation: 'transfer' }
  | ({ operation: 'snacks' | 'medicine' } & Goods)
  | ({ operation: 'food'; shop: string; destination: string } & Goods)
)

/** The price of a payment. `carryOut` sends the money or the gift, or orders the meal. */
interface Quote {
  price: number
  carryOut(): Pick<Spend, 'what' | 'delivery' | 'refunded'>
}

export const refuseProduct = () => refuse(404, 'This is not for sale any more.', '这件商品已经不卖了。')
const inWords = ({ item, quantity }: Goods) =>
  fill(say('{thing} ×{n}', '{thing} ×{n}'), { thing: nameOf(item), n: `${quantity}` })

function quoteTransfer(stage: Stage, me: Resident, { amount, note }: Payment): Quote {
  return {
    price: amount,
    carryOut() {
      receiveTransfer(stage, me, lessFee(amount), note)
      return { what: say(note, note) }
    },
  }
}

function quoteGift(stage: Stage, me: Resident, gift: Payment & { operation: 'snacks' | 'medicine' }): Quote {
  const { operation, item, quantity, note } = gift
  if (!GIFTS[operation].includes(item)) refuseProduct()
  return {
    price: itemOf(item).price * quantity,
    carryOut: () => ({ what: inWords(gift), delivery: sendParcel(stage, me, { item, quantity, note }) }),
  }
}

function quoteFood(stage: Stage, me: Resident, treat: Payment & { operation: 'food' }): Quote {
  const { world } = stage
  const { shop, item, quantity, destination, note } = treat
  const dish = menuItem(world, world.locale, shop, item) ?? refuseProduct()
  if (!dish.available) refuse(422, 'This cannot be ordered right now.', '现在点不了这个。')
  if (!addressesOf(me).some(({ destination_id }) => destination_id === destination))
    refuse(422, 'They are no longer at this address.', '角色已经不在这个地址了。')
  return {
    price: dish.total_price * quantity,
    carryOut() {
      if (me.vitals.strain === 'sleep') return { what: ASLEEP, refunded: true }
      const order = orderFood(stage, me, dish, 'player', quantity)
      Object.assign(order, { note, to: destination })
      return { what: inWords(treat), delivery: order.id }
    },
  }
}

function quote(stage: Stage, me: Resident, payment: Payment): Quote {
  if (payment.operation === 'transfer') return quoteTransfer(stage, me, payment)
  return payment.operation === 'food' ? quoteFood(stage, me, payment) : quoteGift(stage, me, payment)
}

export function payFromWallet(stage: Stage, wallet: Wallet, me: Resident, payment: Payment) {
  const { operation, amount } = payment
  if (me.leaving) refuse(422, 'This resident is moving away.', '这个角色正在搬走。')
  const { price, carryOut } = quote(stage, me, payment)
  if (price !== amount) refuse(422, 'The price has changed. Please look again.', '价格变了，请重新确认。')
  if (amount > balanceOf(wallet)) refuse(422, 'There is not enough in your wallet.', '钱包余额不足。')
  enterSpend(wallet, { operation, amount, ...carryOut() })
}
