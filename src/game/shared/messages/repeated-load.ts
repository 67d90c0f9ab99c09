/** Loading right after an update from the stream may still return the old data. So the load is repeated after a pause. */
import { onScopeDispose } from 'vue'

const PAUSES_MS = [2000, 3000]

/** Returns a function that loads, and loads again after each pause, until `isDone` returns true. */
export function useRepeatedLoad(load: () => Promise<unknown>, isDone: () => boolean, pauses = PAUSES_MS) {
  let next: ReturnType<typeof setTimeout> | undefined
  let isLeft = false
  onScopeDispose(() => {
    isLeft = true
    clearTimeout(next)
  })

  async function loadAndRepeat([pause, ...later]: number[]): Promise<void> {
    await load()
    clearTimeout(next) // never two repeats at a time
    if (pause && !isLeft && !isDone()) next = setTimeout(() => void (isDone() || loadAndRepeat(later)), pause)
  }
  return (): Promise<void> => loadAndRepeat(pauses)
}
