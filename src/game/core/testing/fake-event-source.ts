/*
 * Replaces the global EventSource with a fake and collects each stream opened in one array,
 * through which a test can send events until that stream is closed.
 */
import { vi } from 'vitest'

class FakeEventSource extends EventTarget {
  isOpen = true
  constructor(readonly url: string) {
    super()
  }
  close(): void {
    this.isOpen = false
  }
  send(type: string, data: unknown = null): void {
    if (!this.isOpen) return
    // Strings go out unchanged, so a test can also send text that is not JSON.
    this.dispatchEvent(new MessageEvent(type, { data: typeof data === 'string' ? data : JSON.stringify(data) }))
  }
}

export function fakeEventSources(): FakeEventSource[] {
  const opened: FakeEventSource[] = []
  vi.stubGlobal(
    'EventSource',
    class extends FakeEventSource {
      constructor(url: string) {
        super(url)
        opened.push(this)
      }
    },
  )
  return opened
}
