import { beforeEach, expect, test, vi } from 'vitest'
import { apiClient } from '@/app/http/api-client'
import { backendTime } from '@/app/http/backend-clock'
import { ApiError, type RequestOptions } from '@/app/http/request'
import { setLocale } from '@/app/messages/catalogue'
import { clearStoredSession, storeSessionResponse } from '@/app/session/session'
import { takeOverTab } from '@/app/session/tab-contents'
import { FakeBackend, grantFor } from '../testing/fake-backend'
import { deed } from './deed'
import { follow } from './follow'
import { showNewsWith } from './news'

/** A backend that stores notes and payments, and a connection that can lose a request or its answer. */
let notes: { words: string; at: number }[]
let paid: string[] // the ids of payments that were applied
let trouble: (
  'lost' | 'dropped' | 'late' | 'twice' | 'refused' | 'turned away' | 'broken' | 'broken but done' | 'busy' | null
)[]
// what happens when the client checks for a note
let view: 'clear' | 'behind' | 'refused' | 'crashed' | 'proxied' | 'throttled' | 'lost'
let heard: string[]

const sent = { method: 'POST', path: '/a', timeout: 1, startedAt: 0, retried: false } as const
const failure = (status?: number, detail?: string, isBackends = true) =>
  new ApiError('failed', sent, { status, detail, code: status ? undefined : 'ERR_NETWORK', isBackends })

async function carry<Receipt>(act: () => Receipt): Promise<Receipt> {
  const mishap = trouble.shift()
  if (mishap === 'dropped' || mishap === 'late') {
    if (mishap === 'late') setTimeout(act, 4500)
    throw failure()
  }
  if (mishap === 'busy') {
    setTimeout(act, 50_000)
    throw failure(504)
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
  async look({ since }, words) {
    if (view === 'refused') throw failure(503)
    if (view === 'crashed') throw failure(500, undefined, false)
    if (view === 'proxied') throw failure(503, undefined, false)
    if (view === 'throttled') throw failure(429, undefined, false)
    if (view === 'lost') throw failure()
    const until = Date.now() - (view === 'behind' ? 1500 : 0)
    return notes.find(({ words: own, at }) => own === words && at >= since && at <= until) ? notes.length : null
  },
  objectName: (words) => words,
})

const pay = deed(
  'pay',
  'Payment',
  ({ id }, { amount }: { to: string; amount: number }) => carry(() => paid.push(`${amount} ${id}`)),
  { countsOnce: true },
)

const ends = { done: () => heard.push('done'), failed: (error: unknown) => heard.push(Object(error).name) }
const put = (words = 'Hello?') => follow(putUp(words), ends)
const soon = (ms = 90_000) => vi.advanceTimersByTimeAsync(ms)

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
  const stop = showNewsWith(({ text }) => heard.push(text))
  return () => {
    stop()
    vi.useRealTimers()
  }
})

test.each([
  ['its answer is lost', 'lost', 1, ['done']],
  ['the browser has sent it twice', 'twice', 1, ['done']],
  ['the backend applies it but returns an error', 'broken but done', 1, ['done']],
  ['it is refused', 'refused', 0, ['ApiError']],
  ['it never arrives', 'dropped', 0, ['Unanswered', 'NeverArrived']],
  ['it reaches the backend late', 'late', 1, ['Unanswered', 'done']],
] as const)('the client finds out whether a request took effect if %s', async (_, mishap, count, words) => {
  trouble = [mishap]
  void put()
  await soon()
  expect([notes.length, heard]).toEqual([count, words])
})

test('a 409 is reported at once, and corrected later if the request had taken effect after all', async () => {
  view = 'behind'
  trouble = ['twice']
  void put()
  await soon(0)
  expect(heard).toEqual(['MaybeAlreadyDone'])
  await soon()
  expect(heard).toEqual(['MaybeAlreadyDone', 'done'])
  trouble = ['twice', null]
  void put('Bye')
  await soon(100)
  void put('Bye')
  await soon()
  expect(heard.slice(2)).toEqual(['MaybeAlreadyDone', 'done'])
})

