import { onBeforeUnmount } from 'vue'

/** Each run of a component's slow work learns whether it still is the latest: `const isLatest = begin()`. */
export function useLatestRun(): () => () => boolean {
  let latest = 0
  onBeforeUnmount(() => latest++)
  return () => {
    const run = ++latest
    return () => run === latest
  }
}
