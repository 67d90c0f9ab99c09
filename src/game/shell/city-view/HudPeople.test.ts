import { expect, test } from 'vitest'
import { enterScriptedWorld } from '@/game/core/testing/scripted-world'
import { show } from '@/game/core/testing/show'
import HudPeople from './HudPeople.vue'

test('a cat stands in the list, but counts as nobody', async () => {
  await enterScriptedWorld()
  const { view } = await show(HudPeople, { inARow: false })
  expect([view.findAll('li').length, view.get('.px-badge').text()]).toEqual([3, '2 ppl'])
})
