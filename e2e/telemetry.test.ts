import { fileURLToPath } from 'node:url'
import type { Page, Route } from 'playwright-core'
import { build } from 'vite'
import { beforeAll, expect, test } from 'vitest'
import type { startUsageMeasurement } from '../src/app/telemetry/usage-summary'
import { openClient, openPage, startServer } from './client'

const server = await startServer()
const CRASHES = 'https://crashes.example'
const USAGE = 'https://usage.example'
const METAS = `<meta name="crash-endpoint" content="${CRASHES.replace('//', '//0123456789abcdef0123456789abcdef@')}/1">
  <meta name="analytics-key" content="key"><meta name="analytics-host" content="${USAGE}">`
const EARLY_ERROR = "<script>setTimeout(() => { throw new Error('too early') })</script>"

const isPage = ({ origin, pathname }: URL) => origin === server.origin && !/\.\w+$|^\/api/.test(pathname)

function answer(route: Route) {
  const headers = { 'Access-Control-Allow-Origin': '*', 'Access-Control-Allow-Headers': '*' }
  return route.fulfill({ status: 200, headers, json: {} })
}

test('without a place to send them, reports and events cost nothing', async () => {
  const { page } = await openClient('about:blank')
  const loaded: string[] = []
  page.on('request', (request) => loaded.push(request.url()))
  await page.goto(server.origin)
  await page.locator('.app-boot').waitFor({ state: 'detached' })
  await page.waitForTimeout(500)
  expect(loaded.filter((url) => /(crash|analytics)-client/.test(url) || !url.startsWith(server.origin))).toEqual([])
})

test('an error of the page is reported after the first screen, without what it must not tell', async () => {
  const { page, expected } = await openClient('about:blank')
  expected.push(/too early|s3cret/)
  const reports: string[] = []
  await page.route(`${CRASHES}/**`, (route) => {
    reports.push(route.request().postData() ?? '')
    return answer(route)
  })
  await page.route(`${USAGE}/**`, answer)
  await page.route(isPage, async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replace('</head>', `${METAS}${EARLY_ERROR}</head>`) })
  })
  await page.goto(server.origin)
  await expect.poll(() => reports.length).toBe(1)
  expect(reports[0]).toContain('before_sdk_init')
  await page.evaluate(() => {
    console.log('a request failed', { refresh_token: 's3cret' })
    setTimeout(() => {
      throw new Error('too early, again')
    })
  })
  await page.waitForTimeout(500)
  expect(reports.join()).not.toContain('s3cret')
})

declare global {
  interface Window {
    usage: { startUsageMeasurement: typeof startUsageMeasurement }
    measurement: ReturnType<typeof startUsageMeasurement>
  }
}

// The measurement alone, in an empty page: the game's screen, where it counts, needs a whole city.
const EMPTY = `${server.origin}/empty`
let script: string

beforeAll(async () => {
  const entry = fileURLToPath(new URL('../src/app/telemetry/usage-summary.ts', import.meta.url))
  const lib = { entry, formats: ['iife' as const], name: 'usage', fileName: 'usage' }
  const built = await build({ configFile: false, logLevel: 'error', build: { lib, write: false, minify: false } })
  if (!Array.isArray(built)) throw new Error('The measurement was not built')
  script = built[0]?.output[0].code ?? ''
})

async function watchGame(page: Page) {
  await page.addScriptTag({ content: script })
  await page.evaluate((apiHost) => {
    window.measurement = window.usage.startUsageMeasurement({
      identity: () => ({ distinctId: 'player', context: {} }),
      isGame: () => true,
      allowed: () => true,
      apiHost,
      token: 'key',
    })
  }, USAGE)
}

test('of two tabs one counts the time; the other goes on when it is closed, and sends what it left', async () => {
  const first = await openClient('about:blank')
  const context = first.page.context()
  const seconds = new Map<string, number>() // watched, by record
  await context.route(EMPTY, (route) => route.fulfill({ contentType: 'text/html', body: '' }))
  await context.route(`${USAGE}/**`, (route) => {
    const { summary_id, game_seconds } = route.request().postDataJSON()?.properties ?? {}
    if (summary_id) seconds.set(summary_id, game_seconds)
    return answer(route)
  })
  await context.clock.install()
  await first.page.goto(EMPTY)
  const second = await openPage(await context.newPage(), EMPTY)
  for (const { page, expected } of [first, second]) {
    expected.push(/ERR_ABORTED/) // what a closing tab was sending
    await watchGame(page)
  }
  await context.clock.runFor(11_000)
  const records = () => second.page.evaluate(() => Object.keys(localStorage).length)
  expect(await records()).toBe(1)

  await first.page.close({ runBeforeUnload: false })
  const sendLater = async () => {
    await context.clock.runFor(5000)
    return seconds.size
  }
  await expect.poll(sendLater, { timeout: 10_000 }).toBe(1)
  const [left = 0] = seconds.values()
  expect(Math.round(left)).toBeGreaterThanOrEqual(10)
  expect(Math.round(left)).toBeLessThan(15)
  expect(await records()).toBe(1) // its own
})
