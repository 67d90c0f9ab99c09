/** One payment at a time for a resident. What has got no answer stands in the form's place, and waits for a press. */
import { shallowRef, watch } from 'vue'
import {
  closePayment,
  isAmong,
  openPayment,
  type Payer,
  payFromWallet,
  type Payment,
  unansweredPayment,
  type WalletWish,
} from '@/app/api/wallet'
import { apiErrorText } from '@/app/http/error-text'
import { apiErrorOf } from '@/app/http/request'
import { translate } from '@/app/messages/catalogue'
import { follow } from '@/app/sending/follow'
import { Unanswered } from '@/app/sending/unanswered'
import { bindPlayerDraft, useGameStore } from '@/game/core/stores/game-store'
import type { useWalletSync } from './wallet-sync'

interface Outcomes {
  paid(payment: WalletWish): void
  failed(payment: WalletWish, reason: string): void
  answeredElsewhere(): void // in another tab: the history tells how
}

export function useWalletPayment(
  payer: Payer,
  { wallet, syncError }: ReturnType<typeof useWalletSync>,
  isActive: () => boolean,
  { paid, failed, answeredElsewhere }: Outcomes,
) {
  const { playerDrafts } = useGameStore()
  const { busy: isPaying, capture } = bindPlayerDraft('wallet-payment', {})
  const pending = shallowRef(unansweredPayment(payer))

  /** Another tab may have left one since, or got its answer. */
  const look = () => (pending.value = unansweredPayment(payer))
  watch([isActive, isPaying], look, { flush: 'sync' })

  watch([wallet, isPaying], () => {
    const payment = pending.value
    if (!payment || isPaying.value || !isAmong(wallet.value?.requests ?? [], payment)) return
    closePayment(payment)
    look()
    playerDrafts.finishPayment(payment.request_id, true)
    paid(payment)
  })

  function reasonOf(error: unknown): string {
    const failure = apiErrorOf(error)
    if (error instanceof Unanswered && !failure?.status) return translate('chrome.wallet.pay_failed')
    if (!failure) return translate('chrome.wallet.store_failed')
    return apiErrorText(error, pending.value && translate('chrome.wallet.pay_failed'))
  }

  async function send(payment: Payment, form?: { clear(): void }): Promise<void> {
    if (isPaying.value) return
    const { finish } = capture()
    isPaying.value = true
    if (form) playerDrafts.rememberPayment(payment.request_id, form)
    await follow(payFromWallet(payment), {
      done() {
        playerDrafts.finishPayment(payment.request_id, true)
        paid(payment)
      },
      failed(error) {
        if (!look()) playerDrafts.finishPayment(payment.request_id, false)
        failed(payment, reasonOf(error))
      },
    })
    finish()
  }

  return {
    pending,
    isPaying,

    /** `form` is emptied once the payment has gone through. */
    async pay(wish: WalletWish, form: { clear(): void }): Promise<void> {
      if (isPaying.value || look()) return
      const newest = syncError.value ? undefined : (wallet.value?.requests[0]?.id ?? 0) // figures that may be old tell none
      await send(openPayment(wish, newest), form)
    },

    /** The very same again: it can't be charged twice. */
    async resend(): Promise<void> {
      const shown = pending.value
      if (shown && look()?.request_id === shown.request_id) await send(shown)
      else answeredElsewhere()
    },
  }
}
