/** A request that leads on to another screen. */
import { type TaskOptions, useTask } from './one-task-at-a-time'
import { useStaying } from './still-on-screen'

export function useSendThenGo(options?: TaskOptions) {
  const task = useTask(options)
  const isStaying = useStaying()

  /** Only who stays is moved on. The application itself tells of a screen that does not open. */
  const goOn = async (go: () => Promise<unknown>): Promise<void> => void (isStaying() && (await go().catch(() => {})))

  /** `settle` takes in what came of the request, once and wherever the player is by then. */
  async function runThenGo<Result>(
    action: string,
    request: () => Promise<Result>,
    go: (result: Result) => Promise<unknown>,
    settle?: (result: Result) => unknown,
  ): Promise<void> {
    await task.send(action, request, async (result) => {
      await settle?.(result)
      await goOn(async () => go(result))
    })
  }

  return { ...task, goOn, runThenGo }
}
