import { getCurrentScope, onScopeDispose } from 'vue'
import { isRefused } from '@/app/http/error-text'
import { createRetryTimer } from '@/app/http/retry'

type Load = () => unknown

interface Loader {
  returnsAtStart: number // the value of `returns` when the latest load began
  clock: ReturnType<typeof createRetryTimer>
}

const failed = new Map<Loader, Load>()
let returns = 0 // how often the live connection has come back

/** Called when the live connection is back. The banner for a lost connection promises these retries. */
export function repeatFailedLoads(): void {
  returns += 1
  for (const [loader, load] of failed) repeat(loader, load)
}

/** Repeats a load after a microtask. By then, loaders that reload by themselves have removed their failed load. */
function repeat(loader: Loader, load: Load): void {
  queueMicrotask(() => {
    if (failed.get(loader) !== load) return
    failed.delete(loader)
    loader.clock.cancel()
    loader.returnsAtStart = returns
    load()
  })
}

/** Called when the player leaves a resident: its failed loads must not be repeated for the next one. */
export function forgetFailedLoads(): void {
  for (const { clock } of failed.keys()) clock.reset()
  failed.clear()
}

/**
 * Returns a function with which a loader registers its failed load; passing null removes the load. If the failure is
 * passed, too, a timer repeats the load, unless it was refused. Nothing is repeated once the loader's effect scope has
 * ended.
 */
export function createFailureNote(): (load: Load | null, failure?: unknown) => void {
  const loader: Loader = { returnsAtStart: returns, clock: createRetryTimer() }
  const screen = getCurrentScope()
  function note(load: Load | null, failure?: unknown): void {
    if (!load || screen?.active === false) {
      failed.delete(loader)
      loader.clock.reset()
      loader.returnsAtStart = returns
      return
    }
    failed.set(loader, load)
    // If the connection came back during this load, the load is repeated at once.
    if (loader.returnsAtStart !== returns) repeat(loader, load)
    else if (failure && !isRefused(failure)) loader.clock.later(() => repeat(loader, load))
  }
  if (screen) onScopeDispose(() => note(null))
  return note
}
