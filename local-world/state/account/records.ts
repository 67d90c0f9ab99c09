/** A player's wallet, in the city's money, and shop orders, in real money. Times in ms are real time. */
import type { HostedChannel, ProductId, ShopOrderStatus } from '@/app/api/shop'
import type { WalletOperation } from '@/app/api/wallet'
import type { Pair } from '../../ground/words'

export interface Spending {
  wallet: Wallet
  orders: Order[] // oldest first
  monthCards: MonthCards
}

/** The balance is not stored: it is `carriedForward` plus the income, minus what was spent. */
export interface Wallet {
  carriedForward: number // the starting money, plus deleted old `income`, minus deleted old `spends`
  spends: Spend[] // oldest first, like the income
  income: Income[]
}

export interface Spend {
  id: number
  on: number // ms
  operation: WalletOperation
  amount: number
  what: Pair // the text in the wallet's history
  delivery?: number // the id of the gift's parcel, or of the food order
  refunded?: true
}

/** Money that a resident has sent to its player, less the fee. */
export interface Remittance {
  on: number // ms
  amount: number
}

export interface Income extends Remittance {
  id: number
  from: string // the resident's name, not its id, because the resident may leave the city later
}

/** A gift on its way into a resident's bag. */
export interface Parcel {
  id: number
  at: number // when the player sent the gift, in game seconds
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
  amount: number // of the whole order, in hundredths of the currency
  status: ShopOrderStatus
  refundedUnits: number
  world: string // the checkout leads back to this world and `role`
  role: string
  token: string // part of the checkout's address
  createdAt: string
  paidAt: string | null // a time in the future means that a slow payment is not confirmed yet
}

export interface MonthCards {
  unused: number
  until: Record<string, string> // by resident: when its card ends
  energyDue: Record<string, number> // by resident: when its card gives energy next, in ms
}
