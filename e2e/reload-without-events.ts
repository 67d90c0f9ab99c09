import type { Page } from 'playwright-core'

const REMOVE_LISTENERS = `for (const target of [window, document])
  for (const [event, all] of Object.entries(getEventListeners(target)))
    for (const { listener, useCapture } of all) target.removeEventListener(event, listener, useCapture)`

/** Reloads a page without any event reaching it, as when a phone closes it in the background and later reopens it. */
export async function reloadWithoutEvents(page: Page): Promise<void> {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Runtime.evaluate', { expression: REMOVE_LISTENERS, includeCommandLineAPI: true })
  await page.reload()
}
