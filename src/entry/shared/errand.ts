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

  /** Only the request's failure is the action's. The application itself tells of a screen that does not open. */
  async function runThenGo<Result>(
    action: string,
    request: () => Promise<Result>,
    go: (result: Result) => Promise<unknown>,
  ): Promise<void> {
    await task.run(action, async () => {
      if (!once || !wayOn) {
        const result = await request()
        wayOn = async () => go(result)
        done.value = true
      }
      if (isStaying()) await wayOn().catch(() => {})
    })
  }

  return { ...task, done, runThenGo }
}
