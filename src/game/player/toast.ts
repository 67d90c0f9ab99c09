import { useGameStore } from '@/game/core/stores/game-store'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'

export type Toast = (text: string) => void

/** Not an event: a send that fails after the player has left the surface is still told, unless the role is another. */
export function usePlayerToast(): Toast {
  const [game, notify] = [useGameStore(), useNotifyStore()]
  const { currentWorldId, currentRoleId } = game
  return (text) => {
    if (game.currentWorldId !== currentWorldId || game.currentRoleId !== currentRoleId) return
    notify.toasts = notify.toasts.filter((shown) => shown.text !== text) // offline, everything fails with the same words
    notify.pushToast({ text, tone: 'neutral', icon: '•', importance: 'info' })
  }
}
