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
