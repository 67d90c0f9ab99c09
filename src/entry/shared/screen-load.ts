/**
 * Loads data for the screens that come before the game. A failed load is repeated until it succeeds, unless the backend
 * has refused the request. Meanwhile the screen stays as it is. `action` is the key of the text that names the load in
 * an error message.
 */
import { computed } from 'vue'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createLatestLoad } from '@/game/core/stores/latest-load'

export function useScreenLoad(action: string) {
  const { error, loading, load, reset } = createLatestLoad()
  return {
    loading,
    error: computed(() => (error.value === null ? '' : actionErrorText(error.value, translate(action)))),
    /**
     * Passes the loaded data to `land`, unless a newer load has begun. `readAnew` runs when the language changes. By
     * default it does nothing, because the player may be filling in a form.
     */
    read: <Value>(fetch: () => Promise<Value>, land: (value: Value) => void, readAnew = () => {}) =>
      load(fetch, land, readAnew),
    reset,
  }
}
