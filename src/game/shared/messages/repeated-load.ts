/** Loading right after news from the stream may still return the old data. So the load is repeated after a pause. */
import { onScopeDispose } from 'vue'

const PAUSES_MS = [2000, 3000]

/** Returns a function that loads, and loads again after each pause, until `isThere` says that this is not needed. */
export function useRepeatedLoad(load: () => Promise<unknown>, isThere: () => boolean, pauses = PAUSES_MS) {
  let next: ReturnType<typeof setTimeout> | undefined
  let isLeft = false
  onScopeDispose(() => {
    isLeft = true
    clearTimeout(next)
  })

  async function look([pause, ...later]: number[]): Promise<void> {
    await load()
    clearTimeout(next) // never two repeats at a time
    if (pause && !isLeft && !isThere()) next = setTimeout(() => void (isThere() || look(later)), pause)
  }
  return (): Promise<void> => look(pauses)
}
