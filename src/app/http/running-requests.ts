/** Unanswered requests that the player has caused by a press, such as a purchase. `request.ts` fills this set. */
export const runningRequests = new Set<Promise<unknown>>()

/** Waits until the player is idle and all these requests have ended. Call it before a reload. */
export async function untilQuiet(untilResting: () => Promise<unknown>): Promise<void> {
  await untilResting()
  while (runningRequests.size) {
    await Promise.allSettled(runningRequests)
    await untilResting()
  }
}
