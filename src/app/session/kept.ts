/**
 * What the player types or chooses is kept while they do, for a phone ends pages that never hear of it. It lies in the tab,
 * in the native shell on the device, where a restart leaves it; and it goes with its player (`tab-contents.ts`).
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

/** Null is not kept. */
export function keep(key: string, value: unknown): void {
  try {
    if (value === null) keptStorage().removeItem(MARK + key)
    else keptStorage().setItem(MARK + key, JSON.stringify(value))
  } catch {
    // the storage is full: typing goes on
  }
}

const changes = shallowRef(0)

/** A field or a choice that is kept until it is back at rest. What it holds is replaced, never changed. */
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

/** Whether these words would still be there after a reload. */
export function isKept(words: string): boolean {
  const held = keptKeys().map((key) => keptStorage().getItem(key) ?? '')
  return held.some((text) => text === words || text.includes(JSON.stringify(words))) // a number stands without quotes
}
