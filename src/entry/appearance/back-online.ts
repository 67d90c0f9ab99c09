/*
 * Calls `tryAgain` at each `online` event until the Vue scope ends.
 */
import { onScopeDispose } from 'vue'

export function useBackOnline(tryAgain: () => void): void {
  window.addEventListener('online', tryAgain)
  onScopeDispose(() => window.removeEventListener('online', tryAgain))
}
