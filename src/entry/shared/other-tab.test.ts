import { flushPromises } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { keep, readKept } from '@/app/session/kept'
import { logout, oweSignOut, storeSessionResponse } from '@/app/session/session'
import { takeOverTab } from '@/app/session/tab-contents'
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
  const openPage = vi.spyOn(location, 'replace').mockReturnValue()
  await inAnotherTab(() => storeSessionResponse(grantFor(8)))
  expect(openPage.mock.calls).toEqual([['/']])
})

test("signing out in another tab deletes only the player's own draft; an unanswered sign-in deletes none", async () => {
  await signedInAfresh()
  takeOverTab('7')
  keep('role_draft.7.w1', 'Bo')
  // The last sign-out is heard of late: the player has signed in again.
  for (const leaver of ['', '8', '7']) await inAnotherTab(() => oweSignOut(leaver), 'sign_out_owed')
  expect(readKept('role_draft.7.w1')).toBe('Bo')
  localStorage.removeItem('user_id')
  await inAnotherTab(() => oweSignOut('7'), 'sign_out_owed')
  expect(readKept('role_draft.7.w1')).toBeNull()
})

test('a page that the browser shows again as it was left is reloaded if another player has signed in', async () => {
  await signedInAfresh()
  const reload = vi.spyOn(location, 'reload').mockReturnValue()
  for (const player of [7, 8]) {
    expect(reload).not.toHaveBeenCalled()
    window.dispatchEvent(new Event('pagehide'))
    await storeSessionResponse(grantFor(player))
    window.dispatchEvent(new Event('pageshow'))
  }
  expect(reload).toHaveBeenCalledOnce()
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
