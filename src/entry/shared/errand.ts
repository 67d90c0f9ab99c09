/** A request that leads on to another screen. */
import { ref } from 'vue'
import { useStaying } from './staying'
import { type TaskOptions, useTask } from './task'

/** `once`: what the request makes must not be made twice, so after its success every run only goes on. */
export function useErrand({ once = false, ...options }: TaskOptions & { once?: boolean } = {}) {
  const task = useTask(options)
  const isStaying = useStaying()
  const done = ref(false)
  let wayOn: (() => Promise<unknown>) | undefined

  /** The application itself tells of a screen that does not open. */
  const goOn = async () => void (isStaying() && (await wayOn?.().catch(() => {})))

  /** `settle` takes in what came of the request, once and wherever the player is by then; only who stays is moved on. */
  async function runThenGo<Result>(
    action: string,
    request: () => Promise<Result>,
    go: (result: Result) => Promise<unknown>,
    settle?: (result: Result) => unknown,
  ): Promise<void> {
    if (once && wayOn) return task.run(action, goOn)
    await task.send(action, request, async (result) => {
      await settle?.(result)
      wayOn = async () => go(result)
      done.value = true
      await goOn()
    })
  }

  return { ...task, done, runThenGo }
}
