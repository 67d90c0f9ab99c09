interface TransitionTiming {
  elapsed: number // ms since the transition card began to appear
  leavingSince: number | null
}

const FADE_MS = 300
const HOLD_MS = 1500

export const startTiming = (): TransitionTiming => ({ elapsed: 0, leavingSince: null })

/** Advances the transition card by `delta` ms. It hides a change of place, and stays until the new place is ready. */
export function advanceTiming(timing: TransitionTiming, delta: number, isTargetReady: boolean) {
  const wasCovering = timing.elapsed >= FADE_MS
  timing.elapsed += delta
  const overdue = timing.elapsed - FADE_MS - HOLD_MS
  if (overdue >= 0 && isTargetReady) timing.leavingSince ??= timing.elapsed
  const come = Math.min(1, timing.elapsed / FADE_MS)
  const gone = timing.leavingSince === null ? 0 : Math.min(1, (timing.elapsed - timing.leavingSince) / FADE_MS)
  return {
    alpha: come * (2 - come) * (1 - gone * gone),
    hasJustCovered: come === 1 && !wasCovering,
    waitingMs: overdue >= 0 && timing.leavingSince === null ? overdue : null,
    isOver: gone === 1,
  }
}
