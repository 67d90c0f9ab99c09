import { expect, test, vi } from 'vitest'
import { trackEvent } from '@/app/telemetry/analytics'
import { refusal, wait } from '@/game/core/testing/scripted-world'
import type { PlayerContact } from '@/game/core/world/role-details'
import PlayerCallPanel from '../../pages/PlayerCallPanel.vue'
import { conversation, heldAnswers, openChat, quotaOf } from '../../testing/open-chat'
import { NO_CONTACT } from './call-state'

vi.mock('@/app/telemetry/analytics', { spy: true })

const CONVERSATION = '/game/player/conversation'
const QUOTA = '/game/player/interaction-quota'
const WAITING = 'Waiting for Mei…'

const talking = (
  transcripts_digest: string,
  last_speaker: 'role' | 'player' = 'role',
  action_id = 7,
): { player_contact: PlayerContact } => ({
  player_contact: { ...NO_CONTACT, transcripts_digest, call: { action_id, phase: 'talking', last_speaker } },
})
const transcript = (digest: string, ...said: string[]) => ({
  digest,
  calls: [{ action_id: 7, lines: said.map((content, turn) => ({ speaker: turn % 2 ? 'player' : 'role', content })) }],
})

test('a call started on another device can be joined, and a failed hang-up can be retried', async () => {
  const [calls, hangUp, saying] = [heldAnswers(), heldAnswers(), heldAnswers()]
  const { answers, tellRole, press, text, field, asked } = await openChat({
    '/game/player/calls': calls.answer,
    '/game/player/call/line': saying.answer,
    '/game/player/call/hang-up': hangUp.answer,
  })
  await tellRole(talking('a'))
  await calls.give(transcript('a', 'Hello?'))
  expect([asked('conversation'), field()]).toEqual([2, undefined])
  await press('Return to call')
  await field()?.setValue('Hi')
  await press('Say')
  expect([text(), field()?.element.disabled], 'a phone keeps its keyboard').toEqual([
    expect.stringMatching(/Sending.*Hello\?/),
    false,
  ])
  expect(document.activeElement, 'after a press by keyboard').toBe(field()?.element)
  await saying.give({})
  answers['/game/player/call/line'] = () => ({})
  expect([text(), field()?.element.placeholder]).toEqual([expect.stringMatching(/Hello\?YouHiSending/), WAITING])

  // The digest changes during a request that is answered with "not modified".
  await tellRole(talking('b', 'player'))
  await tellRole(talking('c'))
  await calls.give(new Response(null, { status: 304 }))
  await calls.give(transcript('c', 'Hello?', 'Hi', 'There you are'))
  expect([text(), field()?.element.placeholder]).toEqual([
    expect.stringMatching(/Hello\?YouHiMeiThere you are/),
    'Say something…',
  ])

  // The same words said again are a new line, which is pending until the transcript contains it.
  expect(field()?.element.value).toBe('')
  await field()?.setValue('Hi')
  await press('Say')
  await calls.give(transcript('c', 'Hello?', 'Hi', 'There you are'))
  expect(text()).toMatch(/There you areYouHiSending/)
  await tellRole(talking('d', 'player'))
  await calls.give(transcript('d', 'Hello?', 'Hi', 'There you are', 'Hi'))
  expect([text(), field()?.element.placeholder]).toEqual([expect.not.stringContaining('Sending'), WAITING])

  await press('Hang up')
  await hangUp.give(refusal(409, 'Not now.')())
  await wait(2000) // the client waits, because a call that has just ended is refused in the same way
  await press('Hang up')
  await hangUp.give({})
  await press('Hang up')
  expect([asked('call/hang-up'), text()]).toEqual([2, expect.stringContaining('Hanging up…')])

  await tellRole({ player_contact: { ...NO_CONTACT, pending: { kind: 'call', action_id: 8 } } })
  await press('Hang up')
  expect(asked('call/hang-up')).toBe(3)
})

test('in a call, an Enter or a press on "Say" before the player may speak only adds a space', async () => {
  const { tellRole, press, button, field, asked } = await openChat({
    '/game/player/calls': () => transcript('a', 'Hello?'),
  })
  await tellRole(talking('a', 'player'))
  await press('Return to call')
  await field()?.setValue('Hi')
  for (const type of ['keydown', 'keyup']) await field()?.trigger(type, { key: 'Enter' })
  expect([field()?.element.value, asked('call/line')]).toEqual(['Hi ', 0])
  await field()?.setValue('Hi')
  button('Say')?.element.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  await wait()
  expect([field()?.element.value, asked('call/line')]).toEqual(['Hi ', 0])

  await field()?.setValue('Hi there')
  for (const type of ['compositionstart', 'keydown', 'keyup']) await field()?.trigger(type, { key: 'Enter' })
  expect(field()?.element.value, "a phone's keyboard has not finished the word").toBe('Hi there')
  await field()?.trigger('compositionend')
})

test('"Hang up" keeps the focus when the player may speak: an Enter there must not send the typed line', async () => {
  const { tellRole, press, button } = await openChat({ '/game/player/calls': () => transcript('a', 'Hello?') })
  await tellRole(talking('a', 'player'))
  await press('Return to call')
  const hangUp = button('Hang up')?.element
  hangUp?.focus()
  await tellRole(talking('b'))
  expect(document.activeElement).toBe(hangUp)
})

