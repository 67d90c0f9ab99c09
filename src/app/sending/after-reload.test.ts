import { beforeEach, expect, test, vi } from 'vitest'
import { keep } from '@/app/session/kept'
import { storeSessionResponse } from '@/app/session/session'
import { grantFor } from '../testing/fake-backend'

beforeEach(async () => {
  vi.useFakeTimers()
  vi.resetModules()
  await storeSessionResponse(grantFor(7))
  return () => vi.useRealTimers()
})

test.each([
  ['that has arrived', true, ['It went through after all.'], ['Hello?']],
  ['that has not', false, ['It does not seem to have arrived. You can try again.'], []],
  ['that nobody can look for', null, ['No answer came back, so nobody can tell yet whether it went through.'], []],
] as const)('a press %s is looked for once after a reload, told and forgotten', async (_, seen, words, arrived) => {
  const press = {
    name: 'note',
    by: '7',
    what: 'Note',
    args: ['Hello?'],
    id: 'a',
    place: '/',
    since: 0,
    leftAt: 1,
    arrivesBy: 0,
  }
  keep('open-press:a', press)
  const [{ deed }, { arrivals, lookBack }, { speakNews }, texts] = await Promise.all([
    import('./deed'),
    import('./after-reload'),
    import('./news'),
    import('@/app/messages/catalogue'),
  ])
  texts.setLocale('en')
  const look = vi.fn(async (_press: unknown, _words: string) => (seen ? { id: 5 } : null))
  deed('note', 'common.retry', async (_, words: string) => ({ id: words.length }), seen === null ? {} : { look })
  const told: string[] = []
  speakNews(({ text }) => told.push(text))
  for (let screens = 0; screens < 3; screens++) {
    lookBack()
    await vi.advanceTimersByTimeAsync(1000)
  }
  expect([told, arrivals.flat()]).toEqual([words.map((text) => `Note: ${text}`), arrived])
  expect(look).toHaveBeenCalledTimes(seen === null ? 0 : 1)
  expect(JSON.stringify({ ...sessionStorage }).includes('Hello?')).toBe(arrived.length > 0) // until the forms know
})
