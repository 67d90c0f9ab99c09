import { onScopeDispose } from 'vue'

/** Calls back when the player returns to the page, because another tab or device may have changed the loaded data. */
export function onReturn(callback: () => void): void {
  const look = () => document.hidden || callback()
  document.addEventListener('visibilitychange', look)
  window.addEventListener('focus', look)
  onScopeDispose(() => {
    document.removeEventListener('visibilitychange', look)
    window.removeEventListener('focus', look)
  })
}
