import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { routesWithoutScreens } from '@/app/routes/testing/routes-without-screens'
import { FakeBackend } from '@/app/testing/fake-backend'
import { openFakeShell } from '../testing/fake-shell'
import { rememberNativeBuild } from './shell'
import type { StoreTransaction } from './store-purchases'

const shell = openFakeShell({
  platform: 'ios',
  answers: { 'PushNotifications.checkPermissions': { receive: 'granted' } },
})
const { installDeepLinks } = await import('./deep-links')
const { installPushListeners } = await import('./push')
const { ensurePushRegistration } = await import('./push-permission')
const { readPendingLogout, savePendingLogout } = await import('./secure-storage')
const { installNativeResume } = await import('./resume')
const { installShellServices } = await import('./shell-start')
const { parseAndroidCheckoutReturn } = await import('./store-purchases')
const { installAppStoreRecovery } = await import('./uncredited-purchases')

const createGameRouter = () => createRouter({ history: createMemoryHistory(), routes: routesWithoutScreens })
let router = createGameRouter()
let backend: FakeBackend

const methodsCalled = () => shell.calls.map(({ name }) => name)
const arrivedAt = (path: string) => vi.waitFor(() => expect(router.currentRoute.value.fullPath).toBe(path))
const settled = () => new Promise((resolve) => setTimeout(resolve, 10))

beforeEach(() => {
  vi.spyOn(console, 'info').mockReturnValue()
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(console, 'error').mockReturnValue()
  localStorage.clear()
  sessionStorage.clear()
  localStorage.setItem('access_token', 'token')
  localStorage.setItem('user_id', '7')
  shell.calls.length = 0
  router = createGameRouter()
  backend = new FakeBackend()
  rememberNativeBuild('12')
})

test('a failed registration for push notifications is repeated when the player returns to the app', async () => {
  await installPushListeners(router)
  shell.emit('PushNotifications', 'registration', { value: 'phone1' })
  const first = await backend.answer('/push/devices', 500, {})
  expect(first.body).toEqual({ platform: 'ios', device_token: 'phone1', app_build: '12' })
  expect(first.headers.get('X-KQR-Client')).toBe('ios/12')
  await vi.waitFor(() => expect(methodsCalled()).toContain('PushNotifications.removeAllDeliveredNotifications'))
  await backend.answer('/push/devices/phone1/opened', 404, {})
  shell.emit('App', 'appStateChange', { isActive: true })
  await backend.answer('/push/devices/phone1/opened', 404, {})
  await backend.answer('/push/devices', 200, {})
})

test('returning to the app sends no requests when nobody is signed in', async () => {
  await installPushListeners(router)
  shell.emit('PushNotifications', 'registration', { value: 'phone1' })
  await backend.answer('/push/devices')
  localStorage.removeItem('access_token')
  await settled()
  const before = backend.paths().length
  shell.emit('App', 'appStateChange', { isActive: true })
  await settled()
  expect(backend.paths()).toHaveLength(before) // a request would be refused, and end the sign-up on the screen
})

test.each([
  ['/world/w1?role_id=r1', '/world/w1?role_id=r1'],
  ['/world/w1/of-an-older-version', '/'],
  ['/admin', '/'],
])('a tapped notification that asks for %s leads to %s', async (landing_path, screen) => {
  await router.push('/')
  await installPushListeners(router)
  shell.emit('PushNotifications', 'pushNotificationActionPerformed', { notification: { data: { landing_path } } })
  await settled()
  await arrivedAt(screen)
  expect(methodsCalled()).toContain('Badge.clear')
})

test('the player is asked only once for the permission to send notifications', async () => {
  shell.answers['PushNotifications.checkPermissions'] = { receive: 'prompt' }
  shell.answers['PushNotifications.requestPermissions'] = { receive: 'prompt-with-rationale' }
  expect([await ensurePushRegistration(), await ensurePushRegistration()]).toEqual(['prompt', 'prompt'])
  expect(methodsCalled().filter((name) => name === 'PushNotifications.requestPermissions')).toHaveLength(1)
  expect(methodsCalled()).not.toContain('PushNotifications.register')
})

