/*
 * Opens the client in a real browser and checks how it starts, what it says when it can't, and how
 * it replaces itself once a newer version is deployed. Tests steer this by intercepting requests:
 * a route handler that does nothing leaves its request pending. Routes and init scripts affect
 * later loads, so many tests begin on about:blank and navigate when all is prepared. A new version
 * is simulated by adding a link to newer.css to the page, and `runsNewerVersion` waits for that
 * link.
 */
import { createServer } from 'node:http'
import type { Page, Route } from 'playwright-core'
import { expect, onTestFinished, test } from 'vitest'
import { listen } from '../local-world/server/listen'
import { openClient, startServer } from './client'
import { openPlayer } from './entry-player'
import { leaveOutScene } from './game-player'
import { button, newcomer } from './game-screen'
import { bootText, firstScreenShown, lobbyShown } from './session-steps'
import { typeInto, typeOn } from './typing'

/**
 * Shared by the tests below, so a test that changes `server.settings` has to put the old value
 * back.
 */
const server = await startServer()

/**
 * The part after the dash changes with the build, so the patterns accept any.
 */
const FIRST_CODE = /\/assets\/index-[\w-]+\.js/
const APPLICATION = /\/assets\/start-[\w-]+\.js/ // also contains the sign-in page

test.each([
  ['phone', 'en-US', 'en', 'Forgot your password?'],
  ['wide', 'zh-CN', 'zh-CN', '忘记密码'],
] as const)(
  'the page opens on a %s window in the language of the browser (%s)',
  async (size, locale, language, words) => {
    const { page, shot } = await openClient('about:blank', size, { locale })
    // Keeping the route without answering it stalls the application, which leaves the boot text on
    // the screen long enough to be read.
    const held: Route[] = []
    await page.route(APPLICATION, (route) => void held.push(route))
    // Returns as soon as the document starts to arrive. Waiting for more could take forever while
    // a script is held back.
    await page.goto(server.origin, { waitUntil: 'commit' })
    await expect.poll(() => bootText(page)).toBe('Dalmora / Entering the world...')
    await shot(`boot-${size}`)
    await expect.poll(() => held).toHaveLength(1)
    await held[0]?.continue()
    await page.getByText(words).waitFor()
    expect(await page.locator('html').getAttribute('lang')).toBe(language)
    expect(await page.title()).toContain('Dalmora')
  },
)

test.each([
  ['en', 'Please update your browser / Your browser is too old to run Dalmora. Update it, then open this page again.'],
  ['zh', '请更新浏览器 / 当前浏览器版本过旧，请更新后重新打开Dalmora。'],
] as const)('a browser that is too old is told to update (%s)', async (locale, text) => {
  const { page, shot } = await openClient('about:blank')
  // Makes the browser look old by removing a newer built-in function. Init scripts run before the
  // page's own, so the page never sees `hasOwn`.
  await page.addInitScript(() => Reflect.deleteProperty(Object, 'hasOwn'))
  // Stands in for the application and leaves a mark if it is executed. The export is there so that
  // importing `startApp` wouldn't fail for another reason.
  const body = 'window.hasRun = true; export const startApp = () => {}'
  await page.route(APPLICATION, (route) => route.fulfill({ contentType: 'text/javascript', body }))
  server.settings.locale = locale
  // The quiet network matters twice: the page has been served in the chosen language before the
  // setting is put back, and a wrongly started application has had time to leave its mark.
  await page.goto(server.origin, { waitUntil: 'networkidle' })
  server.settings.locale = 'en'
  expect(await bootText(page)).toBe(text)
  expect(await page.evaluate(() => 'hasRun' in window), 'the application runs').toBe(false)
  await shot(`too-old-${locale}`)
})

test('a browser that cannot parse the first script is told to update', async () => {
  const { page, expected } = await openClient('about:blank')
  expected.push(/^page error/)
  await page.addInitScript(() => Reflect.deleteProperty(Object, 'hasOwn'))
  // A syntax error keeps the whole file from running, so the message has to come from code outside
  // this script.
  await page.route(FIRST_CODE, (route) => route.fulfill({ contentType: 'text/javascript', body: 'newer @ syntax' }))
  await page.goto(server.origin)
  await page.getByRole('alert').filter({ hasText: 'Please update your browser' }).waitFor()
})

test('a browser that is too old is told so even if the first script fails to load', async () => {
  const { page, expected } = await openClient('about:blank')
  expected.push(/ERR_FAILED/)
  await page.addInitScript(() => Reflect.deleteProperty(Object, 'hasOwn'))
  // The advice to update must win here, although a failed download alone also leads to an error
  // message.
  await page.route(FIRST_CODE, (route) => route.abort())
  await page.goto(server.origin)
  expect(await bootText(page)).toContain('Your browser is too old')
})

