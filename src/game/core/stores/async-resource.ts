import { type ShallowRef, computed, shallowRef } from 'vue'
import { createFailureNote } from './failed-loads'

export type AsyncResource<Value> = ReturnType<typeof createAsyncResource<Value>>

/** Something that is loaded again and again: only the latest load counts, and what was there stays while it runs. */
export function createAsyncResource<Value>(initial: Value) {
  const data: ShallowRef<Value> = shallowRef(initial)
  const error = shallowRef<unknown>(null)
  const loaded = shallowRef(initial !== null)
  const running = shallowRef(false)
  const noteFailure = createFailureNote()
  let latest = 0

  function hold(value: Value): void {
    data.value = value
    loaded.value = value !== null
  }

  const resource = {
    data,
    error,
    loaded,
    pending: computed(() => running.value && !loaded.value),
    refreshing: computed(() => running.value && loaded.value),
    isInitialLoading: computed(() => running.value && !loaded.value),
    hasData: computed(() => loaded.value),

    /** The value, or null when the load failed or something newer took over. Never rejects. */
    async load(fetch: () => Promise<Value>, { keepPrevious = true } = {}): Promise<Value | null> {
      latest += 1
      const turn = latest
      error.value = null
      running.value = true
      noteFailure(null)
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
        noteFailure(() => resource.load(fetch, { keepPrevious }))
        if (!keepPrevious) hold(initial)
        return null
      } finally {
        if (turn === latest) running.value = false
      }
    },

    reset(value: Value = initial): void {
      latest += 1
      hold(value)
      error.value = null
      running.value = false
      noteFailure(null)
    },
  }
  return resource
}
