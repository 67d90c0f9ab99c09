/** Joins the wallet's parts: its figures, the menu, the form and the payment. */
import { computed, onScopeDispose, ref, watch } from 'vue'
import { formatMoney } from '@/app/format/format'
import { translate } from '@/app/messages/catalogue'
import { useGameStore } from '@/game/core/stores/game-store'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { useUiStore } from '@/game/navigation/ui-store'
import type { Payer } from './stored-payment'
import { useWalletForm } from './wallet-form'
import { useWalletMenu } from './wallet-menu'
import { useWalletPayment } from './wallet-payment'
import { useWalletSync } from './wallet-sync'

export function useWalletPage(payer: Payer, isActive: () => boolean) {
  const [game, ui, notify] = [useGameStore(), useUiStore(), useNotifyStore()]
  const paymentError = ref('')
  const historyNote = ref('')
  let isAlive = true
  onScopeDispose(() => (isAlive = false))
  const isInView = () => isAlive && isActive()

  const goods = useWalletMenu(payer.role_id, () => ui.playerWalletTab, isActive)
  const figures = useWalletSync(payer.role_id, isActive, () => goods.menu.value?.food_loading && goods.load())
  const form = useWalletForm(figures.wallet, goods)
  const payment = useWalletPayment(payer, {
    async readHistory() {
      figures.sync()
      await figures.syncing.value
      return isInView() && !figures.syncError.value
    },
    paid({ product_id, amount }) {
      if (game.currentRoleId === payer.role_id) {
        const gift = goods.offers.value.find((offer) => offer.product_id === product_id)
        game.recordScenePlayerGift(gift?.name ?? formatMoney(amount))
      }
      if (isInView()) ui.showPlayerWalletHistory()
    },
    answeredElsewhere({ amount }) {
      ui.showPlayerWalletHistory()
      historyNote.value = translate('chrome.wallet.answered_elsewhere', { amount: formatMoney(amount) })
    },
    failed(text, whenAway = text) {
      paymentError.value = text
      // Who has gone elsewhere would otherwise take the money for sent.
      if (!isInView() && game.currentRoleId === payer.role_id)
        notify.pushToast({ tone: 'red', icon: 'money', text: whenAway })
    },
  })

  const isCurrent = computed(() => !figures.syncing.value && !goods.loading.value && !goods.error.value)

  watch(isActive, (active) => active && payment.adoptStored(), { immediate: true })
  // A refusal is about the form that was sent, and does not follow the player to another.
  watch(
    [isActive, () => form.tab],
    (_, [wasActive]) => wasActive && !payment.pending.value && (paymentError.value = ''),
  )
  watch([isActive, () => form.tab], ([active, tab]) => {
    if (!active || tab !== 'history') historyNote.value = ''
  })
  watch(
    payment.isPaying,
    (paying) => {
      if (paying) return void (paymentError.value = '')
      figures.sync()
      // It may have been refused for a price or an address that has changed.
      if (paymentError.value && !payment.pending.value) goods.load()
    },
    { flush: 'sync' },
  )

  return {
    ...figures,
    goods,
    form,
    pending: payment.pending,
    isPaying: payment.isPaying,
    isCurrent,
    historyNote,
    error: computed(() => paymentError.value || figures.syncError.value || goods.error.value),
    resend: payment.resend,

    pay(): void {
      if (form.wish && isCurrent.value) void payment.pay(form.wish, form.capture())
    },

    retry(): void {
      if (payment.pending.value && !figures.syncError.value) return void payment.resend()
      paymentError.value = ''
      figures.sync()
      goods.load()
    },
  }
}