test('a script injected into the page does not run', async () => {
  const { page, expected } = await openClient(server.origin)
  expected.push(/Content Security Policy/)
  // An inline script that is allowed runs during `append`, so its effect can be checked in the
  // next statement without waiting.
  const hasRun = await page.evaluate(() => {
    document.head.append(Object.assign(document.createElement('script'), { text: 'window.hacked = true' }))
    return 'hacked' in window
  })
  expect(hasRun).toBe(false)
})

test('an e-mail address and an invitation in a link are removed from the address bar at once', async () => {
  const { page } = await openClient(`${server.origin}/#email=ann@example.com&invite=ABC`)
  await firstScreenShown(page)
  // The whole fragment must be gone, not just the values in it.
  expect(page.url()).toBe(`${server.origin}/`)
})

test.each([
  ['the application', '/', APPLICATION],
  ['the first screen', '/auth/forgot-password', /\/assets\/lobby-[\w-]+\.js/],
])('when %s fails to load, the player can reload it', async (_, address, file) => {
  const { page, expected, shot } = await openClient('about:blank')
  // The last alternative matches a page error with an empty message.
  expected.push(/ERR_FAILED|dynamically imported module|^page error: $/)
  await page.route(file, (route) => route.abort())
  await page.goto(server.origin + address)
  await page.getByRole('alert').filter({ hasText: 'Unable to start' }).waitFor()
  await shot('start-failure')
  // Has to happen before the click, or the reloaded page would fail in the same way.
  await page.unroute(file)
  await page.getByRole('button', { name: 'Reload' }).click()
  await firstScreenShown(page)
})

test('a screen whose code loads slowly shows a loading message meanwhile', async () => {
  const { page } = await openPlayer(server, '/worlds')
  await lobbyShown(page)
  // Holding the request keeps the loading message visible for as long as the test needs.
  const held: Route[] = []
  await page.route(/\/assets\/AccountView-.*\.js/, (route) => void held.push(route))
  await page.getByRole('button', { name: 'Account' }).click()
  const waiting = page.getByRole('status').getByText('Loading...')
  await waiting.waitFor()
  await held[0]?.continue()
  await page.getByRole('heading', { name: 'Account', exact: true }).waitFor()
  // The locator is looked up anew here, so this proves that the message disappears once the
  // heading is shown.
  await waiting.waitFor({ state: 'detached' })
})

test.each<[string, (route: Route) => unknown]>([
  ['fails to load', (route) => route.abort()],
  ['never arrives', () => {}],
])('a page whose first script %s shows an error', async (_, answer) => {
  const { page, expected } = await openClient('about:blank')
  expected.push(/ERR_FAILED/)
  // Must come before the navigation, so that the page's timers use the simulated clock. Running it
  // for 20 seconds then fires them without a real wait.
  await page.clock.install()
  await page.route(FIRST_CODE, answer)
  await page.goto(server.origin, { waitUntil: 'commit' })
  await page.locator('.app-boot').waitFor()
  await page.clock.runFor(20_000)
  await page.getByRole('alert').filter({ hasText: 'did not finish loading' }).waitFor()
})

test('a browser that blocks storage is told to allow it', async () => {
  const { page, expected } = await openClient('about:blank')
  expected.push(/Access is denied/)
  await page.addInitScript(() => {
    Object.defineProperty(window, 'localStorage', {
      // Throws on mere access to the property, before any method of the storage can be called.
      get() {
        throw new DOMException('Access is denied', 'SecurityError')
      },
    })
  })
  await page.goto(server.origin)
  await page.getByRole('alert').filter({ hasText: 'Allow cookies and browser storage' }).waitFor()
})

/** Simulates a new version: from now on, the server's page names a file that the running page doesn't. */
async function deploy(page: Page) {
  // Answered here because the server has no such file, and the added link would otherwise cause a
  // 404.
  await page.route('**/assets/newer.css', (route) => route.fulfill({ body: '' }))
  // Matches addresses that return the page: '/index.html' and paths that are neither under '/api/'
  // nor contain a dot. So '/worlds' matches, but '/api/auth/me' and '/assets/newer.css' don't.
  await page.route(
    ({ pathname }) => pathname === '/index.html' || !/^\/api\/|\./.test(pathname),
    async (route) => {
      // The real page is fetched and changed in one place, so its scripts still load after the
      // reload.
      const response = await route.fetch()
      const deployed = '<link rel="prefetch" href="/assets/newer.css" /></head>'
      await route.fulfill({ response, body: (await response.text()).replace('</head>', deployed) })
    },
  )
}

/**
 * A link in the head is never visible, so the default of waiting for visibility would time out.
 */
const runsNewerVersion = (page: Page) => page.locator('link[href="/assets/newer.css"]').waitFor({ state: 'attached' })

