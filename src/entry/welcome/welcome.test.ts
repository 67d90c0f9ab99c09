import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { readCommunityLinks, saveCommunityLinks } from '@/app/routes/community-links'
import { rememberNewUserGuideUser } from '@/app/session/seen-new-user-guide'
import type { FakeBackend } from '@/app/testing/fake-backend'
import { openScreen, signedInAfresh } from '../testing/open-screen'
import AiDataUseView from './AiDataUseView.vue'
import CommunityGroupView from './CommunityGroupView.vue'
import NewUserGuideView from './NewUserGuideView.vue'

const CONSENT = 'ai_data_use.2026-09-19.7'

let backend: FakeBackend

beforeEach(async () => {
  backend = await signedInAfresh()
})

test.each([
  ['/account', '/account'],
  ['/data-use?redirect=/account', '/worlds'],
  ['/nothing', '/worlds'],
  ['/\\evil.example', '/worlds'],
])('allowing AI data use with ?redirect=%s leads to %s', async (redirect, leadsTo) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {}) // the router warns of the unknown path
  const { press, path } = await openScreen(AiDataUseView, `/data-use?redirect=${encodeURIComponent(redirect)}`)
  await press('Allow')
  expect([path(), localStorage.getItem(CONSENT)]).toEqual([leadsTo, expect.any(String)])
})

test('allowing AI data use requires a session; without one, the sign-in page opens first', async () => {
  const { press, path } = await openScreen(AiDataUseView, '/data-use?redirect=/account')
  localStorage.removeItem('access_token')
  await press('Allow')
  await backend.answer('/auth/refresh', 401)
  await vi.waitFor(() => expect(path()).toBe('/?redirect=/data-use?redirect=/account'))
  expect(localStorage.getItem(CONSENT)).toBeNull()
})

test('if declining AI data use fails, the player can decline again, but no longer allow it', async () => {
  const { press, path, screen } = await openScreen(AiDataUseView, '/data-use')
  await press('Decline')
  await backend.answer('/auth/logout', 500)
  await vi.waitFor(() => expect(screen.text()).toContain('We could not confirm sign-out'))
  await press('Allow')
  await press('Decline')
  await backend.answer('/auth/logout')
  await vi.waitFor(() => expect(path()).toBe('/'))
  expect(localStorage.getItem(CONSENT)).toBeNull()
})

test('after declining AI data use offline, the sign-out is retried and then opens the sign-in page', async () => {
  const { press, path, screen } = await openScreen(AiDataUseView, '/data-use')
  await press('Decline')
  ;(await backend.next('/auth/logout')).breakOff()
  await vi.waitFor(() => expect(screen.text()).toContain('We could not confirm sign-out'))
  for (const status of [503, 200]) {
    expect(path()).toBe('/data-use')
    window.dispatchEvent(new Event('online'))
    await backend.answer('/auth/logout', status)
    await new Promise((resolve) => setTimeout(resolve, 20))
  }
  expect(path()).toBe('/')
})

/** Tells the guide whether its last line is visible, as pages have no layout in tests. */
let seeEnd: (sightings: { isIntersecting: boolean }[]) => void

vi.stubGlobal(
  'IntersectionObserver',
  class {
    observe = vi.fn()
    disconnect = vi.fn()
    constructor(see: typeof seeEnd) {
      seeEnd = see
    }
  },
)

test('the guide for new players shows an arrow until its end is visible', async () => {
  rememberNewUserGuideUser(7)
  const { screen } = await openScreen(NewUserGuideView, '/welcome')
  const pointsDown = []
  for (const isIntersecting of [false, true]) {
    seeEnd([{ isIntersecting }])
    await nextTick()
    pointsDown.push(screen.find('.guide__more').exists())
  }
  expect(pointsDown).toEqual([true, false])
})

test('the guide for new players is shown to each player only once', async () => {
  const leadsTo = async (player: number) => {
    rememberNewUserGuideUser(player)
    return (await openScreen(NewUserGuideView, '/welcome')).path()
  }
  rememberNewUserGuideUser(7)
  await (await openScreen(NewUserGuideView, '/welcome')).press('Enter the city')
  expect([await leadsTo(7), await leadsTo(8)]).toEqual(['/worlds', '/welcome'])
})

test('the guide for new players states the configured speed of the game', async () => {
  document.head.innerHTML = '<meta name="game-pace" content="30">'
  const { screen } = await openScreen(NewUserGuideView, '/welcome')
  expect(screen.text()).toContain('One real minute advances 30 in-game minutes')
})

test.each([
  ['the stored image is preferred to the one in the address', '/own.png', '/other.png', '/own.png'],
  ['the address may name an image of this site', '', '/other.png', '/other.png'],
  ['an image of another site is not shown', '', 'https://other.example/x.png', undefined],
])('QR code on the community page: %s', async (_, stored, linked, shown) => {
  saveCommunityLinks('w1', { qr_url: stored })
  const { screen } = await openScreen(CommunityGroupView, `/community-group?world_id=w1&qr_url=${linked}`)
  const [code] = screen.findAll('.community__code img')
  expect([code?.attributes('src'), readCommunityLinks('w1').qrUrl]).toEqual([shown, stored])
})

test.each([
  ['source=entry&redirect=/world/w1', 'Enter the game', '/world/w1'],
  ['source=game&redirect=/world/w1', 'Back to the game', '/world/w1'], // a pasted address: nothing to go back to
  ['redirect=//evil.example', 'Back to worlds', '/worlds'],
])('the community page with ?%s has the button "%s", which leads to %s', async (query, button, leadsTo) => {
  const { press, path } = await openScreen(CommunityGroupView, `/community-group?${query}`)
  await press(button)
  expect(path()).toBe(leadsTo)
})
