/** The player's requests that have no answer yet. `request.ts` adds and removes them. */
export const runningRequests = new Set<Promise<unknown>>()

/** Waits until the player is idle and all these requests have ended. Call it before a reload. */
export async function untilQuiet(untilResting: () => Promise<unknown>): Promise<void> {
  await untilResting()
  while (runningRequests.size) {
    await Promise.allSettled(runningRequests)
    await untilResting()
  }
}
