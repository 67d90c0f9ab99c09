import { expect, test } from 'vitest'
import { enterScriptedWorld } from '@/game/core/testing/scripted-world'
import { show } from '@/game/core/testing/show'
import HudPeople from './HudPeople.vue'

test('the people list shows a cat, but does not include it in the people count', async () => {
  await enterScriptedWorld()
  const { view } = await show(HudPeople, { inARow: false })
  expect([view.findAll('li').length, view.get('.px-badge').text()]).toEqual([3, '2 ppl'])
})
