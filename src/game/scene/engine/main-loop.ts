/** Keeps the engine's loop running after a frame that throws, and skips frames that nobody sees or needs. */

export interface StepFailure {
  error: unknown
  consecutiveFailures: number
  totalFailures: number
}

export interface LoopHealth {
  loop_frame: number
  loop_running: boolean
  ms_since_step: number | null
  consecutive_step_failures: number
  total_step_failures: number
}

interface Looping {
  step(time: number, delta: number): void
  headlessStep(time: number, delta: number): void
  loop: { frame: number; running: boolean }
  scene: { isProcessing: boolean }
}

interface LoopGuardOptions {
  beforeStep(): void
  skipRender(): boolean
  onStepError(failure: StepFailure): void
}

const UNSEEN_STEP_MS = 100 // often enough for actions to end on time, but only a sixth of the usual steps
const SHORTEST_STEP_MS = 9.5 // a screen with 120 Hz gets every second frame, to spare the battery
const LONGEST_STEP_MS = 1000 // otherwise, after a laptop's sleep, hours of timers would run in one frame
const REMOUNT_AFTER_FAILURES = 3
const STEP_FAILURE_REPORT_EVERY = 300

/** Replaces the engine's `step`, so that an error in a frame can't stop the loop. Call this before the loop starts. */
export function guardMainLoop(game: Looping, { beforeStep, skipRender, onStepError }: LoopGuardOptions) {
  const drawnStep = game.step.bind(game)
  let steppedAt: number | null = null
  let owed = 0 // ms since the scenes' last step
  let lastDelta = 0
  let consecutiveFailures = 0
  let totalFailures = 0

  game.step = (time, delta) => {
    steppedAt = performance.now()
    owed += delta
    // Looks at two frames, because on a slow screen, too, a frame is short if the one before was late.
    const isFastScreen = lastDelta + delta < 2 * SHORTEST_STEP_MS
    lastDelta = delta
    const isUnseen = skipRender()
    if (owed < (isUnseen ? UNSEEN_STEP_MS : isFastScreen ? SHORTEST_STEP_MS : 0)) return
    const passed = Math.min(owed, LONGEST_STEP_MS)
    owed = 0
    try {
      beforeStep()
      if (isUnseen) game.headlessStep(time, passed)
      else drawnStep(time, passed)
      consecutiveFailures = 0
    } catch (error) {
      game.scene.isProcessing = false // otherwise, the engine would drop scenes that are added before a frame succeeds
      tell({ error, consecutiveFailures: ++consecutiveFailures, totalFailures: ++totalFailures })
    }
  }

  function tell(failure: StepFailure): void {
    try {
      onStepError(failure)
    } catch (error) {
      console.error('[loopGuard] onStepError 自身抛错，已吞掉以保住主循环', error, failure.error)
    }
  }

  return {
    health: (): LoopHealth => ({
      loop_frame: game.loop.frame,
      loop_running: game.loop.running,
      ms_since_step: steppedAt === null ? null : Math.round(performance.now() - steppedAt),
      consecutive_step_failures: consecutiveFailures,
      total_step_failures: totalFailures,
    }),
  }
}

/** Decides what to do after the nth failed frame in a row. */
export function stepFailurePolicy(n: number): { remount: boolean; report: boolean } {
  const isReminder = n % STEP_FAILURE_REPORT_EVERY === 0
  return { remount: n === REMOUNT_AFTER_FAILURES || isReminder, report: n <= REMOUNT_AFTER_FAILURES || isReminder }
}