test('an outdated page reloads itself when the player returns to it, and keeps the typed text', async () => {
  const { page } = await openClient(server.origin)
  await typeInto(page.getByLabel('Email'), 'half an addr')
  await typeInto(page.getByLabel('Password'), 'never kept')
  // Deployed after the page has loaded, so that the running page is the old version.
  await deploy(page)
  // Wraps `fetch`, simulates the player's return and reports whether a request was made while the
  // event was handled. The request itself is still sent, so a call that returns true also starts
  // the real version check.
  const asksAtReturn = () =>
    page.evaluate(() => {
      const send = window.fetch
      let asked = false
      window.fetch = (...request) => ((asked = true), send(...request))
      window.dispatchEvent(new Event('focus'))
      return asked
    })
  // While a password is typed in, the page doesn't even ask for a newer version, since a reload
  // would lose it. Once the field is empty, it asks.
  expect(await asksAtReturn()).toBe(false)
  await page.getByLabel('Password').clear()
  expect(await asksAtReturn()).toBe(true)
  await runsNewerVersion(page)
  await firstScreenShown(page)
  expect(await page.getByLabel('Email').inputValue()).toBe('half an addr')
  expect(await page.evaluate(() => sessionStorage.getItem('px_version_reload_pending_target'))).toBe('')
})

const MISMATCH = { detail: { code: 'client_version_mismatch' } }

// Each row gives the address to intercept and the answer that shows the page to be outdated.
test.each<[string, string | RegExp, Parameters<Route['fulfill']>[0]]>([
  ['the backend refuses it', '**/api/auth/me', { status: 426, json: MISMATCH }],
  ['the backend speaks a newer protocol', '**/api/auth/me', { json: {}, headers: { 'X-KQR-Protocol-Version': '76' } }],
  ["a screen's code is no longer on the server", /\/assets\/AccountView-.*\.js/, { status: 404 }],
])('an outdated page reloads itself when %s', async (_, address, answer) => {
  const { page, expected } = await openPlayer(server, '/worlds')
  expected.push(/status of (426|404)|dynamically imported module|刷新语言失败/)
  await lobbyShown(page)
  // Lets the requests of the lobby finish first, so that opening the account is what meets the
  // prepared answer.
  await page.waitForLoadState('networkidle')
  await deploy(page)
  // Stays in force after the reload. If the new page asks the same address, it gets the same
  // answer and must still reach its first screen.
  await page.route(address, (route) => route.fulfill(answer))
  await page.getByRole('button', { name: 'Account' }).click()
  await runsNewerVersion(page)
  await firstScreenShown(page)
})

/** A server that compares pages by size and date, as nginx does, and so takes the new page for the old one. */
async function serveForgetfully() {
  // `old` serves the page unchanged. `new` follows the deployment: the old application script is
  // gone. `taken` means that a browser has fetched the new page, whose scripts must load again
  // because they are in fact the same files.
  let newest: 'old' | 'new' | 'taken' = 'old'
  const forgetful = createServer(async ({ url = '', headers }, response) => {
    const isPage = url === '/' || url === '/index.html'
    // Answered before the state is looked at, so a browser that names its cached copy keeps the
    // old page even after the deployment. The new one is given only to a request without this
    // header.
    if (isPage && headers['if-none-match']) return void response.writeHead(304).end()
    if (url === '/assets/newer.css') return void response.end()
    if (newest === 'new' && APPLICATION.test(url)) return void response.writeHead(404).end() // a script of the old page
    const answer = await fetch(server.origin + url)
    response.setHeader('Content-Type', answer.headers.get('Content-Type') ?? '')
    if (!isPage) return void response.end(Buffer.from(await answer.arrayBuffer()))
    // The same tag for both versions makes the browser ask again each time without ever learning
    // of a change.
    response.setHeader('Cache-Control', 'no-cache').setHeader('ETag', '"equal"')
    const page = await answer.text()
    if (newest === 'old') return void response.end(page)
    // Fetching '/index.html' doesn't count, because that may be a mere check for a new version
    // while the old page is still running.
    if (url === '/') newest = 'taken'
    response.end(page.replace('</head>', '<link rel="prefetch" href="/assets/newer.css" /></head>'))
  })
  const { origin, close } = await listen(forgetful)
  // Registered with the running test, so the helper may only be called inside one.
  onTestFinished(close)
  return { origin, deploy: () => void (newest = 'new') }
}

test('an outdated page gets the new version even if the server answers "304 Not Modified"', async () => {
  const { origin, deploy } = await serveForgetfully()
  const { page } = await openClient(origin)
  await firstScreenShown(page)
  deploy()
  // Returning to the window is what makes the page look for a newer version.
  await page.evaluate(() => window.dispatchEvent(new Event('focus')))
  await runsNewerVersion(page)
})

