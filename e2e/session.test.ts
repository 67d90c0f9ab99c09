import type { BrowserContext, Response, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import type { RequestFault } from '../local-world/server/faults'
import { openClient, openPage, startServer } from './client'
import { openPlayer } from './entry-player'
import { addressOf, answersTo, lobbyShown, signIn } from './session-steps'

const server = await startServer()
const { controls } = server.city

const REFUSED = /status of 40[13]|刷新语言失败/
const LOBBY = ['/auth/me', '/world/list'] // the lobby's requests, both sent at once

/** Holds back the requests to `path` until the returned function is called. */
async function holdBack(context: BrowserContext, path: string) {
  let held: Route[] | null = []
  await context.route(`**/api${path}`, (route) => (held ? void held.push(route) : route.continue()))
  return async () => {
    const waiting = held ?? []
    held = null
    await Promise.all(waiting.map((route) => route.continue()))
  }
}

const accountOf = (email: string) => Object.values(controls.memory.accounts).find((one) => one.email === email)!

test.each([1, 2])('an expired token is refreshed once for all the requests of %i tab(s)', async (count) => {
  const first = await openPlayer(server, '/worlds')
  const context = first.page.context()
  await lobbyShown(first.page)
  const elsewhere = `${server.origin}/elsewhere` // a page without the client
  await context.route(elsewhere, (route) => route.fulfill({ contentType: 'text/html', body: '' }))
  await first.page.goto(elsewhere)
  const tabs = count === 1 ? [first] : [first, await openPage(await context.newPage(), elsewhere)]
  for (const { expected } of tabs) expected.push(REFUSED)
  const answers = answersTo(...tabs.map(({ page }) => page))
  const each = (status: number) => tabs.flatMap(() => LOBBY.map((path) => `${status} ${path}`))

  controls.expireTokens()
  const release = await holdBack(context, '/auth/refresh')
  await Promise.all(tabs.map(({ page }) => page.goto(`${server.origin}/worlds`)))
  await expect.poll(() => answers.toSorted()).toEqual(each(401).sort())
  await release()
  await Promise.all(tabs.map(({ page }) => lobbyShown(page)))
  await expect.poll(() => answers.toSorted()).toEqual([...each(401), '200 /auth/refresh', ...each(200)].sort())
})

test('a player whose session has expired can sign in again, and returns to the same page', async () => {
  const { page, email, expected, shot } = await openPlayer(server, '/account?redirect=/worlds')
  expected.push(REFUSED)
  await page.getByText(email).waitFor()
  controls.memory.sessions = {}
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange'))) // the player returns to the tab
  await page.getByText('Your sign-in has expired. Please sign in again').waitFor()
  expect(addressOf(page)).toBe('/?reason=expired&redirect=/account?redirect=/worlds')
  await shot('session-expired')
  await signIn(page, email)
  await expect.poll(() => addressOf(page)).toBe('/account?redirect=/worlds')
})

test('a session lost in two tabs leads both to the sign-in page', async () => {
  const first = await openPlayer(server, '/worlds')
  const context = first.page.context()
  await lobbyShown(first.page)
  const tabs = [first, await openPage(await context.newPage(), `${server.origin}/worlds`)]
  await Promise.all(tabs.map(({ page }) => lobbyShown(page)))
  for (const { expected } of tabs) expected.push(REFUSED)
  const release = await holdBack(context, '/auth/refresh')
  controls.memory.sessions = {}
  const isRefused = (answer: Response) => answer.url().includes('/world/list') && answer.status() === 401
  await Promise.all(tabs.flatMap(({ page }) => [page.waitForResponse(isRefused), page.reload()]))
  await release()
  for (const { page } of tabs) await page.getByText('Your sign-in has expired').waitFor()
})

test('a sign-out without a network still leads to the sign-in page', async () => {
  const { page, expected } = await openPlayer(server, '/worlds')
  expected.push(/ERR_INTERNET_DISCONNECTED/)
  await lobbyShown(page)
  await page.waitForLoadState('networkidle')
  await page.context().setOffline(true)
  await page.getByRole('button', { name: 'Sign out' }).click()
  await page.getByLabel('Email').waitFor()
})

test('a player whose account has been banned is sent to the sign-in page, which gives this reason', async () => {
  const { page, email, expected } = await openPlayer(server, '/worlds')
  expected.push(REFUSED)
  await lobbyShown(page)
  accountOf(email).banned = true
  await page.reload()
  await page.getByText("This account is unavailable and can't sign in right now").waitFor()
  expect(addressOf(page)).toBe('/?reason=account&redirect=/worlds')
})

test('a session that could not be confirmed because of a network error still works after a reload', async () => {
  // this page needs no session, so it doesn't check yet whether there is one
  const { page, expected } = await openPlayer(server, '/auth/forgot-password')
  expected.push(/auth\/refresh .*ERR_FAILED/)
  await page.route('**/api/auth/refresh', (route) => route.abort())
  await page.goto(`${server.origin}/worlds`)
  await page.getByText("Can't reach the server to confirm your sign-in").waitFor()
  await page.unrouteAll()
  await page.reload()
  await lobbyShown(page)
})

test('a sign-out that failed on the server is sent again, and the player stays signed out', async () => {
  const { page, expected } = await openPlayer(server, '/worlds')
  expected.push(/auth\/logout .*503/)
  await lobbyShown(page)
  const answers = answersTo(page)
  controls.faults.requests.push({ path: '/auth/logout', status: 503 })
  await page.getByRole('button', { name: 'Sign out' }).click()
  await page.getByLabel('Email').waitFor()
  await page.goto(`${server.origin}/worlds`)
  await page.getByLabel('Email').waitFor()
  expect(answers.filter((answer) => /logout|refresh/.test(answer))).toEqual(['503 /auth/logout', '204 /auth/logout'])
})

test('two tabs that start a guest game at the same moment create only one guest', async () => {
  const first = await openClient(server.origin)
  const context = first.page.context()
  const tabs = [first, await openPage(await context.newPage(), server.origin)]
  const answers = answersTo(...tabs.map(({ page }) => page))
  const accounts = () => Object.keys(controls.memory.accounts).length
  const before = accounts()

  const release = await holdBack(context, '/auth/guest/probe')
  for (const { page, expected } of tabs) {
    expected.push(/auth\/refresh .*401/) // nobody is signed in yet
    await page.getByRole('button', { name: 'Play as a guest' }).click()
  }
  await expect
    .poll(() => first.page.evaluate(async () => (await navigator.locks.query()).pending))
    .toMatchObject([{ name: 'dalmora-guest-session' }])
  await release()
  for (const { page } of tabs) await expect.poll(() => addressOf(page)).toBe('/data-use?redirect=/guest')
  expect(accounts()).toBe(before + 1)
  expect(answers.filter((answer) => answer.endsWith('/auth/guest'))).toEqual(['200 /auth/guest'])
})

type Failure = Omit<RequestFault, 'path'> | 'no network' | 'no answer'

const refusal = (status: number, detail: unknown = ''): Failure => ({ status, body: { detail } })

// Failures that follow each other have different texts, so that an old text is not taken for the new one.
const FAILURES: [Failure, { en: string; zh: string }][] = [
  [refusal(500), { en: 'The server is busy right now. Please try again later.', zh: '服务器暂时忙，请稍后重试' }],
  [
    'no network',
    { en: 'Network connection failed. Check your connection and try again.', zh: '网络连接失败，请检查网络后重试' },
  ],
  ['no answer', { en: 'Request timed out. Please try again.', zh: '请求超时，请稍后重试' }],
  [refusal(403), { en: "You don't have permission to do that.", zh: '没有权限执行这个操作' }],
  [refusal(404), { en: 'The requested content does not exist or has expired.', zh: '请求的内容不存在或已失效' }],
  [
    refusal(422, [{ loc: 'email' }]),
    { en: 'Invalid request. Please refresh and try again.', zh: '请求内容有误，请刷新后重试' },
  ],
  [refusal(409), { en: 'Sign-in failed. Please try again.', zh: '登录失败，请稍后重试' }],
  [refusal(429, 'Slow down'), { en: 'Slow down', zh: 'Slow down' }],
  [refusal(503, { code: 'closed', message: 'Back at noon' }), { en: 'Back at noon', zh: 'Back at noon' }],
]

test.each([
  ['en', 'en-US'],
  ['zh', 'zh-CN'],
] as const)('every kind of failed request shows its own message (%s)', async (language, locale) => {
  // with reduced motion, the page draws no rain, which would be slow
  const { page, expected } = await openClient(server.origin, 'phone', { locale, reducedMotion: 'reduce' })
  expected.push(/auth\/login/)
  await page.locator('input[type=email]').fill('somebody@example.com')
  await page.locator('input[type=password]').fill('some password')
  let answer = (route: Route): unknown => route.abort()
  await page.route('**/api/auth/login', (route) => answer(route))
  for (const [failure, texts] of FAILURES) {
    if (failure === 'no network') answer = (route) => route.abort()
    else if (failure === 'no answer') answer = () => {}
    else answer = (route) => route.fulfill({ status: failure.status, json: failure.body })
    await page.locator('button[type=submit]').click()
    await page.getByText(texts[language], { exact: true }).waitFor()
  }
})
