/**
 * Stores at once what the player types or chooses, as phones end pages without any event. Browsers use the tab's
 * storage, the native shell the device's, which survives a restart. A sign-out deletes it all (`tab-contents.ts`).
 */
import { computed, shallowRef, type WritableComputedRef } from 'vue'
import { isNativeApp } from '@/app/native/shell'

const MARK = 'kept:'

export const keptStorage = (): Storage => (isNativeApp() ? localStorage : sessionStorage)

export function readKept(key: string) {
  try {
    return JSON.parse(keptStorage().getItem(MARK + key) ?? 'null')
  } catch {
    return null // left by another version of the client
  }
}

/** Stores a value; null deletes it. */
export function keep(key: string, value: unknown): void {
  try {
    if (value === null) keptStorage().removeItem(MARK + key)
    else keptStorage().setItem(MARK + key, JSON.stringify(value))
  } catch {
    // the storage is full: typing goes on
  }
}

const changes = shallowRef(0)

/** A ref that is stored unless its value is `atRest`. Assign a new value instead of changing the old one. */
export const keptRef = <Value>(key: string, atRest: Value): WritableComputedRef<Value> =>
  computed({
    get: () => (changes.value, readKept(key) ?? atRest),
    set(value) {
      keep(key, value === atRest ? null : value)
      changes.value += 1
    },
  })

const keptKeys = (): string[] => Object.keys(keptStorage()).filter((key) => key.startsWith(MARK))

export const readAllKept = (prefix: string) =>
  keptKeys().flatMap((key) => (key.startsWith(MARK + prefix) ? readKept(key.slice(MARK.length)) : []))

export function forgetKept(): void {
  for (const key of keptKeys()) keptStorage().removeItem(key)
  changes.value += 1
}

/** Whether a reload would keep these words. */
export function isKept(words: string): boolean {
  const held = keptKeys().map((key) => keptStorage().getItem(key) ?? '')
  return held.some((text) => text === words || text.includes(JSON.stringify(words))) // numbers are stored unquoted
}
