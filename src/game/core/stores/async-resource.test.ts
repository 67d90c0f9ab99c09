import { expect, onTestFinished, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { ApiError } from '@/app/http/request'
import { createAsyncResource } from './async-resource'
import { createCursorList } from './cursor-list'
import { forgetFailedLoads, repeatFailedLoads } from './failed-loads'

const later = <Value>() => {
  let settle!: { resolve(value: Value): void; reject(error: Error): void }
  const promise = new Promise<Value>((resolve, reject) => (settle = { resolve, reject }))
  return { fetch: () => promise, ...settle }
}

const SENT = { method: 'GET', path: '', timeout: 0, startedAt: 0, retried: false } as const
const fail = () => Promise.reject(new Error('no answer'))

test('a late answer to an older load does not replace the data of the latest load', async () => {
  const resource = createAsyncResource<string | null>(null)
  const [slow, fast] = [later<string>(), later<string>()]
  const [first, second] = [resource.load(slow.fetch), resource.load(fast.fetch)]
  expect(resource.pending.value).toBe(true)
  fast.resolve('new')
  expect(await second).toBe('new')
  slow.resolve('old')
  expect(await first).toBeNull()
  expect([resource.data.value, resource.pending.value]).toEqual(['new', false])
})

test('a failed load keeps the old data', async () => {
  const resource = createAsyncResource<string | null>(null)
  await resource.load(async () => 'held')
  const refresh = resource.load(fail)
  expect([resource.loading.value, resource.pending.value]).toEqual([true, false])
  expect(await refresh).toBeNull()
  expect([resource.data.value, resource.error.value]).toEqual(['held', new Error('no answer')])
})

test('a reset discards the running load', async () => {
  const resource = createAsyncResource<string[]>([])
  const slow = later<string[]>()
  const load = resource.load(slow.fetch)
  resource.reset()
  slow.resolve(['late'])
  expect(await load).toBeNull()
  expect([resource.data.value, resource.loading.value]).toEqual([[], false])
})

test('repeatFailedLoads repeats failed loads once, except after a reset or on a closed screen', async () => {
  const scope = effectScope()
  const [here, over, gone] = [createAsyncResource(0), createAsyncResource(0), scope.run(() => createAsyncResource(0))!]
  const answers = vi.fn().mockRejectedValue(new Error('no answer'))
  const list = createCursorList({ fetchPage: answers })
  const closing = scope.run(() => createAsyncResource(0))!
  await Promise.all([...[here, over, gone].map((one) => one.load(answers)), list.load()])
  const tooLate = closing.load(answers)
  over.reset()
  scope.stop()
  await tooLate
  answers.mockReset().mockResolvedValue({ items: [], next: null })
  repeatFailedLoads()
  await vi.waitFor(() => expect([here.error.value, list.error.value]).toEqual([null, null]))
  repeatFailedLoads()
  expect(answers).toHaveBeenCalledTimes(2)
})

test('a load that fails only after the connection is back is repeated once, automatically', async () => {
  const resource = createAsyncResource(0)
  const hanging = later<number>()
  const fetch = vi.fn<() => Promise<number>>(fail).mockImplementationOnce(hanging.fetch)
  const load = resource.load(fetch)
  repeatFailedLoads()
  hanging.reject(new Error('timeout'))
  await load
  await vi.waitFor(() => expect(resource.loading.value).toBe(false))
  expect(fetch).toHaveBeenCalledTimes(2)
})

test('a failed load is retried with growing delays; the fourth failure sets lastingError', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const resource = createAsyncResource<string | null>(null)
  const fetch = vi.fn<() => Promise<string>>(fail)
  const shown = () => [fetch.mock.calls.length, resource.loading.value, !!resource.error.value]
  await resource.load(fetch)
  for (const [ms, calls] of [
    [2000, 2],
    [5000, 3],
    [9999, 3],
  ] as const) {
    await vi.advanceTimersByTimeAsync(ms)
    expect([...shown(), resource.lastingError.value]).toEqual([calls, false, true, null])
  }
  fetch.mockImplementationOnce(fail).mockResolvedValue('there')
  await vi.advanceTimersByTimeAsync(1)
  expect(resource.lastingError.value).toBeTruthy()
  await vi.advanceTimersByTimeAsync(30_000)
  expect([resource.data.value, ...shown(), vi.getTimerCount()]).toEqual(['there', 5, false, false, 0])

  await resource.load(() => Promise.reject(new ApiError('', SENT, { status: 404 }))) // a refusal is not retried
  expect([!!resource.lastingError.value, vi.getTimerCount()]).toEqual([true, 0])
})

test('loadInTurn runs one load at a time, and of the waiting ones only the latest', async () => {
  const resource = createAsyncResource<string | null>(null)
  const first = later<string>()
  const asked: string[] = []
  const ask = (what: string) => async () => {
    asked.push(what)
    return what
  }
  const turns = [
    resource.loadInTurn(first.fetch),
    resource.loadInTurn(ask('second')),
    resource.loadInTurn(ask('third')),
  ]
  first.resolve('first')
  await Promise.all(turns)
  expect([asked, resource.data.value]).toEqual([['third'], 'third'])
})

test('forgetFailedLoads prevents the repeat of earlier failed loads', async () => {
  const fetch = vi.fn().mockRejectedValue(new Error('no answer'))
  await createAsyncResource(0).load(fetch)
  forgetFailedLoads()
  repeatFailedLoads()
  expect(fetch).toHaveBeenCalledTimes(1)
})

test('a load that fails after the player has signed out is not repeated', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  localStorage.setItem('user_id', '1')
  const fetch = vi.fn().mockRejectedValue(new Error('no answer'))
  const load = createAsyncResource(0).load(fetch)
  localStorage.removeItem('user_id')
  await load
  await vi.advanceTimersByTimeAsync(60_000)
  expect(fetch).toHaveBeenCalledTimes(1)
})
