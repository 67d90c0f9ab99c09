import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h, nextTick } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { currentLocale, setLocale } from '@/app/messages/catalogue'
import { FakeBackend } from '@/app/testing/fake-backend'
import App from './App.vue'
import ClickFX from './ClickFX.vue'
import { watchKeyboardInset } from './keyboard-inset'
import { useUiArtSkin } from './player-or-console'

const page = document.documentElement
const press = (event: PointerEventInit) => window.dispatchEvent(new PointerEvent('pointerdown', event))

beforeEach(() => localStorage.clear())
afterEach(() => vi.useRealTimers())

test("player screens use the game's theme and the player's language; the operators' console does not", async () => {
  const screen = defineComponent(() => {
    const skin = useUiArtSkin()
    return () => h('p', skin.value ? 'art skin' : 'plain')
  })
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/worlds', component: screen, meta: { playerUi: true } },
      { path: '/admin', component: screen },
    ],
  })
  localStorage.setItem('kqr.player-locale', 'en')
  await router.push('/admin')
  const app = mount(App, { global: { plugins: [router] } })
  setLocale('zh') // as the console does
  expect([page.dataset.pxTheme, app.text()]).toEqual([undefined, 'plain'])
  press({ isPrimary: true, button: 0 })
  await nextTick()
  expect(app.findAll('.click-fx > div')).toHaveLength(1)
  await router.push('/worlds')
  expect([page.dataset.pxTheme, app.text(), currentLocale()]).toEqual(['night-soda', 'art skin', 'en'])
  app.unmount()
  expect(page.dataset.pxTheme).toBeUndefined()
})

test("the account's language is loaded when the player returns to the tab, one request at a time", async () => {
  const backend = new FakeBackend()
  localStorage.setItem('access_token', 'token')
  localStorage.setItem('user_id', '7')
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/', component: { render: () => null }, meta: { playerUi: true } }],
  })
  await router.push('/')
  const app = mount(App, { global: { plugins: [router] } })
  document.dispatchEvent(new Event('visibilitychange'))
  await backend.answer('/auth/me', 200, { user_id: 7, locale: 'zh' })
  await vi.waitFor(() => expect(currentLocale()).toBe('zh'))
  document.dispatchEvent(new Event('account:refresh-language'))
  await backend.next('/auth/me')
  expect(backend.paths()).toHaveLength(2)
  app.unmount()
})

test('clicks show a pixel effect, at most 18 at the same time', async () => {
  vi.useFakeTimers()
  const effect = mount(ClickFX)
  const bursts = () => effect.findAll('.click-fx > div').length
  press({ isPrimary: true, button: 2 })
  press({ isPrimary: false, button: 0 })
  await nextTick()
  expect(bursts()).toBe(0)
  for (let n = 0; n < 20; n++) press({ isPrimary: true, button: 0, clientX: n })
  await nextTick()
  expect(bursts()).toBe(18)
  await vi.advanceTimersByTimeAsync(720)
  expect(bursts()).toBe(0)
  effect.unmount()
})

test('the height of the on-screen keyboard is measured, and is 0 while the page is zoomed in', () => {
  const field = document.body.appendChild(document.createElement('input'))
  field.focus()
  const comesIntoView = vi.spyOn(field, 'scrollIntoView')
  vi.stubGlobal('requestAnimationFrame', (callback: () => void) => (callback(), 0))
  const viewport = Object.assign(new EventTarget(), { scale: 1, height: window.innerHeight - 300, offsetTop: 0 })
  vi.stubGlobal('visualViewport', viewport)
  const inset = watchKeyboardInset()
  expect(inset.value).toBe(300)
  viewport.scale = 1.5
  viewport.dispatchEvent(new Event('resize'))
  expect([inset.value, page.style.getPropertyValue('--px-keyboard-inset')]).toEqual([0, '0px'])
  expect(watchKeyboardInset().value).toBe(0)
  expect(comesIntoView).toHaveBeenCalledOnce()
  field.remove()
})
