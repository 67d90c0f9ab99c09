import '@/app/testing/all-texts'
import { expect, test } from 'vitest'
import type { PlayerConversation } from '@/app/api/player'
import { setLocale } from '@/app/messages/catalogue'
import type { PlayerContact } from '@/game/core/world/role-details'
import { at, conversation, message } from '../testing/open-chat'
import { type CallFacts, callLineStatus, findConnectingCall, NO_CONTACT, type SpokenLine } from './call/call-state'
import { buildChatRows, type ChatFacts, groupChatRows } from './chat-rows'
import { headerPlaceName } from './header-place'

setLocale('en')

const callFacts = (contact: Partial<PlayerContact> = {}, more: Partial<CallFacts> = {}): CallFacts => ({
  contact: { ...NO_CONTACT, ...contact },
  transcripts: new Map(),
  transcriptsCurrent: true,
  sentLine: null,
  now: Date.parse(at(30)),
  ...more,
})

const rowsOf = (lists: Partial<PlayerConversation>, facts: Partial<ChatFacts> = {}) =>
  groupChatRows(buildChatRows(conversation(lists), { name: 'Mei', role: {}, items: {}, calls: callFacts(), ...facts }))

const action = (action_id: number, minute: number, delivered = true) => ({
  action_id,
  created_at: at(minute),
  delivered,
})

test('cards are placed by time, before messages of the same time; messages keep their order', () => {
  const rows = rowsOf({
    messages: [message(1, { created_at: at(5) }), message(2, { created_at: at(3) }), message(3, { created_at: at(8) })],
    sticky_notes: [{ ...action(20, 5), kind: 'clear', content: '' }],
    calls: [action(12, 9), { ...action(11, 0), created_at: '2026-03-02T16:06:00+08:00' }, action(10, 5)],
  })
  expect(rows.map(({ key }) => key)).toEqual(['call-10', 'note-20', 1, 2, 'call-11', 3, 'call-12'])
})

test('the last message of each day shows its time, also between messages from the same sender', () => {
  const messages = [0, 0, 24 * 60].map((minute, id) => message(id, { created_at: at(minute) }))
  expect(rowsOf({ messages }).map(({ closesDay }) => closesDay)).toEqual([false, true, true])
})

test.each([
  [[true], ['Read']],
  [
    [true, true, true],
    [undefined, undefined, 'All read'],
  ],
  [
    [true, false, false],
    ['Read', undefined, 'Unread'],
  ],
  [
    [true, null, false],
    ['Read', undefined, 'Unread'],
  ],
])(
  'of several read or unread messages in a row, only the last shows the read status (messages read: %j)',
  (reads, marks) => {
    const messages = reads.map((read_by_role, id) => message(id, { read_by_role }))
    expect(rowsOf({ messages }).map(({ mark }) => mark?.status)).toEqual(marks)
  },
)

const outfit = { ...action(7, 1), kind: 'outfit_suggestion' as const, label: 'Coat', refunded: false }
const answered = (outcome?: string, outfit_action_id: number | null = null) => ({
  player_interactions: {
    gesture_action_id: null,
    outfit_action_id,
    recent: outcome ? [{ action_id: 7, outcome }] : [],
  },
})
const request = { request_id: 'r', kind: 'drink' as const, requested_count: 3, created_at: at(1), delivered: true }
const cleared = { ...request, outcome: 'accepted', removed_count: 2, skipped_count: 1, cash_refund: 12 }
const note = { ...action(7, 1), kind: 'post', content: 'Eat' }
const noteUp = (action_id: number) => ({ player_note: { action_id, content: 'Eat', valid_through_day: 5 } })

