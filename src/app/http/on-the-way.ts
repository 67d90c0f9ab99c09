import { withinLimit } from '@/app/waiting/time-limit'

const LONGEST_MS = 60_000 // that any of them may take: an operator's picture

/** What somebody has pressed, and has no answer yet. */
export const onTheWay = new Set<Promise<unknown>>()

/** For what would cut them off: a newer client, say. */
export const untilAnswered = (): Promise<unknown> =>
  withinLimit(LONGEST_MS, async () => {
    while (onTheWay.size) await Promise.allSettled(onTheWay)
  }).catch(() => {})
