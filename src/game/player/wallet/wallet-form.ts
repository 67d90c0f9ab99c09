/** What the player has chosen and typed, and the resulting payment. There is a form for each tab and offer. */
import { computed, reactive, type Ref } from 'vue'
import type { Payer, WalletState, WalletWish } from '@/app/api/wallet'
import { formatMoney } from '@/app/format/money'
import { plainDigits } from '@/app/format/typed'
import { translate } from '@/app/messages/catalogue'
import { bindPlayerDraft } from '@/game/core/stores/game-store'
import { useUiStore } from '@/game/navigation/ui-store'
import type { WalletMenu } from './wallet-menu'

type PaymentWish = Omit<WalletWish, keyof Payer>

const MOST_MONEY = 1e9

export const BLANK_FORM = { amount: '', quantity: '1', note: '', destination: '' }

function wholeIn(text: string, most = Number.MAX_SAFE_INTEGER): number | null {
  const digits = plainDigits(text)
  const number = /\.\d{3}/.test(digits) ? 0 : Number(digits) // refuses 1.000, which may mean one or a thousand
  return Number.isInteger(number) && number >= 1 && number <= most ? number : null
}

export type WalletForm = ReturnType<typeof useWalletForm>

export function useWalletForm(wallet: Ref<WalletState | null>, { menu, offers }: WalletMenu) {
  const ui = useUiStore()
  const tab = computed(() => ui.playerWalletTab)

  const product = bindPlayerDraft(() => `wallet-selection:${tab.value}`, { product: '' }).field('product')
  const offerKey = computed({
    get: () => (tab.value === 'food' ? (ui.playerFoodKey ?? '') : product.value),
    set(key) {
      if (tab.value !== 'food') product.value = key
      else if (key) ui.openScreen('player.wallet.checkout', { productKey: key })
      else if (ui.playerFoodKey) ui.navigateBack()
    },
  })
  const offer = computed(() => offers.value.find(({ key }) => key === offerKey.value) ?? null)

  const key = computed(() => `wallet:${tab.value}:${offerKey.value}`)
  const draft = bindPlayerDraft(() => key.value, BLANK_FORM)
  const [amountText, quantityText] = [draft.field('amount'), draft.field('quantity')]
  const [note, chosenPlace] = [draft.field('note'), draft.field('destination')]

  /**
   * Where the food is delivered. Once the resident has left the chosen place, it may no longer be offered. Then the
   * food is delivered to the resident's current place.
   */
  const destination = computed({
    get() {
      if (!chosenPlace.value) return ''
      const addresses = menu.value?.addresses ?? []
      const chosen = addresses.find(({ destination_id }) => destination_id === chosenPlace.value)
      const current = addresses.find(({ kinds }) => kinds.includes('current'))
      return (chosen ?? current)?.destination_id ?? ''
    },
    set: (id) => void (chosenPlace.value = id),
  })

  const amount = computed(() => wholeIn(amountText.value, MOST_MONEY))
  const quantity = computed(() => wholeIn(quantityText.value))
  const total = computed(() =>
    tab.value === 'transfer' ? amount.value : quantity.value && quantity.value * (offer.value?.total_price ?? 0),
  )
  const isTooMany = computed(() => tab.value === 'food' && (quantity.value ?? 0) > (menu.value?.max_quantity ?? 0))
  const isTooDear = computed(() => wallet.value !== null && (total.value ?? 0) > wallet.value.balance)

  const fee = computed(() => Math.ceil(((amount.value ?? 0) * (wallet.value?.transfer_fee_percent ?? 0)) / 100))
  const isAllFee = computed(() => tab.value === 'transfer' && amount.value !== null && fee.value >= amount.value)
  const breakdown = computed(() => {
    if (tab.value !== 'transfer' || !amount.value || !wallet.value) return ''
    const received = formatMoney(amount.value - fee.value)
    return translate('chrome.wallet.transfer_breakdown', { fee: formatMoney(fee.value), received })
  })

  const wish = computed((): PaymentWish | null => {
    const [operation, sum] = [tab.value, wholeIn(String(total.value), MOST_MONEY)]
    if (operation === 'history' || !sum || !wallet.value || isTooDear.value || isAllFee.value) return null
    const spend = { operation, amount: sum, note: note.value.trim() }
    if (operation === 'transfer')
      return { ...spend, quantity: 1, product_id: null, shop_id: null, destination_id: null }

    if (!offer.value?.available || !quantity.value || isTooMany.value) return null
    const { product_id, shop_id } = offer.value
    const goods = { ...spend, quantity: quantity.value, product_id, shop_id }
    if (operation !== 'food') return { ...goods, destination_id: null }
    return destination.value ? { ...goods, destination_id: destination.value } : null
  })

  return reactive({
    key, // the key of the draft that holds what is typed
    tab,
    offerKey,
    offer,
    amountText,
    quantityText,
    note,
    destination,
    amount,
    quantity,
    total,
    isTooMany,
    isTooDear,
    isAllFee,
    breakdown,
    wish,
  })
}
