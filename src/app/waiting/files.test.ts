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
  ['an incomplete download', says('[1,')],
  ['a 502', says('', 502)],
  ['a network failure', offline],
  ['no answer', silent],
])('after %s, a file is requested again without the cache, for 30 seconds at most', async (_, trouble) => {
  const asked = server(trouble, trouble, says('[1]'))
  expect([await outcome(loadFile('/a.json', asJson)), asked]).toEqual([[1], ['default', 'reload', 'reload']])
  server(trouble)
  const begun = Date.now()
  expect(await outcome(loadFile('/a.json', asJson))).toBe('EnvironmentFailure: load failed: /a.json')
  expect(Date.now() - begun).toBeLessThanOrEqual(30_000)
})

test('a file that does not exist (404) is not requested again', async () => {
  const asked = server(says('', 404))
  expect(await outcome(loadFile('/a.json', asJson))).toMatch(/^AssetMissingError/)
  expect(asked).toHaveLength(1)
})

test('a file whose content cannot be read in time fails', async () => {
  server(says(''))
  expect(await outcome(loadFile('/a.png', () => new Promise(() => {})))).toMatch(/^EnvironmentFailure/)
})
