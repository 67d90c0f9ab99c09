/**
 * Gives each step of a form its own history entry, so that the browser's Back leads one step back, even if the form has
 * opened at a later step.
 */
import { onScopeDispose, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { useStillOnScreen } from '../shared/still-on-screen'

/**
 * `shownStep` returns null while no step is visible. Call the returned function when the form is finished. It goes back
 * to the form's first history entry, so that Back on the next screen doesn't lead into the form.
 */
export function useStepHistory(shownStep: () => number | null, show: (step: number) => void): () => Promise<void> {
  const router = useRouter()
  const { fullPath, path, query, hash } = useRoute()
  const isStillOnScreen = useStillOnScreen()
  const entryStep = () => Number(router.options.history.state.step ?? 1)
  let moves = Promise.resolve()
  let arrive: (() => void) | null = null // set during a navigation that `ownMove` has started
  let isOver = false

  async function moveTo(step: number): Promise<void> {
    for (let next = entryStep() + 1; next <= step && isStillOnScreen(); next++)
      await ownMove(() => router.push({ path, query, hash, force: true, state: { step: next } }))
    if (entryStep() > step && isStillOnScreen()) await ownMove(() => router.go(step - entryStep()))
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
