/** Tests the built client in a fake phone shell. The test's local city answers as the game server. */
import type { Page, Route } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { openFakeShell, type FakeShell, type FakeShellSettings } from '@/app/testing/fake-shell'
import { PROTOCOL_HEADER } from '../local-world/visitor'
import { openClient, startServer } from './client'
import { reloadWithoutEvents } from './reload-without-events'
import { chooseSomebody, keyboardOn, PASSWORD } from './entry-player'
import { addressOf, answersTo, bootText, firstScreenShown, lobbyShown, signIn } from './session-steps'

declare const fakeShell: FakeShell

const RUNNING = 'b-0000000000000001'
const NEWER = 'b-0000000000000002'
const IOS: FakeShellSettings = { platform: 'ios' }
const REFUSED = /status of 401|刷新语言失败/

const server = await startServer()
const { controls } = server.city

const bundle = (bundle_id: string, leastBuild = 12) => ({
  bundle_id,
  min_native_build: leastBuild,
  min_android_build: leastBuild,
  entry_src: '/assets/index.js',
  zip_path: `/app-bundle/${bundle_id}.zip`,
  sha256: 'abc',
  bytes: 1,
  built_at: '2026-09-19T00:00:00Z',
})

let offered = bundle(RUNNING)

beforeEach(() => {
  Object.assign(server.settings, { bundleId: RUNNING, locale: 'en' })
  offered = bundle(RUNNING)
})

async function answerAsGameServer(route: Route) {
  const { pathname, search } = new URL(route.request().url())
  const allowed = { 'Access-Control-Allow-Origin': server.origin, 'Access-Control-Allow-Credentials': 'true' }
  if (pathname === '/app-bundle/manifest.json') return route.fulfill({ json: offered, headers: allowed })
  const { origin: _shell, ...headers } = route.request().headers() // without the origin: the city refuses foreign ones
  const answer = await fetch(server.origin + pathname + search, {
    method: route.request().method(),
    headers,
    body: route.request().postData(),
  })
  await route.fulfill({ status: answer.status, body: await answer.text(), headers: allowed })
}

/** Opens a page with a fake phone shell, but not the client yet. */
async function newShell(settings = IOS, locale = 'en-US') {
  const client = await openClient('about:blank', 'phone', { locale, reducedMotion: 'reduce' })
  await client.page.addInitScript(openFakeShell, settings)
  await client.page.context().route('https://play.dalmora.example/**', answerAsGameServer)
  return client
}

let players = 0

/** Opens the app for a new player with an account, who signs in and sees the list of cities. */
async function openSignedIn(settings = IOS) {
  const email = `phone-${++players}@example.com`
  const ask = (operation: string, fields: object) =>
    fetch(`${server.origin}/api/auth/${operation}`, {
      method: 'POST',
      headers: PROTOCOL_HEADER,
      body: JSON.stringify({ email, locale: 'en', ...fields }),
    })
  await ask('register', {})
  const grant = await ask('complete-signup', { code: controls.codeFor(email), password: PASSWORD })
  const { user_id } = await grant.json()
  const client = await newShell(settings)
  await client.page.addInitScript((id) => localStorage.setItem(`ai_data_use.2026-09-19.${id}`, 'yes'), user_id)
  await client.page.goto(`${server.origin}/worlds`)
  client.expected.push(REFUSED)
  await signIn(client.page, email)
  await lobbyShown(client.page)
  return { ...client, email }
}

const callsOf = (page: Page, name: string) =>
  page.evaluate((wanted) => fakeShell.calls.filter((call) => call.name === wanted).map((call) => call.options), name)

const returnToApp = (page: Page) => page.evaluate(() => fakeShell.emit('App', 'appStateChange', { isActive: true }))

const keychain = (page: Page) =>
  page.evaluate(() =>
    Object.keys(localStorage).flatMap((key) => /^fake-keychain:capacitor-storage_(.*)/.exec(key)?.[1] ?? []),
  )

test('the app opens once the server has confirmed its bundle, and offers no guest mode', async () => {
  const { page } = await newShell()
  await page.goto(server.origin)
  await page.getByLabel('Email').waitFor()
  expect(await page.locator('meta[name=viewport]').getAttribute('content')).toContain('viewport-fit=cover')
  expect(await page.getByRole('button', { name: 'Play as a guest' }).count()).toBe(0)
})

const withoutBuild: FakeShellSettings = { platform: 'ios', answers: { 'App.getInfo': { build: '' } } }

