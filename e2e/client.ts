/**
 * Opens the built client in a real browser. Each test file has its own local city. Most tests begin with one of these:
 * - `openVisitor` (`entry-player.ts`): for somebody without an account.
 * - `openPlayer` (`entry-player.ts`): for a player with an account, but without a resident.
 * - `newcomer` (`game-screen.ts`): for a player with a resident. The test then opens the game itself.
 * Tests of the game that don't need its scene are faster with `leaveOutScene` (`game-player.ts`).
 */
import { mkdirSync } from 'node:fs'
import type { Browser, BrowserContext, BrowserContextOptions, Page } from 'playwright-core'
import { afterAll, expect, onTestFinished, type TestContext } from 'vitest'
import { openCity, type City } from '../local-world/city'
import { serveClient, type ClientServer } from '../scripts/client-server'
import type { PageSettings } from '../scripts/page'
import { launchBrowser } from './browser'
import { paceScenes } from './scene-watch'
import { troublesOf, watchPresses } from './troubles'
import { waitForPressCover } from './wait-for-press-cover'

export const SIZES = {
  phone: { viewport: { width: 375, height: 812 }, deviceScaleFactor: 2, isMobile: true, hasTouch: true },
  wide: { viewport: { width: 1440, height: 900 } },
} satisfies Record<string, BrowserContextOptions>

export interface Client {
  page: Page
  expected: RegExp[] // troubles that this test causes on purpose
  shot(name: string): Promise<void> // saves .shots/<name>.png, unless WITHOUT_PICTURES is set
}

let browser: Browser | undefined // one for all test files of this process; ends with the process
const opened: { client: Client; troubles: string[] }[] = []

/** Serves the build in `dist`. To test a build in another folder, set CLIENT_DIR. */
export async function startServer(settings: Partial<PageSettings> = {}): Promise<ClientServer & { city: City }> {
  const city = await openCity({ controls: true })
  const server = await serveClient(city, { locale: 'en', guests: true, ...settings }, process.env.CLIENT_DIR)
  afterAll(async () => {
    await server.close()
    await city.close()
  })
  return Object.assign(server, { city })
}

export async function openClient(
  address: string,
  size: keyof typeof SIZES = 'phone',
  options: BrowserContextOptions = {},
): Promise<Client> {
  browser ??= await launchBrowser()
  const context = await browser.newContext({ ...SIZES[size], locale: 'en-US', ...options })
  context.setDefaultTimeout(90_000) // long, because a busy machine is slow
  await paceScenes(context)
  return openPage(await context.newPage(), address)
}

async function takePicture(page: Page, name: string): Promise<void> {
  mkdirSync('.shots', { recursive: true })
  await page.evaluate(() => document.fonts.ready)
  await page.screenshot({ path: `.shots/${name}.png` })
}

/** Opens the client in `page`. For a second tab of a player, pass `await client.page.context().newPage()`. */
export async function openPage(page: Page, address: string): Promise<Client> {
  const client: Client = {
    page,
    expected: [],
    async shot(name) {
      if (!process.env.WITHOUT_PICTURES) await takePicture(page, name)
    },
  }
  await page.addInitScript(waitForPressCover)
  const troubles = troublesOf(page)
  if (opened.push({ client, troubles }) === 1) onTestFinished(closeAll)
  await watchPresses(page, troubles)
  await page.goto(address)
  return client
}

/** Closes a test's pages. Ignores the errors of route handlers that are still answering. */
async function closeQuietly(context: BrowserContext): Promise<void> {
  for (const routed of [...context.pages(), context]) await routed.unrouteAll({ behavior: 'ignoreErrors' })
  await context.close()
}

/** Closes a test's pages. The test fails if something went wrong in them that it did not expect. */
async function closeAll({ task }: TestContext): Promise<void> {
  const clients = opened.splice(0)
  // Pages that the test has closed itself are skipped.
  if (task.result?.state === 'fail')
    for (const [index, { client }] of clients.entries())
      await takePicture(client.page, `failed ${task.name.replaceAll('/', ' ')} ${index + 1}`).catch(() => {})
  const unexpected = clients.flatMap(({ client, troubles }) =>
    troubles.filter((trouble) => !client.expected.some((pattern) => pattern.test(trouble))),
  )
  const contexts = new Set(clients.map(({ client }) => client.page.context()))
  await Promise.all([...contexts].map(closeQuietly))
  expect(unexpected).toEqual([])
}
