import { shallowRef } from 'vue'
import { isRefused } from '@/app/http/error-text'
import { storedUserId } from '@/app/session/session'
import { createFailureNote } from './failed-loads'
import { createLanguageNote } from './language-loads'

type Fetch<Value> = () => Promise<Value>
type Land<Value> = (value: Value) => void

const PATIENCE = 4 // failures in a row, of which the last three were repeats

/** Loads one thing again and again: only the latest load lands, and one that has failed is repeated until it does. */
export function createLatestLoad() {
  const error = shallowRef<unknown>(null)
  const lastingError = shallowRef<unknown>(null) // once repeating has not helped
  const loading = shallowRef(false)
  const noteFailure = createFailureNote()
  const noteLanguage = createLanguageNote()
  let latest = 0
  let failures = 0
  let running: Promise<unknown> = Promise.resolve()
  let repeat: ((isRepeat?: boolean) => Promise<boolean>) | null = null // the load that has failed

  function forgetFailure(): void {
    failures = 0
    repeat = error.value = lastingError.value = null
    noteFailure(null)
  }

  /** What is shown stays while the client repeats a load by itself, be it the failure. */
  async function run<Value>(fetch: Fetch<Value>, land: Land<Value>, isRepeat = false): Promise<boolean> {
    latest += 1
    const turn = latest
    const reader = storedUserId() // it is repeated for nobody else
    if (!isRepeat) {
      loading.value = true
      forgetFailure()
    }
    try {
      const value = await fetch()
      if (turn !== latest) return false
      land(value) // an answer that lacks what was asked for has failed, too
      forgetFailure()
      return true
    } catch (failure) {
      if (turn !== latest) return false
      error.value = failure
      failures += 1
      if (failures >= PATIENCE || isRefused(failure)) lastingError.value = failure
      repeat = (isRepeat) => run(fetch, land, isRepeat)
      noteFailure(() => reader === storedUserId() && repeat?.(true), failure)
      return false
    } finally {
      if (turn === latest) loading.value = false
    }
  }

  /** Whether this very load has landed. Never rejects. `loadAnew`: what to do instead in another language. */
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

    /** The load that has failed, once more; null if none has. */
    retry: (): Promise<boolean> | null => repeat && repeat(),

    /** Resolves once nothing is loading any more, though one load may overtake the other. */
    async settled(): Promise<void> {
      while (loading.value) await running
    },

    /** Drops what is running or has failed. */
    reset(): void {
      latest += 1
      loading.value = false
      forgetFailure()
      noteLanguage(null)
    },
  }
}
