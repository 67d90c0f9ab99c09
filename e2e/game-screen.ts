/** The game screen in a browser, as its tests see it. */
import type { BrowserContextOptions, Page } from 'playwright-core'
import { openClient, type SIZES } from './client'
import type { Server } from './entry-player'
import { moveIn } from './game-player'

/** A player with a resident of their own, who has not opened the game yet. */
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

/** The innermost screen in the phone's column; null outside the running game. */
export const shownScreen = (page: Page): Promise<string | null> =>
  page.evaluate(() => {
    const screens = [...document.querySelectorAll<HTMLElement>('.game-main [data-screen-id]')]
    return screens.filter((screen) => screen.offsetParent).at(-1)?.dataset.screenId ?? null
  })

/** The view's part of the address. */
export const viewIn = (address: string): string => new URL(address).search.replace(/^\?role_id=[^&]*&?/, '')
