import { onBeforeUnmount } from 'vue'

/**
 * Lets a component ignore outdated results. After `const isLatest = begin()`, `isLatest()` turns false when a newer run
 * begins or the component is unmounted.
 */
export function useLatestRun(): () => () => boolean {
  let latest = 0
  onBeforeUnmount(() => latest++)
  return () => {
    const run = ++latest
    return () => run === latest
  }
}
