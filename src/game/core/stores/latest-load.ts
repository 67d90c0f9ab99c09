import { shallowRef } from 'vue'
import { isFinalRefusal } from '@/app/http/error-text'
import { storedUserId } from '@/app/session/session'
import { createFailureNote } from './failed-loads'
import { createLanguageNote } from './language-loads'

type Fetch<Value> = () => Promise<Value>
type Land<Value> = (value: Value) => void

const PATIENCE = 4 // failures in a row before `lastingError` is set: the first try and three repeats

/** Creates a loader. Only the answer of its latest load is used. `failed-loads.ts` repeats the load if it fails. */
export function createLatestLoad() {
  const error = shallowRef<unknown>(null)
  const lastingError = shallowRef<unknown>(null) // set after several failures in a row, or at once by a final refusal
  const loading = shallowRef(false)
  const noteFailure = createFailureNote()
  const noteLanguage = createLanguageNote()
  let latest = 0
  let failures = 0
  let running: Promise<unknown> = Promise.resolve()
  let repeat: ((isRepeat?: boolean) => Promise<boolean>) | null = null // null unless the latest load has failed

  function forgetFailure(): void {
    failures = 0
    repeat = error.value = lastingError.value = null
    noteFailure(null)
  }

  /** `isRepeat`: an automatic repeat. While it runs, the screen keeps what it shows, even an error. */
  async function run<Value>(fetch: Fetch<Value>, land: Land<Value>, isRepeat = false): Promise<boolean> {
    latest += 1
    const turn = latest
    const reader = storedUserId() // a failed load is repeated only while this player is signed in
    if (!isRepeat) {
      loading.value = true
      forgetFailure()
    }
    try {
      const value = await fetch()
      if (turn !== latest) return false
      land(value) // throws for an incomplete answer, so that the load fails
      forgetFailure()
      return true
    } catch (failure) {
      if (turn !== latest) return false
      error.value = failure
      failures += 1
      if (failures >= PATIENCE || isFinalRefusal(failure)) lastingError.value = failure
      repeat = (isRepeat) => run(fetch, land, isRepeat)
      noteFailure(() => reader === storedUserId() && repeat?.(true), failure)
      return false
    } finally {
      if (turn === latest) loading.value = false
    }
  }

  /** True if this load succeeded and is the latest. Never rejects. `loadAnew` is called when the language changes. */
  function load<Value>(
    fetch: Fetch<Value>,
    land: Land<Value>,
    loadAnew: () => unknown = () => load(fetch, land),
  ): Promise<boolean> {
    noteLanguage(loadAnew)
    const landing = run(fetch, land)
    running = landing
    return landing
  }

  return {
    error,
    lastingError,
    loading,
    load,

    retry: (): Promise<boolean> | null => repeat && repeat(),

    async settled(): Promise<void> {
      while (loading.value) await running
    },

    /** Ignores the running load, and forgets a failed one. */
    reset(): void {
      latest += 1
      loading.value = false
      forgetFailure()
      noteLanguage(null)
    },
  }
}
