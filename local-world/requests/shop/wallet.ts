/** The player's wallet. It never refuses with 409: the client would keep such a payment for ever. */
import type { WalletOperation } from '@/app/api/wallet'
import { GIFTS } from '../../catalogue/products'
import { itemOf, nameOf } from '../../catalogue/things/items'
import { refuse } from '../../ground/refusal'
import type { Fields } from '../../ground/request-fields'
import type { Stage } from '../../ground/stage'
import { fill, say } from '../../ground/words'
import type { Resident } from '../../memory'
import { once } from '../../state/account/allowances'
import { balanceOf } from '../../state/account/balances'
import type { Spend } from '../../state/account/records'
import { collectRemittances, enterSpend, lessFee } from '../../state/account/wallet'
import { walletState } from '../../state/account/wallet-history'
import { addressesOf, MOST_HELPINGS, playerShop } from '../../state/account/wallet-menu'
import { orderFood } from '../../state/phone/deliveries'
import { menuItem } from '../../state/phone/delivery-menu'
import { receiveTransfer, sendParcel } from '../../state/player/gifts'
import { residentsOf, runningOf } from '../../town'
import { DONE, type Operations, type SignedCall } from '../operation'

const OPERATIONS: WalletOperation[] = ['transfer', 'food', 'snacks', 'medicine']
const MOST_MONEY = 1e9
const ASLEEP = say('Nobody came to the door: they were asleep.', '没人应门：正在睡觉。')

interface Wish {
  stage: Stage
  me: Resident
  body: Fields
  amount: number
  note: string
}

/** What a wish costs, and how it is carried out once that is paid. */
interface Quote {
  price: number
  carryOut(): Pick<Spend, 'what' | 'parcel' | 'refunded'>
}

const refuseProduct = () => refuse(404, 'This is not for sale any more.', '这件商品已经不卖了。')
const goods = (item: string, n: number) => fill(say('{thing} ×{n}', '{thing} ×{n}'), { thing: nameOf(item), n: `${n}` })

const quoteTransfer = ({ stage, me, amount, note }: Wish): Quote => ({
  price: amount,
  carryOut() {
    receiveTransfer(stage, me, lessFee(amount), note)
    return { what: say(note, note) }
  },
})

function quoteGift({ stage, me, body, note }: Wish, shelf: string[]): Quote {
  const [item, quantity] = [body.text('product_id', 200), body.whole('quantity', 1, MOST_MONEY)]
  if (!shelf.includes(item)) refuseProduct()
  return {
    price: itemOf(item).price * quantity,
    carryOut: () => ({ what: goods(item, quantity), parcel: sendParcel(stage, me, { item, quantity, note }) }),
  }
}

function quoteFood({ stage, me, body, note }: Wish): Quote {
  const { world } = stage
  const [item, quantity] = [body.text('product_id', 200), body.whole('quantity', 1, MOST_HELPINGS)]
  const dish = menuItem(world, world.locale, body.text('shop_id', 200), item) ?? refuseProduct()
  const destination = body.text('destination_id', 200)
  if (!dish.available) refuse(422, 'This cannot be ordered right now.', '现在点不了这个。')
  if (!addressesOf(me).some(({ destination_id }) => destination_id === destination))
    refuse(422, 'They are no longer at this address.', '角色已经不在这个地址了。')
  return {
    price: dish.total_price * quantity,
    carryOut() {
      if (me.vitals.strain === 'sleep') return { what: ASLEEP, refunded: true }
      const order = orderFood(stage, me, dish, 'player', quantity)
      order.note = note
      return { what: goods(item, quantity) }
    },
  }
}

function pay({ town, account, body, played }: SignedCall) {
  const { world, resident: me } = played(body.text('role_id'))
  if (body.text('world_id') !== world.id) refuse(404, 'This resident lives in another city.', '这个角色不在这座城市。')
  if (me.leaving) refuse(422, 'This resident is moving away.', '这个角色正在搬走。')
  const [operation, amount] = [body.oneOf('operation', OPERATIONS), body.whole('amount', 1, MOST_MONEY)]
  const wish = { stage: runningOf(town, world).stage, me, body, amount, note: body.textOr('note', '', 200).trim() }
  const { price, carryOut } =
    operation === 'transfer'
      ? quoteTransfer(wish)
      : operation === 'food'
        ? quoteFood(wish)
        : quoteGift(wish, GIFTS[operation])
  if (price !== amount) refuse(422, 'The price has changed. Please look again.', '价格变了，请重新确认。')
  if (amount > balanceOf(account.wallet)) refuse(422, 'There is not enough in your wallet.', '钱包余额不足。')
  enterSpend(account.wallet, { operation, amount, ...carryOut() })
}

export const wallet: Operations = {
  'POST /game/player/wallet/sync': ({ town, account, query, played }) => {
    played(query.text('role_id'))
    const before = {
      spend: query.wholeOr('before_id', Infinity),
      income: query.wholeOr('before_incoming_id', Infinity),
    }
    const residents = residentsOf(town, account).map(({ resident }) => resident)
    for (const me of residents) collectRemittances(account.wallet, me)
    return walletState(account, residents, before)
  },

  'GET /game/player/shop': ({ account, query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    return playerShop(world, resident, account.locale, query.textOr('include_food', '') === 'true')
  },

  'POST /game/player/wallet/pay': (call) => {
    once(call.account, call.body.text('request_id', 64), () => pay(call))
    return DONE
  },
}
