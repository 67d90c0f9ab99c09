/**
 * Keeps usage records in localStorage until the service has them, for a week at most. All tabs share them: one tab
 * delivers at a time, and takes over the unfinished records of pages that are gone.
 */
import type { UsageSummaryRecord } from './usage-recorder'

const PREFIX = 'kqr-usage-v2:'
const DELIVERY_LOCK = 'kqr-usage-delivery'
const PERSIST_MS = 5000
const MAX_ENTRIES = 128
const MAX_AGE_MS = 7 * 24 * 60 * 60_000
const SENDS_PER_RUN = 4
const MINUTE_MS = 60_000
const LONGEST_PAUSE_MS = 60 * MINUTE_MS

interface UsageQueueEntry {
  owner: string // id of the page that recorded it
  record: UsageSummaryRecord
  nextAttempt: number
  attempts: number
}

/** The name of the lock that each page holds while it is open. */
export const ownerLock = (pageId: string): string => `kqr-usage-owner:${pageId}`

interface UsageQueueOptions {
  pageId: string
  send(record: UsageSummaryRecord): Promise<boolean>
}

export function createUsageQueue({ pageId, send }: UsageQueueOptions) {
  const own = new Map<string, UsageQueueEntry>() // this page's records
  const written = new Set<string>() // ids of this page's records that are in localStorage
  const changed = new Set<string>()
  let lastPersist = 0
  let delivering = false

  function write(entry: UsageQueueEntry) {
    const { id } = entry.record
    try {
      localStorage.setItem(PREFIX + id, JSON.stringify(entry))
      if (entry.owner === pageId) written.add(id)
    } catch {
      // a full storage: this page keeps its records in `own`, and writes them again when they change or are sent
    }
  }

  function remove(id: string) {
    own.delete(id)
    written.delete(id)
    changed.delete(id)
    localStorage.removeItem(PREFIX + id)
  }

  function persist() {
    for (const id of changed) {
      const entry = own.get(id)
      if (entry) write(entry)
    }
    changed.clear()
    lastPersist = Date.now()
  }

  function save(record: UsageSummaryRecord) {
    const { nextAttempt = 0, attempts = 0 } = own.get(record.id) ?? {}
    own.set(record.id, { owner: pageId, record: JSON.parse(JSON.stringify(record)), nextAttempt, attempts })
    changed.add(record.id)
    const sincePersist = Date.now() - lastPersist
    if (record.sealed || sincePersist < 0 || sincePersist >= PERSIST_MS) persist()
    const [oldest] = own.keys()
    if (own.size > MAX_ENTRIES && oldest) remove(oldest)
  }

  function read(id: string): UsageQueueEntry | null {
    const stored = localStorage.getItem(PREFIX + id)
    if (stored === null) return null
    try {
      const entry: UsageQueueEntry = JSON.parse(stored)
      if (entry.record.id === id && Number.isFinite(entry.record.updatedAt)) return entry
    } catch {
      // unreadable, so it is removed below
    }
    localStorage.removeItem(PREFIX + id)
    return null
  }

  function all(): UsageQueueEntry[] {
    for (const id of written) if (localStorage.getItem(PREFIX + id) === null) remove(id) // another tab removed it
    const ids = Object.keys(localStorage)
      .filter((key) => key.startsWith(PREFIX))
      .map((key) => key.slice(PREFIX.length))
    const others = ids.filter((id) => !own.has(id)).map(read)
    return [...own.values(), ...others.filter((entry) => entry !== null)].sort(
      (one, other) => one.record.startedAt - other.record.startedAt,
    )
  }

  /** Marks a closed page's record as final and returns it. Null while the page is open, or if there is no record. */
  async function takeOver({ owner, record }: UsageQueueEntry): Promise<UsageQueueEntry | null> {
    return navigator.locks.request(ownerLock(owner), { ifAvailable: true }, (lock) => {
      const entry = lock && read(record.id)
      if (!entry) return null
      entry.record.sealed = true
      write(entry)
      return entry
    })
  }

  async function trySend(entry: UsageQueueEntry) {
    entry.attempts++
    const pause = MINUTE_MS * 2 ** Math.min(entry.attempts - 1, 6)
    entry.nextAttempt = Date.now() + Math.min(LONGEST_PAUSE_MS, pause)
    write(entry) // before sending: if this tab is closed meanwhile, other tabs wait until `nextAttempt`
    if (await send(entry.record)) remove(entry.record.id)
  }

  async function run() {
    const entries = all()
    const kept = entries.slice(-MAX_ENTRIES).filter(({ record }) => Date.now() - record.updatedAt <= MAX_AGE_MS)
    for (const entry of entries) if (!kept.includes(entry)) remove(entry.record.id)
    let sends = 0
    for (const entry of kept) {
      if (sends === SENDS_PER_RUN) return
      if (entry.nextAttempt > Date.now()) continue
      const ready = entry.owner === pageId ? entry.record.sealed && entry : await takeOver(entry)
      if (!ready) continue
      await trySend(ready)
      sends++
    }
  }

  async function deliver(): Promise<void> {
    if (delivering) return
    delivering = true
    try {
      await navigator.locks.request(DELIVERY_LOCK, { ifAvailable: true }, (lock) => (lock ? run() : undefined))
    } catch {
      // the next run tries again
    } finally {
      delivering = false
    }
  }

  return { save, persist, deliver }
}
