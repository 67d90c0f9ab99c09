/** Retries actors that could not be shown or posed. Their next beat would retry, too, but may be an hour away. */
import { environmentKind } from '@/app/telemetry/fault-or-environment'

interface SecondTriesOptions {
  isBusy(actorId: string): boolean
  /** Returns false if nothing can be tried now; it is then called again later. */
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
    /** Adds the actors after a failure of the network or the device. Any other failure would happen again. */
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