test.each([
  ['is shown as a message if the player has clicked a button meanwhile', 'click', 'button', false],
  ['opens the next screen if the player has only clicked on plain text', 'click', 'p', true],
  ['is shown as a message if the player has typed meanwhile', 'input', 'input', false],
  ['is shown as a message if the player has scrolled meanwhile', 'wheel', 'p', false],
])('the late success of a request %s', async (_, hand, target, opensNext) => {
  trouble = ['late']
  void follow(putUp('Hello?'), { ...ends, next: () => heard.push('next') })
  await soon(4000)
  const touched = document.body.appendChild(document.createElement(target))
  touched.dispatchEvent(new Event(hand, { bubbles: true }))
  touched.remove()
  await soon()
  expect(heard).toEqual(['Unanswered', 'done', opensNext ? 'next' : 'Retry Hello?: It went through after all.'])
})

test('sending the same text again creates a second note after a success, but not after a lost answer', async () => {
  await put()
  await soon(2000)
  trouble = ['lost']
  view = 'refused'
  void put()
  await soon(5000)
  expect(heard.splice(0)).toEqual(['done', 'Unanswered'])
  view = 'clear'
  trouble = ['dropped']
  void put()
  await soon()
  expect([notes.length, heard]).toEqual([2, ['done']])
})

test.each([
  ['is sent if the backend refuses to say whether the first one took effect', 'refused', 2, 'done'],
  ['is not sent if the backend cannot be reached to check the first one', 'lost', 1, 'Unanswered'],
  ['is sent if the backend crashes whenever it is asked', 'crashed', 2, 'done'],
  ['is not sent if a proxy answers in place of the backend', 'proxied', 1, 'Unanswered'],
  ['is not sent if a proxy refuses the check because of too many requests', 'throttled', 1, 'Unanswered'],
] as const)('the retry of an unanswered request %s', async (_, seen, count, word) => {
  view = seen
  trouble = ['lost', null]
  void put()
  await soon(6000)
  void put()
  await soon(10_000)
  expect([notes.length, heard]).toEqual([count, ['Unanswered', word]])
})

test('after a 504, a retry sends nothing for a minute, since the request may still take effect', async () => {
  trouble = ['busy']
  void put()
  await soon(20_000)
  void put()
  await soon(20_000)
  expect([notes.length, heard]).toEqual([0, ['Unanswered', 'Unanswered']])
  await soon(40_000)
  expect([notes.length, heard.slice(2)]).toEqual([1, ['done']])
})

test('two identical payments at the same time are sent as one; a later identical one is a new payment', async () => {
  const answers = await Promise.all([5, 5, 4].map((amount) => pay({ to: 'mei', amount })))
  await pay({ to: 'mei', amount: 5 })
  expect([answers, new Set(paid).size]).toEqual([[1, 1, 2], 3])
})

test('a request that is sent again after an abort gets its own answer', async () => {
  const backend = new FakeBackend()
  const enter = deed('enter', '', ({ post }, options: RequestOptions) => post<string>('/enter', {}, options))
  const first = new AbortController()
  const calledOff = expect(enter({ signal: first.signal })).rejects.toThrow()
  first.abort()
  const answer = enter({ signal: new AbortController().signal })
  backend.requests.at(-1)?.answer(200, '"Welcome"')
  await calledOff
  expect(await answer).toBe('Welcome')
})

test.each([
  ['no answer', 'lost', 5, 'the same'],
  ['no answer', 'lost', 4, 'new'],
  ['a server error', 'broken but done', 5, 'the same'],
  ['a refusal', 'refused', 5, 'new'],
] as const)('if a payment of 5 gets $0, the id of the next payment of $2 is $3', async (_, mishap, amount, id) => {
  trouble = ['lost', mishap]
  for (let presses = 0; presses < 2; presses++) await pay({ to: 'mei', amount: 5 }).catch(() => {})
  await pay({ to: 'mei', amount })
  expect(new Set(paid).size).toBe(id === 'the same' ? 1 : 2)
})

