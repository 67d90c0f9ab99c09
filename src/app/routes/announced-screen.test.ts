import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter, RouterView } from 'vue-router'
import { setLocale } from '@/app/messages/catalogue'
import { announceNewScreens } from './announced-screen'

test('a new screen sets the page title, and focuses its heading unless it focuses something itself', async () => {
  setLocale('en')
  const screen = (heading: string) => ({ template: `<h1>${heading}</h1><input />` })
  const form = { ...screen('Account'), mounted: () => document.querySelector('input')?.focus() }
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/', name: 'start', component: screen('Start') },
      { path: '/worlds', name: 'worlds', component: screen('Worlds'), meta: { title: 'pregame.lobby.brand' } },
      { path: '/account', name: 'account', component: form, meta: { title: 'account.title' } },
    ],
  })
  announceNewScreens(router)
  mount(RouterView, { global: { plugins: [router] }, attachTo: document.body })
  async function open(path: string) {
    await router.push(path)
    await flushPromises()
    return [document.title, document.activeElement?.tagName, document.activeElement?.textContent]
  }
  expect(await open('/')).toEqual(['Dalmora', 'BODY', expect.anything()]) // screen readers read a new page anyway
  expect(await open('/worlds')).toEqual(['WORLDS · Dalmora', 'H1', 'Worlds'])
  expect(await open('/account')).toEqual(['Account · Dalmora', 'INPUT', ''])
  setLocale('zh')
  await flushPromises()
  expect(document.title).toBe('账号 · Dalmora')
})
