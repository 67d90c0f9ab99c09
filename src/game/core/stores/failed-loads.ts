import { getCurrentScope, onScopeDispose } from 'vue'

type Load = () => unknown

const failed = new Map<object, Load>() // by loader

/** The banner of a lost connection promises that what is missing comes by itself. */
export function repeatFailedLoads(): void {
  const loads = [...failed.values()]
  failed.clear()
  for (const load of loads) load()
}

/** Whatever was loaded for one resident is nothing to ask for in another's name. */
export const forgetFailedLoads = (): void => failed.clear()

/** For a loader, to note the load that has failed, or null once that is over. The note goes with what holds the loader. */
export function createFailureNote(): (load: Load | null) => void {
  const loader = {}
  const note = (load: Load | null): void => void (load ? failed.set(loader, load) : failed.delete(loader))
  if (getCurrentScope()) onScopeDispose(() => note(null))
  return note
}
