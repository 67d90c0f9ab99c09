/** What a player's calls, gestures and notes lead to, what is refused, and what the resident's phone shows. */
import { afterAll, expect, test, vi } from 'vitest'
import type { GroupChatMessage, MessagePage, SmsMessage, SmsThreadSummary } from '@/app/api/phone-records'
import type { CallTranscripts, InteractionQuota, PlayerConversation } from '@/app/api/player'
import type { CityBulletins } from '@/game/core/stores/bulletin-store'
import { startCity } from '../../city'
import { newResident, visitAsGuest } from '../../visitor'

/**
 * One city serves all tests, and its clock only moves forward, so each test starts with a new
 * player instead of resetting anything.
 */
const { city, origin, close } = await startCity({ controls: true })
const { controls } = city
afterAll(close)
vi.setConfig({ testTimeout: 60_000 })

/**
 * Numbers the players, so that each resident gets a name of its own.
 */
let players = 0

/**
 * Moves the city on to 09:00 and creates a guest with a resident. The functions it returns read
 * the state anew at each call, so a test can compare values from before and after a step.
 */
async function newPlayer() {
  controls.until('09:00')
  const { ask } = await visitAsGuest(origin)
  const made = await ask<{ role_id: string }>(
    'POST',
    '/role/create',
    newResident('willow_quay', { name: `Sam ${++players}` }),
  )
  const role_id = made.body.role_id
  const get = async <Body>(path: string, query = '') =>
    (await ask<Body>('GET', `/game/${path}?role_id=${role_id}${query}`)).body
  const viewer = () => controls.snapshotFor(role_id).viewer
  return {
    role_id,
    ask,
    get,
    viewer,
    contact: () => viewer().core.player_contact!,
    // Returns just the status, since the tests look up the effects in the state or the
    // conversation.
    act: async (path: string, more = {}) => (await ask('POST', `/game/player/${path}`, { role_id, ...more })).status,
    uses: async () => (await get<InteractionQuota>('player/interaction-quota')).uses_left_today,
    chat: () => get<PlayerConversation>('player/conversation', '&limit=50'),
  }
}

test('both sides of a call take turns until it ends; it is refunded only if it was never answered', async () => {
  const { act, uses, contact, get, viewer, role_id } = await newPlayer()
  controls.step(5000)
  const endOf = () => contact().recent_calls.at(-1)?.end_reason
  // While the phone rings, a second call conflicts with the first, and nothing can be said yet.
  expect([await act('call'), await act('call'), await act('call/line', { content: 'Hi' })]).toEqual([200, 409, 409])
  // The awaits run in order: 16 uses are left while it rings, as a call costs 4, and hanging up
  // before an answer brings them back to 20.
  expect([await uses(), await act('call/hang-up'), await uses(), endOf()]).toEqual([16, 200, 20, 'player_cancelled'])

  await act('call')
  controls.step(3000)
  expect(contact().call?.phase).toBe('ringing')
  // Each step gives the resident time to speak. The player may then say one line; another is
  // refused until the resident has replied.
  for (let turn = 0; turn < 5; turn++) {
    controls.step(4000)
    const before = contact().transcripts_digest
    expect([await act('call/line', { content: 'And?' }), await act('call/line', { content: 'So?' })]).toEqual([
      200, 409,
    ])
    // A new line changes the digest, which tells the client to fetch the transcripts again.
    expect(contact().transcripts_digest).not.toBe(before)
  }
  controls.step(4000)
  const { digest, calls } = await get<CallTranscripts>('player/calls')
  // The 11 lines are the player's 5 and 6 of the resident, who speaks first and last. `calls`
  // holds the cancelled call at index 0, so this one is at 1.
  expect([endOf(), digest, calls[1]?.lines.length]).toEqual(['role_line_limit', contact().transcripts_digest, 11])

  await act('call')
  // The player says nothing for so long that the call ends by itself.
  controls.step(130_000)
  // Two answered calls cost 4 each, so 20 becomes 12. A call that has already ended can't be hung
  // up.
  expect([endOf(), await uses(), await act('call/hang-up')]).toEqual(['player_timeout', 12, 409])
  controls.step(10_000)
  // After the call, the activity that it interrupted must not stay paused.
  expect(controls.memory.worlds.willow_quay!.residents[role_id]!.doing?.pausedUntil ?? null).toBeNull()

  controls.until('03:00')
  // At this hour both are refused at once and cost nothing. The count is still 12, so midnight
  // alone hasn't renewed the uses.
  expect([await act('call'), await act('gesture', { gesture: 'hug' }), await uses()]).toEqual([409, 409, 12])
  expect(viewer().core.player_contact?.call).toBeNull()
})

