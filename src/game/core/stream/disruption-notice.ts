import type { Disruption } from './connection-failure'

const disruptionNoticeDelayMs = 15_000 // before a disruption is worth a word
const SERVER_SWITCH_DELAY = 3000 // the stream is open again: give the snapshot this long before blaming the server

interface DisruptionNoticeOptions {
  isVisible(): boolean
  shown(): Disruption | null
  show(kind: Disruption | null): void
}

/** Tells the player of a lost connection, but only when it lasts, and only while somebody looks. */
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
    /** `elapsed`: how long it has already lasted, in ms. */
    raise(of: Disruption, elapsed = 0): void {
      if (!isVisible()) return
      clearTimeout(switchTimer)
      change(of)
      if (shown() || (showTimer && !elapsed)) return
      stopWaiting()
      if (elapsed >= disruptionNoticeDelayMs) show(kind)
      else showTimer = setTimeout(showNow, disruptionNoticeDelayMs - elapsed)
    },
    /** The network is there again, so if anything is still missing it is the server's. */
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
