import { flushPromises } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { keep, readKept } from '@/app/session/kept'
import { logout, oweSignOut, storeSessionResponse } from '@/app/session/session'
import { grantFor } from '@/app/testing/fake-backend'
import AccountView from '../account/AccountView.vue'
import { openScreen, signedInAfresh } from '../testing/open-screen'

/** Changes the session as another tab would: this tab gets a storage event. */
async function inAnotherTab(change: () => unknown, key = 'user_id'): Promise<void> {
  const oldValue = localStorage.getItem(key)
  void change()
  await flushPromises()
  window.dispatchEvent(new StorageEvent('storage', { key, oldValue, newValue: localStorage.getItem(key) }))
  await flushPromises()
}

test('signing out, or signing in as another player, in another tab ends the open account screen', async () => {
  await signedInAfresh()
  const lost = vi.fn()
  window.addEventListener('auth:session-expired', lost)
  const { path } = await openScreen(AccountView, '/account')
  await inAnotherTab(() => storeSessionResponse(grantFor(7, 'renewed')))
  expect([path(), lost.mock.calls.length]).toEqual(['/account', 0])
  await inAnotherTab(() => logout().catch(() => {}))
  // The application's router would now open the sign-in page.
  expect([path(), lost.mock.calls.length]).toEqual(['/account', 1])
  await inAnotherTab(() => storeSessionResponse(grantFor(8)))
  expect(path()).toBe('/')
})

test("signing out in another tab deletes the player's draft; an unanswered sign-in there does not", async () => {
  await signedInAfresh()
  keep('role_draft.7.w1', 'Bo')
  await inAnotherTab(() => oweSignOut(), 'sign_out_owed')
  expect(readKept('role_draft.7.w1')).toBe('Bo')
  await inAnotherTab(() => oweSignOut('7'), 'sign_out_owed')
  expect(readKept('role_draft.7.w1')).toBeNull()
})

test('clearing the local storage does not sign the player out: the session is refreshed', async () => {
  const backend = await signedInAfresh()
  const { path } = await openScreen(AccountView, '/account')
  localStorage.clear()
  window.dispatchEvent(new StorageEvent('storage', { key: null }))
  await backend.answer('/auth/refresh', 200, grantFor(7, 'renewed'))
  await vi.waitFor(() => expect(localStorage.getItem('user_id')).toBe('7'))
  expect(path()).toBe('/account')
})
