/**
 * What a screen before the game reads from the backend. What got no answer is read again by itself until it has one, and
 * the screen stays as it is meanwhile. `action` is the key of the text that names it in a failure's.
 */
import { computed } from 'vue'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createLatestLoad } from '@/game/core/stores/latest-load'

export function useReading(action: string) {
  const { error, loading, load, reset } = createLatestLoad()
  return {
    loading,
    error: computed(() => (error.value === null ? '' : actionErrorText(error.value, translate(action)))),
    /** Only the latest answer lands. `readAnew` is for a new language: the player may be in the middle of a form. */
    read: <Value>(fetch: () => Promise<Value>, land: (value: Value) => void, readAnew = () => {}) =>
      load(fetch, land, readAnew),
    reset,
  }
}
