import { onBeforeUnmount, onErrorCaptured } from 'vue'

/**
 * Calls `drop` when the surface unmounts, if anything in it has failed to render. `drop` should empty the stores, which
 * outlive the surface, so that the next visit loads their data anew.
 */
export function resetAfterRenderError(drop: () => void): void {
  let hasFailed = false
  onErrorCaptured(() => void (hasFailed = true))
  onBeforeUnmount(() => hasFailed && drop())
}
