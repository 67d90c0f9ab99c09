import { onBeforeUnmount, onErrorCaptured } from 'vue'

/** `drop` should empty the surface's stores, so that the next visit loads their data anew. */
export function resetAfterRenderError(drop: () => void): void {
  let hasFailed = false
  onErrorCaptured(() => void (hasFailed = true))
  onBeforeUnmount(() => hasFailed && drop())
}
