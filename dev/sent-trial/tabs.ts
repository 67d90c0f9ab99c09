/**
 * Simulates several tabs of one browser in this process. Each has its own modules and its own sessionStorage; they
 * share localStorage and locks. Closing a tab ends its timers, its listeners and its waiting for answers. `thisPress`
 * returns the press that has caused the running code, however long ago.
 */
import { AsyncLocalStorage } from 'node:async_hooks'
import { vi } from 'vitest'

interface Tab {
  isOpen: boolean
  onClose: (() => void)[]
  storage: TabStorage
}

/** A player's press, and what `faulty-network.ts` has seen of its requests. */
export interface Press {
  at: number
  player: string | null // who was signed in
  sent: number // number of requests that change something
  renewals: number // how often the session had expired; each time, the request may be sent once more
  isDone: boolean // the city has carried it out, whether the page knows it or not
  heard: { status: number; words?: string } | null // the answer to its last request, once the page has it
  endedAt: number // when the page learned the final result
}

interface Moment {
  tab: Tab
  press?: Press
}

const current = new AsyncLocalStorage<Moment | null>()

const thisTab = (): Tab | undefined => current.getStore()?.tab

export const thisPress = (): Press | undefined => current.getStore()?.press

/** Runs `act` outside of all tabs, like the network and the city: closing a tab doesn't end it. */
export const outside = <Result>(act: () => Result): Result => current.run(null, act)

export const unlessClosed = <Value>(work: Promise<Value>): Promise<Value> => {
  const tab = thisTab()
  return new Promise((resolve, reject) => {
    work.then(
      (value) => tab?.isOpen !== false && resolve(value),
      (error: unknown) => tab?.isOpen !== false && reject(error),
    )
  })
}

/** Wraps a callback of the current tab. It runs only while the tab is open, and not for events of another tab. */
function ofThisTab<Given extends unknown[]>(act: (...given: Given) => unknown): (...given: Given) => void {
  const moment = current.getStore()
  if (!moment) return act
  const { tab } = moment
  return (...given) => void (tab.isOpen && (thisTab() ?? tab) === tab && current.run(moment, () => act(...given)))
}

class TabStorage {
  [key: string]: unknown
  getItem(key: string): unknown {
    return Object.hasOwn(this, key) ? this[key] : null
  }
  setItem(key: string, value: unknown): void {
    this[key] = String(value)
  }
  removeItem(key: string): void {
    delete this[key]
  }
  clear(): void {
    for (const key of Object.keys(this)) delete this[key]
  }
}

/** Call it after the fake clock has been set up, because it wraps that clock's `setTimeout`. */
export function openBrowser() {
  const { setTimeout: later } = globalThis
  vi.stubGlobal('setTimeout', (act: () => void, ms?: number) => later(ofThisTab(act), ms))

  const listeners = new WeakMap<object, EventListener>()
  for (const target of [window, document]) {
    const { addEventListener, removeEventListener } = target
    vi.spyOn(target, 'addEventListener').mockImplementation((event: string, act: unknown, options?: unknown) => {
      if (typeof act === 'function' && !listeners.has(act)) listeners.set(act, ofThisTab(Object(act)))
      Reflect.apply(addEventListener, target, [event, listeners.get(Object(act)) ?? act, options])
    })
    vi.spyOn(target, 'removeEventListener').mockImplementation((event: string, act: unknown) => {
      Reflect.apply(removeEventListener, target, [event, listeners.get(Object(act)) ?? act])
    })
  }

  const noTab = new TabStorage()
  vi.stubGlobal('sessionStorage', noTab) // so that `unstubAllGlobals` restores it
  Object.defineProperty(globalThis, 'sessionStorage', { get: () => thisTab()?.storage ?? noTab })

  const tabs = new Set<Tab>()
  function tellOthers(key: string, newValue: string | null): void {
    const [own, oldValue] = [thisTab(), localStorage.getItem(key)]
    if (!own || oldValue === newValue) return
    const event = new StorageEvent('storage', { key, oldValue, newValue })
    for (const tab of tabs) if (tab !== own) later(() => current.run({ tab }, () => window.dispatchEvent(event)), 10)
  }
  class PageStorage extends TabStorage {
    override setItem(key: string, value: unknown): void {
      tellOthers(key, String(value))
      super.setItem(key, value)
    }
    override removeItem(key: string): void {
      tellOthers(key, null)
      super.removeItem(key)
    }
  }
  vi.stubGlobal('localStorage', new PageStorage())

  const locks = new Map<string, Promise<unknown>>()
  async function request(name: string, { signal }: { signal?: AbortSignal }, job: () => Promise<unknown>) {
    const tab = thisTab()
    const before = locks.get(name) ?? Promise.resolve()
    let free = () => {}
    const held = new Promise<void>((resolve) => (free = resolve))
    locks.set(name, Promise.all([before, held]))
    tab?.onClose.push(free)
    const given = new Promise<void>((resolve, reject) => {
      void before.then(() => resolve())
      signal?.addEventListener('abort', () => reject(new DOMException('Aborted', 'AbortError')))
    })
    try {
      await unlessClosed(given)
      return await job()
    } finally {
      free()
    }
  }
  vi.stubGlobal(
    'navigator',
    new Proxy(navigator, { get: (own, key) => (key === 'locks' ? { request } : Reflect.get(own, key, own)) }),
  )

  return {
    /** `begin` loads the page's modules anew. `reloaded`: the page before a reload, whose sessionStorage is kept. */
    async open<Page>(begin: () => Promise<Page>, reloaded?: { tab: Tab }) {
      const tab: Tab = { isOpen: true, onClose: [], storage: reloaded?.tab.storage ?? new TabStorage() }
      const run = <Result>(act: () => Result, press?: Press): Result => current.run({ tab, press }, act)
      tabs.add(tab)
      vi.resetModules()
      const page = await run(begin)
      return {
        ...page,
        tab,
        run,
        close() {
          tab.isOpen = false
          tabs.delete(tab)
          for (const end of tab.onClose) end()
        },
      }
    },
  }
}
