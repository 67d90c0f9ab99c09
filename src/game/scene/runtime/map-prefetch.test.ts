/*
 * Runs the map shelf against a faked fetch in which chosen places never answer until their request
 * is aborted. It follows one background run from a stuck map, past a visit to another place, to
 * the retry that finally succeeds.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createMapShelf } from './map-prefetch'

let asked: string[] = [] // the place of each requested file
let hanging: string[] = []
const life = new AbortController()

beforeEach(() => {
  vi.useFakeTimers()
  asked = []
  vi.stubGlobal('fetch', (url: string, { signal }: { signal: AbortSignal }) => {
    const place = url.split('/').at(-2) ?? ''
    asked.push(place)
    return hanging.includes(place)
      ? new Promise((_, reject) => signal.addEventListener('abort', () => reject(signal.reason)))
      : Promise.resolve(new Response('[]'))
  })
})
afterEach(() => {
  life.abort()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('map downloads that hang do not block the map that the viewer needs next, or the other maps', async () => {
  hanging = ['street', 'courtyard', 'gym', 'library', 'bar', 'restaurant', 'park', 'pool']
  const shelf = createMapShelf(life.signal)
  shelf.fetchOthers()
  // The second call must join the first run; two runs would leave two maps waiting below.
  shelf.fetchOthers()
  await vi.advanceTimersByTimeAsync(5000)
  const waiting = new Set(asked.filter((place) => hanging.includes(place)))
  // A set, because one map may request several files. The background run awaits each map, so only
  // the first hanging one has been asked for.
  expect(waiting.size).toBe(1)

  const begun = Date.now()
  await shelf.fetchFor('beach')
  expect(Date.now() - begun).toBe(0)

  const [own = ''] = waiting
  // The catch is attached before time moves on, or the rejection would count as unhandled.
  const failure = shelf.fetchFor(own)?.catch((error: Error) => error.name)
  await vi.advanceTimersByTimeAsync(25_000)
  expect(await failure).toBe('EnvironmentFailure')

  // A map that failed goes to the end of the queue, so the ones that answer get their turn between
  // the pauses.
  await vi.advanceTimersByTimeAsync(600_000)
  expect(Object.keys(shelf.maps).length).toBeGreaterThan(10)
  hanging = []
  await vi.advanceTimersByTimeAsync(600_000)
  expect(shelf.maps).toHaveProperty(own)
})
