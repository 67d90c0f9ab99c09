/** A wallet's history: what was spent, what came in, and what became of it. */
import type { WalletResult, WalletState } from '@/app/api/wallet'
import { FEE_PERCENT } from '../../catalogue/products'
import type { Account, Resident } from '../../memory'
import type { Spend } from './records'
import { balanceOf, hasSettled, onItsWay } from './wallet'

const PAGE = 20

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
