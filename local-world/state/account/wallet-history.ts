/** A wallet's history, and what it can buy. */
import type { PlayerConversation } from '@/app/api/player'
import type { PlayerShopMenu, WalletGoodsOffer, WalletResult, WalletState } from '@/app/api/wallet'
import { FEE_PERCENT, GIFTS } from '../../catalogue/products'
import { itemOf } from '../../catalogue/things/items'
import type { Locale } from '../../ground/words'
import type { Account, Resident, World } from '../../memory'
import { deliveryMenu } from '../phone/delivery-menu'
import { balanceOf, hasSettled, onItsWay } from './balances'
import type { Spend } from './spending-records'

const PAGE = 20
export const MOST_HELPINGS = 3

function pageOf<Line extends { id: number }>(lines: Line[], before: number) {
  const older = lines.filter(({ id }) => id < before)
  const page = older.slice(-PAGE).toReversed()
  return { page, next: older.length > PAGE ? page.at(-1)!.id : null }
}

/** `residents` are the account's own: a gift is done once none of them waits for it. */
export function walletState(account: Account, residents: Resident[], before: { spend: number; income: number }) {
  const { wallet, locale } = account
  const [spends, income] = [pageOf(wallet.spends, before.spend), pageOf(wallet.income, before.income)]
  const waiting = residents.flatMap(({ parcels }) => parcels.map(({ id }) => id))

  function resultsOf(spend: Spend): WalletResult[] {
    const note = spend.what[locale]
    if (spend.refunded) return [{ result: 'refund', credited: hasSettled(spend), amount: spend.amount, note }]
    return spend.parcel && waiting.includes(spend.parcel)
      ? []
      : [{ result: 'completed', credited: false, amount: 0, note }]
  }

  return {
    balance: balanceOf(wallet),
    transfer_fee_percent: FEE_PERCENT,
    pending_credit: onItsWay(wallet),
    requests: spends.page.map((spend) => {
      const { id, operation, amount, on } = spend
      return { id, operation, amount, created_at: new Date(on).toISOString(), results: resultsOf(spend) }
    }),
    incoming: income.page.map((line) => {
      const { id, from, amount, on } = line
      return { id, role_name: from, amount, credited: hasSettled(line), created_at: new Date(on).toISOString() }
    }),
    next_before_id: spends.next,
    next_incoming_id: income.next,
  } satisfies WalletState
}

export function addressesOf({ home, job, place }: Resident): PlayerShopMenu['addresses'] {
  const kinds = [
    ['home', home],
    ['work', job?.place],
    ['current', place],
  ] as const
  return [...new Set(kinds.flatMap(([, where]) => where ?? []))].map((destination_id) => ({
    destination_id,
    kinds: kinds.flatMap(([kind, where]) => (where === destination_id ? kind : [])),
  }))
}

export function playerShop(world: World, me: Resident, locale: Locale, withFood: boolean): PlayerShopMenu {
  function offer(product_id: string): WalletGoodsOffer {
    const { name, description, price } = itemOf(product_id)
    return { product_id, name: name[locale], description: description[locale], price }
  }
  return {
    ...(withFood && { food: deliveryMenu(world, locale).menu }),
    snacks: GIFTS.snacks.map(offer),
    medicine: GIFTS.medicine.map(offer),
    addresses: addressesOf(me),
    max_quantity: MOST_HELPINGS,
    food_loading: false,
  }
}

export const pendingGiftsOf = ({ parcels }: Resident): PlayerConversation['pending_gifts'] =>
  parcels.map(({ id, createdAt, item, quantity }) => ({
    action_id: id,
    created_at: createdAt,
    item_template_id: item,
    quantity,
  }))
