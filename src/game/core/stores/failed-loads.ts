import { getCurrentScope, onScopeDispose } from 'vue'
import { isRefused } from '@/app/http/error-text'
import { createRetryTimer } from '@/app/http/retry'

type Load = () => unknown

interface Loader {
  heardOf: number // returns of the live connection, when its latest load began
  clock: ReturnType<typeof createRetryTimer>
}

const failed = new Map<Loader, Load>()
let returns = 0

/** The banner of a lost connection promises that what is missing comes by itself. */
export function repeatFailedLoads(): void {
  returns += 1
  for (const [loader, load] of failed) repeat(loader, load)
}

/** In a moment: whoever loads on the same news by itself comes first, and takes back its note. */
function repeat(loader: Loader, load: Load): void {
  queueMicrotask(() => {
    if (failed.get(loader) !== load) return
    failed.delete(loader)
    loader.clock.cancel()
    loader.heardOf = returns
    load()
  })
}

/** Whatever was loaded for one resident is nothing to ask for in another's name. */
export function forgetFailedLoads(): void {
  for (const { clock } of failed.keys()) clock.reset()
  failed.clear()
}

/**
 * For a loader, to note the load that has failed, or null when a new one begins or none is wanted any more. With the
 * failure it is repeated by the clock as well, if that may help. The note goes with what holds the loader.
 */
export function createFailureNote(): (load: Load | null, failure?: unknown) => void {
  const loader: Loader = { heardOf: returns, clock: createRetryTimer() }
  const screen = getCurrentScope()
  function note(load: Load | null, failure?: unknown): void {
    if (!load || screen?.active === false) {
      failed.delete(loader)
      loader.clock.reset()
      loader.heardOf = returns
      return
    }
    failed.set(loader, load)
    // A request that hung through an outage may fail only after it, with no other return to wait for.
    if (loader.heardOf !== returns) repeat(loader, load)
    else if (failure && !isRefused(failure)) loader.clock.later(() => repeat(loader, load))
  }
  if (screen) onScopeDispose(() => note(null))
  return note
}
