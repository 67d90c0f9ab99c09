import { withinLimit } from '@/app/waiting/time-limit'

const LONGEST_MS = 25_000 // that any request may take

/** Requests that may change something, and have no answer yet. */
export const onTheWay = new Set<Promise<unknown>>()

/** For what would cut them off: a newer client, say. */
export const untilAnswered = (): Promise<unknown> =>
  withinLimit(LONGEST_MS, async () => {
    while (onTheWay.size) await Promise.allSettled(onTheWay)
  }).catch(() => {})
