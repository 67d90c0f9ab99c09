import type { Page, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { openFakeShell, type FakeShellSettings } from '../src/app/native/fake-shell'
import { openClient, startServer } from './client'

const server = await startServer()
const shellServer = await startServer({ bundleId: 'b-0000000000000001' })

const APPLICATION = /\/assets\/application-\w+\.js/
const FIRST_SCREEN = /\/assets\/\w+(View|Screen)-[\w-]+\.js/

const bootText = async (page: Page) => (await page.locator('.app-boot__mark').innerText()).replace(/\n+/g, ' / ')
const opened = (page: Page) => page.locator('.app-boot').waitFor({ state: 'detached' })
const isPage = ({ pathname }: URL) => ['/', '/index.html'].includes(pathname)

test.each([
  ['phone', 'en-US', 'en'],
  ['wide', 'zh-CN', 'zh-CN'],
] as const)('the page opens on a %s window in the language of the browser (%s)', async (size, locale, language) => {
  const { page, shot } = await openClient('about:blank', size, { locale })
  const held: Route[] = []
  await page.route(APPLICATION, (route) => void held.push(route))
  await page.goto(server.origin, { waitUntil: 'commit' })
  await expect.poll(() => bootText(page)).toBe('Dalmora / Entering the world...')
  await shot(`boot-${size}`)
  await held[0]?.continue()
  await opened(page)
  expect(await page.locator('html').getAttribute('lang')).toBe(language)
  expect(await page.title()).toContain('Dalmora')
})

test.each([
  ['en', 'Please update your browser / Your browser is too old to run Dalmora. Update it, then open this page again.'],
  ['zh', '请更新浏览器 / 当前浏览器版本过旧，请更新后重新打开Dalmora。'],
] as const)('a browser that is too old is told so (%s)', async (locale, text) => {
  const { page, shot } = await openClient('about:blank')
  const loaded: string[] = []
  page.on('request', (request) => loaded.push(request.url()))
  await page.addInitScript(() => Reflect.deleteProperty(Object, 'hasOwn'))
  server.settings.locale = locale
  await page.goto(server.origin)
  server.settings.locale = 'en'
  await expect.poll(() => bootText(page)).toBe(text)
  expect(loaded.filter((url) => APPLICATION.test(url))).toEqual([])
  await shot(`too-old-${locale}`)
})

test.each([
  ['the application', APPLICATION],
  ['the first screen', FIRST_SCREEN],
])('when %s does not load, the player can load it again', async (_, file) => {
  const { page, expected, shot } = await openClient('about:blank')
  expected.push(/ERR_FAILED|dynamically imported module|^page error: $/)
  await page.route(file, (route) => route.abort())
  await page.goto(server.origin)
  await page.getByRole('alert').filter({ hasText: 'Unable to start' }).waitFor()
  await shot('start-failure')
  await page.unroute(file)
  await page.getByRole('button', { name: 'Reload' }).click()
  await opened(page)
})

test('a page whose first code does not arrive says so', async () => {
  const { page, expected } = await openClient('about:blank')
  expected.push(/ERR_FAILED/)
  await page.route(/\/assets\/index-/, (route) => route.abort())
  await page.goto(server.origin)
  await page.getByRole('alert').filter({ hasText: 'did not finish loading' }).waitFor()
})

test('a page that is older than the server reloads itself when the player returns to it', async () => {
  const { page } = await openClient(server.origin)
  await opened(page)
  await page.route(isPage, async (route) => {
    const response = await route.fetch()
    const deployed = '<link rel="prefetch" href="/assets/newer.css" /></head>'
    await route.fulfill({ response, body: (await response.text()).replace('</head>', deployed) })
  })
  await page.route('**/assets/newer.css', (route) => route.fulfill({ body: '' }))
  await page.evaluate(() => {
    const letter = document.createElement('textarea')
    document.body.append(letter)
    letter.value = 'Dear'
    window.dispatchEvent(new Event('focus')) // not while the player is writing
    letter.remove()
  })
  expect(await page.evaluate(() => performance.getEntriesByName(`${location.origin}/index.html`))).toEqual([])
  await page.evaluate(() => window.dispatchEvent(new Event('focus')))
  await page.locator('link[href="/assets/newer.css"]').waitFor({ state: 'attached' })
  await expect.poll(() => page.evaluate(() => sessionStorage.getItem('px_version_reload_pending_target'))).toBe('')
})

/** Starts the client in a phone shell whose game server offers this bundle. */
async function openInShell(settings: FakeShellSettings, manifest: object, locale = 'en-US') {
  const client = await openClient('about:blank', 'phone', { locale })
  await client.page.addInitScript(openFakeShell, settings)
  await client.page.route('https://play.dalmora.example/**', (route) =>
    new URL(route.request().url()).pathname === '/app-bundle/manifest.json'
      ? route.fulfill({ json: manifest, headers: { 'Access-Control-Allow-Origin': '*' } })
      : route.abort(),
  )
  await client.page.goto(shellServer.origin)
  return client
}

const bundle = (number: number, min_native_build: number) => ({
  bundle_id: `b-000000000000000${number}`,
  min_native_build,
  min_android_build: min_native_build,
  entry_src: '/assets/index.js',
  zip_path: `/app-bundle/b-000000000000000${number}.zip`,
  sha256: 'abc',
  bytes: 1,
  built_at: '2026-09-19T00:00:00Z',
})

test('in the phone shell the client opens once the server has confirmed its bundle', async () => {
  const { page } = await openInShell({ platform: 'ios' }, bundle(1, 12))
  await opened(page)
  expect(await page.locator('meta[name=viewport]').getAttribute('content')).toContain('viewport-fit=cover')
})

const withoutBuild: FakeShellSettings = { platform: 'ios', answers: { 'App.getInfo': { build: '' } } }

test.each<[string, FakeShellSettings, string, string]>([
  [
    'ios',
    { platform: 'ios' },
    'en-US',
    'Unable to start / Update Dalmora in the App Store, then open it again. / Reload',
  ],
  ['android', { platform: 'android' }, 'zh-CN', '暂时无法进入 / 请从官网下载并安装新版，再打开Dalmora。 / 下载新版'],
  ['unfinished', withoutBuild, 'zh-CN', '暂时无法进入 / 游戏没有加载完成，请检查网络后重新加载。 / 重新加载'],
])('a shell that cannot run the client says what to do (%s)', async (name, settings, locale, text) => {
  const { page, expected, shot } = await openInShell(settings, bundle(2, 13), locale)
  expected.push(/build 号/)
  await expect.poll(() => bootText(page)).toBe(text)
  await shot(`shell-${name}`)
})

test('errors before the first code wait for the crash reports, the last twenty of them', async () => {
  const { page, expected } = await openClient('about:blank')
  expected.push(/early \d+|^page error: $/)
  await page.route(/\/assets\/.*\.js/, () => {}) // never arrives
  await page.goto(server.origin, { waitUntil: 'commit' })
  await page.locator('.app-boot').waitFor()
  const records = await page.evaluate(async () => {
    for (let n = 1; n <= 24; n++) setTimeout(() => { throw new RangeError(`early ${n}`) }) // prettier-ignore
    await new Promise((resolve) => setTimeout(resolve, 50))
    void Promise.reject('early 25')
    await new Promise((resolve) => setTimeout(resolve, 50))
    return window.__kqrEarlyErrors ?? []
  })
  expect(records).toHaveLength(20)
  expect(records.at(0)).toMatchObject({ kind: 'error', name: 'RangeError', message: 'early 6' })
  expect(records.at(-1)).toMatchObject({ kind: 'unhandledrejection', name: 'Error', message: 'early 25', stack: null })
})

test('an automated run gets its frames in a hidden tab too', async () => {
  const { page } = await openClient(`${server.origin}/?rafpump`)
  const gaps = await page.evaluate(async () => {
    const times: number[] = []
    while (times.length < 5) times.push(await new Promise<number>((resolve) => requestAnimationFrame(resolve)))
    return times.slice(1).map((time, index) => time - times[index]!)
  })
  expect(Math.min(...gaps)).toBeGreaterThanOrEqual(15)
  expect(await page.evaluate(() => Reflect.get(window, '__pumpFrames')())).toBeGreaterThanOrEqual(5)
})
