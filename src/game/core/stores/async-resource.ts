import { type ShallowRef, computed, shallowRef } from 'vue'
import { createLatestLoad } from './latest-load'

/** Something that is loaded again and again: only the latest load counts, and what was there stays while it runs. */
export function createAsyncResource<Value>(initial: Value) {
  const data: ShallowRef<Value> = shallowRef(initial)
  const loaded = shallowRef(initial !== null)
  const { error, lastingError, loading, load, settled, reset } = createLatestLoad()
  let next: (() => Promise<Value>) | null = null
  let turns: Promise<void> | null = null

  function land(value: Value): void {
    if (value === undefined) throw new TypeError('The answer lacks what was asked for') // or it would seem to load for ever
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
    pending: computed(() => loading.value && !loaded.value), // there is nothing to show yet

    /**
     * The value, or null when the load failed or something newer took over. Never rejects. `loadAnew`: what to do when
     * the language changes, if not the same.
     */
    load: async (fetch: () => Promise<Value>, loadAnew?: () => unknown): Promise<Value | null> =>
      (await load(fetch, land, loadAnew)) ? data.value : null,

    settled,

    /** For news that may come faster than its answers: never two loads at once; all who ask during one share the next. */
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
