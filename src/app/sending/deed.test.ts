import { beforeEach, expect, test, vi } from 'vitest'
import { apiClient } from '@/app/http/api-client'
import { backendTime } from '@/app/http/backend-clock'
import { ApiError } from '@/app/http/request'
import { setLocale } from '@/app/messages/catalogue'
import { clearStoredSession, storeSessionResponse } from '@/app/session/session'
import { takeOverTab } from '@/app/session/tab-contents'
import { FakeBackend, grantFor } from '../testing/fake-backend'
import { deed } from './deed'
import { follow } from './follow'
import { idsOfThisTab } from './kept-ids'
import { speakNews } from './news'

/** A backend that keeps notes and payments, and a line that can lose the way there or the way back. */
let notes: { words: string; at: number }[]
let paid: string[] // the ids of payments that were applied
let trouble: ('lost' | 'dropped' | 'late' | 'twice' | 'refused' | 'turned away' | 'broken' | 'broken but done' | null)[]
let view: 'clear' | 'refused' | 'lost' // whether one can look
let heard: string[]

const sent = { method: 'POST', path: '/a', timeout: 1, startedAt: 0, retried: false } as const
const failure = (status?: number, detail?: string) =>
  new ApiError('failed', sent, { status, detail, code: status ? undefined : 'ERR_NETWORK' })

async function carry<Receipt>(act: () => Receipt): Promise<Receipt> {
  const mishap = trouble.shift()
  if (mishap === 'dropped' || mishap === 'late') {
    if (mishap === 'late') setTimeout(act, 3000)
    throw failure()
  }
  if (mishap === 'refused') throw failure(422, 'No.')
  if (mishap === 'turned away') throw failure(429)
  if (mishap === 'broken') throw failure(500, 'Sorry.')
  const receipt = act()
  if (mishap === 'lost') throw failure()
  if (mishap === 'twice') throw failure(409, 'There is one already.')
  if (mishap === 'broken but done') throw failure(500, 'Sorry.')
  return receipt
}

const putUp = deed('note', 'common.retry', (_, words: string) => carry(() => notes.push({ words, at: Date.now() })), {
  async look(since, words) {
    if (view !== 'clear') throw failure(view === 'refused' ? 503 : undefined)
    return notes.find((note) => note.words === words && note.at >= since) ? notes.length : null
  },
  naming: (words) => words,
})

const pay = deed(
  'pay',
  'Payment',
  ({ id }, { amount }: { to: string; amount: number }) => carry(() => paid.push(`${amount} ${id}`)),
  { about: ({ to }) => to, ids: idsOfThisTab },
)

const ends = { done: () => heard.push('done'), failed: (error: unknown) => heard.push(Object(error).name) }
const put = (words = 'Hello?') => follow(putUp(words), ends)
const soon = (ms = 60_000) => vi.advanceTimersByTimeAsync(ms)

beforeEach(async () => {
  vi.useFakeTimers()
  for (const storage of [localStorage, sessionStorage]) storage.clear()
  await storeSessionResponse(grantFor(7))
  setLocale('en')
  notes = []
  paid = []
  trouble = []
  heard = []
  view = 'clear'
  const stop = speakNews(({ text }) => heard.push(text))
  return () => {
    stop()
    vi.useRealTimers()
  }
})

test.each([
  ['its answer is lost', 'lost', 1, ['done']],
  ['the browser has sent it twice', 'twice', 1, ['done']],
  ['it fails after it was done', 'broken but done', 1, ['done']],
  ['it is refused', 'refused', 0, ['ApiError']],
  ['it never arrives', 'dropped', 0, ['Unanswered', 'NeverArrived']],
  ['it arrives after all', 'late', 1, ['Unanswered', 'done']],
] as const)('a note is seen for what it is, and leaves once, when %s', async (_, mishap, count, words) => {
  trouble = [mishap]
  void put()
  await soon()
  expect([notes.length, heard]).toEqual([count, words])
})

test.each(['click', 'input', 'keydown'])(
  'after a %s, a late end counts, and is told, but moves nothing',
  async (hand) => {
    trouble = ['late']
    void follow(putUp('Hello?'), { ...ends, next: () => heard.push('next') })
    await soon(100)
    document.body.dispatchEvent(new Event(hand, { bubbles: true }))
    await soon()
    expect(heard).toEqual(['Unanswered', 'done', 'Retry Hello?: It went through after all.'])
  },
)