test('an outdated page whose own script is gone from the server gets the new version on reload', async () => {
  const { origin, deploy } = await serveForgetfully()
  const { page, expected } = await openClient(origin)
  expected.push(/start-.* 404|dynamically imported module/)
  await firstScreenShown(page)
  deploy()
  // An ordinary reload is answered with 304, so the cached old page asks for a script that is
  // gone. The button then has to get past the cache, or the page would fail again.
  await page.reload()
  await page.getByRole('button', { name: 'Reload' }).click()
  await runsNewerVersion(page)
  await firstScreenShown(page)
})

test('a reload for a newer protocol waits for a pause in the typing, and keeps the typed text', async () => {
  const { page, address, expected } = await newcomer(server)
  expected.push(/status of 426/)
  await leaveOutScene(page.context())
  await page.goto(`${address}&surface=player&player_page=chat`)
  const field = page.getByRole('textbox')
  await typeInto(field, 'See')
  await deploy(page)
  let isOld = true
  // Registered after the first navigation, so it fires at the reload. From then on requests are no
  // longer refused.
  page.once('framenavigated', () => (isOld = false))
  // The game's stream is left alone, and the other API requests are refused while the page is old.
  // `fallback` hands a request on to the routes set earlier, and finally to the network.
  await page.route(/\/api\/(?!game\/stream)/, (route) =>
    isOld ? route.fulfill({ status: 426, json: MISMATCH }) : route.fallback(),
  )
  await page.evaluate(() => window.dispatchEvent(new Event('focus'))) // makes the chat send a request, which is refused
  for (const word of ['See ', 'you ', 'all ', 'tomorrow ', 'at ', 'ten']) {
    await typeOn(page, word)
    // A second between two words must not count as a pause, or the page would reload in
    // mid-sentence.
    await page.waitForTimeout(1000)
  }
  expect(isOld).toBe(true)
  // Sending ends the typing. The page is still the old one, so this request is refused as well,
  // and the text has to survive both the refusal and the reload.
  await button(page, 'Send').click()
  await runsNewerVersion(page)
  await page.getByText('It does not seem to have arrived. You can try again.').waitFor()
  await expect.poll(() => field.inputValue()).toBe('See you all tomorrow at ten')
})

test('errors before the first script are kept for the crash reports, up to the last twenty', async () => {
  const { page, expected } = await openClient('about:blank')
  expected.push(/early \d+|^page error: $/)
  // No script of the client runs, so whatever records the errors has to be part of the page
  // itself.
  await page.route(/\/assets\/.*\.js/, () => {}) // never arrives
  await page.goto(server.origin, { waitUntil: 'commit' })
  await page.locator('.app-boot').waitFor()
  const records = await page.evaluate(async () => {
    // Each error needs a timer of its own, because a throw would end the loop and reject the
    // evaluation instead of reaching the window.
    for (let n = 1; n <= 24; n++) setTimeout(() => { throw new RangeError(`early ${n}`) }) // prettier-ignore
    await new Promise((resolve) => setTimeout(resolve))
    // Rejecting with a string instead of an error leaves no stack to record, hence the null
    // expected below.
    void Promise.reject('early 25')
    // The event is sent after the current code has paused, so a listener added now still catches
    // it.
    await new Promise((resolve) => addEventListener('unhandledrejection', resolve))
    return window.__kqrEarlyErrors ?? []
  })
  // 25 errors occur and 20 are kept, so the first five are dropped and the list begins with 'early
  // 6'.
  expect(records).toHaveLength(20)
  expect(records.at(0)).toMatchObject({ kind: 'error', name: 'RangeError', message: 'early 6' })
  expect(records.at(-1)).toMatchObject({ kind: 'unhandledrejection', name: 'Error', message: 'early 25', stack: null })
})

test('with "?rafpump" in the URL, the page itself triggers its animation frames, at most every 15 ms', async () => {
  const { page } = await openClient(`${server.origin}/?rafpump`)
  const gaps = await page.evaluate(async () => {
    const times: number[] = []
    // Each frame is requested after the one before has arrived. Five time stamps give four gaps,
    // and the smallest must reach 15 ms.
    while (times.length < 5) times.push(await new Promise<number>((resolve) => requestAnimationFrame(resolve)))
    return times.slice(1).map((time, index) => time - times[index]!)
  })
  expect(Math.min(...gaps)).toBeGreaterThanOrEqual(15)
  // Read with `Reflect.get` because the type of `window` doesn't declare it. The result must cover
  // at least the five frames awaited above.
  expect(await page.evaluate(() => Reflect.get(window, '__pumpFrames')())).toBeGreaterThanOrEqual(5)
})
