import { fileURLToPath } from 'node:url'
import { gunzipSync } from 'node:zlib'
import type { BrowserContext, Page, Request } from 'playwright-core'
import { build } from 'vite'
import { beforeAll, describe, expect, test } from 'vitest'
import { writePage } from '../scripts/page'
import { openClient, openPage, startServer } from './client'
import { openPlayer, PASSWORD } from './entry-player'
import { signIn } from './session-steps'

declare const trackEvent: (name: string) => void

const CRASHES = 'https://crashes.example'
const USAGE = 'https://usage.example'
// A normal browser's name, because the analytics library sends nothing from headless browsers.
const BROWSER = { userAgent: 'Mozilla/5.0 (X11; Linux x86_64) Chrome/130.0.0.0' }

const plain = await startServer()
const server = await startServer({
  release: '1'.repeat(40),
  crashEndpoint: `${CRASHES.replace('//', `//${'0'.repeat(32)}@`)}/1`,
  analyticsKey: 'key',
  analyticsHost: USAGE,
})

interface UsageEvent {
  event: string
  properties: Record<string, unknown>
}

function eventsIn(request: Request): UsageEvent[] {
  const body = request.postDataBuffer() ?? Buffer.from('[]')
  const sent = JSON.parse((body[0] === 0x1f ? gunzipSync(body) : body).toString())
  return [sent.batch ?? sent].flat()
}

/** Replaces the services for crash reports and usage events, and collects what the page sends them. */
async function openServices(context: BrowserContext) {
  const reports: string[] = []
  const events: UsageEvent[] = []
  await context.addInitScript(() => {
    Object.defineProperties(navigator, { webdriver: { value: false }, userAgentData: { value: undefined } })
  })
  await context.route(
    ({ origin }) => origin === CRASHES || origin === USAGE,
    (route) => {
      const request = route.request()
      if (request.url().startsWith(CRASHES)) reports.push(request.postData() ?? '')
      else events.push(...eventsIn(request))
      return route.fulfill({ headers: { 'Access-Control-Allow-Origin': '*' }, json: {} })
    },
  )
  const named = (name: string) => events.filter(({ event }) => event === name).map(({ properties }) => properties)
  return { reports, events, named }
}

test('without configured services, no crash report or analytics code is loaded', async () => {
  const { page } = await openClient('about:blank')
  const loaded: string[] = []
  page.on('request', (request) => loaded.push(request.url()))
  await page.goto(plain.origin, { waitUntil: 'networkidle' })
  await page.getByLabel('Email').fill('somebody@example.com')
  expect(loaded.filter((url) => /(crash|analytics)-client/.test(url) || !url.startsWith(plain.origin))).toEqual([])
})

test('the sign-in page loads no code of later screens, not even with the crash reporter', async () => {
  const { page } = await openClient('about:blank', 'phone', BROWSER)
  await openServices(page.context())
  const loaded: string[] = []
  page.on('request', (request) => loaded.push(request.url()))
  await page.goto(server.origin, { waitUntil: 'networkidle' })
  expect(loaded.join()).toContain('crash-client')
  expect(loaded.filter((url) => /\/(common|lobby|creation|game|SceneCanvas)-/.test(url))).toEqual([])
})

test('an error thrown before the first script causes exactly one crash report', async () => {
  const { page, expected } = await openClient('about:blank', 'phone', BROWSER)
  expected.push(/too early/)
  const { reports } = await openServices(page.context())
  await page.route(`${server.origin}/`, async (route) => {
    const response = await route.fetch()
    const policy = '<meta http-equiv' // after this tag, the page would block such a script
    const failing = `<script>throw new Error('too early')</script>${policy}`
    await route.fulfill({ response, body: (await response.text()).replace(policy, failing) })
  })
  await page.goto(server.origin)
  await expect.poll(() => reports.join()).toContain('too early')
  expect(reports).toEqual([expect.stringContaining('before_sdk_init')])
})

test('a failed start is reported within seconds, while the player reads the error message', async () => {
  const { page, expected } = await openClient('about:blank', 'phone', BROWSER)
  expected.push(/no first screen/)
  const { reports } = await openServices(page.context())
  const body = "throw new Error('no first screen')"
  await page.route(/\/assets\/lobby-.*js/, (route) => route.fulfill({ contentType: 'text/javascript', body }))
  await page.goto(`${server.origin}/auth/forgot-password`)
  await page.getByRole('alert').filter({ hasText: 'Unable to start' }).waitFor()
  // sooner than the ten seconds that reports usually take
  await expect.poll(() => reports.join(), { timeout: 8000 }).toContain('no first screen')
})

test('an error in a timer is reported if the code is ours, not if it is a script of another site', async () => {
  const { page, expected } = await openClient('about:blank', 'phone', BROWSER)
  expected.push(/in a timer/)
  const { reports } = await openServices(page.context())
  const isLoaded = page.waitForResponse(/crash-client/)
  await page.goto(server.origin)
  await isLoaded
  await page.waitForLoadState('networkidle')
  for (const file of ['https://elsewhere.example/widget.js', `${server.origin}/assets/ours.js`]) {
    const script = `setTimeout(() => { throw new Error('in a timer') })\n//# sourceURL=${file}`
    await page.evaluate(`(0, eval)(${JSON.stringify(script)})`)
  }
  await expect.poll(() => reports.join()).toContain('/assets/ours.js')
  expect(reports.join()).not.toContain('widget.js')
})

