let origin: number | null = null // of the page's own clock, in the backend's time; this device's may be wrong, or be set

/** Every answer tells what time it is where the records are made. The latest word is from the answer that came soonest. */
export function noteBackendTime(headers: Headers): void {
  const told = Date.parse(headers.get('date') ?? '')
  if (told) origin = Math.max(origin ?? 0, told - performance.now())
}

/** Rather a second too early: its answers tell whole ones. */
export const backendTime = (): number => (origin === null ? Date.now() : origin + performance.now()) - 1000

/** False where the page can't read the answers' time: in the phone app, with a server that doesn't let it. */
export const knowsBackendTime = (): boolean => origin !== null
