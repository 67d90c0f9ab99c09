/**
 * Several tabs of one browser in this one process. Each runs modules of its own; page storage and locks are shared. What a
 * tab has begun ends with it: its timers, its listeners, and the answers that it still waits for.
 */
import { AsyncLocalStorage } from 'node:async_hooks'
import { vi } from 'vitest'

export interface Tab {
  isOpen: boolean
  onClose: (() => void)[]
}

const current = new AsyncLocalStorage<Tab>()

export const thisTab = (): Tab | undefined => current.getStore()

/** Never, once the tab is closed. */
export const unlessClosed = <Value>(work: Promise<Value>): Promise<Value> => {
  const tab = thisTab()
  return new Promise((resolve, reject) => {
    work.then(
      (value) => tab?.isOpen !== false && resolve(value),
      (error: unknown) => tab?.isOpen !== false && reject(error),
    )
  })
}

function ofThisTab<Given extends unknown[]>(act: (...given: Given) => unknown): (...given: Given) => void {
  const tab = thisTab()
  if (!tab) return act
  return (...given) => void (tab.isOpen && current.run(tab, () => act(...given)))
}

/** Call it after the fake clock has been set up. */
export function openBrowser() {
  const { setTimeout: later } = globalThis
  vi.stubGlobal('setTimeout', (act: () => void, ms?: number) => later(ofThisTab(act), ms))

  const listeners = new WeakMap<object, EventListener>()
  const { addEventListener, removeEventListener } = window
  vi.spyOn(window, 'addEventListener').mockImplementation((event, act, options) => {
    if (typeof act === 'function' && !listeners.has(act)) listeners.set(act, ofThisTab(act))
    addEventListener.call(window, event, listeners.get(act) ?? act, options)
  })
  vi.spyOn(window, 'removeEventListener').mockImplementation((event, act) => {
    removeEventListener.call(window, event, listeners.get(act) ?? act)
  })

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
    /** `begin` loads the modules of the page anew. */
    async open<Page>(
      begin: () => Promise<Page>,
    ): Promise<Page & { tab: Tab; run<Result>(act: () => Result): Result; close(): void }> {
      const tab: Tab = { isOpen: true, onClose: [] }
      const run = <Result>(act: () => Result): Result => current.run(tab, act)
      vi.resetModules()
      const page = await run(begin)
      return {
        ...page,
        tab,
        run,
        close() {
          tab.isOpen = false
          for (const end of tab.onClose) end()
        },
      }
    },
  }
}
