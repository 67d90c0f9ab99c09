let origin: number | null = null // backend time at `performance.now() === 0`; the device's own clock may be wrong

/** Reads the backend's time from an answer's Date header. A delay lowers `origin`, so the highest is the most exact. */
export function noteBackendTime(headers: Headers): void {
  const told = Date.parse(headers.get('date') ?? '')
  if (told) origin = Math.max(origin ?? 0, told - performance.now())
}

/**
 * Returns the backend's time, or the device's if that is not known, minus one second. The backend may cut the times of
 * its records to whole seconds. Without this margin, a record that is created right after the call could seem older.
 */
export const backendTime = (): number => (origin === null ? Date.now() : origin + performance.now()) - 1000

/** Whether an answer's Date header could be read. For the phone app, the server must expose it (CORS). */
export const knowsBackendTime = (): boolean => origin !== null

const DAY_MS = 24 * 60 * 60_000
const UTC8_MS = 8 * 60 * 60_000

/** The date in UTC+8, by which quotas and usage are counted. */
export const backendDay = (time: number): string => new Date(time + UTC8_MS).toISOString().slice(0, 10)

/** When the next `backendDay` begins. */
export const nextBackendDay = (time: number): number => (Math.floor((time + UTC8_MS) / DAY_MS) + 1) * DAY_MS - UTC8_MS
