/** The backend applies one id once. From the first press until an answer ends it, it waits for another press on the same matter. */
import { markSession, storedUserId } from '@/app/session/session'

export interface Kept<Args extends unknown[]> {
  id: string
  args: Args // what leaves with it
  since?: number // when it first left, by the backend's clock
}

export interface Ids<Args extends unknown[]> {
  read(matter: string, asked: Args): Kept<Args> | null
  write(matter: string, kept: Kept<Args>): void
  forget(matter: string, id: string): void
}

/** In the page's memory, for as long as its player stays signed in. Another press sends the very same again. */
export function idsOfThisPage<Args extends unknown[]>(): Ids<Args> {
  const held = new Map<string, Kept<Args>>()
  const own = (matter: string) => `${markSession().number}:${storedUserId()}:${matter}`
  return {
    read: (matter) => held.get(own(matter)) ?? null,
    write: (matter, kept) => void held.set(own(matter), kept),
    forget: (matter) => void held.delete(own(matter)),
  }
}

/** In the storage of the device or the tab, the id alone. Another press may say something else with it. */
export const storedIds = <Args extends unknown[]>(storage: Storage, keyOf: (matter: string) => string): Ids<Args> => ({
  read(matter, args) {
    const id = storage.getItem(keyOf(matter))
    return id ? { id, args } : null
  },
  write: (matter, { id }) => storage.setItem(keyOf(matter), id),
  forget: (matter) => storage.removeItem(keyOf(matter)),
})
