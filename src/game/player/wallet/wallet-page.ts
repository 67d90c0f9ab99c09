/** Joins the wallet's parts: its figures, the menu, the form and the payment. */
import { computed, onScopeDispose, ref, shallowRef, watch } from 'vue'
import type { Payer, Payment } from '@/app/api/wallet'
import { formatMoney } from '@/app/format/money'
import { translate } from '@/app/messages/catalogue'
import { useMessageOrNews } from '@/app/sending/news'
import { useGameStore } from '@/game/core/stores/game-store'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { useUiStore } from '@/game/navigation/ui-store'
import { onReturn } from '../on-return'
import { useWalletForm } from './wallet-form'
import { missingIn, withPaid } from './wallet-history'
import { useWalletMenu } from './wallet-menu'
import { useWalletPayment } from './wallet-payment'
import { useWalletSync } from './wallet-sync'

const ON_ITS_WAY_MS = 10_000 // how long a payment is shown although no load contains it

export function useWalletPage(payer: Payer, isActive: () => boolean) {
  const [game, ui, notify] = [useGameStore(), useUiStore(), useNotifyStore()]
  const paymentError = ref('')
  let isAlive = true
  onScopeDispose(() => (isAlive = false))
  const isInView = () => isAlive && isActive()

  const goods = useWalletMenu(payer.role_id, () => ui.playerWalletTab, isActive)
  const lately = shallowRef<Payment[]>([]) // payments of the last ten seconds
  const figures = useWalletSync(
    payer.role_id,
    isActive,
    () => goods.menu.value?.food_loading && goods.load(),
    (now) => missingIn(now, lately.value).length > 0,
  )
  const wallet = computed(() => figures.wallet.value && withPaid(figures.wallet.value, lately.value))
  const form = useWalletForm(wallet, goods)
  let hasTurned = false // the player has changed tabs during an open payment
  const sayElsewhere = useMessageOrNews((text, isGood) => {
    notify.pushToast({ tone: isGood ? 'green' : 'red', icon: 'money', text })
  })
  const payment = useWalletPayment(payer, figures, {
    paid(payment, isLate) {
      const { product_id, amount } = payment
      paymentError.value = ''
      lately.value = [...lately.value, payment]
      setTimeout(() => (lately.value = lately.value.filter((one) => one !== payment)), ON_ITS_WAY_MS)
      figures.readAnew()
      if (game.currentRoleId === payer.role_id) {
        const gift = goods.offers.value.find((offer) => offer.product_id === product_id)
        game.recordScenePlayerGift(gift?.name ?? formatMoney(amount))
      }
      if (isInView() && !hasTurned) ui.showPlayerWalletHistory()
      else if (!isLate) sayElsewhere(translate('chrome.wallet.paid', { amount: formatMoney(amount) }), true)
    },
    failed({ amount }, reason) {
      figures.sync()
      goods.load() // a changed price or address may be why the payment failed
      paymentError.value = reason
      // A player who has left the page would otherwise think that the money was sent.
      const action = `${translate('chrome.api.pay')} ${formatMoney(amount)}`
      if (!isInView()) sayElsewhere(translate('common.news', { action, text: reason }))
    },
    answeredElsewhere() {
      figures.readAnew()
      if (isAlive) ui.showPlayerWalletHistory()
    },
  })

  onReturn(figures.sync) // another tab may have paid

  const isCurrent = computed(() => !figures.syncing.value && !goods.loading.value && !goods.error.value)

  // A failed payment's error is about the form on that tab, so it disappears when the player changes tabs.
  watch(
    [isActive, () => form.tab],
    (_, [wasActive]) => wasActive && !payment.pending.value && (paymentError.value = ''),
  )
  // It also disappears when a sync succeeds again after a failure.
  watch(figures.syncError, (failure) => !failure && !payment.pending.value && (paymentError.value = ''))
  watch(
    () => form.tab,
    () => (hasTurned = payment.pending.value !== null),
  )
  watch(payment.isPaying, (paying) => paying && begin(), { flush: 'sync' })

  function begin(): void {
    paymentError.value = ''
    hasTurned = false
  }

  return {
    ...figures,
    wallet,
    goods,
    form,
    pending: payment.pending,
    isPaying: payment.isPaying,
    isCurrent,
    error: computed(() => paymentError.value || figures.syncError.value || goods.error.value),
    /** For failed loads only, not for a refused payment. */
    canRetry: computed(() => Boolean(figures.syncError.value || goods.error.value)),
    resend: payment.resend,

    pay(): void {
      if (form.wish && isCurrent.value) payment.pay({ ...payer, ...form.wish }, form.key)
    },

    retry(): void {
      if (payment.pending.value && !figures.syncError.value) return payment.resend()
      paymentError.value = ''
      figures.sync()
      goods.load()
    },
  }
}