test('the same words twice are two notes; a second press on one is one, though nobody can look in between', async () => {
  await put()
  await soon(2000)
  trouble = ['lost']
  view = 'refused'
  await put()
  expect(heard.splice(0)).toEqual(['done', 'Unanswered'])
  await soon(5000)
  view = 'clear'
  trouble = ['dropped']
  void put()
  await soon()
  expect([notes.length, heard]).toEqual([2, ['done']])
})

test.each([
  ['refuses to tell', 'refused', 1000, 2, 'done'],
  ['can not be reached', 'lost', 1000, 1, 'Unanswered'],
  ['could not be reached for long', 'lost', 300_000, 2, 'done'],
] as const)('a backend that %s: what the next press does', async (_, seen, waitMs, count, word) => {
  view = seen
  trouble = ['lost', null]
  await put()
  await soon(waitMs)
  await put()
  expect([notes.length, heard]).toEqual([count, ['Unanswered', word]])
})

test.each([
  ['has arrived', true, 1, ['Unanswered', 'done']],
  ['has not', true, 0, ['Unanswered', 'NeverArrived']],
  ['was never pressed', false, 0, ['NeverArrived']],
] as const)('what a reload has cut off is looked for, and not sent: it %s', async (_, hasLeft, arrived, words) => {
  const left = { id: 'a', since: backendTime(), at: Date.now() }
  if (hasLeft) idsOfThisTab('note').write(JSON.stringify(['Hello?']), left)
  if (arrived) notes.push({ words: 'Hello?', at: Date.now() })
  void follow(putUp.resume('Hello?'), ends)
  await soon()
  expect([notes.length, heard]).toEqual([arrived, words])
})

test('a look at what is looked for already leaves its end to whoever has pressed', async () => {
  trouble = ['late']
  void put()
  await soon(100)
  void follow(putUp.resume('Hello?'), { done: () => heard.push('taken'), failed() {} })
  await soon()
  expect(heard).toEqual(['Unanswered', 'done'])
})

test('a press while the first is on its way gets its answer; the next one is a payment of its own', async () => {
  const answers = await Promise.all([pay({ to: 'mei', amount: 5 }), pay({ to: 'mei', amount: 4 })])
  await pay({ to: 'mei', amount: 4 })
  expect([answers, new Set(paid).size]).toEqual([[1, 1], 2])
})

test.each([
  ['no answer', 'lost', 'same'],
  ['a failure, whatever it says', 'broken but done', 'same'],
  ['a refusal at the door', 'turned away', 'same'],
  ['a refusal', 'refused', 'new'],
] as const)('after %s, another press is the same payment, or a new one', async (_, mishap, id) => {
  trouble = ['broken', mishap]
  for (let presses = 0; presses < 2; presses++) await pay({ to: 'mei', amount: 5 }).catch(() => {})
  const before = paid.at(-1)
  await pay({ to: 'mei', amount: 4 })
  const [first, last] = [before ?? '5 ', paid.at(-1) ?? '']
  expect(last.startsWith(id === 'same' ? first : '4 ')).toBe(true)
})

test('of what can only be sent anew, each press reads its own answer', async () => {
  const mail = deed('mail', 'Mail', () => carry(() => 'sent'))
  trouble = ['lost', 'turned away']
  for (let presses = 0; presses < 3; presses++) await follow(mail(), ends)
  expect(heard).toEqual(['Unanswered', 'ApiError', 'done'])
})

test('nothing leaves, is looked for or told in the name of whoever signs in next', async () => {
  const backend = new FakeBackend()
  const write = deed('write', 'Write', ({ post }, words: string) => post<unknown>('/write', { words }), {
    look: () => apiClient.get('/read'),
    naming: (words) => words,
  })
  void follow(write('My secret'), ends)
  void follow(write('Another'), ends)
  backend.requests[0]?.answer(401)
  await soon(1)
  clearStoredSession()
  await storeSessionResponse(grantFor(8))
  takeOverTab(8)
  for (const request of backend.requests.slice(1)) request.answer(500, grantFor(7))
  await soon()
  expect([backend.paths(), heard]).toEqual([['/write', '/write', '/auth/refresh'], []])
  expect(JSON.stringify({ ...localStorage, ...sessionStorage })).not.toContain('secret')
})

test("a device's clock may be wrong", async () => {
  const backend = new FakeBackend()
  const answer = apiClient.get('/a')
  backend.requests[0]?.answer(200, {}, { Date: new Date(Date.now() + 3600_000).toUTCString() })
  await answer
  expect(Math.abs(backendTime() - Date.now() - 3600_000)).toBeLessThan(2001)
})