test('the link that opened the app is followed once, however often the page reloads', async () => {
  const url = 'dalmora://open?path=/world/w1%3Frole_id%3Dr1#mail'
  shell.answers['App.getLaunchUrl'] = { url }
  await installDeepLinks(router)
  await arrivedAt('/world/w1?role_id=r1')
  await router.push('/')
  shell.emit('App', 'appUrlOpen', { url }) // the same link as an event
  await settled()
  expect(router.currentRoute.value.path).toBe('/')
  shell.emit('App', 'appUrlOpen', { url: 'dalmora://open?path=/world/w2' })
  await arrivedAt('/world/w2')
  vi.resetModules() // the page reloads into a new bundle
  await (await import('./deep-links')).installDeepLinks(router)
  await settled()
  expect(router.currentRoute.value.path).toBe('/world/w2')
})

test('a link opened while the app runs is not followed again if iOS repeats it after a reload', async () => {
  const url = 'dalmora://open?path=/world/w3'
  shell.answers['App.getLaunchUrl'] = undefined
  await installDeepLinks(router)
  shell.emit('App', 'appUrlOpen', { url })
  shell.answers['App.getLaunchUrl'] = { url }
  await settled()
  await router.push('/world/w4')
  vi.resetModules()
  await (await import('./deep-links')).installDeepLinks(router)
  await settled()
  expect(router.currentRoute.value.path).toBe('/world/w4')
})

test.each([
  ['fails', new Error('not implemented')],
  ['never answers', () => new Promise(() => {})],
])("a native plugin that %s does not stop the app's other services from starting", async (_, answer) => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  shell.answers['App.getLaunchUrl'] = answer
  const refreshLanguage = vi.fn()
  document.addEventListener('account:refresh-language', refreshLanguage)
  const installed = installShellServices(router, () => Promise.reject(new Error('no shop')))
  await vi.advanceTimersByTimeAsync(10_000)
  await vi.dynamicImportSettled()
  await installed
  shell.emit('App', 'appStateChange', { isActive: true })
  expect(refreshLanguage).toHaveBeenCalled()
})

test('an unsent sign-out is stored in the keychain, and reading a damaged one throws', async () => {
  expect(await readPendingLogout()).toBeNull()
  const pending = { refresh_token: 'secret', push_device_token: null }
  await savePendingLogout(pending)
  expect(await readPendingLogout()).toEqual(pending)
  await installNativeResume() // the next start of the app
  await backend.answer('/auth/logout', 503)
  await savePendingLogout({ ...pending, refresh_token: '' })
  await expect(readPendingLogout()).rejects.toThrow('Keychain 里的 pending_logout 缺少 refresh_token')
})

test('paid App Store transactions are settled one by one, and a failed one does not stop the next', async () => {
  const transactions = ['t1', 't2', 't3'].map((transactionId) => ({ transactionId, signedTransaction: 'signed' }))
  shell.answers['StoreKitBridge.unfinished'] = { transactions }
  const credited = vi.fn()
  window.addEventListener('shop:apple-settled', credited)
  const settle = vi.fn(async ({ transactionId }: StoreTransaction) => {
    if (transactionId === 't2') throw new Error('no answer')
    return true
  })
  localStorage.removeItem('access_token')
  await installAppStoreRecovery({ settleAppStoreTransaction: settle, releaseUnpaidOrder: async () => {} })
  await settled()
  expect(settle).not.toHaveBeenCalled()
  localStorage.setItem('access_token', 'token')
  window.dispatchEvent(new Event('auth:native-session-stored'))
  window.dispatchEvent(new Event('online')) // joins the running recovery
  await vi.waitFor(() => expect(credited).toHaveBeenCalledTimes(2))
  expect(settle.mock.calls.map(([{ transactionId }]) => transactionId)).toEqual(['t1', 't2', 't3'])
  await settled()
  window.dispatchEvent(new Event('online'))
  await vi.waitFor(() => expect(settle).toHaveBeenCalledTimes(6))
})

test.each([
  ['checkout=o1', { orderId: 'o1', canceled: false }],
  ['checkout_canceled=o1', { orderId: 'o1', canceled: true }],
  ['checkout=o1&checkout_canceled=o1', null],
  ['checkout=o1&checkout=o2', null],
  ['', null],
])('the return from the Android checkout with the query "%s" is read as %o', (query, result) => {
  expect(parseAndroidCheckoutReturn(`https://play.dalmora.example/api/shop/android-return?${query}`)).toEqual(result)
  expect(parseAndroidCheckoutReturn(`https://elsewhere.example/api/shop/android-return?${query}`)).toBeNull()
})
