import { expect, test } from 'vitest'
import { refusal, wait } from '@/game/core/testing/scripted-world'
import type { PlayerContact } from '@/game/core/world/role-details'
import { conversation, held, message, openChat, quotaOf } from '../testing/open-chat'
import { NO_CONTACT } from './call-state'

const CONVERSATION = '/game/player/conversation'
const QUOTA = '/game/player/interaction-quota'
const RECEIPT = { world_id: 'w1', role_id: 'mei', action_id: 7 }
const BUSY = refusal(409, 'Not now.')

const newest = ({ limit }: Record<string, string>) =>
  conversation({ messages: Array.from({ length: Number(limit) }, (_, id) => message(id)) })

test('a spectator gets the hint, whatever page the link names, and nothing is asked', async () => {
  const { ui, text, asked, field, askedFor } = await openChat({}, { can_operate: false })
  ui.openScreen('player.wallet')
  await wait(60_000)
  expect(text()).toContain('Spectator mode')
  expect([field(), ...['conversation', 'interaction-quota', 'stance', 'wallet/sync'].map(asked)]).toEqual([
    undefined,
    0,
    0,
    0,
    0,
  ])
  expect(askedFor('/shop/month-card')).toEqual([])
})

test('a failed load is no empty chat; later ones keep the rows, and all that ask during one share the next', async () => {
  const { answers, text, press, asked, tellRole, toasts } = await openChat({ [CONVERSATION]: BUSY })
  expect([text(), toasts()]).toEqual([expect.not.stringContaining('No messages'), ['Not now.']])
  answers[CONVERSATION] = () => conversation({ messages: [message(1)] })
  await press('Retry')

  const slow = held()
  answers[CONVERSATION] = slow.answer
  for (const action_id of [1, 2, 3])
    await tellRole({ player_note: { action_id, content: 'Eat', valid_through_day: 4 } })
  expect([asked('conversation'), text()]).toEqual([3, expect.stringContaining('Message 1')])
  await slow.give(conversation({ messages: [message(1)] }))
  await slow.give(conversation({ messages: [message(2)] }))
  expect([asked('conversation'), text()]).toEqual([4, expect.stringContaining('Message 2')])
})

test('the way back survives a failure, and ends at 200', async () => {
  const { answers, press, button, askedFor } = await openChat({ [CONVERSATION]: newest })
  answers[CONVERSATION] = BUSY
  await press('↑Earlier messages')
  answers[CONVERSATION] = newest
  while (button('↑Earlier messages')) await press('↑Earlier messages')
  expect(askedFor(CONVERSATION).map(({ limit }) => Number(limit))).toEqual([20, 50, 50, 80, 110, 140, 170, 200])
})

test('what was typed survives a failed send and one in flight; a failure after leaving is still told', async () => {
  const slow = held()
  const { field, press, toasts, asked, screen } = await openChat({ '/game/player/message': slow.answer })
  await field()?.setValue('Hello')
  await press('Send')
  await field()?.trigger('keydown', { key: 'Enter', ctrlKey: true })
  await slow.give(BUSY())
  expect([field()?.element.value, toasts(), asked('message')]).toEqual(['Hello', ['Not now.'], 1])

  await press('Send')
  await field()?.setValue('And more')
  await slow.give(RECEIPT)
  expect(field()?.element.value).toBe('And more')

  await press('Send')
  screen.unmount()
  await slow.give(refusal(409, 'Too late.')())
  expect(toasts()).toContain('Too late.')
})

test('an urgent text asks anew before it refuses, offers the shop, and keeps its question through a failure', async () => {
  const URGENT = '/game/player/urgent-message'
  const { answers, field, press, screen, text } = await openChat({ [QUOTA]: quotaOf(1), [URGENT]: BUSY })
  const toggle = screen.get<HTMLInputElement>('[type=checkbox]')
  await toggle.setValue(true)
  await field()?.setValue('Now!')
  await press('Send')
  expect(text()).toContain('(1 left, 3 needed) Accounts with a month card')
  await press('Cancel')

  answers[QUOTA] = quotaOf(20)
  await press('Send')
  await press('Send')
  expect([text(), toggle.element.checked]).toEqual([expect.stringContaining('An urgent text pulls Mei'), true])
  answers[URGENT] = () => RECEIPT
  await press('Send')
  expect([screen.find('.px-confirm').exists(), toggle.element.checked, field()?.element.value]).toEqual([
    false,
    false,
    '',
  ])
})

