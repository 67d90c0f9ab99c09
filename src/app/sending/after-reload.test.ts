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
  ['that has arrived', true, 'Note: It went through after all.', ['Hello?']],
  ['that has not arrived', false, 'Note: It does not seem to have arrived. You can try again.', []],
  [
    'whose effect cannot be checked',
    null,
    'Note: No answer came back, so nobody can tell yet whether it went through.',
    [],
  ],
  ['that an operator can safely repeat', 'once', 'Note：没有收到回应。再试一次就能确认，不会重复生效。', []],
] as const)(
  'after a reload, exactly one message reports the state of an unanswered request %s',
  async (_, seen, words, arrived) => {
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
    const [{ deed }, { deliveredArgs, checkStoredPresses }, { showNewsWith }, texts] = await Promise.all([
      import('./deed'),
      import('./after-reload'),
      import('./news'),
      import('@/app/messages/catalogue'),
    ])
    texts.setLocale('en')
    const look = vi.fn(async (_press: unknown, _words: string) => (seen ? { id: 5 } : null))
    const [canLook, countsOnce] = [typeof seen === 'boolean', seen === 'once']
    const send = async (_: unknown, words: string) => ({ id: words.length })
    deed('note', countsOnce ? '发放' : 'common.retry', send, canLook ? { look } : { countsOnce })
    const told: string[] = []
    showNewsWith(({ text }) => told.push(text))
    for (let screens = 0; screens < 3; screens++) {
      checkStoredPresses()
      await vi.advanceTimersByTimeAsync(1000)
    }
    expect([told, deliveredArgs.flat()]).toEqual([[words], arrived])
    expect(look).toHaveBeenCalledTimes(canLook ? 1 : 0)
    const isKept = JSON.stringify({ ...sessionStorage }).includes('Hello?')
    expect(isKept).toBe(arrived.length > 0 || countsOnce) // needed to clear drafts, or to reuse the id
  },
)

test('a stored request that this client no longer knows is forgotten without a message', async () => {
  vi.useRealTimers()
  keep('open-press:old', { name: 'item-use', by: '7', what: 'Use item', args: ['month_card', 2], id: 'old', leftAt: 1 })
  const [{ checkStoredPresses }, { showNewsWith }] = await Promise.all([import('./after-reload'), import('./news')])
  const told: string[] = []
  showNewsWith(({ text }) => told.push(text))
  checkStoredPresses()
  await expect.poll(() => JSON.stringify({ ...sessionStorage }), { timeout: 20_000 }).not.toContain('month_card')
  expect(told).toEqual([])
})
