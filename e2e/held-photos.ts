import type { Page } from 'playwright-core'

/** Call before the page is opened. Gives the way to ask how many fetched pictures it keeps in memory. */
export async function countHeldPhotos(page: Page): Promise<() => Promise<number>> {
  await page.addInitScript(() => {
    const [create, revoke, held] = [URL.createObjectURL, URL.revokeObjectURL, new Set<string>()]
    URL.createObjectURL = (bytes) => [...held.add(create(bytes))].at(-1)!
    URL.revokeObjectURL = (address) => void (held.delete(address) && revoke(address))
    Object.assign(window, { held })
  })
  return () => page.evaluate<number>('held.size')
}
