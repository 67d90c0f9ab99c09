import { type Subscription, onAppStateChange } from '@/app/native/shell'
import { reportError } from '@/app/telemetry/crash-reports'

/** What tells that somebody may look at the page again. */
export type SignOfLife = 'native' | 'visibilitychange' | 'pageshow' | 'focus' | 'online' | 'resume'

interface LifecycleWatcherOptions {
  /** The shell's own word on whether the app is in front; null on the web. */
  subscribeNativeState?(callback: (isActive: boolean) => void): Promise<Subscription> | null
  markTransportStale(): void
  resyncForeground(trigger: SignOfLife): void
}

const report = (error: unknown) => reportError(error, { stage: 'native_realtime_lifecycle', errorClass: 'bug' })

/** A stream that lived through a hidden page, a frozen tab or a lost network can't be trusted; this tells of them. */
export function createRealtimeLifecycleWatcher(options: LifecycleWatcherOptions) {
  const { subscribeNativeState = onAppStateChange, markTransportStale, resyncForeground } = options
  let listening: AbortController | null = null // while started
  let native = false // the shell tells, so the page's own events don't count
  let nativeActive: boolean | null = null

  function isVisible(): boolean {
    if (native && nativeActive !== null) return nativeActive
    return document.visibilityState !== 'hidden'
  }

  const back = (trigger: SignOfLife) => isVisible() && resyncForeground(trigger)

  async function followNativeState({ signal }: AbortController): Promise<void> {
    try {
      const subscription = subscribeNativeState((isActive) => {
        if (signal.aborted || isActive === nativeActive) return
        nativeActive = isActive
        if (isActive) resyncForeground('native')
        else markTransportStale()
      })
      native = subscription !== null
      const handle = await subscription
      if (signal.aborted) await handle?.remove()
      else signal.addEventListener('abort', () => void Promise.resolve(handle?.remove()).catch(report))
    } catch (error) {
      if (!signal.aborted) native = false
      report(error)
    }
  }

  function watchPage({ signal }: AbortController): void {
    const onPage = (target: EventTarget, event: string, handle: () => void) =>
      target.addEventListener(event, () => native || handle(), { signal })

    onPage(document, 'visibilitychange', () => {
      if (document.visibilityState === 'hidden') markTransportStale()
      else back('visibilitychange')
    })
    onPage(document, 'freeze', markTransportStale)
    onPage(document, 'resume', () => back('resume'))
    onPage(window, 'pagehide', markTransportStale)
    onPage(window, 'pageshow', () => back('pageshow'))
    onPage(window, 'focus', () => back('focus'))
    window.addEventListener('online', () => back('online'), { signal })
    window.addEventListener('offline', () => markTransportStale(), { signal })
  }

  return {
    isVisible,
    start(): void {
      if (listening) return
      listening = new AbortController()
      nativeActive = null
      void followNativeState(listening)
      watchPage(listening)
    },
    stop(): void {
      listening?.abort()
      listening = null
      native = false
    },
  }
}
