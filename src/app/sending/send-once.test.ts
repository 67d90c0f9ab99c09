import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/app/http/request'
import { deed, resumeUnanswered } from './deed'
import { follow } from './follow'
import { keysFrom } from './kept-requests'
import { speakNews } from './news'
import { EarlierFirst, Unanswered } from './unanswered'

/** A backend that keeps notes, and a line that can lose the way there or the way back. */
let notes: { id: number; words: string }[]
let paid: string[] // the ids of payments that were applied
let trouble: ('lost' | 'cut' | 'dropped' | 'twice' | 'late' | 'busy' | 'refused' | null)[]
let isOut: boolean // nobody can look either
let news: string[]
let stopListening: () => void

const sent = { method: 'POST', path: '/a', timeout: 1, startedAt: 0, retried: false } as const
const failure = (status?: number, detail?: string) => new ApiError('failed', sent, { status, detail })

async function carry<Receipt>(act: () => Receipt): Promise<Receipt> {
  const mishap = trouble.shift()
  if (mishap === 'dropped') throw failure()
  if (mishap === 'busy') throw failure(503)
  if (mishap === 'refused') throw failure(409, 'No.')
  if (mishap === 'late') setTimeout(act, 3000)
  if (mishap === 'late') throw failure()
  const receipt = act()
  if (mishap === 'cut') isOut = true
  if (mishap === 'lost' || mishap === 'cut') throw failure()
  if (mishap === 'twice') throw failure(409, 'There is one already.')
  return receipt
}

async function notesLike(words: string) {
  if (isOut) throw failure()
  if (words === 'Anybody?') throw failure(404, 'They have moved away.')
  return notes.filter((note) => note.words === words).map((note) => ({ id: note.id, receipt: note.id }))
}

const putUp = deed('note', 'Note', (_, words: string) => carry(() => notes.push({ id: notes.length + 1, words })), {
  traces: notesLike,
})

const pay = deed(
  'pay',
  'Payment',
  ({ id }, payment: { to: string; amount: number }) =>
    carry(() => {
      if (!paid.includes(id)) paid.push(id)
      return payment.amount
    }),
  { about: ({ to }) => to, isAlone: true },
)

/** The failure itself. */
const fail = (action: Promise<unknown>) =>
  action.then(
    () => 'done',
    (error: unknown) => error,
  )

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  localStorage.setItem('user_id', '7')
  notes = []
  paid = []
  trouble = []
  news = []
  isOut = false
  stopListening = speakNews(({ text }) => news.push(text))
})

afterEach(async () => {
  isOut = false
  await vi.advanceTimersByTimeAsync(60_000)
  stopListening()
  vi.useRealTimers()
})

test.each([
  ['its answer is lost', ['lost'], 1, 'done'],
  ['the browser has sent it twice', ['twice'], 1, 'done'],
  ['it is refused', ['refused'], 0, 'No.'],
] as const)('a note is seen for what it is when %s', async (_, mishaps, count, end) => {
  trouble = [...mishaps]
  const outcome = fail(putUp('Hello?'))
  await vi.advanceTimersByTimeAsync(5000)
  expect(await outcome).toEqual(end === 'done' ? end : expect.objectContaining({ detail: end }))
  expect(notes).toHaveLength(count)
  expect(keysFrom('unanswered:')).toEqual([])
})

test.each([
  ['dropped', 0, 'Note: It never arrived'],
  ['late', 1, 'Note: It went through'],
] as const)('what seems lost is told when it is known (%s)', async (mishap, count, told) => {
  trouble = [mishap]
  expect(await fail(putUp('Hello?'))).toBeInstanceOf(Unanswered)
  expect(news).toEqual([])
  await vi.advanceTimersByTimeAsync(20_000)
  expect(notes).toHaveLength(count)
  expect(news).toEqual([expect.stringContaining(told)])
})

test('the same words twice are two notes, and a second try is one', async () => {
  await putUp('Hello?')
  trouble = ['dropped', null]
  expect(await fail(putUp('Hello?'))).toBeInstanceOf(Unanswered)
  const again = fail(putUp('Hello?'))
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await again).toBe('done')
  expect(notes).toHaveLength(2)
})

