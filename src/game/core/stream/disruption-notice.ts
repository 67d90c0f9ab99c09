import type { Disruption } from './connection-failure'

const disruptionNoticeDelayMs = 15_000 // the player is not told of shorter disruptions
const SERVER_SWITCH_DELAY = 3000 // if the snapshot takes longer after a reconnect, the notice blames the server

interface DisruptionNoticeOptions {
  isVisible(): boolean
  shown(): Disruption | null
  show(kind: Disruption | null): void
}

/** Tells the player of a lost connection, but only if it stays lost for a while and the page is visible. */
export function createDisruptionNotice({ isVisible, shown, show }: DisruptionNoticeOptions) {
  let kind: Disruption = 'network'
  let showTimer: ReturnType<typeof setTimeout> | null = null
  let switchTimer: ReturnType<typeof setTimeout> | undefined

  function change(to: Disruption): void {
    kind = to
    if (shown()) show(kind)
  }

  function stopWaiting(): void {
    if (showTimer) clearTimeout(showTimer)
    showTimer = null
  }

  function showNow(): void {
    showTimer = null
    show(kind)
  }

  return {
    /** `elapsed`: how long the disruption has already lasted, in ms. */
    raise(of: Disruption, elapsed = 0): void {
      if (!isVisible()) return
      clearTimeout(switchTimer)
      change(of)
      if (shown() || (showTimer && !elapsed)) return
      stopWaiting()
      if (elapsed >= disruptionNoticeDelayMs) show(kind)
      else showTimer = setTimeout(showNow, disruptionNoticeDelayMs - elapsed)
    },
    /** Called when the stream is open. The network works, so a snapshot that is still missing is the server's fault. */
    streamOpened(): void {
      clearTimeout(switchTimer)
      if (shown()) switchTimer = setTimeout(change, SERVER_SWITCH_DELAY, 'server')
      else change('server')
    },
    streamClosed: () => clearTimeout(switchTimer),
    clear(): void {
      clearTimeout(switchTimer)
      stopWaiting()
      show(null)
    },
  }
}
