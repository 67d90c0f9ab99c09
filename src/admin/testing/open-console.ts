/** Mounts the console's real routes for an operator, with a fake backend that answers only when the test says so. */
import { flushPromises, mount } from '@vue/test-utils'
import { onTestFinished, vi } from 'vitest'
import { h } from 'vue'
import { RouterView, createMemoryHistory, createRouter } from 'vue-router'
import type { AdminOverview, AdminWorld } from '@/app/api/admin-records'
import { routes } from '@/app/routes/routes'
import { storeSessionResponse } from '@/app/session/session'
import { FakeBackend, type HeldRequest, grantFor } from '@/app/testing/fake-backend'

export const aWorld = (changes: Partial<AdminWorld> = {}): AdminWorld => ({
  world_id: 'w1',
  name: '柳岸',
  health: 'running',
  game_day: 30,
  game_datetime: '0001-01-30T08:30:00',
  role_count: 12,
  is_paused: false,
  delivery_updated_at: '2026-03-07T06:04:50Z',
  next_execution_time: '2026-03-07T06:05:10Z',
  community_group_qr_url: null,
  community_link_url: null,
  ...changes,
})

export const anOverview = (changes: Partial<AdminOverview> = {}): AdminOverview => ({
  generated_at: '2026-03-07T06:05:00Z',
  attention: [],
  total_users: 1,
  users_created_today: 0,
  users_logged_in_last_7d: 1,
  users_created_last_7d: 1,
  total_roles: 0,
  roles_active_last_24h: 0,
  recent_users: [{ user_id: 7, email: 'ann@example.org', created_at: '2026-03-07T06:00:00Z', role_count: 1 }],
  ...changes,
})

/** Opens the console at a path. With `worlds: null`, the requests for the worlds and the overview get no answer. */
export async function openConsole(
  path: string,
  worlds: AdminWorld[] | null = [aWorld(), aWorld({ world_id: 'w2', name: '' })],
) {
  await storeSessionResponse({ ...grantFor(1), is_admin: true })
  const backend = new FakeBackend()
  const lobby = { path: '/worlds', name: 'worlds', component: { render: () => null } }
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [...routes.filter((route) => route.path === '/admin'), lobby],
  })
  await router.push(path)
  const faults: unknown[] = []
  const global = { plugins: [router], config: { errorHandler: (fault: unknown) => void faults.push(fault) } }
  const view = mount({ render: () => h(RouterView) }, { global, attachTo: document.body })
  onTestFinished(() => view.unmount())

  const settle = async () => {
    await vi.dynamicImportSettled()
    for (let turn = 0; turn < 3; turn++) await flushPromises()
  }
  const asked = (path: string) => backend.requests.filter((request) => request.path === path)

  async function reply(request: HeldRequest, body: unknown, status = 200): Promise<HeldRequest> {
    request.answer(status, body)
    await settle()
    return request
  }

  async function latest(path: string): Promise<HeldRequest> {
    await settle()
    const request = asked(path).at(-1)
    if (!request) throw new Error(`No request for ${path}; there were: ${backend.paths().join(', ')}`)
    return request
  }

  const answer = async (path: string, body: unknown, status = 200) => reply(await latest(path), body, status)

  /** Breaks the connection after the request was sent, so that nobody knows whether it took effect. */
  async function lose(path: string): Promise<HeldRequest> {
    const request = await latest(path)
    request.breakOff()
    await settle()
    return request
  }

  function button(name: string) {
    const found = view.findAll('button').find((one) => one.text() === name || one.attributes('aria-label') === name)
    if (!found) throw new Error(`No button ${name} in: ${view.text()}`)
    return found
  }

  if (worlds) {
    await answer('/admin/worlds', { items: worlds })
    await answer('/admin/overview', anOverview())
  }
  return {
    view,
    router,
    backend,
    faults,
    asked,
    reply,
    answer,
    lose,
    button,
    settle,
    fail: (path: string, detail = '后台出错了', status = 500) => answer(path, { detail }, status),
    press: (name: string) => button(name).trigger('click').then(settle),
    go: (to: string) => router.push(to).then(settle),
    /** Simulates that the network is back: the client repeats its failed loads. */
    async reconnect(): Promise<void> {
      window.dispatchEvent(new Event('online'))
      await settle()
    },
    cells: (table: string) =>
      view
        .findAll(`table[aria-label="${table}"] tbody tr:first-child td`)
        .map((cell) => cell.text().replace(/\s+/g, ' ')),
    /** The page's text, without the sidebar and the top bar. */
    text: () => view.get('main').text().replace(/\s+/g, ' '),
  }
}
