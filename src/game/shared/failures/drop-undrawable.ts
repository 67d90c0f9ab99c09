import { onBeforeUnmount, onErrorCaptured } from 'vue'

/**
 * For a surface whose stores outlive it: if something in it cannot be drawn, they let go of what they hold when it is
 * taken away, and the next look asks for it anew.
 */
export function dropUndrawable(drop: () => void): void {
  let hasFailed = false
  onErrorCaptured(() => void (hasFailed = true))
  onBeforeUnmount(() => hasFailed && drop())
}
