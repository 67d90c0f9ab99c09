import { onScopeDispose } from 'vue'

/** Calls back when the player returns to the page: another tab or device may have used or paid something meanwhile. */
export function onReturn(callback: () => void): void {
  const look = () => document.hidden || callback()
  document.addEventListener('visibilitychange', look)
  window.addEventListener('focus', look)
  onScopeDispose(() => {
    document.removeEventListener('visibilitychange', look)
    window.removeEventListener('focus', look)
  })
}
