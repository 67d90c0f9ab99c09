/** Somebody whose pictures didn't get through may have nothing to do for an hour; the scene asks again by itself. */
import { environmentKind } from '@/app/telemetry/fault-or-environment'

interface SecondTriesOptions {
  isBusy(actorId: string): boolean
  /** False when this is not the moment. */
  tryAgain(actorIds: ReadonlySet<string>): boolean
}

const SECOND_TRY_MS = 5000

export function createSecondTries({ isBusy, tryAgain }: SecondTriesOptions) {
  const waiting = new Set<string>()
  let isStopped = false
  let timer: ReturnType<typeof setTimeout> | undefined

  function run(): void {
    const idle = new Set([...waiting].filter((id) => !isBusy(id)))
    if (idle.size > 0 && tryAgain(idle)) for (const id of idle) waiting.delete(id)
    timer = waiting.size > 0 ? setTimeout(run, SECOND_TRY_MS) : undefined
  }

  function add(actorId: string): void {
    if (isStopped) return
    waiting.add(actorId)
    timer ??= setTimeout(run, SECOND_TRY_MS)
  }

  return {
    has: (actorId: string): boolean => waiting.has(actorId),
    add,
    /** Only trouble of the line or the device passes by itself. */
    addAfter(error: unknown, actorIds: string[]): void {
      if (environmentKind(error)) actorIds.forEach(add)
    },
    stop(): void {
      isStopped = true
      waiting.clear()
      clearTimeout(timer)
    },
  }
}
