import { getCurrentScope, onScopeDispose } from 'vue'
import { isFinalRefusal } from '@/app/http/error-text'
import { createRetryTimer } from '@/app/http/retry'

type Load = () => unknown

interface Loader {
  reconnectsAtStart: number // the value of `reconnects` when the latest load began
  clock: ReturnType<typeof createRetryTimer>
}

const failed = new Map<Loader, Load>()
let reconnects = 0

/** Called after every snapshot of the world. The banner for a lost connection promises these retries. */
export function repeatFailedLoads(): void {
  reconnects += 1
  for (const [loader, load] of failed) repeat(loader, load)
}

/** Waits a microtask, because the loader may start a new load itself. The failed load is then not repeated. */
function repeat(loader: Loader, load: Load): void {
  queueMicrotask(() => {
    if (failed.get(loader) !== load) return
    failed.delete(loader)
    loader.clock.cancel()
    loader.reconnectsAtStart = reconnects
    load()
  })
}

/** Called when the player leaves a resident: its failed loads must not be repeated for the next one. */
export function forgetFailedLoads(): void {
  for (const { clock } of failed.keys()) clock.reset()
  failed.clear()
}

/**
 * Returns a function that a loader calls with its failed load. The load is repeated when the live connection is back.
 * If the loader also passes the error, a timer repeats the load, too, except after a final refusal. A call with null
 * cancels the repeats.
 */
export function createFailureNote(): (load: Load | null, failure?: unknown) => void {
  const loader: Loader = { reconnectsAtStart: reconnects, clock: createRetryTimer() }
  const screen = getCurrentScope()
  function note(load: Load | null, failure?: unknown): void {
    if (!load || screen?.active === false) {
      failed.delete(loader)
      loader.clock.reset()
      loader.reconnectsAtStart = reconnects
      return
    }
    failed.set(loader, load)
    // The connection may have come back before this load failed. Then `repeatFailedLoads` has missed the failure, and
    // the load is repeated here.
    if (loader.reconnectsAtStart !== reconnects) repeat(loader, load)
    else if (failure && !isFinalRefusal(failure)) loader.clock.later(() => repeat(loader, load))
  }
  if (screen) onScopeDispose(() => note(null))
  return note
}
