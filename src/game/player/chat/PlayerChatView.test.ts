import { expect, test, vi } from 'vitest'
import { postPlayerMessage, sendGesture } from '@/app/api/player'
import { deliveredArgs } from '@/app/sending/after-reload'
import { selfEvidentDeeds } from '@/app/sending/news'
import { readAllKept } from '@/app/session/kept'
import { trackEvent } from '@/app/telemetry/analytics'
import { refusal, wait } from '@/game/core/testing/scripted-world'
import { at, conversation, heldAnswers, message, openChat, quotaOf } from '../testing/open-chat'
import { NO_CONTACT } from './call/call-state'

vi.mock('@/app/api/player', { spy: true })
vi.mock('@/app/telemetry/analytics', { spy: true })

const CONVERSATION = '/game/player/conversation'
const QUOTA = '/game/player/interaction-quota'
const RECEIPT = { world_id: 'w1', role_id: 'mei', action_id: 7 }
const BUSY = refusal(409, 'Not now.')

const newest = ({ limit }: Record<string, string>) =>
  conversation({ messages: Array.from({ length: Number(limit) }, (_, id) => message(id)) })

test('a spectator who opens a player page sees only the spectator hint, and no data is requested', async () => {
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

test('a failed chat load keeps the messages and offers Retry; reloads during a load are merged into one', async () => {
  const { answers, text, press, asked, tellRole, toasts } = await openChat({ [CONVERSATION]: BUSY, [QUOTA]: BUSY })
  expect([text(), toasts()]).toEqual([expect.not.stringContaining('No messages'), ['Not now.']])
  answers[CONVERSATION] = () => conversation({ messages: [message(1)] })
  await press('Retry')

  const slow = heldAnswers()
  answers[CONVERSATION] = slow.answer
  for (const action_id of [1, 2, 3])
    await tellRole({ player_note: { action_id, content: 'Eat', valid_through_day: 4 } })
  expect([asked('conversation'), text()]).toEqual([3, expect.stringContaining('Message 1')])
  await slow.give(conversation({ messages: [message(1)] }))
  await slow.give(conversation({ messages: [message(2)] }))
  expect([asked('conversation'), text()]).toEqual([4, expect.stringContaining('Message 2')])

  await tellRole({ player_note: null })
  await slow.give(BUSY())
  expect(text()).toMatch(/Message 2.*Not now\.Retry/)
})

test('the chat loads up to 200 messages; calls before the oldest message are hidden until all messages are loaded', async () => {
  const answer = (query: Record<string, string>) => {
    const { messages } = newest(query)
    const calls = messages.map((_, action_id) => ({ action_id, created_at: at(-1), delivered: true }))
    return conversation({ messages: messages.slice(0, 60), calls })
  }
  const { answers, press, button, askedFor, text } = await openChat({ [CONVERSATION]: answer })
  answers[CONVERSATION] = BUSY
  await press('↑Earlier messages')
  answers[CONVERSATION] = answer
  while (button('↑Earlier messages')) {
    const { limit } = askedFor(CONVERSATION).at(-1)!
    expect(text().includes('Call to')).toBe(Number(limit) > 60)
    await press('↑Earlier messages')
  }
  expect(askedFor(CONVERSATION).map(({ limit }) => Number(limit))).toEqual([20, 50, 50, 80, 110, 140, 170, 200])
})

test.each([
  ['pushes out the oldest message', 0],
  ['fills the first page', 1],
])('a visible call card stays in the chat when a new message %s', async (_, first) => {
  const texts = Array.from({ length: 21 }, (_, id) => message(id, { created_at: at(2 * id) }))
  const calls = [{ action_id: 1, created_at: at(1), delivered: true }]
  const { answers, text, tellRole } = await openChat({
    [CONVERSATION]: () => conversation({ messages: texts.slice(first, 20), calls }),
  })
  answers[CONVERSATION] = () => conversation({ messages: texts.slice(1), calls })
  await tellRole({ player_note: { action_id: 3, content: 'Eat', valid_through_day: 4 } }) // reloads the chat
  expect(text()).toMatch(/Call to .*Message 1\D.*Message 20/s)
})

test('sending clears only the sent text, and only on success; a failure after leaving the chat shows a toast', async () => {
  const slow = heldAnswers()
  const { field, press, toasts, asked, screen } = await openChat({ '/game/player/message': slow.answer })
  await field()?.setValue(' Hello')
  await press('Send')
  await field()?.trigger('keydown', { key: 'Enter', ctrlKey: true })
  await slow.give(BUSY())
  expect([field()?.element.value, toasts(), asked('message')]).toEqual([' Hello ', ['Not now.'], 1])
  expect(postPlayerMessage).toHaveBeenCalledWith('mei', 'Hello')

  await press('Send')
  await field()?.setValue(' Hello, and more')
  await slow.give(RECEIPT)
  expect(field()?.element.value).toBe(', and more')

  await press('Send')
  screen.unmount()
  await slow.give(refusal(409, 'Too late.')())
  expect(toasts()).toContain('Send message: Too late.')
})

test('an urgent message rechecks the quota on each send; its confirmation stays open after a failure', async () => {
  const URGENT = '/game/player/urgent-message'
  const { answers, field, press, screen, text } = await openChat({ [QUOTA]: quotaOf(1), [URGENT]: BUSY })
  const toggle = screen.get<HTMLInputElement>('[type=checkbox]')
  await toggle.setValue(true)
  await field()?.setValue('Now!')
  await press('Send')
  expect(text()).toContain('(1 left, 3 needed) Accounts with a month card')
  await screen.get('.px-confirm').trigger('pointerdown', { pointerType: 'mouse' })
  await screen.get('.px-confirm').trigger('click')
  expect(document.activeElement, 'Escape must close the question').not.toBe(field()?.element)
  await press('Cancel')

  answers[QUOTA] = quotaOf(20)
  await press('Send')
  await press('Send')
  expect([text(), toggle.element.checked]).toEqual([expect.stringContaining('An urgent text pulls Mei'), true])
  await toggle.setValue(false)
  expect(screen.find('.px-confirm').exists(), 'no longer urgent').toBe(false)
  await toggle.setValue(true)
  await press('Send')
  answers[URGENT] = () => RECEIPT
  await press('Send')
  expect([screen.find('.px-confirm').exists(), toggle.element.checked, field()?.element.value]).toEqual([
    false,
    false,
    '',
  ])
})

test('what is typed while an urgent text is on its way is not urgent', async () => {
  const sending = heldAnswers()
  const { field, press, screen } = await openChat({ '/game/player/urgent-message': sending.answer })
  const toggle = screen.get<HTMLInputElement>('[type=checkbox]')
  await toggle.setValue(true)
  await field()?.setValue('Now!')
  await press('Send')
  await screen.get('.px-confirm .is-primary').trigger('pointerdown', { pointerType: 'touch' })
  await screen.get('.px-confirm .is-primary').trigger('click')
  expect(document.activeElement, "a phone's keyboard must stay closed").not.toBe(field()?.element)
  await screen.get('.px-confirm').trigger('pointerdown', { pointerType: 'mouse' })
  await screen.get('.px-confirm').trigger('click') // without `pointerType`, as in older browsers
  expect(document.activeElement, 'the next text must not be lost').toBe(field()?.element)
  await field()?.setValue('Now! Good night')
  await sending.give(RECEIPT)
  expect([field()?.element.value, toggle.element.checked]).toEqual(['Good night', false])
})

test('the gesture page shows why the quota failed to load; a refused gesture stays selected', async () => {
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
  expect(readAllKept('drafts:')).toEqual([['gesture', { kind: 'hug' }, []]]) // stored, so that a page reload keeps it

  answers['/game/player/gesture'] = () => RECEIPT
  send()
  await wait()
  expect([ui.playerPage, vi.mocked(sendGesture).mock.lastCall]).toEqual([null, ['mei', 'hug']])
  answers[CONVERSATION] = () => conversation({ messages: [message(1)] })
  await wait(5000) // until the chat has reloaded by itself, without an update from the stream
  expect(text()).toContain('Message 1')
  await tellRole({ player_interactions: { gesture_action_id: 7, outfit_action_id: null, recent: [] } })
  await press('Affection')
  expect(button('Awaiting reaction')?.element.disabled).toBe(true)
})

test('the number of interactions left reloads on stream updates, after a refusal, on returning to the tab and the next day', async () => {
  const { answers, press, text, tellRole, screen, field, snapshot, nextRealDay } = await openChat({
    '/game/player/urgent-message': BUSY,
  })
  await screen.get('[type=checkbox]').setValue(true)
  answers[QUOTA] = quotaOf(19)
  await tellRole({ player_interactions: { gesture_action_id: 7, outfit_action_id: null, recent: [] } })
  expect(text()).toContain('19 left today')
  answers[QUOTA] = quotaOf(18)
  await tellRole({ player_note: { action_id: 8, content: 'Eat', valid_through_day: 4 } })
  expect(text()).toContain('18 left today')
  answers[QUOTA] = quotaOf(17)
  await tellRole({ player_contact: { ...NO_CONTACT, recent_urgent: [{ action_id: 1, outcome: 'delivered' }] } })
  expect(text()).toContain('17 left today')
  answers[QUOTA] = quotaOf(20)
  await tellRole({ player_contact: { ...NO_CONTACT, recent_urgent: [{ action_id: 1, outcome: 'downgraded' }] } })
  expect(text()).toContain('20 left today')

  answers[QUOTA] = quotaOf(0)
  await field()?.setValue('Now!')
  for (const words of ['Send', 'Send', 'Cancel']) await press(words)
  expect(text()).toContain('· 0 left today')
  answers[QUOTA] = quotaOf(20)
  document.dispatchEvent(new Event('visibilitychange'))
  await wait()
  expect(text(), 'another device may have changed it').toContain('20 left today')
  await snapshot()
  answers[QUOTA] = quotaOf(12)
  await snapshot()
  expect(text(), 'the client may have missed interactions').toContain('12 left today')
  answers[QUOTA] = quotaOf(20)
  await nextRealDay()
  expect(text()).toContain('20 left today')
})

test("loading the resident's stance can be retried after a failure; clicking the stance opens the dossier", async () => {
  const { answers, screen, ui } = await openChat({ '/game/player/stance': BUSY })
  expect(screen.get('.strip').text()).toBe('Not now.Retry')
  answers['/game/player/stance'] = () => ({ player_stance: { feelings: ['fond'], stance: 'A friend' } })
  await screen.get('.strip').trigger('click')
  await wait()
  await screen.get('.strip').trigger('click')
  expect(ui.activeSurface).toBe('role')
  expect(trackEvent).toHaveBeenCalledWith('player_panel.stance_opened', { role_id: 'mei' })
})

test('Enter posts a sticky note, but not during IME input or while a confirmation is open', async () => {
  const chat = await openChat({ '/game/player/sticky-note': BUSY, '/game/player/sticky-note/clear': BUSY })
  const { field, press, asked, tellRole, text } = chat
  await tellRole({ player_note: { action_id: 1, content: 'Eat', valid_through_day: 4 } })
  await press('Note')
  await field()?.setValue('喝水')
  const enter = (more = {}) => field()?.trigger('keydown', { key: 'Enter', ...more })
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

  chat.answers['/game/player/sticky-note'] = () => RECEIPT
  await enter()
  await wait()
  const usage = { world_id: 'w1', role_id: 'mei', landlord_action_id: 7, replaced: true }
  expect(trackEvent).toHaveBeenCalledWith('player.sticky_note_posted', usage)
  await press('Note')
  expect(field()?.element.value).toBe('')

  // Without uses left, the typed note stays but can't be posted; taking the old one down still works.
  await field()?.setValue('Sleep')
  chat.answers[QUOTA] = quotaOf(1)
  chat.answers['/game/player/sticky-note/clear'] = () => RECEIPT
  await tellRole({ player_note: { action_id: 7, content: '喝水', valid_through_day: 4 } })
  expect([field()?.element.value, chat.button('Replace')?.element.disabled]).toEqual(['Sleep', true])
  await press('Take down')
  await chat.screen.get('.px-confirm .is-primary').trigger('click')
  await wait()
  expect(chat.ui.playerPage).toBeNull()
})

test('text typed while another is being sent stays; Ctrl+Enter or a press on "Send" then only adds a space', async () => {
  const sending = heldAnswers()
  const { field, screen } = await openChat({ '/game/player/message': sending.answer })
  const write = (words: string) => field()?.setValue(field()?.element.value + words)
  const pressEnter = () => field()?.trigger('keydown', { key: 'Enter', ctrlKey: true })
  await write('Eat')
  await pressEnter()
  await write(' and sleep')
  await pressEnter()
  await write('well')
  await screen.get('.send').trigger('pointerdown') // the button is disabled: it gets no `click`
  await write('tonight')
  await sending.give(RECEIPT)
  expect(field()?.element.value).toBe('and sleep well tonight')
})

test('a late response neither opens nor closes a page if the player has opened another one meanwhile', async () => {
  const [quota, gesture] = [heldAnswers(), heldAnswers()]
  const { answers, press, ui, screen } = await openChat({ [QUOTA]: BUSY, '/game/player/gesture': gesture.answer })
  answers[QUOTA] = quota.answer
  await press('Affection')
  await press('Wallet')
  await quota.give(quotaOf(5)())
  expect(ui.playerPage).toBe('wallet')

  ui.openScreen('player.gesture')
  await wait()
  await screen.get('[data-screen-id="player.gesture"] .is-primary').trigger('click')
  await wait()
  ui.navigateBack()
  await wait()
  await press('Affection') // opened again, for another gesture
  await gesture.give(RECEIPT)
  expect(ui.playerPage).toBe('gesture')
})

test('neither a page nor a confirmation opens by itself while the player is typing', async () => {
  const quota = heldAnswers()
  const { answers, press, field, ui, screen } = await openChat({ [QUOTA]: BUSY })
  async function pressAndType(button: string, uses: number): Promise<void> {
    await press(button)
    await field()?.setValue(`${field()?.element.value}Hello`)
    await quota.give(quotaOf(uses)())
  }
  answers[QUOTA] = quota.answer
  await screen.get('[type=checkbox]').setValue(true)
  await pressAndType('Affection', 0)
  await pressAndType('Send', 20)
  expect([ui.playerPage, screen.find('.px-confirm').exists()]).toEqual([null, false])
  await press('Send')
  expect(screen.find('.px-confirm').exists()).toBe(true)
})

test('if a page reload interrupts sending a message, the chat reloads when the message has arrived', async () => {
  const { asked, press } = await openChat()
  const isShown = selfEvidentDeeds.has('text')
  deliveredArgs.push('Hello?')
  await wait()
  await press('Wallet')
  expect([isShown, asked('conversation'), selfEvidentDeeds.has('text')]).toEqual([true, 2, false])
})

test('without interactions left, urgent messages and gestures are blocked; month card owners are offered no card', async () => {
  const month_card_expires_at = '2999-01-01T00:00:00Z'
  const { answers, press, field, screen, toasts, ui, asked } = await openChat({
    [QUOTA]: quotaOf(0),
    '/shop/month-card': () => ({ month_card_expires_at, unused_month_cards: 0 }),
  })
  await screen.get('[type=checkbox]').setValue(true)
  await field()?.setValue('Now!')
  await press('Send')
  expect([toasts(), screen.find('.px-confirm').exists()]).toEqual([[expect.stringContaining('0 left')], false])

  await press('Affection')
  const send = screen.get<HTMLButtonElement>('[data-block=actions] button')
  expect(send.element.disabled).toBe(true)
  ui.navigateBack()
  await wait()
  answers[QUOTA] = quotaOf(20)
  await press('Affection')
  await send.trigger('click')
  await wait()
  expect(asked('gesture')).toBe(1)
})

const LATER = '2999-01-01T00:00:00Z'
const action = { action_id: 8, created_at: LATER, delivered: false }
const noteSaying = (content: string) => conversation({ sticky_notes: [{ ...action, kind: 'post', content }] })
const gestureOf = (label: string) =>
  conversation({ interactions: [{ ...action, kind: 'gesture', label, refunded: false }] })
const textSaying = (content: string, urgent_action_id: number | null = null) =>
  conversation({ messages: [message(8, { content, urgent_action_id, created_at: LATER })] })
const lost = () => Promise.reject(new TypeError('Failed to fetch'))

test.each([
  ['a message', 'message', null, textSaying('Eat'), []],
  ['an urgent message', 'urgent-message', null, textSaying('Eat', 3), ['Urgent text sent']],
  ['a note', 'sticky-note', 'Note', noteSaying('Eat'), ['Sticky note sent; Mei will see it shortly']],
  ['a gesture', 'gesture', 'Affection', gestureOf('Head pat'), []],
])(
  '%s with a lost response is sent only once, and completes when the connection is back',
  async (_, path, page, shown, told) => {
    const { answers, press, field, screen, toasts, asked, ui, text } = await openChat({
      [`/game/player/${path}`]() {
        answers[CONVERSATION] = lost // the network is down
        return lost()
      },
    })
    if (page) await press(page)
    if (path === 'urgent-message') await screen.get('[type=checkbox]').setValue(true)
    await field()?.setValue('Eat')
    if (!page) await press('Send')
    const buttons = screen.findAll('[data-block=actions] button, .px-confirm .is-primary')
    await buttons.find((found) => found.isVisible())?.trigger('click')
    await wait()
    expect([...toasts(), text()].join()).toContain('nobody can tell yet whether it went through')
    answers[CONVERSATION] = () => shown
    await wait(2000)
    expect([asked(path), ui.playerPage, field()?.element.value]).toEqual([1, null, ''])
    expect(toasts().filter((words) => !words.startsWith('Network'))).toEqual(told)
  },
)

test('the "nobody can tell" warning disappears from the gesture page once the chat shows the gesture', async () => {
  const { answers, press, screen, toasts, text } = await openChat({
    '/game/player/gesture'() {
      answers[CONVERSATION] = lost
      return lost()
    },
  })
  await press('Affection')
  await screen.get('[data-screen-id="player.gesture"] .is-primary').trigger('click')
  await wait()
  expect(text()).toContain('nobody can tell')
  await press('‹')
  answers[CONVERSATION] = () => gestureOf('Head pat')
  await wait(2000)
  expect([toasts(), text()]).toEqual([[], expect.stringContaining('Head pat')])
  await press('Affection')
  expect(text()).not.toContain('nobody can tell')
})

test('resending a message that had arrived removes the "nobody can tell" warning and sends no second message', async () => {
  const slow = heldAnswers()
  const { answers, press, field, toasts, text, asked, tellRole } = await openChat({
    '/game/player/message': slow.answer,
  })
  await field()?.setValue('Hello?')
  await press('Send')
  answers[CONVERSATION] = () => textSaying('Hello?')
  await tellRole({ player_note: { action_id: 1, content: 'Eat', valid_through_day: 4 } }) // reloads the chat
  answers[CONVERSATION] = refusal(502)
  await slow.give(lost())
  expect(toasts()).toEqual([expect.stringContaining('nobody can tell')])
  answers[CONVERSATION] = () => textSaying('Hello?')
  await press('Send')
  expect([toasts(), field()?.element.value, asked('message')]).toEqual([[], '', 1])
  expect(text().match(/Hello\?/g)).toHaveLength(1)
})

test.each([
  ['for the same text closes', 'Send', 'Come', false],
  ['for another text stays open', 'Send', 'Stay there', true],
  ['for a call stays open', 'Call', '', true],
])('when an urgent message turns out to have arrived, the confirmation %s', async (_, asking, words, isOpen) => {
  const { answers, press, field, screen } = await openChat({
    '/game/player/urgent-message'() {
      answers[CONVERSATION] = lost
      return lost()
    },
  })
  await screen.get('[type=checkbox]').setValue(true)
  await field()?.setValue('Come')
  for (const button of ['Send', 'Send', 'Cancel']) await press(button)
  if (words) await field()?.setValue(words)
  else await press(asking) // opens its page
  await press(asking)
  answers[CONVERSATION] = () => textSaying('Come', 3)
  await wait(2000)
  expect(screen.find('.px-confirm').exists()).toBe(isOpen)
})

test('a message can be sent although the chat failed to load, and shows before the next load finishes', async () => {
  const { answers, press, field, text, asked } = await openChat({
    [CONVERSATION]: BUSY,
    '/game/player/message': () => RECEIPT,
  })
  async function send(words: string): Promise<void> {
    await field()?.setValue(words)
    await press('Send')
  }
  await send('Good morning')
  expect([asked('message'), field()?.element.value]).toEqual([1, ''])

  answers[CONVERSATION] = () => conversation()
  await press('Retry')
  const slow = heldAnswers()
  answers[CONVERSATION] = slow.answer
  for (const _ of ['once', 'again']) await send('Hello?')
  expect(text().match(/Hello\?/g)).toHaveLength(2)
  const one = conversation({ messages: [message(1, { content: 'Hello?' })] })
  await slow.give(one)
  expect(text().match(/Hello\?/g)).toHaveLength(2)
  answers[CONVERSATION] = () => one
  await wait(10_000)
  expect(text().match(/Hello\?/g), 'the other one never came').toHaveLength(1)
})

test('a call hides the message input, but while the player types there, only once a page opens', async () => {
  const { field, tellRole, press } = await openChat()
  await field()?.setValue('Are you')
  await tellRole({ player_contact: { ...NO_CONTACT, call: { action_id: 1, phase: 'talking', last_speaker: 'role' } } })
  expect(field(), 'what is typed there would not be said in the call').toBeUndefined()
  await tellRole({ player_contact: NO_CONTACT })
  expect(field()?.element.value).toBe('Are you')

  field()?.element.focus()
  await field()?.setValue('Are you')
  await tellRole({ player_contact: { ...NO_CONTACT, call: { action_id: 1, phase: 'talking', last_speaker: 'role' } } })
  await field()?.setValue('') // the player deletes the text, and is about to write another one
  expect(document.activeElement).toBe(field()?.element)

  await press('Return to call')
  await press('‹')
  expect(field()).toBeUndefined()
})

test('the confirmation to take down a note closes when another note replaces it', async () => {
  const { press, tellRole, text, asked } = await openChat()
  await tellRole({ player_note: { action_id: 1, content: 'Eat', valid_through_day: 4 } })
  await press('Note')
  await press('Take down')
  expect(text()).toContain('will notice')
  await tellRole({ player_note: { action_id: 2, content: 'Sleep', valid_through_day: 4 } }) // from another device
  expect([text(), asked('sticky-note/clear')]).toEqual([expect.not.stringContaining('will notice'), 0])
})

test('switching residents switches the chat; a failed message to the previous one still shows a toast', async () => {
  const [first, second] = [heldAnswers(), heldAnswers()]
  const { game, answers, field, press, text, toasts, askedFor } = await openChat({
    '/game/player/message': first.answer,
  })
  async function leaveWith(words: string, next: string): Promise<void> {
    await field()?.setValue(words)
    await press('Send')
    game.currentRoleId = next
    await wait()
  }
  await leaveWith('Hello', 'bo')
  await first.give(RECEIPT)
  expect([askedFor(CONVERSATION).at(-1)?.role_id, text()]).toEqual(['bo', expect.not.stringContaining('Hello')])
  answers['/game/player/message'] = second.answer
  await leaveWith('Hello', 'mei')
  await second.give(BUSY())
  expect(toasts()).toEqual(['Send message: Not now.'])
})
