import type { ShallowRef } from 'vue'
import { translate } from '@/app/messages/catalogue'
import type { Say } from '@/game/navigation/toasts/replacing-toast'
import { useUiStore } from '@/game/navigation/ui-store'
import { monthCardDaysLeft } from '@/game/shared/month-card/month-card'
import type { useAllowance } from './allowance'
import type { ChatConfirmation } from './chat'

export type Cost = 'urgent_message_cost' | 'call_cost'

interface Asking {
  allowance: ReturnType<typeof useAllowance>
  awaitQuota(): Promise<boolean>
  now: Readonly<ShallowRef<number>>
  confirmation: ShallowRef<ChatConfirmation | null>
  toast: Say
}

/**
 * Returns the cost, or null if the quota is too low or unknown. A quota that seems too low is loaded again first. If
 * the player does something else meanwhile, this returns null, too.
 */
export async function ensureQuotaFor(cost: Cost, asking: Asking): Promise<number | null> {
  const { quota: known } = asking.allowance
  const isEnough = () => known.value !== null && known.value.uses_left_today >= known.value[cost]
  if (!isEnough() && !(await asking.awaitQuota())) return null
  const quota = known.value
  if (quota && !isEnough()) tellQuotaTooLow(quota[cost], quota.uses_left_today, asking)
  return quota && isEnough() ? quota[cost] : null
}

function tellQuotaTooLow(cost: number, left: number, { allowance, now, confirmation, toast }: Asking): void {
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
