/** What somebody has pressed, and has no answer yet. Each ends by itself (`request.ts`). */
export const onTheWay = new Set<Promise<unknown>>()

/** For what would cut them off, or a player short: a newer client, say. */
export async function untilQuiet(untilResting: () => Promise<unknown>): Promise<void> {
  await untilResting()
  while (onTheWay.size) {
    await Promise.allSettled(onTheWay)
    await untilResting()
  }
}
