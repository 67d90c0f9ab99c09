/** Helpers for tests of the game screen. */
import type { BrowserContextOptions, Page } from 'playwright-core'
import { openClient, type SIZES } from './client'
import type { Server } from './entry-player'
import { moveIn } from './game-player'

/** Creates a player with a resident, and a page in which the game is not open yet. */
export async function newcomer(
  { origin, city }: Server,
  size: keyof typeof SIZES = 'phone',
  locale: 'en' | 'zh' = 'en',
  options: BrowserContextOptions = {},
) {
  const client = await openClient('about:blank', size, { locale: locale === 'zh' ? 'zh-CN' : 'en-US', ...options })
  return { ...client, ...(await moveIn(client.page.context(), origin, city.controls, locale)) }
}

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true })

/** Returns the id of the innermost screen in the phone's column, or null outside the running game. */
export const shownScreen = (page: Page): Promise<string | null> =>
  page.evaluate(() => {
    const screens = [...document.querySelectorAll<HTMLElement>('.game-main [data-screen-id]')]
    return screens.filter((screen) => screen.offsetParent).at(-1)?.dataset.screenId ?? null
  })

/** Returns the part of the address that names the view: the query without `role_id`. */
export const viewIn = (address: string): string => new URL(address).search.replace(/^\?role_id=[^&]*&?/, '')
