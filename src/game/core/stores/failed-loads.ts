import { getCurrentScope, onScopeDispose } from 'vue'

type Load = () => unknown

interface Loader {
  heardOf: number // returns of the live connection, when its latest load began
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
    loader.heardOf = returns
    load()
  })
}

/** Whatever was loaded for one resident is nothing to ask for in another's name. */
export const forgetFailedLoads = (): void => failed.clear()

/**
 * For a loader, to note the load that has failed, or null when a new one begins or none is wanted any more. The note goes
 * with what holds the loader.
 */
export function createFailureNote(): (load: Load | null) => void {
  const loader: Loader = { heardOf: returns }
  const screen = getCurrentScope()
  function note(load: Load | null): void {
    if (!load || screen?.active === false) {
      failed.delete(loader)
      loader.heardOf = returns
      return
    }
    failed.set(loader, load)
    // A request that hung through an outage may fail only after it, with no other return to wait for.
    if (loader.heardOf !== returns) repeat(loader, load)
  }
  if (screen) onScopeDispose(() => note(null))
  return note
}
