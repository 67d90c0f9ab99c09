import { shallowRef } from 'vue'
import { createFailureNote } from '@/game/core/stores/failed-loads'

const MOST_TRIES = 4 // then the timer stops: the photo may be gone for good

/**
 * Retries a photo that failed to load: a few times by timer, and whenever the live connection returns. A request that
 * never gets an answer causes no error event, so it is repeated only when the connection returns.
 */
export function usePhotoRetry() {
  const attempt = shallowRef(0) // the `key` of the <img>: only a new element loads the photo again
  const noteFailure = createFailureNote()

  function retry(): void {
    attempt.value += 1
    noteFailure(retry)
  }
  noteFailure(retry)

  return {
    attempt,
    arrived(): void {
      noteFailure(null)
    },
    retryLater(): void {
      noteFailure(retry, attempt.value < MOST_TRIES) // `true` also starts a timer
    },
  }
}
