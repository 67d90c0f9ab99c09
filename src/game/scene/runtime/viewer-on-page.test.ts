import { expect, test } from 'vitest'
import { showSpeechBubble } from '../actor/speech/speech-bubbles'
import { startRehearsal } from '../actor/testing/rehearsal'
import { viewerOnPage } from './viewer-on-page'

test("viewerOnPage finds the player's resident, and named residents who speak or stand near it", async () => {
  const { cast, pass, scene } = await startRehearsal({ nameLabelPriorityRoleIds: ['beside', 'afar'] })
  const watched = () => viewerOnPage({ getActiveScene: () => scene }).length
  await cast('stranger', {}, { x: 320, y: 300 })
  const afar = await cast('afar', {}, { x: 300, y: 500 })
  await pass(20)
  expect(watched()).toBe(0)
  await cast('ann', {}, { x: 300, y: 300 })
  await pass(20)
  expect(watched()).toBe(2) // the resident's body and name
  await cast('beside', {}, { x: 350, y: 300 })
  await pass(20)
  expect(watched()).toBe(4)
  showSpeechBubble(afar, 'It is lovely once you are in!')
  await pass(200)
  expect(watched()).toBe(7)
})
