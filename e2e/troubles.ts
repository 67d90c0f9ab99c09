import type { Page } from 'playwright-core'
import { needsPress } from '../dev/sent-trial/needs-a-press'

/** Collects from now on what goes wrong in a page: thrown errors, console errors, failed and refused requests. */
export function troublesOf(page: Page): string[] {
  const troubles: string[] = []
  page.on('pageerror', (error) => troubles.push(`page error: ${error.stack || error.message}`))
  page.on('console', (message) => {
    const isEcho = message.text().startsWith('Failed to load resource') // the response is noted below, with its address
    if (message.type() === 'error' && !isEcho) troubles.push(`console: ${message.text()}`)
  })
  page.on('requestfailed', (request) => {
    const reason = request.failure()?.errorText
    const wasGivenUp = reason === 'net::ERR_ABORTED' // by the page itself: it navigated, closed, or cancelled it
    if (!wasGivenUp) troubles.push(`request: ${request.method()} ${request.url()} ${reason}`)
  })
  page.on('response', (answer) => {
    if (answer.status() < 400) return
    troubles.push(`answer: ${answer.request().method()} ${answer.url()} has a status of ${answer.status()}`)
  })
  return troubles
}

const PATIENCE = 30_000 // ms after a press during which requests that need a press are allowed

/** Adds to `troubles` all requests that change something without a press. Call it before the page loads. */
export async function watchPresses(page: Page, troubles: string[]): Promise<void> {
  let pressedAt = -Infinity
  await page.exposeFunction('notePress', () => void (pressedAt = Date.now()))
  await page.addInitScript(() => {
    for (const hand of ['pointerdown', 'click', 'keydown', 'input'])
      window.addEventListener(hand, () => void Object(window).notePress(), true)
  })
  page.on('request', (request) => {
    const { pathname } = new URL(request.url())
    if (needsPress(request.method(), pathname) && Date.now() - pressedAt > PATIENCE)
      troubles.push(`sent without a press: ${request.method()} ${pathname}`)
  })
}
