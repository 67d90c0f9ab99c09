import type { Page } from 'playwright-core'

const DEAFEN = `for (const hearer of [window, document])
  for (const [event, all] of Object.entries(getEventListeners(hearer)))
    for (const { listener, useCapture } of all) hearer.removeEventListener(event, listener, useCapture)`

/** Reloads a page without any event reaching it, as when a phone closes it in the background and later reopens it. */
export async function endUnheard(page: Page): Promise<void> {
  const console = await page.context().newCDPSession(page)
  await console.send('Runtime.evaluate', { expression: DEAFEN, includeCommandLineAPI: true })
  await page.reload()
}
