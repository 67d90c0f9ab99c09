/** One payment at a time for a resident. It stands in the form's place until it is known what became of it. */
import { type Payer, payerOf, payFromWallet, type WalletWish } from '@/app/api/wallet'
import { formatMoney } from '@/app/format/money'
import { apiErrorText } from '@/app/http/error-text'
import { apiErrorOf } from '@/app/http/request'
import { translate } from '@/app/messages/catalogue'
import { follow } from '@/app/sending/follow'
import { EarlierFirst, Unanswered } from '@/app/sending/unanswered'
import { bindPlayerDraft, useGameStore } from '@/game/core/stores/game-store'

interface Outcomes {
  paid(payment: WalletWish): void
  notSent(text: string): void
  failed(text: string, whenAway?: string): void // `whenAway` is for a player who doesn't see the payment beside it
}

const formOf = (payment: WalletWish): string => JSON.stringify(payment)

export function useWalletPayment(payer: Payer, { paid, notSent, failed }: Outcomes) {
  const { playerDrafts } = useGameStore()
  const draft = bindPlayerDraft<{ pending: WalletWish | null }>('wallet-payment', { pending: null })
  const pending = draft.field('pending')

  const stored = (): WalletWish | null => payFromWallet.unanswered(payerOf(payer))?.args[0] ?? null

  /** Whatever is shown as pending is also followed: else a retry might repeat what has been answered. */
  async function seekStored(): Promise<void> {
    const payment = stored()
    if (payment) await send(payment, true)
  }

  async function send(payment: WalletWish, isRepeated: boolean): Promise<void> {
    const held = draft.capture() // after a wait the draft may be another resident's
    const amount = formatMoney(payment.amount)
    let wasInDoubt = isRepeated
    held.set('pending', payment)
    await follow(payFromWallet(payment), {
      done() {
        held.set('pending', null)
        playerDrafts.finishPayment(formOf(payment), true)
        paid(payment)
      },
      failed(error) {
        if (error instanceof Unanswered) {
          wasInDoubt = true
          return failed(apiErrorText(error), translate('chrome.wallet.uncertain', { amount }))
        }
        held.set('pending', null)
        if (error instanceof EarlierFirst) {
          notSent(translate('chrome.wallet.earlier_first'))
          return seekStored()
        }
        playerDrafts.finishPayment(formOf(payment), false)
        const reason = apiErrorText(error, apiErrorOf(error) ? null : translate('chrome.wallet.store_failed'))
        const named = translate('chrome.wallet.refused', { amount, reason })
        failed(wasInDoubt ? named : reason, named) // the form may say something else by now
      },
    })
  }

  async function whileBusy(act: () => Promise<void>): Promise<void> {
    if (draft.busy.value) return
    const { finish } = draft.capture()
    draft.busy.value = true
    try {
      await act()
    } finally {
      finish()
    }
  }

  return {
    pending,
    isPaying: draft.busy,

    /** `form` is emptied once the payment has gone through. */
    pay: (payment: WalletWish, form: { clear(): void }) =>
      whileBusy(() => {
        playerDrafts.rememberPayment(formOf(payment), form)
        return send(payment, false)
      }),

    /** The same payment again: it can't be charged twice. */
    resend: () => whileBusy(async () => void (pending.value && (await send(pending.value, true)))),

    /** Finds out about what an earlier page, or another tab, has left unanswered. */
    adoptStored(): void {
      if (stored()) void whileBusy(seekStored)
      else if (!draft.busy.value) pending.value = null // it was answered elsewhere: a retry would be another payment
    },
  }
}
