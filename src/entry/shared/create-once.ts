/**
 * For what must not be made twice: a resident, a city, an account. It may be there though the next screen has not opened,
 * so after its success every further press for the same only goes on.
 */
import { ref } from 'vue'
import { useTask } from './one-task-at-a-time'

export function useCreateOnce() {
  const task = useTask()
  const isStuck = ref(false) // it is there, and the next screen has not opened
  let made: { name: string; goOn(): Promise<void> } | undefined

  /** `settle` takes in what came of the request, wherever the player is by then. */
  async function create<Receipt>(
    action: string,
    name: string, // tells it from another one that the player makes of the same form
    request: () => Promise<Receipt>,
    settle: (receipt: Receipt) => unknown,
    go: (receipt: Receipt) => Promise<unknown>,
  ): Promise<void> {
    if (made?.name === name) return void (await task.run(action, made.goOn))
    const goOn = (receipt: Receipt) => task.goOn(() => go(receipt))
    await task.send(
      action,
      request,
      (receipt) => {
        made = { name, goOn: () => goOn(receipt) }
        return settle(receipt)
      },
      async (receipt) => {
        await goOn(receipt)
        isStuck.value = true
      },
    )
  }

  return { ...task, isStuck, create }
}
