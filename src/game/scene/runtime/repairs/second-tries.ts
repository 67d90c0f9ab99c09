/** Somebody whose pictures didn't get through may have nothing to do for an hour; the scene asks again by itself. */

interface SecondTriesOptions {
  isBusy(actorId: string): boolean
  /** False when this is not the moment. */
  tryAgain(actorIds: ReadonlySet<string>): boolean
}

const SECOND_TRY_MS = 5000

export function createSecondTries({ isBusy, tryAgain }: SecondTriesOptions) {
  const waiting = new Set<string>()
  let timer: ReturnType<typeof setTimeout> | undefined

  function run(): void {
    const idle = new Set([...waiting].filter((id) => !isBusy(id)))
    if (idle.size > 0 && tryAgain(idle)) for (const id of idle) waiting.delete(id)
    timer = waiting.size > 0 ? setTimeout(run, SECOND_TRY_MS) : undefined
  }

  return {
    has: (actorId: string): boolean => waiting.has(actorId),
    add(actorId: string): void {
      waiting.add(actorId)
      timer ??= setTimeout(run, SECOND_TRY_MS)
    },
    clear(): void {
      waiting.clear()
      clearTimeout(timer)
      timer = undefined
    },
  }
}
