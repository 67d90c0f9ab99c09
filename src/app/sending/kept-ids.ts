/** What has left waits for its end, or for another press on the same matter. The backend applies one id once. */
import { storedUserId } from '@/app/session/session'

export interface Kept<Args extends unknown[]> {
  id: string
  args?: Args // what leaves with it again
  since?: number // when it first left, by the backend's clock
  at?: number // when it last left or was given up, by this device's
}

export interface Ids<Args extends unknown[]> {
  read(matter: string): Kept<Args> | null
  write(matter: string, kept: Kept<Args>): void
  forget(matter: string, id: string): void
}

/** In the tab's storage, until its player signs out. */
export function idsOfThisTab<Args extends unknown[]>(name: string): Ids<Args> {
  const keyOf = (matter: string) => `open:${storedUserId()}:${name}:${matter}`
  return {
    read: (matter) => JSON.parse(sessionStorage.getItem(keyOf(matter)) ?? 'null'),
    write: (matter, kept) => sessionStorage.setItem(keyOf(matter), JSON.stringify(kept)),
    forget: (matter) => sessionStorage.removeItem(keyOf(matter)),
  }
}

/** In the storage of the device or the tab, the id alone. Another press may say something else with it. */
export const storedIds = <Args extends unknown[]>(storage: Storage, keyOf: (matter: string) => string): Ids<Args> => ({
  read(matter) {
    const id = storage.getItem(keyOf(matter))
    return id ? { id } : null
  },
  write: (matter, { id }) => storage.setItem(keyOf(matter), id),
  forget: (matter) => storage.removeItem(keyOf(matter)),
})
