import { onBeforeUnmount, onErrorCaptured } from 'vue'

/**
 * After an error in a child component, calls `drop` when this component is unmounted. `drop` should empty the stores
 * that the component uses, so that the next visit loads their data anew.
 */
export function resetAfterRenderError(drop: () => void): void {
  let hasFailed = false
  onErrorCaptured(() => void (hasFailed = true))
  onBeforeUnmount(() => hasFailed && drop())
}