test('nothing leaves, and nothing counts as arrived, while nobody can look', async () => {
  isOut = true
  expect(await fail(putUp('Hello?'))).toBeInstanceOf(ApiError)
  isOut = false
  trouble = ['cut']
  expect(await fail(putUp('Hello?'))).toBeInstanceOf(Unanswered)
  expect(await fail(putUp('Hello?'))).toBeInstanceOf(Unanswered)
  expect(notes).toHaveLength(1)
})

test('a payment goes out again as the same one, and another waits for it', async () => {
  trouble = ['lost', 'busy', null]
  expect(await fail(pay({ to: 'Mei', amount: 5 }))).toBeInstanceOf(Unanswered)
  expect(await fail(pay({ to: 'Mei', amount: 9 }))).toBeInstanceOf(EarlierFirst)
  await vi.advanceTimersByTimeAsync(30_000)
  expect(paid).toHaveLength(1)
  expect(news).toEqual([expect.stringContaining('It went through')])
  await pay({ to: 'Mei', amount: 9 })
  expect(paid).toHaveLength(2)
})

test('a payment that another tab has seen through is not made anew', async () => {
  trouble = ['lost']
  expect(await fail(pay({ to: 'Mei', amount: 5 }))).toBeInstanceOf(Unanswered)
  localStorage.clear()
  localStorage.setItem('user_id', '7')
  await pay({ to: 'Mei', amount: 5 })
  expect(paid).toHaveLength(1)
})

test('a second press while somebody looks for the first sends it, and a third one does not', async () => {
  trouble = ['dropped', null]
  expect(await fail(putUp('Hello?'))).toBeInstanceOf(Unanswered)
  await vi.advanceTimersByTimeAsync(2500)
  const presses = [fail(putUp('Hello?')), fail(putUp('Hello?'))]
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await Promise.all(presses)).toEqual(['done', 'done'])
  expect([notes.length, news]).toEqual([1, []])
})

test('two presses at once are one', async () => {
  const both = [putUp('Hello?'), putUp('Hello?')]
  expect(await Promise.all(both)).toEqual([1, 1])
  expect(notes).toHaveLength(1)
})

test('what an earlier page has left is found out, for its own player only', async () => {
  const left = { id: 'x', args: ['Hello?'], before: [], at: Date.now() }
  localStorage.setItem('unanswered:7:note:["Hello?"]', JSON.stringify(left))
  localStorage.setItem('unanswered:8:note:["Bye"]', JSON.stringify({ ...left, args: ['Bye'] }))
  notes = [{ id: 1, words: 'Hello?' }]
  resumeUnanswered()
  await vi.advanceTimersByTimeAsync(20_000)
  expect(news).toEqual([expect.stringContaining('It went through')])
  expect(localStorage.getItem('unanswered:8:note:["Bye"]')).not.toBeNull()
})

test('where nobody can ever look again, nobody goes on trying', async () => {
  const left = { id: 'x', args: ['Anybody?'], before: [], at: Date.now() }
  localStorage.setItem('unanswered:7:note:["Anybody?"]', JSON.stringify(left))
  resumeUnanswered()
  await vi.advanceTimersByTimeAsync(20_000)
  expect([news, keysFrom('unanswered:7')]).toEqual([[expect.stringContaining('They have moved away.')], []])
})

test('a payment that an earlier page has left is settled before the player wants another one', async () => {
  const left = { id: 'x', args: [{ to: 'Mei', amount: 5 }], before: [], at: Date.now() }
  localStorage.setItem('unanswered:7:pay:Mei', JSON.stringify(left))
  paid = ['x']
  resumeUnanswered()
  await vi.advanceTimersByTimeAsync(100)
  await pay({ to: 'Mei', amount: 5 })
  expect(paid).toHaveLength(2)
})

test('who sent it takes the next step, in place of the house', async () => {
  trouble = ['late']
  const steps: string[] = []
  const done = await follow(putUp('Hello?'), {
    done: () => steps.push('done'),
    failed: (error) => steps.push(error instanceof Unanswered ? 'unknown' : 'failed'),
  })
  expect([done, steps]).toEqual([false, ['unknown']])
  await vi.advanceTimersByTimeAsync(20_000)
  expect([steps, news]).toEqual([['unknown', 'done'], []])
})
