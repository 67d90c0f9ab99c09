import { beforeEach, expect, test } from 'vitest'
import { FakeBackend, grantFor } from '@/app/testing/fake-backend'
import { currentLocale, savePlayerLocale } from '@/app/messages/catalogue'
import { cachedMe, fetchMe, savePreferredLocale } from './account-profile'
import { isGuest, storeSessionResponse } from './session'

let backend: FakeBackend

beforeEach(async () => {
  localStorage.clear()
  backend = new FakeBackend()
  await storeSessionResponse(grantFor(7))
})

test('a late profile response does not undo a newer choice of language', async () => {
  const profile = fetchMe()
  const request = await backend.next('/auth/me')
  await Promise.all([
    savePreferredLocale('zh'),
    backend.answer('/auth/me/preferences', 200, { user_id: 7, locale: 'zh' }),
  ])
  request.answer(200, { user_id: 7, locale: 'en' })
  expect(await profile).toMatchObject({ locale: 'en' })
  expect(currentLocale()).toBe('zh')
})

test('saving a language switches to it, even if another one was stored before', async () => {
  savePlayerLocale('zh')
  await Promise.all([
    savePreferredLocale('en'),
    backend.answer('/auth/me/preferences', 200, { user_id: 7, locale: 'en' }),
  ])
  expect(currentLocale()).toBe('en')
})

test("the previous user's profile is neither cached nor applied after another user signs in", async () => {
  const profile = fetchMe()
  const request = await backend.next('/auth/me')
  await storeSessionResponse(grantFor(8))
  expect(cachedMe()).toBeNull()
  await Promise.all([fetchMe(), backend.answer('/auth/me', 200, { user_id: 8, locale: 'en' })])
  request.answer(200, { user_id: 7, locale: 'zh' })
  await profile
  expect([cachedMe()?.user_id, currentLocale()]).toEqual([8, 'en'])
})

test.each([
  ['a profile of a registered user ends the guest status', true, false],
  ['an outdated guest profile does not turn a registered user back into a guest', false, true],
])('%s', async (_, was_guest, is_guest) => {
  await storeSessionResponse({ ...grantFor(7), is_guest: was_guest })
  await Promise.all([fetchMe(), backend.answer('/auth/me', 200, { user_id: 7, locale: 'en', is_guest })])
  expect(isGuest()).toBe(false)
})
