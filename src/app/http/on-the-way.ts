/** The player's requests that have no answer yet. `request.ts` adds them, and removes them at their end. */
export const onTheWay = new Set<Promise<unknown>>()

/** Waits until the player is idle and all these requests have ended. Call it before a reload. */
export async function untilQuiet(untilResting: () => Promise<unknown>): Promise<void> {
  await untilResting()
  while (onTheWay.size) {
    await Promise.allSettled(onTheWay)
    await untilResting()
  }
}
