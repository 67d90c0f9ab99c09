import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { repeatFailedLoads } from '@/game/core/stores/failed-loads'
import { sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { refusal, wait } from '@/game/core/testing/scripted-world'
import PlayerOperationSurface from '../PlayerOperationSurface.vue'
import { conversation, heldAnswers, message, openChat } from '../testing/open-chat'

const CONVERSATION = '/game/player/conversation'
const withText = () => conversation({ messages: [message(1)] })

test('a reopened chat shows its earlier messages while it reloads', async () => {
  const { answers, screen, text } = await openChat({ [CONVERSATION]: withText })
  expect(text()).toContain('Message 1')
  screen.unmount()
  answers[CONVERSATION] = heldAnswers().answer
  const next = mount(PlayerOperationSurface, { global: { stubs: { PixelPortrait: true, PixelFullBody: true } } })
  await wait()
  expect(next.text()).toContain('Message 1')
  next.unmount()
})

test('a failed chat load is retried automatically and shows only one toast', async () => {
  const { answers, text, toasts } = await openChat({ [CONVERSATION]: refusal(503, 'Not now.') })
  await wait(3000)
  expect([text(), toasts()]).toEqual([expect.stringContaining('Not now.'), ['Not now.']])
  answers[CONVERSATION] = withText
  await wait(5000)
  expect(text()).toMatch(/^(?!.*Not now).*Message 1/s)
})

test('a sent message stays visible when the answer to an older chat request arrives', async () => {
  const slow = heldAnswers()
  const { press, field, text } = await openChat({ [CONVERSATION]: slow.answer, '/game/player/message': () => ({}) })
  await field()?.setValue('Hello?')
  await press('Send')
  await slow.give(withText())
  expect(text()).toMatch(/Message 1.*Hello\?/s)
  await slow.give(conversation({ messages: [message(1), message(2, { content: 'Hello?' })] }))
  expect(text().match(/Hello\?/g)).toHaveLength(1)
})

test('a sent message and its reply are shown even if the conversation endpoint lags behind', async () => {
  const { press, field, text, answers, tellState } = await openChat({
    [CONVERSATION]: withText,
    '/game/player/message': () => ({}),
  })
  await field()?.setValue('Hello?')
  await press('Send')
  await wait(5000)
  expect(text()).toMatch(/Message 1.*Hello\?/s)

  const { phone } = sampleSnapshot().viewer
  const payload = { ...phone, sms: { ...phone.sms!, player_thread_message_row_id: 17 } }
  await tellState({ part: 'role_phone', operation: 'replace', key: 'mei', payload })
  const answer = message(3, { direction: 'role_to_player', content: 'Here!' })
  answers[CONVERSATION] = () => conversation({ messages: [message(1), message(2, { content: 'Hello?' }), answer] })
  await wait(3000)
  expect(text()).toMatch(/Message 1.*Hello\?.*Here!/s)
  expect(text().match(/Hello\?/g)).toHaveLength(1)
})

test('after a network error while sending, the input is cleared once the chat shows the message', async () => {
  const lost = () => Promise.reject(new TypeError('Failed to fetch'))
  const { press, field, text, answers, tellRole } = await openChat({
    '/game/player/message'() {
      answers[CONVERSATION] = lost
      return lost()
    },
  })
  await field()?.setValue('Hello?')
  await press('Send')
  await tellRole({ player_note: { action_id: 3, content: 'Eat', valid_through_day: 5 } }) // makes the chat load again
  await wait(3000)
  const created_at = '2999-01-01T00:00:00'
  answers[CONVERSATION] = () => conversation({ messages: [message(1, { content: 'Hello?', created_at })] })
  repeatFailedLoads() // as when the network is back
  await wait()
  expect([text(), field()?.element.value]).toEqual([expect.stringContaining('Hello?'), ''])
})
