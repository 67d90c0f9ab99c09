/** A payment stays on the device until the backend has answered it for good. All tabs share the one place for it. */
import type { WalletPayment } from '@/app/api/player'
import { underTabLock } from '@/app/session/tab-lock'

export type Payer = Pick<WalletPayment, 'world_id' | 'role_id'>

const keyOf = ({ world_id, role_id }: Payer) => `player-wallet-payment:${world_id}:${role_id}`

function isPaymentOf(payer: Payer, value: Partial<WalletPayment> | null): value is WalletPayment {
  if (value?.world_id !== payer.world_id || value.role_id !== payer.role_id) return false
  return typeof value.request_id === 'string' && value.request_id !== '' && Number.isSafeInteger(value.amount)
}

function parse(text: string): Partial<WalletPayment> | null {
  try {
    return JSON.parse(text)
  } catch {
    return null
  }
}

/** Whatever else lies in its place is removed. */
export function storedPayment(payer: Payer): WalletPayment | null {
  const text = localStorage.getItem(keyOf(payer))
  if (text === null) return null
  const value = parse(text)
  if (isPaymentOf(payer, value)) return value
  localStorage.removeItem(keyOf(payer))
  return null
}

/** Stores the payment, unless another is still unanswered: then it gives that one. */
export function storeUnlessTaken(payment: WalletPayment): Promise<WalletPayment | null> {
  const key = keyOf(payment)
  return underTabLock({ name: key, guards: key }, async () => {
    const earlier = storedPayment(payment)
    if (!earlier) localStorage.setItem(key, JSON.stringify(payment))
    return earlier
  })
}

/** Another tab may have stored a newer one meanwhile, which stays. */
export function forgetPayment(payment: WalletPayment): void {
  if (storedPayment(payment)?.request_id === payment.request_id) localStorage.removeItem(keyOf(payment))
}