test('the text field drops a call line with a lost response once the transcript contains it, unless a new call began', async () => {
  const noLine = () => Promise.reject(new TypeError('Failed to fetch'))
  const { answers, tellRole, press, field, asked } = await openChat({
    '/game/player/calls': () => transcript('a', 'Hello?'),
    '/game/player/call/line'() {
      answers['/game/player/calls'] = noLine
      return noLine()
    },
  })
  async function say(words: string): Promise<void> {
    await field()?.setValue(words)
    await press('Say')
  }
  await tellRole(talking('a'))
  await press('Return to call')
  await say('Hi')
  answers['/game/player/calls'] = () => transcript('b', 'Hello?', 'Hi', 'There you are')
  await tellRole(talking('b'))
  expect([asked('call/line'), field()?.element.value]).toEqual([1, ''])

  await say('Bye')
  await tellRole(talking('c', 'role', 8))
  answers['/game/player/calls'] = () => transcript('c', 'Hello?', 'Hi', 'There you are', 'Bye')
  await wait(6000)
  expect([asked('call/line'), field()?.element.value]).toEqual([2, 'Bye'])
})

test("the resident's lines in a call appear even if the transcripts lag behind the live stream", async () => {
  const { answers, tellRole, press, text } = await openChat({ '/game/player/calls': () => transcript('a', 'Hello?') })
  await tellRole(talking('a'))
  await press('Return to call')
  await tellRole(talking('b'))
  answers['/game/player/calls'] = () => transcript('b', 'Hello?', 'Hi', 'There you are')
  await wait(2000)
  expect(text()).toContain('There you are')
})

test('a new call appears in the chat immediately, and its refund updates the number of uses left today', async () => {
  const { answers, press, text, tellRole, ui } = await openChat({
    '/game/player/call'() {
      answers[CONVERSATION] = heldAnswers().answer
      return { action_id: 7, created_at: new Date().toISOString() }
    },
  })
  for (let presses = 0; presses < 3; presses++) await press('Call')
  ui.navigateBack()
  await wait()
  expect(text()).toMatch(/Call to MeiDialing.*Calling Mei…/)
  expect(trackEvent).toHaveBeenCalledWith('player.call_started', { role_id: 'mei', landlord_action_id: 7 })

  answers[QUOTA] = quotaOf(9)
  await press('Return to call')
  answers[QUOTA] = quotaOf(13)
  await tellRole({ player_contact: { ...NO_CONTACT, recent_calls: [{ action_id: 7, end_reason: 'unreachable' }] } })
  expect(text()).toMatch(/refunded.*13 left today/)
  ui.navigateBack()
  await wait()
  await press('Call')
  expect(text()).toMatch(/Call Mei.*13 left today/)
})

test('a double click sends one call request, and the chat lists the call once, even if the response is late', async () => {
  const [placing, call] = [heldAnswers(), { action_id: 7, created_at: new Date().toISOString(), delivered: false }]
  const { answers, press, tellRole, screen, asked, button } = await openChat({ '/game/player/call': placing.answer })
  for (let presses = 0; presses < 2; presses++) await press('Call')
  void button('Call')?.trigger('click')
  await press('Call')
  await wait()
  expect(asked('call')).toBe(1)
  answers[CONVERSATION] = () => conversation({ calls: [call] })
  await tellRole({ player_contact: { ...NO_CONTACT, pending: { kind: 'call', action_id: 7 } } })
  answers[CONVERSATION] = heldAnswers().answer
  await placing.give(call)
  expect(screen.text().match(/Call to Mei/g)).toHaveLength(1)
})

test('a toast appears once call transcripts failed to load four times; leaving the chat stops the retries', async () => {
  const { tellRole, asked, toasts, screen } = await openChat({ '/game/player/calls': refusal(503, 'Not now.') })
  await tellRole({ player_contact: NO_CONTACT })
  expect(asked('calls')).toBe(0)
  await tellRole(talking('a'))
  await wait(16_999)
  expect([asked('calls'), toasts()]).toEqual([3, []])
  await wait(1)
  expect([asked('calls'), toasts()]).toEqual([4, ['Not now.']])
  await wait(30_000)
  expect([asked('calls'), toasts()], 'told once').toEqual([5, []])
  await tellRole(talking('b'))
  screen.unmount()
  await wait(60_000)
  expect(asked('calls')).toBe(6)
})

test('a resident who falls asleep before the player confirms a call can be neither called nor sent a gesture', async () => {
  const { press, tellState, text, button, ui, screen, toasts } = await openChat()
  for (let presses = 0; presses < 2; presses++) await press('Call')
  ui.navigateBack()
  await wait()
  await press('Call')
  expect(text()).not.toContain('Call?') // leaving the page has closed the question
  await press('Call')
  const payload = { process_busy_reason: null, call_block_reason: 'asleep', gesture_block_reason: 'Asleep' }
  await tellState({ part: 'role_public_status', operation: 'replace', key: 'mei', payload })
  expect([text(), button('Call')?.element.disabled]).toEqual([expect.stringContaining('Mei is asleep'), true])
  screen.getComponent(PlayerCallPanel).vm.$emit('dial') // a press just before the button was disabled
  expect(toasts()).toEqual([expect.stringContaining('asleep')])
  ui.openScreen('player.gesture')
  await wait()
  expect(screen.get<HTMLButtonElement>('[data-screen-id="player.gesture"] .is-primary').element.disabled).toBe(true)
})
