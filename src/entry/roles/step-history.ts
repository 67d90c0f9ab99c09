/** Each step has an entry in the history, so that the browser's Back leads one step back however the player came. */
import { onScopeDispose, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { useStaying } from '../shared/still-on-screen'

/**
 * `shownStep` is null while no step shows. The answer goes back to the screen's first entry and ends it all: for a
 * finished form, which is not to lie behind the next screen.
 */
export function useStepHistory(shownStep: () => number | null, show: (step: number) => void): () => Promise<void> {
  const router = useRouter()
  const { fullPath, path, query, hash } = useRoute()
  const isStaying = useStaying()
  const entryStep = () => Number(router.options.history.state.step ?? 1)
  let moves = Promise.resolve()
  let arrive: (() => void) | null = null // while a move of our own is under way
  let isOver = false

  async function moveTo(step: number): Promise<void> {
    for (let next = entryStep() + 1; next <= step && isStaying(); next++)
      await ownMove(() => router.push({ path, query, hash, force: true, state: { step: next } }))
    if (entryStep() > step && isStaying()) await ownMove(() => router.go(step - entryStep()))
  }

  function ownMove(move: () => void): Promise<void> {
    return new Promise((resolve) => {
      arrive = resolve
      move()
    })
  }

  const stopListening = router.afterEach((to, _from, failure) => {
    if (arrive) arrive()
    else if (!failure && !isOver && to.fullPath === fullPath) show(entryStep())
    arrive = null
  })
  onScopeDispose(stopListening)

  watch(shownStep, (step) => {
    if (step && !isOver) moves = moves.then(() => moveTo(step))
  })

  return () => {
    isOver = true
    return (moves = moves.then(() => moveTo(1)))
  }
}
