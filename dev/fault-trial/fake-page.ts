/** Lets the trial control the page's network, visibility and animation frames, and list its event listeners. */
import { vi } from 'vitest'
import type { InProcessCity } from './in-process-city'

const FRAME = 200 // ms between frames; with more frames, the trial would take longer

export type FakePage = ReturnType<typeof openFakePage>

export function openFakePage(city: InProcessCity) {
  vi.stubGlobal('fetch', city.fetch)
  vi.stubGlobal('EventSource', city.EventSource)
  vi.stubGlobal('requestAnimationFrame', (draw: FrameRequestCallback) =>
    setTimeout(() => draw(performance.now()), FRAME),
  )
  vi.stubGlobal('cancelAnimationFrame', clearTimeout)
  let isHidden = false
  let isOnline = true
  vi.spyOn(document, 'hidden', 'get').mockImplementation(() => isHidden)
  vi.spyOn(document, 'visibilityState', 'get').mockImplementation(() => (isHidden ? 'hidden' : 'visible'))
  vi.spyOn(navigator, 'onLine', 'get').mockImplementation(() => isOnline)

  return {
    listeners: watchListeners(),
    setHidden(value: boolean): void {
      isHidden = value
      document.dispatchEvent(new Event('visibilitychange'))
    },
    setOnline(value: boolean): void {
      isOnline = value
      city.setOnline(value)
      window.dispatchEvent(new Event(value ? 'online' : 'offline'))
    },
  }
}

/** Returns a function that lists the events of window and document that still have a listener. */
function watchListeners(): () => string[] {
  const added: { event: string; handler: unknown; signal?: AbortSignal }[] = []
  for (const target of [window, document]) {
    const { addEventListener, removeEventListener } = target
    vi.spyOn(target, 'addEventListener').mockImplementation((...args: Parameters<typeof addEventListener>) => {
      const [event, handler, options] = args
      added.push({ event, handler, signal: typeof options === 'object' ? options.signal : undefined })
      return addEventListener.apply(target, args)
    })
    vi.spyOn(target, 'removeEventListener').mockImplementation((...args: Parameters<typeof removeEventListener>) => {
      const gone = added.findIndex(({ event, handler }) => event === args[0] && handler === args[1])
      if (gone >= 0) added.splice(gone, 1)
      return removeEventListener.apply(target, args)
    })
  }
  return () => added.filter(({ signal }) => !signal?.aborted).map(({ event }) => event)
}