test('a page that waits for the quota says why it cannot go on; a refused gesture stays chosen', async () => {
  const { answers, ui, press, text, button, tellRole, screen } = await openChat({
    [QUOTA]: BUSY,
    '/game/player/gesture': BUSY,
  })
  ui.openScreen('player.gesture')
  await wait()
  expect(text()).toContain('Not now.')
  answers[QUOTA] = quotaOf(1)
  await press('Retry')
  await screen.findAll('.px-list-item')[1]?.trigger('click')
  const send = () => document.querySelector<HTMLElement>('[data-block=actions] button')?.click()
  send()
  await wait()
  expect([ui.playerPage, text()]).toEqual(['gesture', expect.stringMatching(/Not now\..*1 left todayHug$/)])

  answers['/game/player/gesture'] = () => RECEIPT
  send()
  await wait()
  expect(ui.playerPage).toBeNull()
  await tellRole({ player_interactions: { gesture_action_id: 7, outfit_action_id: null, recent: [] } })
  await press('Affection')
  expect(button('Awaiting reaction')?.element.disabled).toBe(true)
})

test('Enter posts a note, but not the one that picks a word, nor under the question; failures keep both', async () => {
  const chat = await openChat({ '/game/player/sticky-note': BUSY, '/game/player/sticky-note/clear': BUSY })
  const { field, press, asked, tellRole, text } = chat
  await tellRole({ player_note: { action_id: 1, content: 'Eat', valid_through_day: 4 } })
  await press('Note')
  await field()?.setValue('喝水')
  const enter = (more = {}) => field()?.trigger('keydown', { key: 'Enter', ...more })
  await enter({ isComposing: true })
  await enter({ keyCode: 229 })
  await press('Take down')
  await enter()
  await chat.screen.get('.px-confirm .is-primary').trigger('click')
  await wait()
  expect([asked('sticky-note'), asked('sticky-note/clear'), text()]).toEqual([
    0,
    1,
    expect.stringContaining('will notice'),
  ])

  await press('Cancel')
  await enter()
  await wait()
  expect([asked('sticky-note'), field()?.element.value, chat.ui.playerPage]).toEqual([1, '喝水', 'note'])
})

const talking = (
  transcripts_digest: string,
  last_speaker: 'role' | 'player' = 'role',
): { player_contact: PlayerContact } => ({
  player_contact: { ...NO_CONTACT, transcripts_digest, call: { action_id: 7, phase: 'talking', last_speaker } },
})
const transcript = (digest: string, ...said: string[]) => ({
  digest,
  calls: [{ action_id: 7, lines: said.map((content, turn) => ({ speaker: turn % 2 ? 'player' : 'role', content })) }],
})

test('a call placed elsewhere shows its lines; they take turns; a failed hang-up can be tried again', async () => {
  const [calls, hangUp] = [held(), held()]
  const { tellRole, press, text, field, asked } = await openChat({
    '/game/player/calls': calls.answer,
    '/game/player/call/line': () => ({}),
    '/game/player/call/hang-up': hangUp.answer,
  })
  await tellRole(talking('a'))
  await calls.give(transcript('a', 'Hello?'))
  expect([asked('conversation'), field()]).toEqual([2, undefined])
  await press('Return to call')
  await field()?.setValue('Hi')
  await press('Say')
  expect([text(), field()?.element.disabled]).toEqual([expect.stringMatching(/Hello\?HiSending/), true])

  // The digest moves on during a request that brings nothing.
  await tellRole(talking('b', 'player'))
  await tellRole(talking('c'))
  await calls.give(new Response(null, { status: 304 }))
  await calls.give(transcript('c', 'Hello?', 'Hi', 'There you are'))
  expect([text(), field()?.element.disabled]).toEqual([expect.stringMatching(/Hello\?HiMeiThere you are/), false])

  await press('Hang up')
  await hangUp.give(BUSY())
  await press('Hang up')
  await hangUp.give({})
  await press('Hang up')
  expect([asked('call/hang-up'), text()]).toEqual([2, expect.stringContaining('Hanging up…')])
})

test('a placed call shows at once, and its refund brings the uses back', async () => {
  const { answers, press, text, tellRole, ui } = await openChat({
    '/game/player/call': () => ({ action_id: 7, created_at: new Date().toISOString() }),
  })
  answers[CONVERSATION] = held().answer
  for (let presses = 0; presses < 3; presses++) await press('Call')
  ui.navigateBack()
  await wait()
  expect(text()).toMatch(/Call to MeiDialing.*Calling Mei…/)

  answers[QUOTA] = quotaOf(9)
  await press('Return to call')
  answers[QUOTA] = quotaOf(13)
  await tellRole({ player_contact: { ...NO_CONTACT, recent_calls: [{ action_id: 7, end_reason: 'unreachable' }] } })
  expect(text()).toMatch(/refunded.*13 left today/)
})

test('transcripts are tried four times before the player is told, and never after leaving', async () => {
  const { tellRole, asked, toasts, screen } = await openChat({ '/game/player/calls': BUSY })
  await tellRole(talking('a'))
  await wait(16_999)
  expect([asked('calls'), toasts()]).toEqual([3, []])
  await wait(1)
  expect([asked('calls'), toasts()]).toEqual([4, ['Not now.']])
  await tellRole(talking('b'))
  screen.unmount()
  await wait(60_000)
  expect(asked('calls')).toBe(5)
})
