const MOST_PER_FRAME = 200 // ms; a longer gap means that nothing was shown

interface VisibleDeadline {
  ms: number
  isCounting(): boolean // asked at every frame; what it throws ends the deadline
  onExpired(): void
  onFailed(error: unknown): void
}

// All deadlines share one request for a frame: a walking crowd has a hundred of them.
const running = new Set<(now: number) => void>()
let frame = 0

function onFrame(now: number): void {
  frame = requestAnimationFrame(onFrame)
  for (const count of running) count(now)
}

/** A deadline in time that was actually shown: a hidden page draws no frames. Answers how to call it off. */
export function startVisibleDeadline({ ms, isCounting, onExpired, onFailed }: VisibleDeadline): () => void {
  let counted = 0
  let last = performance.now()
  let didCount = true

  function callOff(): void {
    if (running.delete(count) && running.size === 0) cancelAnimationFrame(frame)
  }

  function count(now: number): void {
    let counts: boolean
    try {
      counts = isCounting()
    } catch (error) {
      callOff()
      return onFailed(error)
    }
    if (counts && didCount) counted += Math.min(MOST_PER_FRAME, Math.max(0, now - last))
    last = now
    didCount = counts
    if (counted < ms) return
    callOff()
    onExpired()
  }

  if (running.size === 0) frame = requestAnimationFrame(onFrame)
  running.add(count)
  return callOff
}
