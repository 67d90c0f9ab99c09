/** Remembers which users have entered the game on which day, so that all tabs together report it only once. */
import { backendDay } from '@/app/http/backend-clock'
import { createTurns } from '@/app/session/tab-turns'

const KEY = 'kqr-analytics-daily-entry' // names the localStorage entry, and the lock that guards it
const MAX_ENTRIES = 128
const inTurn = createTurns({ name: KEY, guards: KEY })

interface DailyEntryRecord {
  userId: string
  day: string
}

const isEntry = (value: unknown): value is DailyEntryRecord =>
  typeof value === 'object' &&
  value !== null &&
  'userId' in value &&
  typeof value.userId === 'string' &&
  'day' in value &&
  typeof value.day === 'string'

export function createDailyEntryLedger() {
  let known: DailyEntryRecord[] = [] // this page's copy of the stored list, in case the storage fails

  function read(): DailyEntryRecord[] {
    try {
      const stored: unknown = JSON.parse(localStorage.getItem(KEY) ?? '[]')
      if (!Array.isArray(stored) || stored.length > MAX_ENTRIES || !stored.every(isEntry)) return known
      const missing = known.filter((entry) => !includes(stored, entry))
      return [...stored, ...missing].slice(-MAX_ENTRIES)
    } catch {
      return known
    }
  }

  /**
   * Calls `send`, unless it was already reported that this user entered the game on that day. `send` returns whether it
   * has sent the report.
   */
  async function capture(userId: string, time: number, send: () => boolean): Promise<void> {
    const entry = { userId, day: backendDay(time) }
    const sendOnce = async () => {
      const entries = read()
      if (includes(entries, entry) || !send()) return
      known = [...entries, entry].slice(-MAX_ENTRIES)
      try {
        localStorage.setItem(KEY, JSON.stringify(known))
      } catch {
        // the storage is full: only this page remembers the entry
      }
    }
    await inTurn(sendOnce)
  }

  return { capture }
}

const includes = (entries: DailyEntryRecord[], { userId, day }: DailyEntryRecord) =>
  entries.some((entry) => entry.userId === userId && entry.day === day)
