import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { refusal, wait } from '@/game/core/testing/scripted-world'
import PlayerOperationSurface from '../PlayerOperationSurface.vue'
import { conversation, held, message, openChat } from '../testing/open-chat'

const CONVERSATION = '/game/player/conversation'
const withText = () => conversation({ messages: [message(1)] })

test('the next visit to the chat begins with what was read before', async () => {
  const { answers, screen, text } = await openChat({ [CONVERSATION]: withText })
  expect(text()).toContain('Message 1')
  screen.unmount()
  answers[CONVERSATION] = held().answer
  const next = mount(PlayerOperationSurface, { global: { stubs: { PixelPortrait: true, PixelFullBody: true } } })
  await wait()
  expect(next.text()).toContain('Message 1')
  next.unmount()
})

test('a chat that could not be read comes by itself, though the live line was never lost, and is told of once', async () => {
  const { answers, text, toasts } = await openChat({ [CONVERSATION]: refusal(503, 'Not now.') })
  await wait(3000)
  expect([text(), toasts()]).toEqual([expect.stringContaining('Not now.'), ['Not now.']])
  answers[CONVERSATION] = withText
  await wait(5000)
  expect(text()).toMatch(/^(?!.*Not now).*Message 1/s)
})

test('a text stays in sight when a load ends that began before it was sent', async () => {
  const slow = held()
  const { press, field, text } = await openChat({ [CONVERSATION]: slow.answer, '/game/player/message': () => ({}) })
  await field()?.setValue('Hello?')
  await press('Send')
  await slow.give(withText())
  expect(text()).toMatch(/Message 1.*Hello\?/s)
  await slow.give(conversation({ messages: [message(1), message(2, { content: 'Hello?' })] }))
  expect(text().match(/Hello\?/g)).toHaveLength(1)
})
