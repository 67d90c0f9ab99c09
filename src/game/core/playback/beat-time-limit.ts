/** Time limits for beats, the single steps that an actor plays. Only time in which the page draws frames counts. */
import { beatAnchorTo, isMovementBeat, isTransitionBeat, type Beat } from './beats'

const GRACE = 30_000 // ms that a beat may take beyond its duration
const WALKING_GRACE = 100_000

export function timeLimitOf(beat: Beat): number {
  if (isTransitionBeat(beat)) return GRACE
  const journey = beat.body?.action === 'traveling' ? beat.body.remaining_ms : 0
  return (beat.duration_ms || journey || 0) + (isMovementBeat(beat) ? WALKING_GRACE : GRACE)
}

export class BeatTimeoutError extends Error {
  constructor(
    readonly actorId: string,
    readonly beat: Beat,
    readonly deadlineMs: number,
  ) {
    super(
      `[卡拍超时] actor=${actorId} 超 ${Math.round(deadlineMs / 1000)}s 未完成，已强制降级：` +
        `action=${beat.body?.action ?? beat.beat_type} to=${JSON.stringify(beatAnchorTo(beat.body))}`,
    )
  }
}

const MOST_PER_FRAME = 200 // ms; if the gap between two frames is longer, only this much counts

interface VisibleDeadline {
  ms: number
  isCounting(): boolean // called at every frame; if it throws, the deadline ends with `onFailed`
  onExpired(): void
  onFailed(error: unknown): void
}

// All deadlines share one animation frame request, because a walking crowd can have a hundred deadlines.
const running = new Set<(now: number) => void>()
let frame = 0

function onFrame(now: number): void {
  frame = requestAnimationFrame(onFrame)
  for (const count of running) count(now)
}

/** Starts a deadline that counts only while frames are drawn, so not on a hidden page. Returns a function to end it. */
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
