import { expect, test, vi } from 'vitest'
import { createDailyEntryLedger } from './daily-entry'

const KEY = 'kqr-analytics-daily-entry'
const at = (time: string) => Date.parse(`2026-03-07T${time}Z`)

test('entering the game is reported once a day for each user, across all tabs', async () => {
  localStorage.clear()
  const send = vi.fn(() => true)
  const [tab, other] = [createDailyEntryLedger(), createDailyEntryLedger()]
  await tab.capture('7', at('08:00'), () => false) // the event was not sent
  await tab.capture('7', at('08:01'), send)
  await other.capture('7', at('15:59'), send)
  await other.capture('8', at('15:59'), send)
  expect(send).toHaveBeenCalledTimes(2)
  await tab.capture('7', at('16:00'), send) // the next day in UTC+8
  expect(send).toHaveBeenCalledTimes(3)
  localStorage.setItem(KEY, 'nonsense')
  await tab.capture('7', at('16:01'), send)
  expect(send).toHaveBeenCalledTimes(3)
})

test('the record of who has entered the game drops its oldest entries above 128', async () => {
  localStorage.setItem(
    KEY,
    JSON.stringify(Array.from({ length: 128 }, (_, n) => ({ userId: `${n}`, day: '2026-03-06' }))),
  )
  await createDailyEntryLedger().capture('7', at('08:00'), () => true)
  const entries: { userId: string }[] = JSON.parse(localStorage.getItem(KEY) ?? '[]')
  expect([entries.length, entries[0]?.userId, entries.at(-1)?.userId]).toEqual([128, '1', '7'])
})
