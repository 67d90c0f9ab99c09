/**
 * Schedules repairs of the scene, for example after its actors have disappeared. Requests in quick succession lead to
 * a single repair. If one of them is forced, all actors are put on the scene again, even if none looks wrong.
 */

export type RepairReason =
  | 'visibilitychange'
  | 'pageshow'
  | 'focus'
  | 'restorewebgl'
  | 'engine-step-failed'
  | 'objects-purged'
  | 'hard-reset'
  | 'store-commit'

interface RepairSchedulerOptions {
  repair(reason: RepairReason, force: boolean): Promise<void>
  onError(error: unknown): void
}

/** After these failures, all actors are put on the scene again, even if none looks wrong. */
const REMOUNTING: ReadonlySet<RepairReason> = new Set(['restorewebgl', 'engine-step-failed'])

const defaultRepairDelayMs = 180
const defaultRepairMinIntervalMs = 1500

/** Until the scheduler is stopped, it also requests a repair whenever the page is shown again or gets the focus. */
export function createVisualRepairScheduler({ repair, onError }: RepairSchedulerOptions) {
  const life = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  let lastReason: RepairReason
  let isForced = false
  let startedAt = -Infinity

  function schedule(
    reason: RepairReason,
    { force = REMOUNTING.has(reason), delayMs = defaultRepairDelayMs } = {},
  ): void {
    if (life.signal.aborted) return
    isForced ||= force
    lastReason = reason
    if (document.hidden) return // becoming visible requests a repair anyway
    const rest = startedAt + defaultRepairMinIntervalMs - performance.now()
    if (rest > 0 && timer) return
    clearTimeout(timer)
    timer = setTimeout(run, rest > 0 ? rest : delayMs)
  }

  async function run(): Promise<void> {
    timer = undefined
    if (document.hidden) return
    const force = isForced
    isForced = false
    startedAt = performance.now()
    try {
      await repair(lastReason, force)
    } catch (error) {
      isForced ||= force
      onError(error)
    }
  }

  const { signal } = life
  document.addEventListener('visibilitychange', () => document.hidden || schedule('visibilitychange'), { signal })
  window.addEventListener('pageshow', () => schedule('pageshow'), { signal })
  window.addEventListener('focus', () => schedule('focus'), { signal })

  return {
    schedule,
    stop(): void {
      life.abort()
      clearTimeout(timer)
    },
  }
}
