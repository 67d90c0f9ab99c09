/**
 * What was sent and not yet answered waits in page storage: so it outlives the page, and all tabs know of it. What must
 * not lie there (a password) or can't (a file) is kept by the page alone.
 */
export type TraceId = string | number

export interface Kept<Args extends unknown[]> {
  id: string // the same for every try
  args: Args
  before: TraceId[] | null // of what looked like it before it left; null while it hasn't
  at: number // when it was last on its way
}

/** Where the kept requests of one kind lie. */
export interface Shelf<Args extends unknown[]> {
  read(key: string, asked?: Args): Kept<Args> | null // `asked`: for a shelf that holds no more than the id
  write(key: string, kept: Kept<Args>): void
  remove(key: string): void
}

/** Null for anything that can't be read. */
export function readStored(key: string): unknown {
  try {
    return JSON.parse(localStorage.getItem(key) ?? 'null')
  } catch {
    return null
  }
}

export const keysFrom = (prefix: string): string[] => Object.keys(localStorage).filter((key) => key.startsWith(prefix))

const isKept = <Args extends unknown[]>(value: unknown): value is Kept<Args> =>
  typeof value === 'object' && value !== null && 'id' in value && 'args' in value && Array.isArray(value.args)

export const storageShelf = <Args extends unknown[]>(): Shelf<Args> => {
  const page = pageShelf<Args>()
  return {
    read(key) {
      const value = readStored(key)
      return isKept<Args>(value) ? value : page.read(key)
    },
    write(key, kept) {
      try {
        localStorage.setItem(key, JSON.stringify(kept))
      } catch {
        page.write(key, kept) // a full storage must not keep the player from writing
      }
    },
    remove(key) {
      localStorage.removeItem(key)
      page.remove(key)
    },
  }
}

export function pageShelf<Args extends unknown[]>(): Shelf<Args> {
  const held = new Map<string, Kept<Args>>()
  return {
    read: (key) => held.get(key) ?? null,
    write: (key, kept) => void held.set(key, kept),
    remove: (key) => void held.delete(key),
  }
}
