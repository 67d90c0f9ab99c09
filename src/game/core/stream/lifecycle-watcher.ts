import { type Subscription, onAppStateChange } from '@/app/native/shell'
import { reportError } from '@/app/telemetry/crash-reports'

/** The events after which the page may be visible or online again. */
export type SignOfLife = 'native' | 'visibilitychange' | 'pageshow' | 'focus' | 'online' | 'resume'

interface LifecycleWatcherOptions {
  /** Subscribes to the native shell's reports of whether the app is in the foreground; null on the web. */
  subscribeNativeState?(callback: (isActive: boolean) => void): Promise<Subscription> | null
  markTransportStale(): void
  resyncForeground(trigger: SignOfLife): void
}

const report = (error: unknown) => reportError(error, { stage: 'native_realtime_lifecycle', errorClass: 'bug' })

/** Reports when the page is hidden, frozen or offline, and when it is back: the stream may have missed updates. */
export function createRealtimeLifecycleWatcher(options: LifecycleWatcherOptions) {
  const { subscribeNativeState = onAppStateChange, markTransportStale, resyncForeground } = options
  let listening: AbortController | null = null
  let native = false // whether the native shell reports visibility; the page's own events about it are then ignored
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
