import { expect, test, vi } from 'vitest'
import { sampleSnapshot } from '../../testing/sample-snapshot'
import type { ConversationRefresher } from './conversations'
import { enterScriptedWorld, openScriptedWorld, wait } from '../../testing/scripted-world'

const { viewer } = sampleSnapshot()
const phoneWith = (rowId: number | null, unread: number) => ({
  ...viewer.phone,
  sms: { ...viewer.phone.sms!, player_thread_message_row_id: rowId, player_thread_unread_count: unread },
})

test.each([
  ['a new message reloads the messages', 42, 0, { refreshes: 1, streams: 1 }],
  ['a changed unread count reloads the messages', 41, 2, { refreshes: 1, streams: 1 }],
  ['an unchanged state reloads nothing', 41, 0, { refreshes: 0, streams: 1 }],
  ['a state without any message reloads nothing', null, 0, { refreshes: 0, streams: 1 }],
  ['an invalid message id reopens the stream', 0, 0, { refreshes: 0, streams: 2 }],
])("update of the player's chat: %s", async (_, rowId, unread, expected) => {
  const { game, enter, tellState, streams } = await openScriptedWorld()
  const refresh = vi.fn<ConversationRefresher>()
  game.registerConversationRefresh(() => {
    throw new Error('a broken screen stops no other')
  })
  game.registerConversationRefresh(refresh)
  await enter({ viewer: { ...viewer, phone: phoneWith(41, 0) } })
  await tellState({ part: 'role_phone', operation: 'replace', key: 'mei', payload: phoneWith(rowId, unread) })
  expect({ refreshes: refresh.mock.calls.length, streams: streams.length }).toEqual(expected)
})

test('after several sent messages, the chat reloads once, 5 seconds after the last one', async () => {
  const { game } = await enterScriptedWorld()
  const refresh = vi.fn<ConversationRefresher>()
  const stop = game.registerConversationRefresh(refresh)
  game.notePlayerMessageSent()
  await wait(3000)
  game.notePlayerMessageSent()
  await wait(4999)
  expect(refresh).not.toHaveBeenCalled()
  await wait(1)
  stop()
  game.notePlayerMessageSent()
  await wait(5000)
  expect(refresh).toHaveBeenCalledExactlyOnceWith({ trigger: 'conversation-follow-up' })
})
