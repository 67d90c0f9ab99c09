import type { HistoryState, RouterHistory } from 'vue-router'

type Listener = Parameters<RouterHistory['listen']>[0]

/**
 * A fake history that behaves like a browser's: it goes back asynchronously, a replaced entry keeps its state, and a
 * step back beyond the first entry does nothing. The router's own memory history differs in all three.
 */
export function createLateHistory() {
  const entries: { path: string; state: HistoryState }[] = [{ path: '/elsewhere', state: {} }]
  const listeners = new Set<Listener>()
  let at = 0
  const here = () => entries[at] ?? { path: '', state: {} }

  function arrive(delta: number): void {
    if (!entries[at + delta]) return
    const from = here().path
    at += delta
    // Called by `Reflect`, because the router does not export the enums for `type` and `direction`.
    for (const listener of listeners)
      Reflect.apply(listener, null, [here().path, from, { delta, type: 'pop', direction: '' }])
  }

  const history: RouterHistory = {
    base: '',
    get location() {
      return here().path
    },
    get state() {
      return here().state
    },
    push(path, state) {
      entries.splice(at + 1, Infinity, { path, state: { ...state, back: here().path } })
      at += 1
    },
    replace: (path, state) => void (entries[at] = { path, state: { ...here().state, ...state } }),
    go: (delta) => void setTimeout(() => arrive(delta), 50),
    listen(listener) {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
    createHref: (path) => path,
    destroy: () => listeners.clear(),
  }

  return {
    history,
    trail: (): string[] => entries.slice(0, at + 1).map(({ path }) => path),
    forgetEarlier(): void {
      entries.splice(0, at)
      at = 0
    },
  }
}
