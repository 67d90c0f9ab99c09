import type { WalletResult, WalletState } from '@/app/api/wallet'
import { FEE_PERCENT } from '../../catalogue/products'
import { fill, say } from '../../ground/words'
import type { Account, Resident } from '../../memory'
import type { Spend } from './records'
import { balanceOf, hasSettled, onItsWay } from './wallet'

const PAGE = 20
const BROUGHT = say('{treat}, delivered', '{treat}，已送到')

function pageOf<Line extends { id: number }>(lines: Line[], before: number) {
  const older = lines.filter(({ id }) => id < before)
  const page = older.slice(-PAGE).toReversed()
  return { page, next: older.length > PAGE ? page.at(-1)!.id : null }
}

/**
 * Returns the wallet's balance, a page of its payments and a page of its income. `residents` are all residents of the
 * account. Most payments have a result at once. A gift has no result until it is in the resident's bag.
 */
export function walletState(
  account: Pick<Account, 'wallet' | 'locale'>,
  residents: Resident[],
  before: { spend: number; income: number },
) {
  const { wallet, locale } = account
  const [spends, income] = [pageOf(wallet.spends, before.spend), pageOf(wallet.income, before.income)]
  const waiting = residents.flatMap(({ parcels, orders }) =>
    [...parcels, ...orders.food.filter(({ delivered }) => !delivered)].map(({ id }) => id),
  )

  function resultsOf({ amount, operation, delivery, refunded, what, ...spend }: Spend): WalletResult[] {
    if (refunded) return [{ result: 'refund', credited: hasSettled(spend), amount, note: what[locale] }]
    const isWaitedFor = delivery !== undefined && waiting.includes(delivery)
    if (isWaitedFor && operation !== 'food') return []
    const told = operation === 'food' && !isWaitedFor ? fill(BROUGHT, { treat: what }) : what
    return [{ result: 'completed', credited: false, amount: 0, note: told[locale] }]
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
