/**
 * For what must not be made twice: a resident, a city, an account. It may be there though the next screen has not opened,
 * so after its success every further press only goes on.
 */
import { ref } from 'vue'
import { useTask } from './one-task-at-a-time'

export function useCreateOnce() {
  const task = useTask()
  const isStuck = ref(false) // it is there, and the next screen has not opened
  let goOn: (() => Promise<void>) | undefined

  /** `settle` takes in what came of the request, wherever the player is by then. */
  async function create<Receipt>(
    action: string,
    request: () => Promise<Receipt>,
    settle: (receipt: Receipt) => unknown,
    go: (receipt: Receipt) => Promise<unknown>,
  ): Promise<void> {
    if (goOn) return void (await task.run(action, goOn))
    await task.send(action, request, async (receipt) => {
      goOn = () => task.goOn(() => go(receipt))
      await settle(receipt)
      await goOn()
      isStuck.value = true
    })
  }

  return { ...task, isStuck, create }
}