test.each<[string, Partial<PlayerConversation>, ChatFacts['role'], string, string]>([
  [
    'a pending outfit suggestion',
    { interactions: [outfit] },
    answered(undefined, 7),
    'Suggestion sent; awaiting their answer',
    'pending',
  ],
  [
    'an accepted outfit suggestion',
    { interactions: [outfit] },
    answered('accepted'),
    'They agreed and changed into it',
    'done',
  ],
  [
    'a refunded outfit suggestion',
    { interactions: [{ ...outfit, refunded: true }] },
    answered(undefined, 7),
    'Could not proceed; use refunded',
    'done',
  ],
  [
    'an outfit suggestion with an unknown answer',
    { interactions: [outfit] },
    {},
    'Handled; see the conversation for their reply',
    'done',
  ],
  [
    'a pending declutter request',
    { declutter_requests: [request] },
    { player_declutter: { pending: request, recent: [] } },
    'Waiting for Mei',
    'pending',
  ],
  [
    'an accepted declutter request',
    { declutter_requests: [request] },
    { player_declutter: { pending: null, recent: [cleared] } },
    'Accepted; 2 cleared, 1 were already gone; mixer refund: $12',
    'done',
  ],
  ['the current sticky note', { sticky_notes: [note] }, noteUp(7), 'Up now, good through day 5', 'current'],
  ['a replaced sticky note', { sticky_notes: [note] }, noteUp(8), 'Was up', 'done'],
])('the chat card of %s shows its status', (_, lists, role, told, state) => {
  expect(rowsOf(lists, { role })[0]?.card).toMatchObject({ note: told, state })
})

test.each<[string, ReturnType<typeof action>, Partial<PlayerContact>, string]>([
  ['an undelivered call shows "Dialing"', action(7, 29, false), {}, 'Dialing'],
  ['a call still undelivered after 11 minutes shows "Ended"', action(7, 19, false), {}, 'Ended'],
  ['a delivered call that is newer than all known calls shows "Connecting"', action(7, 29), {}, 'Connecting'],
  ['a delivered but unknown call from 11 minutes ago shows "Ended"', action(7, 19), {}, 'Ended'],
  [
    'a delivered but unknown call that is older than a known one shows "Ended"',
    action(7, 29),
    { recent_calls: [{ action_id: 8, end_reason: null }] },
    'Ended',
  ],
  [
    'a call that the player ended shows "You hung up"',
    action(7, 29),
    { recent_calls: [{ action_id: 7, end_reason: 'player_hung_up' }] },
    'You hung up',
  ],
])('call card in the chat: %s', (_, call, contact, told) => {
  const calls = callFacts(contact)
  expect(rowsOf({ calls: [call] }, { calls })[0]?.card?.note).toBe(told)
  expect(findConnectingCall([call], calls)).toBe(told.endsWith('ing') ? call : null)
})

test('an urgent message shows its outcome', () => {
  const recent_urgent = [{ action_id: 3, outcome: 'interrupted' }]
  const messages = [3, 4].map((urgent_action_id) => message(urgent_action_id, { urgent_action_id }))
  const rows = rowsOf({ messages }, { calls: callFacts({ recent_urgent }) })
  expect(rows.map(({ urgent }) => urgent)).toEqual(['Urgent · Interrupted them', 'Urgent'])
})

test('a repeated line in a call counts as dropped only if the final transcript has it just once', () => {
  const hi: SpokenLine = { speaker: 'player', content: 'Hi' }
  const over = { recent_calls: [{ action_id: 7, end_reason: null }] }
  const status = (lines: SpokenLine[], transcriptsCurrent: boolean) =>
    callLineStatus(
      { actionId: 7, content: 'Hi', playerLinesBefore: 1 },
      callFacts(over, { transcripts: new Map([[7, lines]]), transcriptsCurrent }),
    )
  expect([status([hi], false), status([hi], true), status([hi, hi], true)]).toEqual(['pending', 'dropped', 'recorded'])
})

test('for a room inside a housing compound, the chat header shows the name of the compound', () => {
  const court = { name: 'Court', place_type: 'compound' }
  const flat = { name: 'Flat', place_type: 'unit', parent_id: 'court' }
  const bed = { name: 'Bed', place_type: 'bedroom', parent_id: 'flat' }
  expect(headerPlaceName(bed, { court, flat })).toBe('Court')
  expect(headerPlaceName(bed, { flat })).toBe('Bed')
  expect(headerPlaceName({ ...bed, place_type: 'venue' }, { court, flat })).toBe('Bed')
})
