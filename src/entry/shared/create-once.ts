/**
 * For what must not be made twice: a resident, a city, an account. It may be there though the next screen has not opened,
 * so after its success every further press only goes on.
 */
import { ref } from 'vue'
import type { TaskOptions } from './one-task-at-a-time'
import { useSendThenGo } from './send-then-go'

export function useCreateOnce(options?: TaskOptions) {
  const sending = useSendThenGo(options)
  const done = ref(false)
  let wayOn: (() => Promise<unknown>) | undefined

  const runThenGo: typeof sending.runThenGo = async (action, request, go, settle) => {
    const next = wayOn
    if (next) return void (await sending.run(action, () => sending.goOn(next)))
    await sending.runThenGo(action, request, go, async (result) => {
      await settle?.(result)
      wayOn = async () => go(result)
      done.value = true
    })
  }

  return { ...sending, done, runThenGo }
}