test.each<[string, FakeShellSettings, string, string]>([
  ['ios', IOS, 'en-US', 'Unable to start / Update Dalmora in the App Store, then open it again. / Reload'],
  ['android', { platform: 'android' }, 'zh-CN', '暂时无法进入 / 请从官网下载并安装新版，再打开Dalmora。 / 下载新版'],
  ['ios-unknown-build', withoutBuild, 'zh-CN', '暂时无法进入 / 游戏没有加载完成，请检查网络后重新加载。 / 重新加载'],
])('an app shell that cannot run the client tells the player what to do (%s)', async (name, settings, locale, text) => {
  const { page, expected, shot } = await newShell(settings, locale)
  expected.push(/build 号/)
  offered = bundle(NEWER, 13)
  await page.goto(server.origin)
  await expect.poll(() => bootText(page)).toBe(text)
  await shot(`shell-${name}`)
})

test("an app shell that is too old to run any client says so in English, whatever the page's language", async () => {
  const { page } = await newShell()
  await page.addInitScript(() => Reflect.deleteProperty(Object, 'hasOwn'))
  server.settings.locale = 'zh'
  await page.goto(server.origin)
  await page.getByRole('alert').filter({ hasText: 'Please update your browser' }).waitFor()
})

test('without a network, the app shows an error, and starts when the player reloads', async () => {
  const { page, expected } = await newShell()
  expected.push(/manifest\.json .*ERR_FAILED/)
  await page.route('**/manifest.json', (route) => route.abort(), { times: 1 })
  await page.goto(server.origin)
  await page.getByRole('alert').filter({ hasText: 'Could not check the game version.' }).waitFor()
  await page.getByRole('button', { name: 'Reload' }).click()
  await firstScreenShown(page)
})

test('a newer bundle is downloaded before the first screen, and the client starts in it', async () => {
  const { page, shot } = await newShell()
  await page.addInitScript((version) => {
    fakeShell.answers['CapacitorUpdater.download'] = () => {
      const downloaded = { id: 'x1', version, status: 'pending' }
      fakeShell.emit('CapacitorUpdater', 'download', { bundle: downloaded, percent: 37 })
      return new Promise((resolve) => addEventListener('downloaded', () => resolve(downloaded)))
    }
  }, NEWER)
  offered = bundle(NEWER)
  await page.goto(server.origin)
  await expect
    .poll(() => bootText(page))
    .toBe('Downloading game update / 37% downloaded. The game will open when ready.')
  await shot('shell-download')
  await page.evaluate(() => dispatchEvent(new Event('downloaded')))
  await expect.poll(() => callsOf(page, 'CapacitorUpdater.reload')).toHaveLength(1)
  expect(await callsOf(page, 'CapacitorUpdater.next')).toEqual([{ id: 'x1' }])

  server.settings.bundleId = NEWER
  await page.reload()
  await firstScreenShown(page)
})

test('a client that the backend finds too old switches to the newer bundle', async () => {
  const downloaded = { id: 'x1', version: NEWER, status: 'pending' }
  const { page, expected } = await openSignedIn({ ...IOS, answers: { 'CapacitorUpdater.download': downloaded } })
  expected.push(/status of 426/)
  offered = bundle(NEWER)
  controls.faults.requests.push({
    path: '/auth/me',
    status: 426,
    body: { detail: { code: 'client_version_mismatch' } },
  })
  await page.getByRole('button', { name: 'Account' }).click()
  await expect.poll(() => callsOf(page, 'CapacitorUpdater.reload')).toHaveLength(1)
})

test.each(['ios', 'android'] as const)(
  "the session is renewed with the keychain's token, and the widget gets the new one (%s)",
  async (platform) => {
    const { page } = await openSignedIn({ platform })
    expect(await keychain(page)).toEqual(['refresh_token'])
    const answers = answersTo(page)
    controls.expireTokens()
    const [refresh] = await Promise.all([page.waitForRequest('**/api/auth/refresh'), page.reload()])
    await lobbyShown(page)
    expect(refresh.headers()['x-kqr-client']).toBe(`${platform}/12`)
    expect(answers.filter((answer) => answer.endsWith('/auth/refresh'))).toEqual(['200 /auth/refresh'])
    const accessToken = await page.evaluate(() => localStorage.getItem('access_token'))
    expect(await callsOf(page, 'WidgetBridge.setSession')).toMatchObject([{ accessToken, locale: 'en' }])
  },
)

test('if the session ended in the background, the app opens the sign-in page, and then the list of cities', async () => {
  const { page, email } = await openSignedIn()
  controls.memory.sessions = {}
  await returnToApp(page)
  await page.getByText('Your sign-in has expired. Please sign in again').waitFor()
  expect(await callsOf(page, 'WidgetBridge.clearSession')).not.toEqual([])
  await signIn(page, email)
  await lobbyShown(page)
})

