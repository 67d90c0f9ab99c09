import { shallowRef, watch, type ShallowRef } from 'vue'

/**
 * Returns the latest error, also after an answer has removed it. The form then keeps the message, but invisible:
 * otherwise the questions would move, and the player may already be pressing one of them. With the current error
 * as its `key`, a message that comes back is a new element, and screen readers read it again.
 */
export function useLatestError<Problem>(current: () => Problem): Readonly<ShallowRef<Problem>> {
  const latest = shallowRef(current())
  watch(current, (now) => now && (latest.value = now))
  return latest
}
