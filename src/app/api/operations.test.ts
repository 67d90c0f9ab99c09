import { beforeEach, expect, test, vi } from 'vitest'
import * as crashReports from '@/app/telemetry/crash-reports'
import { FakeBackend } from '../testing/fake-backend'
import { deleteAccount } from './account-deletion'
import { adminUploadCommunityQr } from './admin'
import { unblockRole } from './blocks'
import { getRoleChanges } from './dossier'
import { getCustomDishes, getPackage } from './game-state'
import { getMoment, getMomentComments, getMomentPhoto } from './moments'
import { getContacts, getSmsThread, listMarketplace } from './phone'
import { getPlayerConversation } from './player'
import { fetchEnergyBalance, listShopEntries, refreshOrder } from './shop'
import { getPlayerShop, openPayment, payFromWallet, syncWallet } from './wallet'

let backend: FakeBackend
const role_id = 'r1'

beforeEach(() => {
  localStorage.clear()
  backend = new FakeBackend()
})

test.each([
  ['/game/phone/apps/marketplace/listings', () => listMarketplace('r1'), { role_id, sort: 'price', limit: '30' }],
  ['/game/phone/sms/thread', () => getSmsThread('r1', 't1', { limit: 20 }), { role_id, thread_id: 't1', limit: '20' }],
  ['/game/moments/4/comments', () => getMomentComments('r1', 4), { role_id, after: '0' }],
  ['/game/role-changes', () => getRoleChanges('r1'), { role_id, days: '7' }],
  ['/game/player/shop', () => getPlayerShop('r1'), { role_id, include_food: 'false' }],
  ['/game/custom-dishes', () => getCustomDishes('r1', ['a', 'b']), { role_id, recipe_ids: 'a,b' }],
  ['/game/blocks/role%2F2', () => unblockRole('r1', 'role/2'), { viewer_role_id: 'r1' }],
  ['/game/player/wallet/sync', () => syncWallet('r1'), { role_id }],
  ['/shop/entries', () => listShopEntries(), {}],
  ['/shop/energy', () => fetchEnergyBalance(), {}],
  ['/game/package', () => getPackage('r1', ''), { role_id }],
  ['/game/phone/contacts', () => getContacts('r1', 'v3'), { role_id, known_version: 'v3' }],
])('the request to %s has the expected query and no body', async (path, call, query) => {
  const [answer, request] = await Promise.all([call(), backend.answer(path, 200, {})])
  expect(answer).toEqual({})
  expect([request.query, request.body]).toEqual([query, undefined])
})

test('a payment request sends the stored payment without the fields that only the client uses', async () => {
  const wish = JSON.parse('{"world_id":"w1","role_id":"r1","amount":5}')
  const payment = openPayment(wish)!
  const [, { method, body }] = await Promise.all([payFromWallet(payment), backend.answer('/game/player/wallet/pay')])
  expect([method, body]).toEqual(['POST', { ...wish, request_id: payment.request_id }])
})

test('payments for two residents at the same time are each removed from storage when answered', async () => {
  const paying = ['r1', 'r2'].map((role_id) =>
    payFromWallet(openPayment(JSON.parse(`{"world_id":"w1","role_id":"${role_id}","amount":5}`))!),
  )
  for (const _ of paying) await backend.answer('/game/player/wallet/pay')
  await Promise.all(paying)
  expect(Object.keys(localStorage)).toEqual([])
})

test('loading contacts returns null if the known version is still current (304)', async () => {
  const [contacts] = await Promise.all([getContacts('r1', 'v3'), backend.answer('/game/phone/contacts', 304)])
  expect(contacts).toBeNull()
})

test('the id ".." is rejected before any request is sent', async () => {
  await expect(getMoment('r1', '..')).rejects.toThrow('Unusable id')
  expect(backend.requests).toEqual([])
})

test('a photo is downloaded as a blob, and an upload is sent as form data', async () => {
  const [photo] = await Promise.all([getMomentPhoto('r1', 4), backend.answer('/game/moments/4/photo', 200, 'PNG')])
  expect(await photo.text()).toBe('PNG')
  const uploading = adminUploadCommunityQr({
    worldId: 'w1',
    name: '柳岸',
    file: new File(['x'], 'qr.png'),
    oldUrl: null,
  })
  const [, upload] = await Promise.all([uploading, backend.answer('/admin/worlds/w1/community-group-qr')])
  expect(upload.body).toBeInstanceOf(FormData)
  expect(upload.headers.has('Content-Type')).toBe(false)
})

test('the request to delete a guest account contains no password', async () => {
  localStorage.setItem('is_guest', '1')
  const deleting = deleteAccount('typed')
  await backend.answer('/auth/me', 200, { locale: 'en' })
  const [, request] = await Promise.all([deleting, backend.answer('/auth/delete-account', 200, {})])
  expect(request.body).toMatchObject({ password: null, confirm_guest_deletion: true })
})

test("an account can be deleted even if the browser's storage is full", async () => {
  const full = vi.spyOn(localStorage, 'setItem').mockImplementation((key) => {
    if (key === 'account_deletion') throw new DOMException('Full', 'QuotaExceededError')
  })
  const deleting = deleteAccount('typed')
  await backend.answer('/auth/me', 200, { locale: 'en' })
  await backend.answer('/auth/delete-account', 200, { queued_active_roles: 1 })
  expect(await deleting).toEqual({ queued_active_roles: 1 })
  full.mockRestore()
})

test('loading an order times out after the time limit that the caller gives', async () => {
  vi.useFakeTimers()
  const order = expect(refreshOrder('o1', 4000)).rejects.toMatchObject({ code: 'ECONNABORTED' })
  await vi.advanceTimersByTimeAsync(4000)
  await order
  vi.useRealTimers()
})

test('a conversation response that lacks a list is reported as an error and rejected', async () => {
  const report = vi.spyOn(crashReports, 'reportError').mockReturnValue()
  const whole = { messages: [], pending_gifts: [], declutter_requests: [], calls: [], interactions: [] }
  const [answer] = await Promise.allSettled([
    getPlayerConversation('r1'),
    backend.answer('/game/player/conversation', 200, whole),
  ])
  expect(answer).toMatchObject({
    reason: new TypeError('Player conversation response missing array: sticky_notes'),
  })
  expect(report).toHaveBeenCalledOnce()
})
