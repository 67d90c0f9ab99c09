import { flushPromises } from '@vue/test-utils'
import { expect, onTestFinished, test, vi } from 'vitest'
import { announce } from '@/app/sending/news'
import AccountView from '../account/AccountView.vue'
import RoleCreationView from '../roles/RoleCreationView.vue'
import RoleSelectView from '../roles/RoleSelectView.vue'
import SurveyView from '../survey/SurveyView.vue'
import { openScreen, signedInAfresh } from '../testing/open-screen'
import WorldLobbyView from '../worlds/WorldLobbyView.vue'

vi.mock('../appearance/preload-looks')

const ANSWERS: Record<string, object> = {
  '/world/list': { worlds: [{ world_id: 'w1', name: 'Quay', role_count: 1, max_roles: 9 }] },
  '/role/list': { roles: [{ role_id: 'ann', role_name: 'Ann', world_id: 'w1', can_operate: true }] },
  '/auth/me': { user_id: 7, email: 'ann@x.com', is_guest: false, created_at: '2026-09-19T22:30:00Z', locale: 'en' },
  '/survey/current': { required: true, title: 'How is it?', questions: [] },
  '/world/w1/info': { name: 'Quay', roles: [] },
  '/role/creation-tags': { dimensions: [] },
  '/role/world/w1/characters': { public_role_count: 4, max_roles: 9 },
}

test.each([
  ['/worlds', WorldLobbyView, 'Quay'],
  ['/worlds/w1/roles', RoleSelectView, 'Ann'],
  ['/account', AccountView, 'ann@x.com'],
  ['/survey', SurveyView, 'How is it?'],
  ['/world/w1/create-role', RoleCreationView, 'STEP 1'],
])('the screen %s retries a failed load by itself when the network is back', async (path, view, content) => {
  const backend = await signedInAfresh()
  const { screen } = await openScreen(view, path)
  const lost = [...backend.requests]
  for (const request of lost) request.breakOff()
  await vi.waitFor(() => expect(screen.text()).toMatch(/Network connection failed.*Retry/s))

  window.dispatchEvent(new Event('online'))
  await flushPromises()
  // The message stays during the repeated load, so that nothing flickers.
  expect(screen.text()).toContain('Network connection failed')
  for (const { path } of backend.requests.slice(lost.length))
    backend.requests.findLast((one) => one.path === path)?.answer(200, ANSWERS[path])
  await vi.waitFor(() => expect(screen.text()).toContain(content))
  expect(screen.text()).not.toContain('Network connection failed')
})

test.each([
  ['/worlds', WorldLobbyView, '/world/list'],
  ['/worlds/w1/roles', RoleSelectView, '/role/list'],
  ['/account', AccountView, '/auth/me'],
])('the screen %s reloads its data when the late result of a request is announced', async (path, view, list) => {
  const backend = await signedInAfresh()
  await openScreen(view, path)
  for (const request of backend.requests.slice()) request.answer(200, ANSWERS[request.path])
  await flushPromises()
  announce({ text: 'It went through after all.', isGood: true })
  expect(backend.paths().filter((one) => one === list)).toHaveLength(2)
})

test('the message about a late result disappears 10 s after the player has come back to the tab', async () => {
  await signedInAfresh()
  const { screen } = await openScreen(AccountView, '/account')
  vi.useFakeTimers()
  const isHidden = vi.spyOn(document, 'hidden', 'get')
  onTestFinished(() => {
    isHidden.mockRestore()
    vi.useRealTimers()
  })
  const look = (hidden: boolean) => {
    isHidden.mockReturnValue(hidden)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  const isTold = () => screen.text().includes('It went through')
  announce({ text: 'It went through after all.', isGood: true })
  await vi.advanceTimersByTimeAsync(5000)
  look(true)
  await vi.advanceTimersByTimeAsync(60_000)
  look(false)
  await vi.advanceTimersByTimeAsync(9000)
  expect(isTold()).toBe(true)
  await vi.advanceTimersByTimeAsync(2000)
  expect(isTold()).toBe(false)
})
