let ahead = 0 // of this device's clock, which may be wrong

/** Every answer tells what time it is where the records are made. */
export function noteBackendTime(headers: Headers): void {
  const told = Date.parse(headers.get('date') ?? '')
  if (told) ahead = told - Date.now()
}

/** Rather a second too early: its answers tell whole ones. */
export const backendTime = (): number => Date.now() + ahead - 1000
