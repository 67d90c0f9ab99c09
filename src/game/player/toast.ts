import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import type { Say } from '@/game/shared/messages/telling'

export type Toast = Say

export function usePlayerToast(): Toast {
  const notify = useNotifyStore()
  let warning = 0

  return (text, isGood = false) => {
    if (isGood || !text) notify.takeBackToast(warning) // now it is known
    if (!text) return
    const same = notify.toasts.find((shown) => shown.text === text) // offline, everything fails with the same words
    if (same) notify.takeBackToast(same.id)
    const id = notify.pushToast({ text, tone: 'neutral', icon: '•', importance: 'info' })
    if (!isGood) warning = id
  }
}
