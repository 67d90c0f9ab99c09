import { flushPromises } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { storeSessionResponse } from '@/app/session/session'
import { FakeBackend, grantFor } from '../testing/fake-backend'
import { getPlayerConversation, postPlayerMessage } from './player'

const HOUR = 3600_000

test.each([
  ['counts as sent if the message is in the conversation', 8, 'done'],
  ['counts as failed if only an older message has the same text', 7, 'lost'],
])('with a wrong device clock, an unanswered message request %s', async (_, newest, end) => {
  await storeSessionResponse(grantFor(1))
  const backend = new FakeBackend()
  const texts = (id: number) => ({
    messages: [...new Set([7, id])].map((number) => ({
      id: number,
      direction: 'player_to_role',
      content: 'Hello?',
      created_at: new Date(Date.now() - HOUR).toISOString(),
    })),
    pending_gifts: [],
    declutter_requests: [],
    calls: [],
    sticky_notes: [],
    interactions: [],
  })
  const reading = getPlayerConversation('mei')
  await backend.answer('/game/player/conversation', 200, texts(7))
  await reading
  const sending = postPlayerMessage('mei', 'Hello?').then(
    () => 'done',
    () => 'lost',
  )
  ;(await backend.next('/game/player/message')).breakOff()
  await backend.answer('/game/player/conversation', 200, texts(newest))
  await flushPromises()
  expect(await sending).toBe(end)
})
