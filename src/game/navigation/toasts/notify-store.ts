/** The toasts over the game screen: `pushToast` shows one, and it disappears by itself. */
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { useRoleStores } from '../role-stores'

interface Toast {
  id: number
  text: string // in the player's language
  tone: string // red, green, yellow or neutral
  icon: string // an icon's name or a short glyph
  importance: string // decides how long the toast stays; the backend may send unknown values
  leaving: boolean // its exit animation is running
}

type ToastMessage = Pick<Toast, 'text'> & Partial<Pick<Toast, 'tone' | 'icon' | 'importance'>>

const MOST = 3
const LEAVING_MS = 260
const USUAL_MS = 3600
const STAY_MS = new Map([
  ['low', 2400],
  ['high', 4800],
  ['critical', 4800],
  ['warn', 4800],
  ['key', 5600],
])

export const useNotifyStore = defineStore('notify', () => {
  const toasts = ref<Toast[]>([])
  let lastId = 0

  function pushToast({ text, tone, icon, importance }: ToastMessage): number {
    const id = ++lastId
    const toast = { id, text, tone: tone || 'neutral', icon: icon || '•', importance: importance || 'info' }
    toasts.value = [...toasts.value, { ...toast, leaving: false }].slice(-MOST)
    setTimeout(() => leave(id), STAY_MS.get(toast.importance) ?? USUAL_MS)
    return id
  }

  /** Removes a toast immediately, for example because it is no longer true. */
  function takeBackToast(id: number): void {
    toasts.value = toasts.value.filter((shown) => shown.id !== id)
  }

  function leave(id: number): void {
    if (document.hidden)
      return document.addEventListener('visibilitychange', () => setTimeout(leave, USUAL_MS, id), { once: true })
    const toast = toasts.value.find((shown) => shown.id === id)
    if (!toast) return // newer toasts may have replaced it
    toast.leaving = true
    setTimeout(takeBackToast, LEAVING_MS, id)
  }

  useRoleStores().register({ reset: () => (toasts.value = []) })

  return { toasts, pushToast, takeBackToast }
})
