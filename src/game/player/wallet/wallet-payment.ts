/**
 * Sends one payment at a time for a resident. An unanswered payment is sent again only when the player retries. It is
 * stored for all browser tabs in `app/api/wallet.ts`. The draft here keeps what this tab must still tell the player.
 */
import { shallowRef, watch } from 'vue'
import {
  closePayment,
  isAmong,
  isOpen,
  lastLeaving,
  openPayment,
  type Payer,
  payFromWallet,
  type Payment,
  unansweredPayment,
  type WalletRequest,
  type WalletWish,
} from '@/app/api/wallet'
import { apiErrorText } from '@/app/http/error-text'
import { apiErrorOf } from '@/app/http/request'
import { translate } from '@/app/messages/catalogue'
import { follow } from '@/app/sending/follow'
import { NeverArrived, Unanswered } from '@/app/sending/unanswered'
import { bindPlayerDraft } from '@/game/core/stores/game-store'
import { BLANK_FORM } from './wallet-form'
import type { useWalletSync } from './wallet-sync'

// If a payment isn't in the wallet's history after this time, it counts as lost. A busy backend takes up to a minute.
const GIVE_UP_AFTER_MS = 75_000

interface Outcomes {
  paid(payment: Payment, isLate: boolean): void
  failed(payment: WalletWish, reason: string): void
  answeredElsewhere(): void // the answer came in another tab, or while the wallet was closed: the history shows it
}

/** `form` is the key of the form's draft, which is cleared once the payment has succeeded. */
type Sent = Payment & { form: string }

interface PaymentDraft {
  sent: Sent | null // the payment whose outcome this tab will show; another tab may have sent it
  lost: Payment | null // seems never to have reached the backend; if the player pays the same again, its id is reused
}

export function useWalletPayment(
  payer: Payer,
  { wallet }: ReturnType<typeof useWalletSync>,
  { paid, failed, answeredElsewhere }: Outcomes,
) {
  const draft = bindPlayerDraft<PaymentDraft>('wallet-payment', { sent: null, lost: null })
  const [isPaying, sent, lost] = [draft.busy, draft.field('sent'), draft.field('lost')]
  const pending = shallowRef<Payment | null>(null)
  let sentAt = 0 // when this tab sent the pending payment, or first saw it

  /** The latest time at which this tab or another may have sent the payment. */
  const lastSentAt = (): number => Math.max(sentAt, lastLeaving(payer))

  /**
   * Updates `pending`. Another tab may have sent a payment meanwhile, or got the answer to the pending payment. Once
   * the payment in `sent` is answered, this also clears its form, unless the payment was `refused`.
   */
  function refreshPending(refused?: Payment): Payment | null {
    const unanswered = unansweredPayment(payer)
    if (unanswered?.request_id !== pending.value?.request_id) sentAt = Date.now()
    pending.value = unanswered
    if (sent.value && !isOpen(sent.value)) {
      const { request_id, form } = sent.value
      if (request_id !== refused?.request_id) bindPlayerDraft(form, BLANK_FORM).capture().clear()
      sent.value = null
    }
    return pending.value
  }
  const sentBefore = sent.value // a payment that had no answer yet when the wallet was last closed
  refreshPending()
  if (sentBefore && !sent.value) answeredElsewhere()

  function settle(payment: Payment, isLate = false): void {
    closePayment(payment)
    refreshPending()
    paid(payment, isLate)
  }

  /** Ends a payment that has apparently failed. Its form keeps what the player typed, for another try. */
  function giveUp(payment: Payment, error: unknown): void {
    closePayment(payment)
    refreshPending(payment)
    lost.value = payment
    failed(payment, reasonOf(error))
  }

  const mayBeAmong = (spends: WalletRequest[], { operation, amount, shown_spends = [] }: Payment): boolean =>
    spends.some((one) => one.operation === operation && one.amount === amount && !shown_spends.includes(one.id))

  function surelyNeverArrived(payment: Payment, spends: WalletRequest[]): boolean {
    if (payment.since === undefined || !isOpen(payment)) return false
    return Math.abs(Date.now() - lastSentAt()) >= GIVE_UP_AFTER_MS && !mayBeAmong(spends, payment)
  }

  watch([wallet, isPaying], () => {
    if (isPaying.value) return
    const [payment, spends] = [pending.value, wallet.value?.requests]
    // The payment that seemed lost may have been made after all. Then the next payment must not reuse its id.
    if (lost.value && spends && mayBeAmong(spends, lost.value)) lost.value = null
    if (payment && spends && isAmong(spends, payment)) settle(payment)
    else if (payment && spends && surelyNeverArrived(payment, spends)) giveUp(payment, new NeverArrived())
    // If another tab has got the answer to the payment, this tab opens the history, which shows the outcome.
    else if (!refreshPending() && payment) answeredElsewhere()
  })

  /** If no answer came, and the payment may have been made, the text says that the outcome is unknown. */
  function reasonOf(error: unknown): string {
    const { status, isBackends } = apiErrorOf(error) ?? {}
    const isUnknown = error instanceof Unanswered && !(status && isBackends)
    return apiErrorText(isUnknown ? null : error, pending.value && translate('chrome.wallet.pay_failed'))
  }

  async function send(payment: Payment, isFirst = false): Promise<void> {
    if (isPaying.value) return
    sentAt = Date.now()
    const { finish } = draft.capture()
    isPaying.value = true
    let isLate = false
    await follow(payFromWallet(payment), {
      done: () => pending.value && settle(payment, isLate), // unless the wallet's history or another tab has settled it
      failed(error) {
        isLate = true
        const isKnown = error instanceof NeverArrived
        if (isKnown && !isOpen(payment)) return // outcome already known from the wallet's history or another tab
        if (isKnown && lastSentAt() > sentAt + 1000) return // another tab sent the payment again: it may still arrive
        if (isKnown || (isFirst && apiErrorOf(error)?.hasLeft === false)) return giveUp(payment, error)
        if (error instanceof Unanswered && !isOpen(payment) && !refreshPending()) return answeredElsewhere()
        refreshPending(payment)
        failed(payment, reasonOf(error))
      },
    })
    finish()
  }

  /** Remembers another tab's payment. So this tab, too, tells the player the payment's outcome, even after a reload. */
  function waitFor(payment: Payment): void {
    sent.value ??= { ...payment, form: '' }
  }

  return {
    pending,
    isPaying,

    /** `form` is the key of the draft that is cleared once the payment has succeeded. */
    pay(wish: WalletWish, form: string): void {
      if (isPaying.value) return
      const other = refreshPending()
      if (other) return waitFor(other)
      pending.value = openPayment(wish, wallet.value?.requests, lost.value)
      lost.value = null
      if (!pending.value) return failed(wish, translate('chrome.wallet.store_failed'))
      sent.value = { ...pending.value, form }
      void send(pending.value, true)
    },

    /** Sends the same payment again with the same id, so that it can't be charged twice. */
    resend(): void {
      if (!pending.value || !isOpen(pending.value)) return answeredElsewhere()
      waitFor(pending.value)
      void send(pending.value)
    },
  }
}
