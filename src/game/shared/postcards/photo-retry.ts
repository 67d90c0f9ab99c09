import { onScopeDispose, shallowRef } from 'vue'
import { createRetryTimer } from '@/app/http/retry'
import { createFailureNote } from '@/game/core/stores/failed-loads'

const MOST_TRIES = 4 // by the clock: the photo may be gone for good

/**
 * A photo that an outage has kept away comes by itself: soon after a short one, else with the live connection. That also
 * asks anew for one that was never answered, of which the page hears nothing.
 */
export function usePhotoRetry() {
  const attempt = shallowRef(0) // the key of its <img>: only a new one asks the network again
  const noteFailure = createFailureNote()
  const timer = createRetryTimer()
  onScopeDispose(timer.cancel)

  function retry(): void {
    timer.cancel()
    attempt.value += 1
    noteFailure(retry)
  }
  noteFailure(retry)

  return {
    attempt,
    arrived(): void {
      timer.cancel()
      noteFailure(null)
    },
    retryLater(): void {
      noteFailure(retry)
      if (attempt.value < MOST_TRIES) timer.later(retry)
    },
  }
}
