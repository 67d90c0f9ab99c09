import { type ShallowRef, computed, shallowRef } from 'vue'
import { createFailureNote } from './failed-loads'
import { createLanguageNote } from './language-loads'

export type AsyncResource<Value> = ReturnType<typeof createAsyncResource<Value>>

/** Something that is loaded again and again: only the latest load counts, and what was there stays while it runs. */
export function createAsyncResource<Value>(initial: Value) {
  const data: ShallowRef<Value> = shallowRef(initial)
  const error = shallowRef<unknown>(null)
  const loaded = shallowRef(initial !== null)
  const loading = shallowRef(false)
  const noteFailure = createFailureNote()
  const noteLanguage = createLanguageNote()
  let latest = 0

  const resource = {
    data,
    error,
    loaded,
    loading,
    pending: computed(() => loading.value && !loaded.value), // there is nothing to show yet

    /** The value, or null when the load failed or something newer took over. Never rejects. */
    async load(fetch: () => Promise<Value>): Promise<Value | null> {
      latest += 1
      const turn = latest
      error.value = null
      loading.value = true
      noteFailure(null)
      noteLanguage(() => resource.load(fetch))
      try {
        const value = await fetch()
        if (turn !== latest) return null
        if (value === undefined) throw new TypeError('The answer lacks what was asked for') // or it would seem to load for ever
        data.value = value
        loaded.value = true
        return value
      } catch (failure) {
        if (turn !== latest) return null
        error.value = failure
        noteFailure(() => resource.load(fetch))
        return null
      } finally {
        if (turn === latest) loading.value = false
      }
    },

    reset(value: Value = initial): void {
      latest += 1
      data.value = value
      loaded.value = value !== null
      error.value = null
      loading.value = false
      noteFailure(null)
      noteLanguage(null)
    },
  }
  return resource
}