test('a resident whose player deletes the account during a call leaves the city', async () => {
  const { act, ask, role_id } = await newPlayer()
  controls.step(70_000) // by now the resident is home: while it walks, it wouldn't stop for the call
  await act('call')
  controls.step(10_000)
  await ask('POST', '/auth/delete-account', { confirm_guest_deletion: true })
  // Leaves time for the open call to end and for the resident to go; the call must not keep it in
  // the city.
  controls.step(180_000)
  expect(controls.memory.worlds.willow_quay!.residents).not.toHaveProperty(role_id)
})

test('a gesture and a sticky note are pending until answered, and the note expires by itself', async () => {
  const { act, uses, chat, viewer } = await newPlayer()
  controls.step(70_000) // by now the resident is home and has written its first message
  const flick = () => act('gesture', { gesture: 'flick_forehead' })
  // A second gesture has to wait for the answer to the first, and there is no note to clear yet.
  expect([await flick(), await flick(), await act('sticky-note/clear')]).toEqual([200, 409, 409])
  await act('sticky-note', { content: 'Drink water' })
  expect(await chat()).toMatchObject({ interactions: [{ delivered: false }], sticky_notes: [{ delivered: false }] })

  controls.step(4000)
  const { player_interactions, player_note } = viewer().core
  expect(player_interactions).toMatchObject({ gesture_action_id: null, recent: [{ outcome: 'declined' }] })
  // The gesture took 1 use and the note 2, so 20 becomes 17. A declined gesture isn't refunded.
  expect([player_note?.content, await uses()]).toEqual(['Drink water', 17])
  expect((await chat()).messages.filter(({ content }) => content)).toHaveLength(3) // its first words, and two answers

  // The note, left in the morning, is still there at 23:00 three days later and gone by 01:00.
  for (let day = 0; day < 3; day++) for (const time of ['08:00', '23:00']) controls.until(time)
  expect(viewer().core.player_note).not.toBeNull()
  controls.until('01:00')
  expect(viewer().core.player_note).toBeNull()
})

test('contacting a resident in prison fails and is refunded; messages are read after the release', async () => {
  const { act, uses, chat, contact, viewer, role_id } = await newPlayer()
  // An outfit suggestion has to name a garment, so this takes the first item in the package that
  // has an id.
  const clothing_id = viewer().package?.package?.items?.find(({ id }) => id)?.id
  controls.befall(role_id, 'in_prison')
  await act('gesture', { gesture: 'hug' })
  await act('outfit-suggestion', { clothing_id })
  await act('urgent-message', { content: 'Hello?' })
  await act('call')
  // The call takes 4 uses and the other three contacts 1 each: 20 - 7 = 13. The refunds come only
  // once the city moves on.
  expect(await uses()).toBe(13)
  controls.step(30_000)
  expect(viewer().core.player_interactions?.recent).toMatchObject([
    { outcome: 'unavailable' },
    { outcome: 'unavailable' },
  ])
  // The call doesn't get through, and the urgent message becomes an ordinary one, which stays in
  // the conversation unread.
  expect(contact()).toMatchObject({
    recent_calls: [{ end_reason: 'unreachable' }],
    recent_urgent: [{ outcome: 'downgraded' }],
  })
  const { interactions, messages } = await chat()
  expect([await uses(), interactions.map(({ refunded }) => refunded)]).toEqual([20, [true, true]])
  expect(messages.at(-1)).toMatchObject({ content: 'Hello?', read_by_role: false })
  controls.befall(role_id, 'none')
  controls.step(60_000)
  // The count is absent, not 0, once the resident has read everything.
  expect(viewer().phone.sms!.player_thread_unread_count).toBeUndefined()
})

