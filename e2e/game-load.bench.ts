/** Measures what a player downloads between the role list and the game's first surface. */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { chromium, type Page } from 'playwright-core'
import { openCity } from '../local-world/city'
import type { Figure } from '../scripts/bench'
import { findChromium } from '../scripts/chromium'
import { serveClient } from '../scripts/client-server'
import { builtClient } from './bench-client'
import { moveIn } from './game-player'

/** Returns the scripts that the page loads because of `step`, without the scene engine and what is loaded after it. */
async function loadedFor(page: Page, step: () => Promise<unknown>, shown: string): Promise<string[]> {
  const paths = new Set<string>()
  page.on('request', (request) => paths.add(new URL(request.url()).pathname))
  await step()
  await page.locator(shown).first().waitFor()
  // `networkidle` never comes, because the game's event stream stays open
  for (let known = -1; known < paths.size; await page.waitForTimeout(1000)) known = paths.size
  const scripts = [...paths].filter((path) => path.endsWith('.js'))
  const engine = scripts.findIndex((path) => path.includes('/SceneCanvas'))
  return engine < 0 ? scripts : scripts.slice(0, engine)
}

const goInPage = (page: Page, address: string) =>
  page.evaluate((address) => {
    history.pushState(null, '', address)
    dispatchEvent(new PopStateEvent('popstate'))
  }, address)

export async function measure(): Promise<Figure[]> {
  const folder = await builtClient()
  const compressed = (paths: string[]) =>
    paths.reduce((bytes, path) => bytes + gzipSync(readFileSync(join(folder, path))).length, 0) / 1000
  const city = await openCity({ controls: true })
  const server = await serveClient(city, { locale: 'en', guests: true }, folder)
  const browser = await chromium.launch({ executablePath: findChromium() })
  try {
    // A phone requests the scene engine only after the first surface has been drawn.
    const page = await browser.newPage({ viewport: { width: 375, height: 812 }, locale: 'en-US' })
    const signIn = compressed(await loadedFor(page, () => page.goto(server.origin), 'input[type=password]'))
    const { world, address } = await moveIn(page.context(), server.origin, city.controls)
    async function fromRoleList(view: string, shown: string): Promise<number> {
      await loadedFor(page, () => page.goto(`${server.origin}/worlds/${world}/roles`), '.role-card__who')
      return compressed(await loadedFor(page, () => goInPage(page, address + view), shown))
    }
    const game = await fromRoleList('', '[data-screen-id="surface.recap"]')
    const story = await fromRoleList('&surface=log', '[data-group-id]')
    return [
      {
        name: "script from the role list to the game's first surface, gzipped",
        value: game,
        unit: 'KB',
        ratio: game / signIn,
        limit: 1.5,
      },
      { name: 'the same, on to the story', value: story, unit: 'KB', ratio: story / signIn },
    ]
  } finally {
    await browser.close()
    await server.close()
    await city.close()
  }
}
