import { onScopeDispose, shallowRef } from 'vue'
import { createRetryTimer } from '@/app/api/retry-timer'
import { createFailureNote } from '@/game/core/stores/failed-loads'

const MOST_TRIES = 4 // by the clock: the photo may be gone for good

/** A photo that an outage has kept away comes by itself: soon after a short one, else with the live connection. */
export function usePhotoRetry() {
  const attempt = shallowRef(0) // the key of its <img>: only a new one asks the network again
  const noteFailure = createFailureNote()
  const timer = createRetryTimer()
  onScopeDispose(timer.cancel)

  function retry(): void {
    timer.cancel()
    noteFailure(null)
    attempt.value += 1
  }

  return {
    attempt,
    retryLater(): void {
      noteFailure(retry)
      if (attempt.value < MOST_TRIES) timer.later(retry)
    },
  }
}
