import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { asJson, loadFile } from './files'

type Answer = (signal: AbortSignal) => Promise<Response>

const says =
  (body: string, status = 200): Answer =>
  async () =>
    new Response(body, { status })
const offline: Answer = () => Promise.reject(new TypeError('Failed to fetch'))
const silent: Answer = (signal) =>
  new Promise((_, reject) => signal.addEventListener('abort', () => reject(signal.reason)))

/** A server that gives these answers one after the other, and then repeats the last one. */
function server(...answers: Answer[]): string[] {
  const asked: string[] = []
  vi.stubGlobal('fetch', (_: string, { signal, cache }: { signal: AbortSignal; cache: string }) =>
    (answers[asked.push(cache) - 1] ?? answers.at(-1)!)(signal),
  )
  return asked
}

async function outcome(work: Promise<unknown>): Promise<unknown> {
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
  ['half a file', says('[1,')],
  ['a server in trouble', says('', 502)],
  ['a lost line', offline],
  ['silence', silent],
])('after %s a file is asked for again, past the cache, for half a minute at most', async (_, trouble) => {
  const asked = server(trouble, trouble, says('[1]'))
  expect([await outcome(loadFile('/a.json', asJson)), asked]).toEqual([[1], ['default', 'reload', 'reload']])
  server(trouble)
  const begun = Date.now()
  expect(await outcome(loadFile('/a.json', asJson))).toBe('EnvironmentFailure: load failed: /a.json')
  expect(Date.now() - begun).toBeLessThanOrEqual(30_000)
})

test('a file that is not there is not asked for again', async () => {
  const asked = server(says('', 404))
  expect(await outcome(loadFile('/a.json', asJson))).toMatch(/^AssetMissingError/)
  expect(asked).toHaveLength(1)
})

test('a file that comes and can not be read has an end, too', async () => {
  server(says(''))
  expect(await outcome(loadFile('/a.png', () => new Promise(() => {})))).toMatch(/^EnvironmentFailure/)
})
