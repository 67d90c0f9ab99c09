/** What players do with a page: press what it shows, write into its fields, and wait until it has loaded. */
import type { Locator, Page, Request } from 'playwright-core'
import { typeInto } from '../typing'
import { type Locale, textOf } from './texts'

export type Press = string | { says: string } // a selector, or the key of the control's text

export const says = (key: string): Press => ({ says: key })
export const tab = (id: string): Press => `[data-tab-id=${id}]`

export interface PageActions {
  page: Page
  locale: Locale
  find(control: Press): Locator // the first visible match
  touch(control: Press): Promise<void> // presses it without waiting for the result
  press(...controls: Press[]): Promise<void>
  write(field: string, text: string): Promise<void> // `field`: the key of its label's text
  settle(): Promise<void> // waits until all requests have ended and nothing is loading
}

const nextFrame = (page: Page) => page.evaluate(() => new Promise((resolve) => requestAnimationFrame(resolve)))

export function actionsOn(page: Page, locale: Locale): PageActions {
  const asked = new Set<Request>()
  page.on('request', (request) => !request.url().includes('/stream') && asked.add(request))
  page.on('requestfinished', (request) => asked.delete(request))
  page.on('requestfailed', (request) => asked.delete(request))

  async function settle(): Promise<void> {
    await page.evaluate(() => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve))))
    for (const since = Date.now(); asked.size; await page.waitForTimeout(20))
      if (Date.now() > since + 60_000)
        throw new Error(`Requests without an answer: ${[...asked].map((one) => one.url()).join()}`)
    await page.waitForFunction(isLoaded, LOADING)
  }

  function find(control: Press): Locator {
    const name = typeof control === 'string' ? '' : textOf(locale, control.says)
    const named = page.getByRole('button', { name }).or(page.getByRole('link', { name }))
    return (typeof control === 'string' ? page.locator(control) : named).locator('visible=true').first()
  }

  async function touch(control: Press): Promise<void> {
    await find(control).scrollIntoViewIfNeeded()
    await nextFrame(page)
    await page.locator('.px-press-cover').waitFor({ state: 'detached' }) // may remain from the last press
    await find(control).click()
  }

  return {
    page,
    locale,
    find,
    settle,
    touch,
    async press(...controls) {
      for (const control of controls) {
        await touch(control)
        await settle()
      }
    },
    write: (field, text) => typeInto(page.getByLabel(textOf(locale, field), { exact: true }), text),
  }
}

export const LOADING =
  '.late-screen, .px-state [role=status], [role=status][aria-label], .loading-card, [aria-busy=true]'

/** Whether no sign of loading is in view. Pictures outside the window load only when the player scrolls near. */
const isLoaded = (signs: string): boolean =>
  [...document.querySelectorAll(signs)].every((sign) => {
    const { top, bottom } = sign.getBoundingClientRect()
    return !sign.checkVisibility() || top > innerHeight || bottom < 0
  })

/** Returns the ids of the visible screens and tabs, such as `phone.housing` and `phone.housing+market`. */
export const screensIn = (page: Page): Promise<string[]> =>
  page.evaluate(() =>
    [...document.querySelectorAll<HTMLElement>('[data-screen-id]')]
      .filter((screen) => screen.checkVisibility())
      .flatMap(({ dataset: { screenId = '', screenSegment } }) =>
        screenSegment ? [screenId, `${screenId}+${screenSegment}`] : [screenId],
      ),
  )
