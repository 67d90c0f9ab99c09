import { expect, test, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { enterScriptedWorld } from '@/game/core/testing/scripted-world'
import { show } from '@/game/core/testing/show'
import { useUiStore } from '@/game/navigation/ui-store'
import SceneStreamPanel from './SceneStreamPanel.vue'

vi.mock('@/ui-kit/layout/wide-layout', async (original) => ({ ...(await original()), useWideLayout: () => ref(true) }))

test.each([
  ["the resident's phone", 'polite', { activeSurface: 'phone', phoneApp: 'comms' }],
  ['an open text thread, which announces its own messages', 'off', { activeSurface: 'phone', phoneThreadId: 'bo' }],
  ['the chat, which announces its own messages', 'off', { activeSurface: 'player' }],
] as const)('beside %s, the lines of the scene have aria-live=%s', async (_, live, shown) => {
  await enterScriptedWorld()
  const { view } = await show(SceneStreamPanel)
  useUiStore().$patch(shown)
  await nextTick()
  expect(view.get('[role=log]').attributes('aria-live')).toBe(live)
})
