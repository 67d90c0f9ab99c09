import type { Mark, Payment, WalletIncoming, WalletOperation, WalletRequest, WalletState } from '@/app/api/wallet'
import { formatMoney } from '@/app/format/money'
import { backendTime } from '@/app/http/backend-clock'
import { translate } from '@/app/messages/catalogue'

interface HistoryRow {
  key: string
  title: string
  icon: string
  isIncome: boolean
  amount: string
  details: string
  status: string
  state: 'done' | 'waiting' | 'refunded'
  created_at: string
}

export const OPERATIONS: Record<WalletOperation, { icon: string; name: string; completed: string }> = {
  transfer: { icon: 'money', name: 'chrome.wallet.transfer', completed: 'chrome.wallet.transfer_completed' },
  food: { icon: 'delivery', name: 'chrome.wallet.food', completed: 'chrome.wallet.food_completed' },
  snacks: { icon: 'snack', name: 'chrome.wallet.snacks', completed: 'chrome.wallet.snacks_completed' },
  medicine: { icon: 'medicine', name: 'chrome.wallet.medicine', completed: 'chrome.wallet.medicine_completed' },
}

const processing = () => ({ status: translate('chrome.wallet.processing'), state: 'waiting' }) as const

function outcomeOf({ operation, results }: WalletRequest): Pick<HistoryRow, 'status' | 'state'> {
  const refunds = results.filter(({ result }) => result === 'refund' || result === 'failed')
  if (refunds.length) {
    const amount = formatMoney(refunds.reduce((sum, refund) => sum + refund.amount, 0))
    return refunds.every(({ credited }) => credited)
      ? { status: translate('chrome.wallet.refunded', { amount }), state: 'refunded' }
      : { status: translate('chrome.wallet.refund_pending', { amount }), state: 'waiting' }
  }
  if (!results.some(({ result }) => result === 'completed')) return processing()
  return { status: translate(OPERATIONS[operation].completed), state: 'done' }
}

const spendRow = (request: WalletRequest): HistoryRow => ({
  key: `out:${request.id}`,
  title: translate(OPERATIONS[request.operation].name),
  icon: OPERATIONS[request.operation].icon,
  isIncome: false,
  amount: `−${formatMoney(request.amount)}`,
  details: request.results.flatMap(({ note }) => note || []).join(' '),
  created_at: request.created_at,
  ...outcomeOf(request),
})

const incomeRow = ({ id, role_name, amount, credited, created_at }: WalletIncoming): HistoryRow => ({
  key: `in:${id}`,
  title: translate('chrome.wallet.received', { name: role_name }),
  icon: 'heart',
  isIncome: true,
  amount: `+${formatMoney(amount)}`,
  details: '',
  created_at,
  ...(credited ? { status: translate('chrome.wallet.completed'), state: 'done' } : processing()),
})

/** Returns the payments that a loaded wallet lacks: the backend's answer may be a little out of date. */
export const missingIn = ({ requests }: WalletState, paid: Payment[]): Payment[] =>
  paid.filter(({ operation, amount }, index) => {
    const isAlike = (one: Pick<Payment, 'operation' | 'amount'>) => one.operation === operation && one.amount === amount
    const before = paid.find(isAlike)?.shown_spends ?? []
    const there = requests.filter((spend) => isAlike(spend) && !before.includes(spend.id))
    return there.length <= paid.slice(0, index).filter(isAlike).length
  })

export function withPaid(wallet: WalletState, paid: Payment[]): WalletState {
  const created_at = new Date(backendTime()).toISOString()
  const lines = missingIn(wallet, paid).map(({ request_id: id, operation, amount }) => ({
    id,
    operation,
    amount,
    created_at,
    results: [],
  }))
  return { ...wallet, requests: [...lines, ...wallet.requests] }
}

/** Returns the time from which a list is complete: older entries may not be loaded yet. */
const startOf = (lines: { created_at: string }[], next: Mark | null): string =>
  next == null ? '' : (lines.map(({ created_at }) => created_at).sort()[0] ?? '')

/**
 * Merges the payments and the income into one list. Each of the two may be loaded only back to a certain time. The
 * merged list begins at the later of these times, because older rows may be missing from one of the two.
 */
export function historyRows({ requests, incoming, next_before_id, next_incoming_id }: WalletState): HistoryRow[] {
  const from = [startOf(requests, next_before_id), startOf(incoming, next_incoming_id)].sort()[1]!
  return [...requests.map(spendRow), ...incoming.map(incomeRow)]
    .filter(({ created_at }) => created_at >= from)
    .sort((a, b) => Number(a.created_at < b.created_at) - Number(a.created_at > b.created_at))
}
