/** What an operator types lies in the tab's storage while it is typed: it outlasts its page and a reload, until a sign-out. */
import { computed, shallowRef, type WritableComputedRef } from 'vue'

const changes = shallowRef(0)

export function keptText(name: string): WritableComputedRef<string> {
  const key = `admin:${name}`
  return computed({
    get: () => (changes.value, sessionStorage.getItem(key) ?? ''),
    set(text) {
      if (text) sessionStorage.setItem(key, text)
      else sessionStorage.removeItem(key)
      changes.value += 1
    },
  })
}
