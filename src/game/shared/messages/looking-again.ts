/** What is read may lag behind what the stream tells: whoever looks at once may find nothing new, and looks again. */
import { onScopeDispose } from 'vue'

const PAUSES_MS = [2000, 3000]

/** Gives what to do when there is news. `isThere`: the load has brought it, or has failed and is repeated anyway. */
export function useLookingAgain(load: () => Promise<unknown>, isThere: () => boolean, pauses = PAUSES_MS) {
  let next: ReturnType<typeof setTimeout> | undefined
  let isLeft = false
  onScopeDispose(() => {
    isLeft = true
    clearTimeout(next)
  })

  async function look([pause, ...later]: number[]): Promise<void> {
    await load()
    clearTimeout(next) // the latest news counts
    if (pause && !isLeft && !isThere()) next = setTimeout(() => void (isThere() || look(later)), pause)
  }
  return (): Promise<void> => look(pauses)
}
