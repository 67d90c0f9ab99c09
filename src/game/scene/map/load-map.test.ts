/*
 * Tests map loading against a stubbed `fetch` and fake timers: retries, time limits, the number of
 * requests at once and the reuse of loaded maps. `server` takes scripted answers and logs the
 * cache mode of each request; `outcome` runs the timers and turns a failure into text to compare.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fetchMapJson, loadMapData } from './load-map'

type Answer = (signal: AbortSignal) => Promise<Response>

const says =
  (body: string, status = 200): Answer =>
  async () =>
    new Response(body, { status })
const offline: Answer = () => Promise.reject(new TypeError('Failed to fetch'))
/**
 * Settles only on abort, so the loader's own time limit has to end the wait.
 */
const silent: Answer = (signal) =>
  new Promise((_, reject) => signal.addEventListener('abort', () => reject(signal.reason)))
const after =
  (ms: number): Answer =>
  (signal) =>
    Promise.race([
      silent(signal),
      new Promise<Response>((resolve) => setTimeout(() => resolve(new Response('[]')), ms)),
    ])

/** The last answer is repeated. */
function server(...answers: Answer[]): string[] {
  const asked: string[] = []
  vi.stubGlobal('fetch', (_: string, { signal, cache }: { signal: AbortSignal; cache: string }) =>
    (answers[asked.push(cache) - 1] ?? answers.at(-1)!)(signal),
  )
  return asked
}

async function outcome(work: Promise<unknown>): Promise<unknown> {
  // The handler is attached before the timers run; otherwise a rejection during them would count
  // as unhandled.
  const settled = work.catch((error: Error) => `${error.name}: ${error.message}`)
  await vi.runAllTimersAsync()
  return settled
}

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test.each([
  ['half a file', says('[1,'), 'Error: Invalid map JSON: /a.json'],
  ['a server in trouble', says('', 502), 'EnvironmentFailure: Map request failed (502): /a.json?v=1'],
  ['a lost line', offline, 'EnvironmentFailure: Map request failed (Failed to fetch): /a.json?v=1'],
  ['silence', silent, 'EnvironmentFailure: Map request timed out: /a.json?v=1'],
])('after %s a file is asked for once more, past the cache', async (_, trouble, failure) => {
  const asked = server(trouble, says('[1]'))
  expect([await outcome(fetchMapJson('/a.json?v=1')), asked]).toEqual([[1], ['default', 'reload']])
  // With trouble as the sole answer, the second attempt fails too, and its error reaches the
  // caller.
  server(trouble)
  expect(await outcome(fetchMapJson('/a.json?v=1'))).toBe(failure)
})

test('a file that is not there is not asked for again', async () => {
  const asked = server(says('', 404))
  expect([await outcome(fetchMapJson('/a.json')), asked.length]).toEqual([
    'AssetMissingError: Map asset missing: /a.json',
    1,
  ])
})

test('files take turns, and waiting for one does not count against them', async () => {
  const asked = server(after(10_000))
  const loading = loadMapData(['a', 'b', 'c', 'd', 'e', 'f'])
  await vi.advanceTimersByTimeAsync(9000)
  // Six maps of four files make 24 requests. No answer comes before 10 s, so the 8 seen at 9 s are
  // all that run at once; the last 8 start after about 20 s.
  expect(asked).toHaveLength(8)
  expect(await outcome(loading)).toMatchObject({ f: { objects: [] } })
  expect(asked).toHaveLength(24)
})

test('maps that came are kept; one that failed is fetched anew', async () => {
  // The four good answers go to `park`, which is asked for first; `bar` gets the failures. Loaded
  // maps outlast a test, so these keys must differ from those used above.
  server(...Array.from({ length: 4 }, () => says('[]')), offline)
  expect(await outcome(loadMapData(['park', 'bar']))).toMatch(/^EnvironmentFailure.*maps\/bar\//)
  const asked = server(says('[]'))
  await outcome(loadMapData(['park', 'bar']))
  expect(asked).toHaveLength(4)
})
