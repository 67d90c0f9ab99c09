import type { ShallowRef } from 'vue'
import { translate } from '@/app/messages/catalogue'
import { useUiStore } from '@/game/navigation/ui-store'
import { monthCardDaysLeft } from '@/game/shared/month-card/month-card'
import type { Toast } from '../toast'
import type { useAllowance } from './allowance'
import type { ChatConfirmation } from './chat'

interface Asking {
  allowance: ReturnType<typeof useAllowance>
  now: Readonly<ShallowRef<number>>
  confirmation: ShallowRef<ChatConfirmation | null>
  toast: Toast
}

/** Tells that the day's uses don't suffice, and offers the month card that brings more, unless the resident has one. */
export function tellTooFewUses(cost: number, left: number, { allowance, now, confirmation, toast }: Asking): void {
  const ui = useUiStore()
  const text = translate('chrome.player.chat.quota_short', { left, n: cost })
  const hasCard = monthCardDaysLeft(allowance.monthCard.value.until, now.value) > 0
  if (ui.playerPageOpen || !allowance.offersShop.value || hasCard) return toast(text)
  confirmation.value = {
    about: 'shop',
    text: `${text} ${translate('chrome.player.chat.quota_month_card')}`,
    confirmLabel: translate('chrome.player.chat.go_shop'),
    run: () => ui.openScreen('player.shop'),
  }
}