test('crash reports and analytics events contain no password, token or e-mail address', async () => {
  const { page, email, expected } = await openPlayer(server, '/auth/forgot-password', { options: BROWSER })
  expected.push(/status of 500/)
  const { reports, events, named } = await openServices(page.context())
  await page.goto(`${server.origin}/worlds?utm_source=letter`)
  await page.getByRole('button', { name: 'Sign out' }).click()
  await page.evaluate((password) => console.info('typed', { password }), PASSWORD)
  server.city.controls.faults.requests.push({ path: '/survey/current', status: 500 })
  await signIn(page, email)

  await expect.poll(() => reports.join()).toContain('API GET /survey/current → 500')
  await expect
    .poll(() => named('auth.login_succeeded'))
    .toMatchObject([{ route_name: 'login', platform: 'web', utm_source: 'letter', $set: { is_guest: false } }])
  const token = await page.evaluate(() => localStorage.getItem('access_token') ?? '')
  const sent = JSON.stringify([reports, events])
  expect([PASSWORD, token, email].filter((secret) => sent.includes(secret))).toEqual([])
})

test("an operator's search for a player is never sent to the crash report or analytics service", async () => {
  const { page, email, expected } = await openPlayer(server, '/auth/forgot-password', {
    operator: true,
    options: BROWSER,
  })
  expected.push(/status of 500/)
  const { reports, events, named } = await openServices(page.context())
  const search = `${server.origin}/admin/users?search=annabel%40example.org`
  await page.goto(search, { referer: search })
  await page.getByRole('link', { name: '返回玩家端' }).click()
  await page.getByRole('button', { name: 'Sign out' }).click()
  server.city.controls.faults.requests.push({ path: '/survey/current', status: 500 })
  await signIn(page, email)

  await expect.poll(() => reports.join()).toContain('API GET /survey/current → 500')
  await expect.poll(() => named('auth.login_succeeded')).toHaveLength(1)
  expect(JSON.stringify([reports, events]).match(/.{60}annabel/g)).toBeNull()
})

describe('analytics in two tabs of the game', () => {
  const GAME = `${server.origin}/probe`
  let probe: string

  beforeAll(async () => {
    const entry = fileURLToPath(new URL('./telemetry-probe.ts', import.meta.url))
    const lib = { entry, formats: ['iife' as const], name: 'probe' }
    const define = { 'process.env.NODE_ENV': '"production"' }
    const inOneFile = { output: { codeSplitting: false } }
    const built = await build({ logLevel: 'error', define, build: { lib, write: false, rolldownOptions: inOneFile } })
    if (!Array.isArray(built)) throw new Error('The probe was not built')
    probe = built[0]?.output[0].code ?? ''
  })

  const locksOf = async (page: Page, kind: string) => {
    const { held = [], pending = [] } = await page.evaluate(() => navigator.locks.query())
    return [...held, ...pending].filter(({ name }) => name?.startsWith(`kqr-usage-${kind}:`)).length
  }

  /** Opens two tabs. The first counts the playing time, the second waits to take over. */
  async function openTabs() {
    const first = await openClient('about:blank', 'phone', BROWSER)
    const context = first.page.context()
    const services = await openServices(context)
    const body = writePage('<head>  </head><div id="app"></div>', server.settings)
    await context.route(GAME, (route) => route.fulfill({ contentType: 'text/html', body }))
    await context.clock.install({ time: '2026-03-07T02:00:00Z' })
    const second = await openPage(await context.newPage(), 'about:blank')
    const pages = [first.page, second.page] as const
    for (const [index, page] of pages.entries()) {
      await page.goto(GAME)
      await page.addScriptTag({ content: probe })
      await expect.poll(() => locksOf(page, 'timing')).toBe(index + 1)
    }
    /** Polls `look`. Before each poll, the clock of both tabs advances by 5 s, one step of the measurement. */
    const inTime = <Value>(look: () => Value) => expect.poll(() => context.clock.runFor(5000).then(look))
    return { ...services, pages, clock: context.clock, inTime }
  }

  test("a player's entry into the game is reported once a day", async () => {
    const { pages, clock, named, inTime } = await openTabs()
    const enterAll = () => Promise.all(pages.map((page) => page.evaluate(() => trackEvent('game.enter_succeeded'))))
    async function entriesTold(round: number) {
      await enterAll()
      for (const page of pages) {
        await page.evaluate(() => navigator.locks.request('kqr-analytics-daily-entry', () => trackEvent('done')))
      }
      await inTime(() => named('done')).toHaveLength(2 * round)
      return named('game.enter_succeeded').length
    }
    expect(await entriesTold(1)).toBe(1)
    expect(await entriesTold(2)).toBe(1)
    await clock.setSystemTime('2026-03-07T16:00:00Z') // midnight in the time zone by which days are counted
    expect(await entriesTold(3)).toBe(2)
  })

  test('when the tab that counts the playing time is closed, the other tab sends the result and takes over', async () => {
    const { pages, clock, named, inTime } = await openTabs()
    const [first, second] = pages
    const counted = () =>
      second.evaluate(() =>
        Object.entries(localStorage)
          .filter(([key]) => key.startsWith('kqr-usage-v2:'))
          .map(([, entry]) => JSON.parse(entry).record.id),
      )
    await clock.runFor(11_000)
    await expect.poll(counted).toHaveLength(1)
    const [left] = await counted()

    await first.close()
    await inTime(() => named('usage.summary')).toMatchObject([{ summary_id: left, user_id: '7', route_name: 'game' }])
    expect(named('usage.summary')[0]?.game_seconds).toBeGreaterThanOrEqual(9)
    await inTime(counted).toEqual([expect.not.stringMatching(left)]) // only the second tab's own record is left
  })
})
