import { computed } from 'vue'
import { translate } from '@/app/messages/catalogue'
import { isNativeApp } from '@/app/native/shell'
import { useGameStore } from '@/game/core/stores/game-store'

/** The texts of the error card (`failure`, null while all is well), and what its main button does (`cure`). */
export function useEntryFailure(boot: { error: string | null }, connectionLost: () => boolean) {
  const game = useGameStore()
  const hasRole = computed(() => game.role !== null)

  const failure = computed(() => {
    if (!boot.error && !connectionLost() && hasRole.value) return null
    if (game.appVersionOutdated) {
      const text = isNativeApp() ? 'chrome.boot.app_outdated_desc_native' : 'chrome.boot.app_outdated_desc'
      return { title: translate('chrome.boot.app_outdated_title'), text: translate(text) }
    }
    const { error, realtimeDebugState } = game
    // An `error` that differs from `lastError` is the backend's own text, for example that the resident is gone.
    const backendMessage = error === realtimeDebugState.lastError ? null : error
    const [title, text] =
      connectionLost() && !backendMessage
        ? [translate('chrome.boot.connection_lost_title'), translate('chrome.boot.connection_lost_desc')]
        : [
            translate('chrome.boot.role_load_failed_title'),
            backendMessage ?? translate('chrome.boot.login_expired_desc'),
          ]
    return { title, text: boot.error ?? text }
  })
  const cure = computed(() => {
    if (game.appVersionOutdated && !isNativeApp()) return 'reload'
    // Entering the game again helps after a failed boot (`boot.error`), or if only the resident's data is missing.
    return boot.error !== null || (game.currentRoleId !== null && !connectionLost()) ? 'retry' : null
  })

  return { failure, cure }
}
