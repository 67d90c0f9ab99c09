/** What a player has paid for, in the city's money and in real money. Times in ms are real ones. */
import type { HostedChannel, ProductId, ShopOrderStatus } from '@/app/api/shop'
import type { WalletOperation } from '@/app/api/wallet'
import type { Pair } from '../../ground/words'

/** Of an account. */
export interface Spending {
  wallet: Wallet
  orders: Order[] // oldest first
  monthCards: MonthCards
}

/** Its balance is the sum of all this. */
export interface Wallet {
  carried: number // the first money, and the lines that are forgotten
  spends: Spend[] // oldest first, like the income
  income: Income[]
}

export interface Spend {
  id: number
  on: number // ms
  operation: WalletOperation
  amount: number
  what: Pair // for the history
  parcel?: number // or the order of a treat, until the resident has it
  refunded?: true
}

/** What a resident has sent, less the fee. */
export interface Remittance {
  on: number // ms
  amount: number
}

export interface Income extends Remittance {
  id: number
  from: string // a name: it outlasts the resident
}

/** A gift on its way into a resident's bag. */
export interface Parcel {
  id: number
  at: number // game second
  createdAt: string
  item: string
  quantity: number
  note: string
}

export interface Order {
  id: string
  product: ProductId
  quantity: number
  channel: HostedChannel
  currency: string
  amount: number // hundredths, of the whole order
  status: ShopOrderStatus
  refundedUnits: number
  world: string // with the role: where the checkout leads back to
  role: string
  token: string // in the address of its checkout
  createdAt: string
  paidAt: string | null // lies ahead while a slow payment is being confirmed
}

export interface MonthCards {
  unused: number
  until: Record<string, string> // by resident
  energyDue: Record<string, number> // by resident: when its card gives energy next, in ms
}