test('a payment that the backend does not list keeps its id for a retry, since it may appear late', async () => {
  const look = () => Promise.resolve(null)
  const buy = deed('buy', 'Buy', ({ id }) => carry(() => paid.push(id)), { countsOnce: true, look })
  trouble = ['lost']
  await Promise.all([follow(buy(), ends), soon()])
  await buy()
  expect([heard, new Set(paid).size]).toEqual([['Unanswered', 'NeverArrived'], 1])
})

test('each retry of a request whose effect cannot be checked reports its own result', async () => {
  const mail = deed('mail', 'Mail', () => carry(() => 'sent'))
  trouble = ['lost', 'turned away']
  for (let presses = 0; presses < 3; presses++) await follow(mail(), ends)
  expect(heard).toEqual(['Unanswered', 'ApiError', 'done'])
})

test('an unanswered request that cannot be checked stays stored for a second, in case the page reloads', async () => {
  const mail = deed('mail', 'Mail', () => carry(() => 'sent'))
  const isLeft = () => Object.keys(sessionStorage).some((key) => key.includes('open-press:'))
  trouble = ['lost']
  await follow(mail(), ends)
  expect(isLeft()).toBe(true)
  await soon(1000)
  expect(isLeft()).toBe(false)
})

test('the stored arguments of an unanswered request contain no password', async () => {
  const enter = deed<[{ email: string; password: string }], string>('enter', 'Enter', () => carry(() => 'in'), {
    secrets: ['password'],
  })
  trouble = ['lost']
  await follow(enter({ email: 'ann@example.com', password: 'correct-horse' }), ends)
  const stored = JSON.stringify({ ...sessionStorage })
  expect(['ann@example.com', 'correct-horse'].map((said) => stored.includes(said))).toEqual([true, false])
})

test('uploading another picture after a lost answer is a new request', async () => {
  const up: string[] = []
  const upload = deed('picture', 'Upload', (_, file: File) => carry(() => up.push(file.name)), {
    async look() {
      if (view === 'lost') throw failure()
      return up.length || null
    },
  })
  const send = (name: string) => {
    const file = new File([name], name)
    // In a browser, files have no enumerable properties: JSON.stringify returns "{}".
    for (const key of Reflect.ownKeys(file)) Object.defineProperty(file, key, { enumerable: false })
    return follow(upload(file), ends)
  }
  trouble = ['lost']
  view = 'lost'
  await send('a.png')
  view = 'clear'
  await send('b.png')
  expect(up).toEqual(['a.png', 'b.png'])
})

test("after another player signs in, the previous player's requests are neither sent nor reported", async () => {
  const backend = new FakeBackend()
  const write = deed('write', 'Write', ({ post }, words: string) => post<unknown>('/write', { words }), {
    look: () => apiClient.get('/read'),
    objectName: (words) => words,
  })
  takeOverTab('7')
  void follow(write('My secret'), ends)
  void follow(write('Another'), ends)
  backend.requests[0]?.answer(401)
  await soon(1)
  clearStoredSession()
  await storeSessionResponse(grantFor(8))
  takeOverTab('8')
  for (const request of backend.requests.slice(1)) request.answer(500, grantFor(7))
  await soon()
  expect([backend.paths(), heard]).toEqual([['/write', '/write', '/auth/refresh'], []])
  expect(JSON.stringify({ ...localStorage, ...sessionStorage })).not.toContain('secret')
})

test("the backend's time is known even if the device's clock is wrong", async () => {
  const backend = new FakeBackend()
  const answer = apiClient.get('/a')
  backend.requests[0]?.answer(200, {}, { Date: new Date(Date.now() + 3600_000).toUTCString() })
  await answer
  expect(Math.abs(backendTime() - Date.now() - 3600_000)).toBeLessThan(2001)
})
