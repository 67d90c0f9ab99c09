import { expect, test } from 'vitest'
import { openScriptedWorld, refusal } from '@/game/core/testing/scripted-world'
import { show } from '@/game/core/testing/show'
import FeedState from './FeedState.vue'

test('a feed that failed to load shows the error and can be retried', async () => {
  const { answers, enter } = await openScriptedWorld({ '/game/logs/recent': refusal(400, 'The archive is shut') })
  await enter()
  const { text, press } = await show(FeedState, { hasDays: false })
  expect(text()).toContain('The archive is shut')
  answers['/game/logs/recent'] = refusal(400, 'Still shut')
  await press('Retry')
  expect(text()).toContain('Still shut')
})
