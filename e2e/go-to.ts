import type { Page } from 'playwright-core'

/** Opens an address of the client without loading the page again. */
export const goTo = (page: Page, address: string) =>
  page.evaluate((address) => {
    history.replaceState(history.state, '', address)
    dispatchEvent(new PopStateEvent('popstate', { state: history.state }))
  }, address)
