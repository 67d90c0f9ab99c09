/** For tests: opens one screen at its own route. All other routes show an empty page. */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { defineComponent, type Component } from 'vue'
import { createMemoryHistory, createRouter, RouterView, type Router } from 'vue-router'
import { FakeBackend, grantFor } from '@/app/testing/fake-backend'
import { savePlayerLocale } from '@/app/messages/catalogue'
import { routes } from '@/app/routes/routes'
import { storeSessionResponse } from '@/app/session/session'
import { forgetFailedLoads } from '@/game/core/stores/failed-loads'
import { forgetLanguageLoads } from '@/game/core/stores/language-loads'

interface OpenScreen {
  screen: VueWrapper
  router: Router
  path(): string
  press(button: string): Promise<void> // finds the button or link by its text
  fill(field: string, text: string): Promise<void> // finds the field by its label
  submit(): Promise<void>
  cutOff(): () => void // no other screen can open until the returned function is called
}

let last: FakeBackend | undefined
const open: (() => void)[] = [] // each unmounts a screen

export async function newDevice(): Promise<FakeBackend> {
  for (const request of last?.requests ?? []) request.answer(400, { detail: 'The test is over.' })
  for (const close of open.splice(0)) close()
  await flushPromises()
  forgetFailedLoads()
  forgetLanguageLoads()
  localStorage.clear()
  sessionStorage.clear()
  document.body.innerHTML = ''
  savePlayerLocale('en')
  return (last = new FakeBackend())
}

export async function signedInAfresh(): Promise<FakeBackend> {
  const backend = await newDevice()
  await storeSessionResponse(grantFor(7))
  return backend
}

const elsewhere = defineComponent({ render: () => null })

export async function openScreen(view: Component, path: string): Promise<OpenScreen> {
  const history = createMemoryHistory()
  const places = routes.flatMap(({ path, name, meta }) => (name ? [{ path, name, meta, component: elsewhere }] : []))
  const name = createRouter({ history, routes: places }).resolve(path).name
  const router = createRouter({
    history,
    routes: places.map((place) => (place.name === name ? { ...place, component: view } : place)),
  })
  await router.push(path)
  const stubs = { LookPreview: true, LayerSwatch: true, PixelPortrait: true, PixelFullBody: true } // they need a canvas
  const screen = mount(RouterView, { global: { plugins: [router, createPinia()], stubs }, attachTo: document.body })
  open.push(() => screen.vm.$.isUnmounted || screen.unmount())
  await flushPromises()
  return {
    screen,
    router,
    path: () => router.currentRoute.value.fullPath,
    async press(words) {
      const button = screen.findAll('button, a').find((button) => button.text().includes(words))
      if (!button) throw new Error(`No button says ${words}: ${screen.text()}`)
      await button.trigger('click')
      await flushPromises()
    },
    async fill(label, text) {
      const field = screen.findAll('label').find((found) => found.text().startsWith(label))
      if (!field) throw new Error(`No field is called ${label}: ${screen.text()}`)
      await screen.get(`#${field.attributes('for')}`).setValue(text)
    },
    cutOff() {
      router.onError(() => {})
      return router.beforeEach((to) => to.name === name || Promise.reject(new Error('The code did not arrive')))
    },
    async submit() {
      await screen.get('form').trigger('submit')
      await flushPromises()
    },
  }
}
