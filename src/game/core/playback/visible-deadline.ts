const MOST_PER_FRAME = 200 // ms; a longer gap means that nothing was shown

export interface VisibleDeadline {
  ms: number
  isCounting(): boolean // asked at every frame; what it throws ends the deadline
  onExpired(): void
  onFailed(error: unknown): void
}

/** A deadline in time that was actually shown: a hidden page draws no frames. Answers how to call it off. */
export function startVisibleDeadline({ ms, isCounting, onExpired, onFailed }: VisibleDeadline): () => void {
  let counted = 0
  let last = performance.now()
  let didCount = true

  const onFrame = (now: number) => {
    let counts: boolean
    try {
      counts = isCounting()
    } catch (error) {
      return onFailed(error)
    }
    if (counts && didCount) counted += Math.min(MOST_PER_FRAME, Math.max(0, now - last))
    last = now
    didCount = counts
    if (counted >= ms) onExpired()
    else frame = requestAnimationFrame(onFrame)
  }
  let frame = requestAnimationFrame(onFrame)
  return () => cancelAnimationFrame(frame)
}
