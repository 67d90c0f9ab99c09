import { type ShallowRef, computed, shallowRef } from 'vue'
import { createLatestLoad } from './latest-load'

/** A value that can be loaded repeatedly. Only the latest load counts; the old value stays while it runs. */
export function createAsyncResource<Value>(initial: Value) {
  const data: ShallowRef<Value> = shallowRef(initial)
  const loaded = shallowRef(initial !== null)
  const { error, lastingError, loading, load, settled, reset } = createLatestLoad()
  let next: (() => Promise<Value>) | null = null
  let turns: Promise<void> | null = null

  function land(value: Value): void {
    // Screens would treat an undefined value as still loading.
    if (value === undefined) throw new TypeError('The answer lacks the requested value')
    data.value = value
    loaded.value = true
  }

  async function takeTurns(): Promise<void> {
    while (next) {
      const fetch = next
      next = null
      await load(fetch, land)
    }
    turns = null
  }

  return {
    data,
    error,
    lastingError,
    loaded,
    loading,
    pending: computed(() => loading.value && !loaded.value),

    /**
     * Loads the value. Resolves to null if the load failed or a newer one took over; never rejects. `loadAnew` is
     * called when the language changes; by default, the same load runs again.
     */
    load: async (fetch: () => Promise<Value>, loadAnew?: () => unknown): Promise<Value | null> =>
      (await load(fetch, land, loadAnew)) ? data.value : null,

    settled,

    /** Runs one load at a time. Several calls during a load lead to one more load, with the latest `fetch`. */
    loadInTurn(fetch: () => Promise<Value>): Promise<void> {
      next = fetch
      return (turns ??= takeTurns())
    },

    reset(value: Value = initial): void {
      reset()
      next = turns = null
      data.value = value
      loaded.value = value !== null
    },
  }
}
