/**
 * Stores at once what the player types or chooses, because phones can end a page without any event. A browser stores it
 * for the tab. The phone app stores it on the device, so it survives a restart. Signing out deletes it.
 */
import { computed, shallowRef, type WritableComputedRef } from 'vue'
import { isNativeApp } from '@/app/native/shell'
import { storeIfRoom } from './store-if-room'

const MARK = 'kept:'

/** Values for which the storage has no room. They are lost when the page ends. */
const unstored = new Map<string, string>()

export const keptStorage = (): Storage => (isNativeApp() ? localStorage : sessionStorage)

export function readKept(key: string) {
  try {
    return JSON.parse(unstored.get(key) ?? keptStorage().getItem(MARK + key) ?? 'null')
  } catch {
    return null // another version of the client has stored something that isn't JSON
  }
}

export function keep(key: string, value: unknown): void {
  unstored.delete(key)
  if (value === null) return keptStorage().removeItem(MARK + key)
  const text = JSON.stringify(value)
  if (!storeIfRoom(keptStorage(), MARK + key, text)) unstored.set(key, text)
}

const changes = shallowRef(0)

/** A ref that is stored unless its value is `atRest`. Changes inside an object are not stored: assign a new object. */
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
  unstored.clear()
  for (const key of keptKeys()) keptStorage().removeItem(key)
  changes.value += 1
}

export function isKept(words: string): boolean {
  const held = keptKeys().map((key) => keptStorage().getItem(key) ?? '')
  // A stored text has quotes around it, but a stored number has none.
  return held.some((text) => text === words || text.includes(JSON.stringify(words)))
}
