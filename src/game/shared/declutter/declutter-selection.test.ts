import { expect, onTestFinished, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { enterScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import { heldBack } from '@/game/core/testing/show'
import type { PlayerDeclutterState } from '@/game/core/world/role-details'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { CONVERSATION, sampleConversation } from '@/game/shared/items/testing/sample-conversation'
import { latestAcceptedRequest, useDeclutterSelection } from './declutter-selection'

const QUOTA = '/game/player/declutter-quota'
const REQUEST = '/game/player/declutter'
const quota = (requests_left_today: number) => ({ requests_left_today, max_targets: 3 })
const answered = (request_id: string) => ({
  pending: null,
  recent: [{ request_id, kind: 'song', outcome: 'accepted', removed_count: 1, skipped_count: 0, cash_refund: 0 }],
})

async function open() {
  const world = await enterScriptedWorld({
    [QUOTA]: () => quota(2),
    [REQUEST]: () => ({ request_id: 'r1' }),
    [CONVERSATION]: sampleConversation(),
  })
  const scope = effectScope()
  const [clothes, songs] = scope.run(() => [useDeclutterSelection('clothing'), useDeclutterSelection('song')] as const)!
  onTestFinished(async () => {
    scope.stop()
    await wait(6000) // until the toasts have disappeared
  })
  const { core } = sampleSnapshot().viewer
  return {
    ...world,
    clothes,
    songs,
    toasts: () => useNotifyStore().toasts.map(({ tone, text }) => `${tone}: ${text}`),
    show: (player_declutter: PlayerDeclutterState) =>
      world.tellState({ part: 'role_core', operation: 'replace', key: 'mei', payload: { ...core, player_declutter } }),
    async pick(...ids: string[]) {
      await clothes.start()
      ids.forEach(clothes.toggle)
    },
  }
}

test('a declutter selection is limited to what one request allows, and is sent in the order selected', async () => {
  const { game, clothes, pick, toasts } = await open()
  const followUp = vi.spyOn(game, 'notePlayerMessageSent')
  await pick('c', 'x', 'x')
  clothes.selectAll(['a', 'c', 'b', 'd'])
  clothes.toggle('e')
  expect(toasts()).toEqual(['yellow: Up to 3 per request'])
  const sent = vi.spyOn(globalThis, 'fetch')
  const sending = [clothes.submit(), clothes.submit()]
  clothes.toggle('c')
  expect(clothes.selectedIds).toEqual(['c', 'a', 'b']) // the list that is being sent can't change
  await Promise.all(sending)
  const bodies = sent.mock.calls.flatMap(([url, init]) =>
    String(url).endsWith(REQUEST) ? JSON.parse(String(init?.body)) : [],
  )
  expect(bodies).toEqual([{ role_id: 'mei', kind: 'clothing', target_ids: ['c', 'a', 'b'] }])
  expect(followUp).toHaveBeenCalledOnce()
})

test('a declutter selection is kept when its page is reopened', async () => {
  const { pick, askedFor } = await open()
  await pick('b', 'a')
  const later = effectScope()
  const clothes = later.run(() => useDeclutterSelection('clothing'))
  await wait()
  expect([clothes?.active, clothes?.selectedIds, askedFor(QUOTA).length]).toEqual([true, ['b', 'a'], 2])
  later.stop()
})

test('a pending declutter request blocks new ones for all kinds of items until it is answered', async () => {
  const { clothes, songs, pick, show, askedFor } = await open()
  await songs.start()
  await pick('a')
  await clothes.submit()
  expect([clothes.active, songs.active, songs.busyReason]).toEqual([
    false,
    false,
    'Your last request is still on its way',
  ])
  await show({ pending: { request_id: 'r1' }, recent: [] })
  expect(songs.busyReason).toBe('Still waiting for Mei to answer the last request')
  await songs.start()
  expect(askedFor(QUOTA)).toHaveLength(2)
  await show(answered('r1'))
  await show(answered('r9'))
  expect(songs.blockedReason).toBe('')
})

test('a declutter request whose result arrives before its HTTP response does not stay pending', async () => {
  const { clothes, pick, show, answers } = await open()
  const request = heldBack()
  answers[REQUEST] = request.answer
  await pick('a')
  void clothes.submit()
  await show(answered('r1'))
  await request.give({ request_id: 'r1' })
  await show(answered('r9'))
  expect(clothes.busyReason).toBe('')
})

test.each([
  ['whose response is lost is confirmed as sent', true, /^green: Sent to Mei/, ''],
  [
    'that never arrives can be sent again',
    false,
    /^red: The server is busy/,
    'red: Send decluttering request: It does not seem to have arrived. You can try again.',
  ],
])('a declutter request %s', async (_, arrives, told, known) => {
  const { clothes, pick, answers, toasts } = await open()
  const request = { request_id: 'r1', kind: 'clothing', requested_count: 1, delivered: false } as const
  answers[REQUEST] = () => {
    if (arrives)
      answers[CONVERSATION] = sampleConversation({
        declutter_requests: [{ ...request, created_at: new Date().toISOString() }],
      })
    return refusal(504)()
  }
  await pick('a')
  await clothes.submit()
  expect(toasts()).toEqual([expect.stringMatching(told)])
  expect(clothes.active).toBe(!arrives)
  await wait(arrives ? 7000 : 80_000) // until the client knows what became of the request
  expect(toasts().join()).toBe(known)
})

test('no declutter request counts as accepted if the backend omits the list of recent requests', () =>
  expect(latestAcceptedRequest({ pending: null }, ['song'])).toBeUndefined())

test("after the day's last declutter request, no other can be started until there is a new quota", async () => {
  const { clothes, pick, show, answers, nextRealDay } = await open()
  answers[QUOTA] = () => quota(1)
  await pick('a')
  await clothes.submit()
  await show(answered('r1'))
  expect(clothes.blockedReason).toContain('out of requests')
  answers[QUOTA] = () => quota(0)
  await clothes.start()
  expect(clothes.active).toBe(false)
  await nextRealDay()
  expect(clothes.blockedReason, 'the quota may have been renewed').toBe('')
  answers[QUOTA] = () => quota(3)
  await clothes.start()
  expect([clothes.active, clothes.blockedReason]).toEqual([true, ''])
})

test('a refused declutter request shows an error and keeps the selection', async () => {
  const { clothes, songs, pick, answers, toasts } = await open()
  answers[REQUEST] = refusal(409, 'Not now.')
  await pick('a')
  await clothes.submit()
  expect(clothes).toMatchObject({ active: true, selectedIds: ['a'], submitting: false, busyReason: '' })
  answers[QUOTA] = refusal(400, 'No quota.')
  await songs.start()
  expect(songs).toMatchObject({ active: false, quotaLoading: false })
  expect(toasts()).toEqual(['red: Not now.', 'red: No quota.'])
})

test('a late response neither starts nor blocks decluttering once the player has cancelled or left the resident', async () => {
  const { game, clothes, songs, pick, answers, toasts } = await open()
  const [request, late] = [heldBack(), heldBack()]
  await pick('a')
  Object.assign(answers, { [REQUEST]: request.answer, [QUOTA]: late.answer })
  void songs.start()
  songs.cancel()
  await late.give(quota(2))
  expect(songs.active).toBe(false)

  void clothes.submit()
  await wait()
  game.cleanup()
  await request.give({ request_id: 'r1' })
  expect([clothes.busyReason, clothes.maxTargets]).toEqual(['', 0])
  expect(toasts()).toEqual(['green: Sent to Mei; waiting for an answer'])
})
