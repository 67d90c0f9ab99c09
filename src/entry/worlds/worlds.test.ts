import { flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { grantFor, type FakeBackend } from '@/app/testing/fake-backend'
import type { WorldSummary } from '@/app/api/worlds'
import { storeSessionResponse } from '@/app/session/session'
import { FIRST_WORLDS } from '../../../local-world/past'
import { openScreen, signedInAfresh } from '../testing/open-screen'
import CityPostcard from './CityPostcard.vue'
import { compareWorlds } from './world-order'
import { useWorldStore } from './world-store'
import WorldCreationView from './WorldCreationView.vue'
import WorldLobbyView from './WorldLobbyView.vue'

let backend: FakeBackend

const city = (world_id: string, changes: Partial<WorldSummary> = {}): WorldSummary => ({
  world_id,
  name: world_id,
  created_at: '2026-01-02T00:00:00Z',
  game_day: 3,
  is_paused: false,
  role_count: 5,
  public_role_count: 4,
  max_roles: 9,
  online_role_count: 2,
  ...changes,
})

beforeEach(async () => {
  backend = await signedInAfresh()
})

test('cities are sorted by name ("Quay 2" before "Quay 10"), then by age and id', () => {
  const ordered = [
    city('nameless', { name: undefined }),
    city('z', { name: 'café', created_at: '2026-01-01T00:00:00Z' }),
    city('a', { name: 'Cafe' }),
    city('b', { name: 'CAFE' }),
    city('Quay 2'),
    city('Quay 10'),
  ]
  expect(ordered.toReversed().toSorted(compareWorlds)).toEqual(ordered)
})

describe('the list of cities', () => {
  async function load(store: ReturnType<typeof useWorldStore>) {
    const done = store.loadWorlds()
    const request = await backend.next('/world/list')
    return (status: number, body?: unknown) => {
      request.answer(status, body)
      return done
    }
  }

  test('shows only the latest load, and stays when a later load fails', async () => {
    const store = useWorldStore(createPinia())
    const [older, newer] = [await load(store), await load(store)]
    await older(200, { worlds: [city('old')] })
    expect([store.worlds, store.loading]).toEqual([[], true])
    await newer(200, { worlds: [city('new')] })
    const failing = await load(store)
    await failing(400, { detail: 'Not now.' })
    expect([store.worlds, store.error, store.loading]).toEqual([[city('new')], 'Not now.', false])
  })

  test('is not shown to the next player who signs in', async () => {
    const store = useWorldStore(createPinia())
    const [first, late] = [await load(store), await load(store)]
    await late(200, { worlds: [city('of 7')] })
    await storeSessionResponse(grantFor(8))
    const failing = await load(store)
    await first(200, { worlds: [city('of 7')] })
    await failing(500)
    expect(store.worlds).toEqual([])
  })
})

describe('the lobby', () => {
  async function openLobby(status: number, body?: unknown) {
    const lobby = await openScreen(WorldLobbyView, '/worlds')
    await backend.answer('/world/list', status, body)
    await vi.waitFor(() => expect(lobby.screen.text()).not.toContain('Loading Worlds'))
    return { ...lobby, buttons: () => lobby.screen.findAll('.px-button').map((button) => button.text()) }
  }

  test('a city with one resident is shown with a singular', async () => {
    const { screen } = await openLobby(200, { worlds: [city('w1', { role_count: 1 })] })
    expect(screen.text()).toMatch(/1 resident(?!s)/)
  })

  test.each([
    ['a player with a resident in it', false, { operate_role_ids: ['r1'] }, '/worlds/w1/roles'],
    ['a player who only watches', false, { observe_role_ids: ['r1'] }, '/world/w1/create-role'],
    ['an operator', true, {}, '/worlds/w1/roles'],
  ])('a full and paused city can be opened by %s', async (_, is_admin, roles, leadsTo) => {
    await storeSessionResponse({ ...grantFor(7), is_admin })
    const worlds = [city('w1', { name: '', max_roles: 4, is_paused: true, ...roles })]
    const { screen, press, path } = await openLobby(200, { worlds })
    expect(screen.text()).toMatch(/Unnamed World.*Full.*PAUSED.*Day 3.*Online 2.*5 residents/s)
    await press('Unnamed World')
    expect(path()).toBe(leadsTo)
  })

  test.each([
    ['a guest', { is_guest: true }, 200, { worlds: [] }, ['Account']],
    ['a player', {}, 200, { worlds: [] }, ['Account', 'Sign out']],
    ['an operator', { is_admin: true }, 200, { worlds: [] }, ['Create world', 'Player access', 'Account', 'Sign out']],
    ['an operator whose list of cities failed to load', { is_admin: true }, 500, {}, ['Retry', 'Account', 'Sign out']],
    [
      'an operator whose response contains no list of cities',
      { is_admin: true },
      200,
      {},
      ['Create world', 'Player access', 'Account', 'Sign out'],
    ],
  ])('shows only the permitted buttons to %s', async (_, who, status, answer, offered) => {
    await storeSessionResponse({ ...grantFor(7), ...who })
    expect((await openLobby(status, answer)).buttons()).toEqual(offered)
  })

  test('signs out even if the request fails, and forgets the cities', async () => {
    const { press, path } = await openLobby(200, { worlds: [city('w1')] })
    await press('Sign out')
    await backend.answer('/auth/logout', 500)
    await vi.waitFor(() => expect(path()).toBe('/'))
    expect(useWorldStore().worlds).toEqual([])
  })

  test('keeps the list of cities on screen until the sign-in page opens', async () => {
    const { press, screen } = await openLobby(200, { worlds: [city('w1')] })
    void useWorldStore().loadWorlds()
    const reload = await backend.next('/world/list')
    vi.useFakeTimers({ toFake: ['setTimeout'] }) // signing out waits for the backend for a limited time
    onTestFinished(() => void vi.useRealTimers())
    await press('Sign out')
    reload.answer(200, { worlds: [city('w1')] })
    await flushPromises()
    expect(screen.text()).toContain('w1')
  })

  test('signs out even if the backend never answers', async () => {
    const { press, path } = await openLobby(200, { worlds: [] })
    await press('Sign out')
    await backend.next('/auth/logout')
    await vi.waitFor(() => expect(path()).toBe('/'), { timeout: 3000 })
  })
})

test('creating a city requires a name, and pressing Enter twice sends only one request', async () => {
  const { screen, fill, press, path } = await openScreen(WorldCreationView, '/create-world')
  async function enter(): Promise<void> {
    for (const event of ['keydown', 'keyup']) await screen.get('input').trigger(event, { key: 'Enter' })
    await flushPromises()
  }
  await fill('World name', '  ')
  await enter()
  expect(screen.text()).toContain('Give the world a name first')

  await fill('World name', ' Reach ')
  await enter()
  await enter()
  const there = { worlds: [city('w1', { name: 'Reach' })] }
  const request = await backend.answer('/world/create', 409, { detail: 'There is a city of this name.' })
  await backend.answer('/world/list', 200, there) // the client checks if an earlier request has created this city
  await vi.waitFor(() => expect(screen.text()).toMatch(/7\/20.*There is a city of this name/s))
  const sent = backend.paths().filter((path) => path === '/world/create')
  expect([request.body, sent.length]).toEqual([{ name: 'Reach', locale: 'zh' }, 1])

  await press('English')
  await press('Create world')
  ;(await backend.next('/world/create')).breakOff()
  const created_at = new Date().toISOString()
  await backend.answer('/world/list', 200, { worlds: [...there.worlds, city('w2', { name: 'Reach', created_at })] })
  await vi.waitFor(() => expect(path()).toBe('/worlds'))
  const next = await openScreen(WorldCreationView, '/create-world')
  expect(next.screen.get('[aria-pressed=true]').text(), 'the next city has the usual language').toBe('中文')
})

test('a late success does not clear the form if another city was typed since', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const { screen, fill, press } = await openScreen(WorldCreationView, '/create-world')
  await fill('World name', 'Reach')
  await press('Create world')
  ;(await backend.next('/world/create')).breakOff()
  await backend.answer('/world/list', 200, { worlds: [] })
  await flushPromises()
  expect(screen.text()).toContain('No answer came back')
  await fill('World name', 'Quay')
  await press('English')
  await vi.advanceTimersByTimeAsync(6000)
  await backend.answer('/world/list', 200, {
    worlds: [city('w1', { name: 'Reach', created_at: new Date().toISOString() })],
  })
  await flushPromises()
  expect(screen.text()).not.toContain('No answer came back')
  await press('Create world')
  expect((await backend.next('/world/create')).body).toEqual({ name: 'Quay', locale: 'en' })
})

test('the two initial cities of the local backend have different pictures', () => {
  const views = Object.keys(FIRST_WORLDS).map((worldId) => mount(CityPostcard, { props: { worldId } }).html())
  expect(new Set(views).size).toBe(2)
})