test('a goodbye ends a call; gestures and outfit suggestions to a sleeping resident expire and are refunded', async () => {
  const { act, uses, chat, contact, viewer, role_id } = await newPlayer()
  await act('call')
  controls.step(10_000)
  await act('call/line', { content: 'Bye now' })
  controls.step(10_000)
  // The resident answered this call, so its 4 uses stay spent even though the resident hung up.
  expect([contact().recent_calls[0]?.end_reason, await uses()]).toEqual(['role_hung_up', 16])

  const me = controls.memory.worlds.willow_quay!.residents[role_id]!
  controls.begin(role_id, 'sleep', { there: true })
  // Gestures sent while one is pending are refused and take no use, so repeating them is harmless
  // to the count below.
  while (me.vitals.strain !== 'sleep') {
    await act('gesture', { gesture: 'hug' }) // repeated, so that one is undelivered when the resident falls asleep
    controls.step(500)
  }
  await act('outfit-suggestion', { clothing_id: me.bag.find(({ id }) => id)?.id })
  // The resident sleeps on, so the last hug and the outfit suggestion wait in vain and expire.
  controls.until('13:30')
  const outcomes = viewer().core.player_interactions!.recent.map(({ outcome }) => outcome)
  expect(outcomes.slice(-2)).toEqual(['expired', 'expired'])
  const { interactions } = await chat()
  expect(interactions.filter(({ refunded }) => refunded)).toHaveLength(2)
  // Each interaction takes 1 use, and the two expired ones are given back. With 6 interactions, 16
  // - 4 = 12 would be left.
  expect(await uses()).toBe(16 - (interactions.length - 2))
})

test("the phone's message counts match its messages, and its pictures load only from their signed address", async () => {
  const { get, ask, viewer, role_id } = await newPlayer()
  // Marks the newest text as unread, so that there is exactly one to count.
  controls.memory.worlds.willow_quay!.residents[role_id]!.texts.at(-1)!.readAt = null
  const { threads } = await get<{ threads: SmsThreadSummary[] }>('phone/sms/threads')
  expect(threads.map(({ unread_count }) => unread_count)).toEqual([0, 1])
  expect(viewer().phone.sms!.total_unread_count).toBe(1)
  const { messages } = await get<MessagePage<SmsMessage>>(
    'phone/sms/thread',
    `&limit=50&thread_id=${threads.at(-1)!.thread_id}`,
  )
  const url = origin + messages.at(-1)!.media!.url
  // The signature belongs to one picture: with another picture's name in the address, it no longer
  // fits.
  expect([(await fetch(url)).status, (await fetch(url.replace('park', 'beach'))).status]).toEqual([200, 404])

  const page = (query = '') =>
    get<MessagePage<GroupChatMessage>>('phone/group/messages', `&scope=compound&limit=30${query}`)
  const pages = [await page()]
  // Pages go back in time, so each older page is put in front and `pages[0]` is the oldest one so
  // far.
  while (pages[0]!.has_more) pages.unshift(await page(`&before_message_id=${pages[0]!.next_before_message_id}`))
  const ids = pages.flatMap((held) => held.messages.map(({ message_id }) => Number(message_id)))
  expect(pages.length).toBeGreaterThan(1)
  // The ids must be consecutive, such as 5, 6, 7. A message lost or repeated where two pages meet
  // would break the row.
  expect(ids).toEqual(ids.map((_, index) => ids[0]! + index))
  const newest = `key_${ids.at(-1)}` // ids have this form in the phone's state
  expect(viewer().phone.compound_group_chat).toMatchObject({ message_count: ids.length, last_message_id: newest })
  // A thread that doesn't exist and a group that this resident has no chat for are both refused.
  for (const path of ['sms/thread?thread_id=nobody', 'group/messages?scope=unit'])
    expect((await ask('GET', `/game/phone/${path}&limit=5&role_id=${role_id}`)).status).toBe(404)

  const news = async () => (await ask<CityBulletins>('GET', '/world/willow_quay/bulletins')).body.bulletins.length
  expect([viewer().core.pending_relationship_requests?.length, await news()]).toEqual([1, 1])
  const { friends } = controls.memory.worlds.willow_quay!.residents[role_id]!
  friends[Object.keys(friends)[0]!] = 1 // now it has met the neighbour who wants to be friends
  // Almost a full day passes, in which the request is settled and a second bulletin appears.
  controls.until('08:59')
  expect([viewer().core.pending_relationship_requests?.length, await news()]).toEqual([0, 2])
})