test('a sign-out without a network is sent when the app returns to the foreground', async () => {
  const { page, expected } = await openSignedIn()
  expected.push(/auth\/logout .*ERR_FAILED/)
  const sessions = () => Object.keys(controls.memory.sessions).length
  const before = sessions()
  await page.route('**/api/auth/logout', (route) => route.abort(), { times: 1 })
  await page.getByRole('button', { name: 'Sign out' }).click()
  await page.getByLabel('Email').waitFor()
  expect([await keychain(page), sessions()]).toEqual([['pending_logout'], before])
  await returnToApp(page)
  await expect.poll(() => keychain(page)).toEqual([])
  expect(sessions()).toBe(before - 1)
})

test('the sign-in page keeps the link that opened the app; a reload does not open the link again', async () => {
  const url = `dalmora://open?path=${encodeURIComponent('/world/willow_quay?role_id=r1')}`
  const { page } = await newShell({ ...IOS, answers: { 'App.getLaunchUrl': { url } } })
  await page.goto(server.origin)
  await firstScreenShown(page)
  await expect.poll(() => addressOf(page)).toBe('/?redirect=/world/willow_quay?role_id=r1')
  await page.goto(`${server.origin}/auth/forgot-password`)
  await firstScreenShown(page)
  expect(addressOf(page)).toBe('/auth/forgot-password')
})

test("notifications that were allowed in the phone's settings are shown as on when the app returns", async () => {
  const { page } = await openSignedIn()
  await page.getByText('Push notifications: asked').waitFor()
  await page.evaluate(() => (fakeShell.answers['PushNotifications.checkPermissions'] = { receive: 'granted' }))
  await returnToApp(page)
  await page.getByText('Push notifications: on').waitFor()
})

test('a tapped notification leads to its screen', async () => {
  const { page } = await openSignedIn()
  await page.evaluate(() => {
    const notification = { data: { landing_path: '/world/willow_quay/create-role' } }
    fakeShell.emit('PushNotifications', 'pushNotificationActionPerformed', { notification })
  })
  await expect.poll(() => addressOf(page)).toBe('/world/willow_quay/create-role')
})

test('an unfinished App Store purchase is completed when the app returns, even with no shop open', async () => {
  const { page } = await openSignedIn()
  const headers = { 'Access-Control-Allow-Origin': server.origin, 'Access-Control-Allow-Credentials': 'true' }
  await page.route('**/shop/apple/transaction', (route) =>
    route.fulfill({ json: { belongs_to_current_user: true }, headers }),
  )
  await page.evaluate(() => {
    fakeShell.answers['StoreKitBridge.unfinished'] = { transactions: [{ transactionId: 't1', signedTransaction: 's' }] }
  })
  await returnToApp(page)
  await expect.poll(() => callsOf(page, 'StoreKitBridge.finish')).toEqual([{ transactionId: 't1' }])
})

/** Restarts the app as if the phone had ended it in the background: without an event, and with sessionStorage empty. */
async function restart(page: Page, path = '/'): Promise<void> {
  await reloadWithoutEvents(page)
  await page.evaluate(() => sessionStorage.clear())
  await page.goto(server.origin + path)
}

test('an app that was closed in the background reopens at the same step of the sign-up', async () => {
  const { page } = await newShell()
  await page.goto(server.origin)
  const { type, press, read, typed } = keyboardOn(page)
  await type('Email', 'half@example.com')
  await restart(page)
  expect(await typed('Email')).toBe('half@example.com')
  await page.getByText('Sign up', { exact: true }).click()
  await press('Send code')
  await read('Finish signing up')
  await restart(page)
  await read('Finish signing up')
  await read('half@example.com')
  await press('← Back to sign-in', 'link')
  await page.getByLabel('Email').waitFor()
  expect(addressOf(page)).toBe('/')
})

test('a half-created resident is restored when the app reopens, until the player signs out', async () => {
  const { page, email } = await openSignedIn()
  const { type, typed, read } = keyboardOn(page)
  await page.goto(`${server.origin}/world/willow_quay/create-role`)
  await chooseSomebody(page)
  await type('Name', 'Cy Wren')
  await restart(page, '/world/willow_quay/create-role')
  expect(await typed('Name')).toBe('Cy Wren')
  await page.goto(`${server.origin}/worlds`)
  await page.getByRole('button', { name: 'Sign out' }).click()
  await page.getByLabel('Email').waitFor()
  await signIn(page, email)
  await page.waitForURL((url) => url.pathname !== '/')
  await page.goto(`${server.origin}/world/willow_quay/create-role`)
  await read('STEP 1')
})
