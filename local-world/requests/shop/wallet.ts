/*
 * Serves the player's wallet: its state and history, the menu of things to buy for a resident, and
 * payments. A payment is read from the body into one typed value, depending on its operation, and
 * then handed to payFromWallet together with the running city's stage, the account's wallet and
 * the resident. Payments are wrapped in once, so that a repeated request doesn't pay twice. A sync
 * collects incoming money before it reads the state.
 */
import type { WalletOperation } from '@/app/api/wallet'
import { residentsOf, runningOf } from '../../backend'
import { MARKET } from '../../catalogue/places/places'
import { refuse } from '../../ground/refusal'
import type { Fields } from '../../ground/request-fields'
import { once } from '../../state/account/allowances'
import { collectRemittances } from '../../state/account/wallet'
import { walletState } from '../../state/account/wallet-history'
import { GOODS, MOST_HELPINGS, playerShop } from '../../state/account/wallet-menu'
import { payFromWallet, type Payment, refuseProduct } from '../../state/account/wallet-payments'
import { DONE, type Operations, type SignedCall } from '../operation'

const OPERATIONS: WalletOperation[] = ['transfer', 'food', 'snacks', 'medicine']
/**
 * Limits the amount of each payment and the number of goods. Dishes have their own limit.
 */
const MOST_MONEY = 1e9

/**
 * Reads just the fields that the operation needs, so a transfer may leave out product and shop.
 */
function paymentIn(body: Fields): Payment {
  const [operation, amount] = [body.oneOf('operation', OPERATIONS), body.whole('amount', 1, MOST_MONEY)]
  const money = { amount, note: body.textOr('note', '', 200).trim() }
  if (operation === 'transfer') return { operation, ...money }
  if (operation !== 'food') {
    // The product id is a position in GOODS, and one past the end is refused.
    const item = GOODS[body.whole('product_id')] ?? refuseProduct()
    // Snacks must come from the market. For medicine, the shop is not read at all.
    if (operation === 'snacks' && body.text('shop_id', 200) !== MARKET) refuseProduct()
    return { operation, ...money, item, quantity: body.whole('quantity', 1, MOST_MONEY) }
  }
  const goods = { ...money, item: body.text('product_id', 200), quantity: body.whole('quantity', 1, MOST_HELPINGS) }
  return { operation, ...goods, shop: body.text('shop_id', 200), destination: body.text('destination_id', 200) }
}

function pay({ backend, account, body, played }: SignedCall) {
  const { world, resident } = played(body.text('role_id'))
  // Checked before the payment is read, so a wrong city is reported even if other fields are
  // invalid too.
  if (body.text('world_id') !== world.id) refuse(404, 'This resident lives in another city.', '这个角色不在这座城市。')
  payFromWallet(runningOf(backend, world).stage, account.wallet, resident, paymentIn(body))
}

export const wallet: Operations = {
  'POST /game/player/wallet/sync': ({ backend, account, query, played }) => {
    played(query.text('role_id'))
    // Spending and income are paged separately. Infinity stands for no limit, which starts at the
    // newest entry.
    const before = {
      spend: query.wholeOr('before_id', Infinity),
      income: query.wholeOr('before_incoming_id', Infinity),
    }
    const residents = residentsOf(backend, account).map(({ resident }) => resident)
    // Covers all residents of the account, not just the one in the query, and must come before
    // walletState for the answer to include what was collected.
    collectRemittances(account.wallet, residents)
    return walletState(account, residents, before)
  },

  'GET /game/player/shop': ({ account, query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    return playerShop(world, resident, account.locale, query.textOr('include_food', '') === 'true')
  },

  'POST /game/player/wallet/pay': (call) => {
    // The whole payment runs inside once, so a repeated id gets DONE again without reaching the
    // wallet.
    once(call.account, call.body.text('request_id', 64), () => pay(call))
    return DONE
  },
}
