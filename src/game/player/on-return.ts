import { onScopeDispose } from 'vue'

/** The player looks at the page again. Another tab or device may have used, bought or paid something meanwhile. */
export function onReturn(callback: () => void): void {
  const look = () => document.hidden || callback()
  document.addEventListener('visibilitychange', look)
  window.addEventListener('focus', look)
  onScopeDispose(() => {
    document.removeEventListener('visibilitychange', look)
    window.removeEventListener('focus', look)
  })
}
