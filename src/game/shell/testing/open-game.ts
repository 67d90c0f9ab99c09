/** For tests: opens the game as the resident Mei, with a fake backend. The test must send the first snapshot. */
import { mount } from '@vue/test-utils'
import { onTestFinished, vi } from 'vitest'
import { type ComponentPublicInstance, defineComponent, type FunctionalComponent } from 'vue'
import { createMemoryHistory, createRouter, RouterView } from 'vue-router'
import type { RoleEntryGrant } from '@/app/api/select-role'
import { routes } from '@/app/routes/routes'
import { STREET } from '@/game/core/testing/sample-snapshot'
import { openScriptedWorld, wait } from '@/game/core/testing/scripted-world'
import GameView from '../GameView.vue'

// These tests are about the frame around the surfaces, which are stubs. Only `SceneCanvas` is still loaded lazily, but
// each test file replaces its component.
vi.mock('../surfaces/surface-table', async (original) => {
  const { SceneCanvas, ...others } = await original<typeof import('../surfaces/surface-table')>()
  const bare: FunctionalComponent = (_, { slots }) => slots.header?.()
  bare.inheritAttrs = false
  return { SceneCanvas, ...Object.fromEntries(Object.keys(others).map((name) => [name, bare])) }
})

export const grant =
  (changes: Partial<RoleEntryGrant> = {}) =>
  () => ({ world_id: 'w1', role_id: 'mei', ...changes })

const elsewhere = defineComponent({ render: () => null })

export async function openGame(answers: Parameters<typeof openScriptedWorld>[0] = {}, query = 'role_id=mei') {
  const world = await openScriptedWorld({
    '/auth/select-role': grant(),
    '/config': () => ({
      scene_by_place: { [STREET]: 'residential_street' },
      job_postings: [],
      phone_apps: [{ id: 'news', title: 'News', icon: 'announcement' }],
      season_display: { spring: { icon: '', short: '春' } },
      weather_display: { sunny: { icon: 'sun', short: '晴' }, cloudy: { icon: '', short: '多云' } },
    }),
    ...answers,
  })
  localStorage.setItem('user_id', '7')
  const router = createRouter({
    history: createMemoryHistory(),
    routes: routes.flatMap(({ path, name }) =>
      name ? [{ path, name, component: name === 'game' ? GameView : elsewhere }] : [],
    ),
  })
  await router.push(`/world/w1?${query}`)

  const redrawn: string[] = []
  const counting = {
    updated(this: ComponentPublicInstance) {
      redrawn.push(this.$options.__name ?? this.$options.name ?? 'unnamed')
    },
  }
  const screen = mount(RouterView, {
    global: { plugins: [router], mixins: [counting], stubs: { PixelPortrait: true } },
  })
  onTestFinished(async () => {
    screen.unmount()
    await wait(20_000) // lets the time limit for code files pass, and a timer that Vue sets for its developer tools
  })
  await wait()

  return {
    ...world,
    screen,
    router,
    redrawn,
    path: () => router.currentRoute.value.fullPath,
    buttons: () => screen.findAll('button').map((button) => button.text()),
    async press(words: string): Promise<void> {
      const button = screen
        .findAll('button')
        .find((one) => [one.text(), one.attributes('aria-label'), one.attributes('title')].includes(words))
      if (!button) throw new Error(`No button says ${words}: ${screen.text()}`)
      await button.trigger('click')
      await wait()
    },
  }
}
