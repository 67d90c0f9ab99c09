/**
 * Measures how the game is used in this page and sends the sums, instead of an event for every click. The tabs of one
 * user queue up for a lock, so that time is counted in one of them only.
 */
import { newId } from '@/app/http/new-id'
import { requestWithLimit } from '@/app/http/other-requests'
import { errorFingerprint } from './fingerprints'
import { createUsageQueue, ownerLock } from './usage-queue'
import {
  createUsageRecorder,
  type MeasuredState,
  type PanelEvent,
  type PlayerMessageDetails,
  type Properties,
  type UsageIdentity,
  type UsageSummaryRecord,
} from './usage-recorder'

const TICK_MS = 5000
const DELIVERY_MS = 60_000
const SEND_TIMEOUT_MS = 10_000

interface UsageMeasurementOptions {
  identity(): UsageIdentity
  isGame(): boolean
  allowed(): boolean // false if the player has opted out
  apiHost: string
  token: string
}

export interface UsageMeasurement {
  sync(): void // call it after every navigation and change of user
  setFish(active: boolean, layout: MeasuredState['layout']): void
  panel(event: PanelEvent, properties: Properties): void
  message(details: PlayerMessageDetails): void
  componentError(fingerprint: string): boolean
  changeIdentity(): void // call it before another user is set
  stop(): void
}

function buildUsageSummaryEvent(record: UsageSummaryRecord) {
  const { id, distinctId, context, messages } = record
  return {
    uuid: id,
    event: 'usage.summary',
    distinct_id: distinctId,
    timestamp: new Date(record.startedAt).toISOString(),
    properties: {
      ...context,
      analytics_version: 2,
      summary_id: id,
      usage_day: record.day,
      started_at: new Date(record.startedAt).toISOString(),
      ended_at: new Date(record.updatedAt).toISOString(),
      game_seconds: record.gameMs / 1000,
      fishtank_phone_seconds: record.fishPhoneMs / 1000,
      fishtank_wide_seconds: record.fishWideMs / 1000,
      unmeasured_seconds: record.unmeasuredMs / 1000,
      panel_counts: record.panels,
      panel_details: record.panelDetails,
      panel_detail_overflow: record.panelDetailOverflow,
      component_error_count: record.componentErrors,
      component_error_first_count: record.componentFirstErrors,
      component_error_counts: record.componentErrorDetails,
      component_error_detail_overflow: record.componentErrorDetailOverflow,
      message_count: messages.total,
      urgent_message_count: messages.urgent,
      message_details: messages.details,
      message_detail_overflow: messages.detailOverflow,
    },
  }
}

/** Waits for a lock and keeps it. Returns a function that releases the lock, or ends the waiting. */
function holdLock(name: string, onHeld = () => {}): () => void {
  const waiting = new AbortController()
  let release = () => waiting.abort()
  const keep = () =>
    new Promise<void>((resolve) => {
      if (waiting.signal.aborted) return resolve() // released before the lock was granted
      release = resolve
      onHeld()
    })
  navigator.locks.request(name, { signal: waiting.signal }, keep).catch(() => {})
  return () => release()
}

let running: UsageMeasurement | null = null

export function startUsageMeasurement(options: UsageMeasurementOptions): UsageMeasurement {
  const { identity, isGame, allowed, apiHost, token } = options
  const pageId = newId()
  const queue = createUsageQueue({ pageId, send })
  const recorder = createUsageRecorder({
    identity() {
      const { distinctId, context } = identity()
      return { distinctId, context: { ...context, analytics_page_id: pageId, timing_scope: 'origin_account' } }
    },
    save: queue.save,
  })
  let fish: Pick<MeasuredState, 'fish' | 'layout'> = { fish: false, layout: 'phone' }
  let isActive = true // false between the page's events `pagehide` and `pageshow`
  let timedUser: string | null = null // id of the user whose lock this tab holds or waits for
  let holdsTiming = false
  let releaseTiming: (() => void) | null = null
  let releaseOwner = holdLock(ownerLock(pageId))
  let lastDelivery = 0

  async function send(record: UsageSummaryRecord): Promise<boolean> {
    if (!allowed()) return false
    const request = {
      limitMs: SEND_TIMEOUT_MS,
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      credentials: 'omit',
      keepalive: true,
      body: JSON.stringify({ api_key: token, ...buildUsageSummaryEvent(record) }),
    } as const
    return requestWithLimit(`${apiHost.replace(/\/$/, '')}/i/v0/e/`, request, ({ ok }) => ok).catch(() => false)
  }

  const isWatched = () => allowed() && isActive && document.visibilityState === 'visible' && isGame()
  const measure = () => recorder.update({ game: holdsTiming && isWatched(), ...fish })

  function giveUpTiming() {
    holdsTiming = false
    measure()
    releaseTiming?.()
    releaseTiming = null
    timedUser = null
  }

  function sync() {
    if (!isWatched()) return giveUpTiming()
    const { distinctId } = identity()
    if (timedUser !== null && timedUser !== distinctId) giveUpTiming()
    if (timedUser === null) {
      timedUser = distinctId
      releaseTiming = holdLock(`kqr-usage-timing:${distinctId}`, () => {
        holdsTiming = true
        measure()
      })
    }
    measure()
  }

  function tick() {
    sync()
    if (recorder.isDue()) recorder.flush()
    if (!allowed() || Date.now() - lastDelivery < DELIVERY_MS) return
    lastDelivery = Date.now()
    void queue.deliver()
  }

  function onVisibility() {
    sync()
    if (document.visibilityState === 'hidden') queue.persist()
  }

  function onHide() {
    isActive = false
    giveUpTiming()
    recorder.flush()
    void queue.deliver()
    releaseOwner()
  }

  function onShow() {
    if (isActive) return
    isActive = true
    releaseOwner = holdLock(ownerLock(pageId))
    sync()
  }

  const timer = setInterval(tick, TICK_MS)
  document.addEventListener('visibilitychange', onVisibility)
  window.addEventListener('pagehide', onHide)
  window.addEventListener('pageshow', onShow)
  sync()
  void queue.deliver()

  running = {
    sync,
    setFish(active, layout) {
      fish = { fish: active, layout }
      measure()
    },
    panel: recorder.panel,
    message: recorder.message,
    componentError: recorder.componentError,
    changeIdentity() {
      giveUpTiming()
      recorder.changeIdentity()
      void queue.deliver()
    },
    stop() {
      onHide()
      clearInterval(timer)
      document.removeEventListener('visibilitychange', onVisibility)
      window.removeEventListener('pagehide', onHide)
      window.removeEventListener('pageshow', onShow)
      running = null
    },
  }
  return running
}

export function countComponentError(error: unknown): void {
  running?.componentError(errorFingerprint(error, 'component_global'))
}
