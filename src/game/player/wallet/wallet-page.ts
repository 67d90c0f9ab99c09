/** Joins the wallet's parts: its data, the menu, the form and the payment. */
import { computed, onScopeDispose, ref, shallowRef, watch } from 'vue'
import type { Payer, Payment } from '@/app/api/wallet'
import { formatMoney } from '@/app/format/money'
import { translate } from '@/app/messages/catalogue'
import { useMessageOrNews } from '@/app/sending/news'
import { useGameStore } from '@/game/core/stores/game-store'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { useUiStore } from '@/game/navigation/ui-store'
import { useWalletForm } from './wallet-form'
import { missingIn, withPaid } from './wallet-history'
import { useWalletMenu } from './wallet-menu'
import { useWalletPayment } from './wallet-payment'
import { useWalletSync } from './wallet-sync'

const ON_ITS_WAY_MS = 10_000 // for this long, a new payment is shown even if the loaded wallet lacks it

export function useWalletPage(payer: Payer, isActive: () => boolean) {
  const [game, ui, notify] = [useGameStore(), useUiStore(), useNotifyStore()]
  const paymentError = ref('')
  let isAlive = true
  onScopeDispose(() => (isAlive = false))
  const isInView = () => isAlive && isActive()

  const walletMenu = useWalletMenu(payer.role_id, () => ui.playerWalletTab, isActive)
  const recentPayments = shallowRef<Payment[]>([])
  const walletData = useWalletSync(
    payer.role_id,
    isActive,
    () => (walletMenu.menu.value?.food_loading || walletMenu.menu.value?.isOld) && walletMenu.load(),
    (now) => missingIn(now, recentPayments.value).length > 0,
  )
  const wallet = computed(() => walletData.wallet.value && withPaid(walletData.wallet.value, recentPayments.value))
  const form = useWalletForm(wallet, walletMenu)
  let hasChangedTab = false // whether the player has opened another wallet tab during the payment
  const sayElsewhere = useMessageOrNews((text, isGood) => {
    notify.pushToast({ tone: isGood ? 'green' : 'red', icon: 'money', text })
  })
  const payment = useWalletPayment(payer, walletData, {
    paid(payment, isLate) {
      const { product_id, amount } = payment
      paymentError.value = ''
      recentPayments.value = [...recentPayments.value, payment]
      setTimeout(() => (recentPayments.value = recentPayments.value.filter((one) => one !== payment)), ON_ITS_WAY_MS)
      walletData.reload()
      if (game.currentRoleId === payer.role_id) {
        const gift = walletMenu.offers.value.find((offer) => offer.product_id === product_id)
        game.recordScenePlayerGift(gift?.name ?? formatMoney(amount))
      }
      if (isInView() && !hasChangedTab) ui.showPlayerWalletHistory()
      else if (!isLate) sayElsewhere(translate('chrome.wallet.paid', { amount: formatMoney(amount) }), true)
    },
    failed({ amount }, reason) {
      walletData.sync()
      walletMenu.load() // a changed price or delivery address may be why the payment failed
      paymentError.value = reason
      // A player who has left the page would otherwise think that the money was sent.
      const action = `${translate('chrome.api.pay')} ${formatMoney(amount)}`
      if (!isInView()) sayElsewhere(translate('common.news', { action, text: reason }))
    },
    answeredElsewhere() {
      walletData.reload()
      if (isAlive) ui.showPlayerWalletHistory()
    },
  })

  const isCurrent = computed(() => !walletData.syncing.value && !walletMenu.loading.value && !walletMenu.error.value)

  // The message about a failed payment refers to the form in the open tab. So the message disappears when the player
  // opens another tab or leaves the wallet.
  watch(
    [isActive, () => form.tab],
    (_, [wasActive]) => wasActive && !payment.pending.value && (paymentError.value = ''),
  )
  watch(walletData.syncError, (failure) => !failure && !payment.pending.value && (paymentError.value = ''))
  watch(
    () => form.tab,
    () => (hasChangedTab = payment.pending.value !== null),
  )
  watch(payment.isPaying, (paying) => paying && begin(), { flush: 'sync' })

  function begin(): void {
    paymentError.value = ''
    hasChangedTab = false
  }

  return {
    ...walletData,
    wallet,
    walletMenu,
    form,
    pending: payment.pending,
    isPaying: payment.isPaying,
    isCurrent,
    error: computed(() => paymentError.value || walletData.syncError.value || walletMenu.error.value),
    /** For failed loads only, not for a refused payment. */
    canRetry: computed(() => Boolean(walletData.syncError.value || walletMenu.error.value)),
    resend: payment.resend,

    pay(): void {
      if (form.wish && isCurrent.value) payment.pay({ ...payer, ...form.wish }, form.key)
    },

    /** For the Retry button of an error message. An unanswered payment has its own button, which calls `resend`. */
    retry(): void {
      // Rarely, no load has failed, and the message is about the unanswered payment.
      if (payment.pending.value && !walletData.syncError.value) return payment.resend()
      paymentError.value = ''
      walletData.sync()
      walletMenu.load()
    },
  }
}
