/** For tests: a page of the wallet or the shop in Mei's world, and a fake backend whose answers the test chooses. */
import { mount } from '@vue/test-utils'
import { onTestFinished, vi } from 'vitest'
import { type Component, h, type VNodeChild } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { showNewsWith } from '@/app/sending/news'
import '@/app/testing/all-texts'
import { FakeBackend } from '@/app/testing/fake-backend'
import { enterScriptedWorld, wait } from '@/game/core/testing/scripted-world'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { useUiStore } from '@/game/navigation/ui-store'

// Mounting the first app starts a timer inside Vue, which the scripted world would report as left running.
mount(() => null).unmount()

export async function openMoneyPages(render: () => VNodeChild, query: string) {
  const { game, snapshot } = await enterScriptedWorld()
  const backend = new FakeBackend()
  const locks = { request: async (_name: string, _options: unknown, job: () => unknown) => job() }
  vi.stubGlobal('navigator', { locks, languages: ['en'], onLine: true })
  const toasts = vi.spyOn(useNotifyStore(), 'pushToast').mockReturnValue(0)

  const routes = [{ path: '/world/:worldId', name: 'game', component: {} }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push(`/world/w1?role_id=mei&surface=player&${query}`)
  const ui = useUiStore()
  ui.bindRouter(router)

  const host: Component = { render: () => h('div', [render()]) }
  const open = () =>
    mount(host, { attachTo: document.body, global: { plugins: [router], stubs: { PixelPortrait: true } } })
  let page = open()
  const stopListening = showNewsWith(({ text }) => useNotifyStore().pushToast({ text }))
  onTestFinished(async () => {
    page.unmount()
    vi.stubGlobal('fetch', async () => new Response('{"detail":""}', { status: 404 })) // a 404 ends all retries
    for (const request of backend.requests) request.breakOff()
    await wait(30_000)
    stopListening() // late messages must not reach the next test
  })

  const find = (words: string) =>
    page
      .findAll('button')
      .filter((one) => (one.attributes('aria-label') ?? one.text()).startsWith(words))
      .at(-1)

  return {
    game,
    snapshot,
    ui,
    router,
    backend,
    page: () => page,
    text: () => page.text(),
    toasts: () => toasts.mock.calls.map(([{ text }]) => text),
    sent: (path: string) => backend.requests.filter((request) => request.path === path).map(({ body }) => Object(body)),
    canPress: (words: string) => find(words)?.element.disabled === false,

    async press(words: string): Promise<void> {
      const button = find(words)
      if (!button) throw new Error(`No button says ${words}: ${page.text()}`)
      await button.trigger('click')
      await wait()
    },

    async answer(path: string, outcome: number | 'lost' | object, body?: unknown): Promise<void> {
      const request = await backend.next(path)
      if (outcome === 'lost') request.breakOff()
      else if (typeof outcome === 'number') request.answer(outcome, body)
      else request.answer(200, outcome)
      await wait()
    },

    /** Remounts the pages, as after a reload, except that module state stays. */
    async reopen(): Promise<void> {
      page.unmount()
      game.playerDrafts.clear()
      game.playerDrafts.openFor('w1:mei')
      page = open()
      await wait()
    },
  }
}
