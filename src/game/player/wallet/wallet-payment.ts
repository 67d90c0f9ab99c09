/**
 * Paying exactly once: a payment is stored before it is sent, and only ever sent again as it is. The backend applies one
 * request id once.
 */
import { apiErrorText } from '@/app/api/error-text'
import { apiErrorOf } from '@/app/api/http'
import { newId } from '@/app/api/new-id'
import { payFromWallet, type WalletPayment } from '@/app/api/player'
import { formatMoney } from '@/app/format/format'
import { translate } from '@/app/messages/catalogue'
import { bindPlayerDraft, useGameStore } from '@/game/core/stores/game-store'
import type { DraftCapture } from '@/game/core/stores/player-drafts'
import { forgetPayment, type Payer, storedPayment, storeUnlessTaken } from './stored-payment'

export type PaymentWish = Omit<WalletPayment, keyof Payer | 'request_id'>

interface PaymentDraft {
  pending: WalletPayment | null
}

interface Outcomes {
  readHistory(): Promise<boolean> // whether the player sees the newest now
  paid(payment: WalletPayment): void
  answeredElsewhere(payment: WalletPayment): void // only the history knows how
  failed(text: string, whenAway?: string): void // `whenAway` is for a player who doesn't see the payment beside it
}

const REFUSED_FOR_GOOD = [400, 403, 404, 422]

export function useWalletPayment(payer: Payer, { readHistory, paid, answeredElsewhere, failed }: Outcomes) {
  const { playerDrafts } = useGameStore()
  const draft = bindPlayerDraft<PaymentDraft>('wallet-payment', { pending: null })
  const pending = draft.field('pending')

  /** After a wait only the capture is touched: by then the draft may be another resident's. */
  async function whileBusy(act: (held: DraftCapture<PaymentDraft>) => Promise<void>): Promise<void> {
    if (draft.busy.value) return
    const held = draft.capture()
    draft.busy.value = true
    try {
      await act(held)
    } finally {
      held.finish()
    }
  }

  async function send(payment: WalletPayment, held: DraftCapture<PaymentDraft>, isRepeated: boolean): Promise<void> {
    function close(succeeded: boolean): void {
      forgetPayment(payment)
      held.set('pending', null)
      playerDrafts.finishPayment(payment.request_id, succeeded)
    }
    try {
      await payFromWallet(payment)
    } catch (error) {
      const amount = formatMoney(payment.amount)
      if (!REFUSED_FOR_GOOD.includes(apiErrorOf(error)?.status ?? 0)) {
        const unknown = translate('chrome.wallet.uncertain', { amount })
        return failed(apiErrorText(error, translate('chrome.wallet.pay_failed')), unknown)
      }
      close(false)
      const reason = apiErrorText(error)
      const named = translate('chrome.wallet.refused', { amount, reason })
      return failed(isRepeated ? named : reason, named) // the form may say something else by now
    }
    close(true)
    paid(payment)
  }

  /** `form` is emptied once the payment has gone through. */
  const pay = (wish: PaymentWish, form: { clear(): void }) =>
    whileBusy(async (held) => {
      if (held.value.pending) return
      const payment: WalletPayment = { ...payer, request_id: newId(), ...wish }
      playerDrafts.rememberPayment(payment.request_id, form)
      let earlier: WalletPayment | null
      try {
        earlier = await storeUnlessTaken(payment)
      } catch {
        return failed(translate('chrome.wallet.store_failed'))
      }
      held.set('pending', earlier ?? payment)
      if (earlier) failed(translate('chrome.wallet.earlier_first'))
      else await send(payment, held, false)
    })

  const resend = () =>
    whileBusy(async (held) => {
      const payment = held.value.pending
      if (!payment) return
      if (storedPayment(payer)?.request_id === payment.request_id) return send(payment, held, true)
      // Another tab has had its answer. An older history would say that the money never went.
      if (!(await readHistory())) return
      held.set('pending', storedPayment(payer)) // after a refusal, the player may have paid anew there
      playerDrafts.finishPayment(payment.request_id, false)
      answeredElsewhere(payment)
    })

  return {
    pending,
    isPaying: draft.busy,
    pay,
    resend,

    /** Takes over what an earlier page, or another tab, has left unanswered. */
    adoptStored(): void {
      if (!draft.busy.value) pending.value ??= storedPayment(payer)
    },
  }
}
