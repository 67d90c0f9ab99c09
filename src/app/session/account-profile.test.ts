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

test('a profile that a newer choice of language overtakes does not switch back', async () => {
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

test('the last choice of language counts, though another one was stored before its answer', async () => {
  savePlayerLocale('zh')
  await Promise.all([
    savePreferredLocale('en'),
    backend.answer('/auth/me/preferences', 200, { user_id: 7, locale: 'en' }),
  ])
  expect(currentLocale()).toBe('en')
})

test('a profile belongs to its user alone', async () => {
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
  ['a guest who has registered, as another answer would have told, is one no more', true, false],
  ['a profile from before the registration makes nobody a guest', false, true],
])('%s', async (_, was_guest, is_guest) => {
  await storeSessionResponse({ ...grantFor(7), is_guest: was_guest })
  await Promise.all([fetchMe(), backend.answer('/auth/me', 200, { user_id: 7, locale: 'en', is_guest })])
  expect(isGuest()).toBe(false)
})
