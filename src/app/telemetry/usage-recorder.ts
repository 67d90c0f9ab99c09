/**
 * Counts what happens in one browser tab: how long the game was watched, which panels were opened, how many messages
 * went out, how often components failed. A record ends after a quarter of an hour, at midnight, and when the user
 * changes or the page closes.
 */
import { backendDay, nextBackendDay } from '@/app/http/backend-clock'
import { newId } from '@/app/http/new-id'

const GAP_MS = 30_000 // a longer time between two checkpoints is not counted as game time: the page was suspended
const RECORD_MS = 15 * 60_000
const MAX_DETAILS = 64
const MAX_FIRST_ERRORS = 20

/** The events of opened panels. Openings are counted separately for each value of the listed properties. */
const panelEvents = {
  'recap.opened': ['anchor_kind'],
  'map.opened': ['from_surface'],
  'wiki.opened': ['entry_id', 'from'],
  'market.opened': ['variant_key', 'from'],
  'role_memories.opened': ['role_id'],
  'player_panel.gift_tray_opened': ['role_id'],
  'player_panel.stance_opened': ['role_id'],
  'role_changes.opened': ['role_id'],
  'changelog.opened': ['unread', 'entry_id'],
}

export type PanelEvent = keyof typeof panelEvents
export type Properties = Record<string, unknown>

export interface PlayerMessageDetails {
  world_id: string
  role_id: string
  urgent: boolean
  message_length_bucket: string
}

interface PanelDetail {
  event: PanelEvent
  dimensions: Properties
  count: number
}

export interface UsageSummaryRecord {
  id: string
  distinctId: string
  context: Properties
  day: string
  startedAt: number
  updatedAt: number
  sealed: boolean // final: may be sent
  gameMs: number
  fishPhoneMs: number // part of `gameMs`: the city was visible, in the phone layout
  fishWideMs: number
  unmeasuredMs: number
  panels: Record<PanelEvent, number>
  panelDetails: PanelDetail[]
  panelDetailOverflow: number
  componentErrors: number
  componentFirstErrors: number
  componentErrorDetails: Record<string, number>
  componentErrorDetailOverflow: number
  messages: {
    total: number
    urgent: number
    details: (PlayerMessageDetails & { count: number })[]
    detailOverflow: number
  }
}

export interface UsageIdentity {
  distinctId: string
  context: Properties
}

export interface MeasuredState {
  game: boolean
  fish: boolean
  layout: 'phone' | 'wide'
}

export const isPanelEvent = (name: string): name is PanelEvent => Object.hasOwn(panelEvents, name)

function newRecord({ distinctId, context }: UsageIdentity, startedAt: number): UsageSummaryRecord {
  return {
    id: newId(),
    distinctId,
    context,
    day: backendDay(startedAt),
    startedAt,
    updatedAt: startedAt,
    sealed: false,
    gameMs: 0,
    fishPhoneMs: 0,
    fishWideMs: 0,
    unmeasuredMs: 0,
    panels: {
      'recap.opened': 0,
      'map.opened': 0,
      'wiki.opened': 0,
      'market.opened': 0,
      'role_memories.opened': 0,
      'player_panel.gift_tray_opened': 0,
      'player_panel.stance_opened': 0,
      'role_changes.opened': 0,
      'changelog.opened': 0,
    },
    panelDetails: [],
    panelDetailOverflow: 0,
    componentErrors: 0,
    componentFirstErrors: 0,
    componentErrorDetails: {},
    componentErrorDetailOverflow: 0,
    messages: { total: 0, urgent: 0, details: [], detailOverflow: 0 },
  }
}

function countDetail<Detail extends object>(details: (Detail & { count: number })[], detail: Detail): boolean {
  const key = JSON.stringify(detail)
  const known = details.find(({ count: _count, ...rest }) => JSON.stringify(rest) === key)
  if (known) known.count++
  else if (details.length < MAX_DETAILS) details.push({ ...detail, count: 1 })
  else return false
  return true
}

interface UsageRecorderOptions {
  identity(): UsageIdentity
  save(record: UsageSummaryRecord): void
}

export function createUsageRecorder({ identity, save }: UsageRecorderOptions) {
  let running: UsageSummaryRecord | null = null
  let lastCheckpoint = Date.now()
  let state: MeasuredState = { game: false, fish: false, layout: 'phone' }
  const seenErrors = new Set<string>()

  function seal() {
    if (!running) return
    running.sealed = true
    save(running)
    running = null
  }

  function recordFor(time: number): UsageSummaryRecord {
    if (running && running.day !== backendDay(time)) seal()
    running ??= newRecord(identity(), time)
    running.updatedAt = Math.max(running.updatedAt, time)
    return running
  }

  function countGameTime(from: number, to: number) {
    for (let start = from; start < to;) {
      const end = Math.min(nextBackendDay(start), to)
      const record = recordFor(start)
      record.gameMs += end - start
      if (state.fish) record[state.layout === 'phone' ? 'fishPhoneMs' : 'fishWideMs'] += end - start
      record.updatedAt = Math.max(record.updatedAt, end)
      if (end === nextBackendDay(start)) seal()
      start = end
    }
  }

  function checkpoint() {
    const now = Date.now()
    const elapsed = Math.max(0, now - lastCheckpoint)
    if (state.game && elapsed > GAP_MS) recordFor(now).unmeasuredMs += elapsed
    else if (state.game) countGameTime(now - elapsed, now)
    lastCheckpoint = now
    if (running) save(running)
  }

  function count(change: (record: UsageSummaryRecord) => void) {
    checkpoint()
    const record = recordFor(Date.now())
    change(record)
    save(record)
  }

  function flush() {
    checkpoint()
    seal()
  }

  return {
    flush,

    update(next: MeasuredState) {
      checkpoint()
      state = next
    },

    panel(event: PanelEvent, properties: Properties) {
      const values = panelEvents[event].map((key) => [key, properties[key] ?? null])
      count((record) => {
        record.panels[event]++
        if (!countDetail(record.panelDetails, { event, dimensions: Object.fromEntries(values) }))
          record.panelDetailOverflow++
      })
    },

    message({ world_id, role_id, urgent, message_length_bucket }: PlayerMessageDetails) {
      count(({ messages }) => {
        messages.total++
        if (urgent) messages.urgent++
        if (!countDetail(messages.details, { world_id, role_id, urgent, message_length_bucket }))
          messages.detailOverflow++
      })
    },

    /**
     * Counts an error of a component. Returns true only for the first 20 different errors, and only once for each. When
     * the user changes, this starts again.
     */
    componentError(fingerprint: string): boolean {
      const isNew = !seenErrors.has(fingerprint) && seenErrors.size < MAX_FIRST_ERRORS
      if (isNew) seenErrors.add(fingerprint)
      count((record) => {
        const details = record.componentErrorDetails
        record.componentErrors++
        if (isNew) record.componentFirstErrors++
        if (fingerprint in details || Object.keys(details).length < MAX_DETAILS)
          details[fingerprint] = (details[fingerprint] ?? 0) + 1
        else record.componentErrorDetailOverflow++
      })
      return isNew
    },

    isDue: (): boolean => running !== null && Date.now() - running.startedAt >= RECORD_MS,

    changeIdentity() {
      flush()
      seenErrors.clear()
    },
  }
}

export type UsageRecorder = ReturnType<typeof createUsageRecorder>
