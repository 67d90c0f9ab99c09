import { afterEach, expect, test, vi } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import {
  formatClock,
  formatDateTime,
  formatGameDay,
  formatLastActive,
  formatRealDate,
  formatShifts,
  formatShortDateTime,
  formatTimeLeft,
} from './times'

afterEach(() => void vi.useRealTimers())

const ago = (seconds: number) => new Date(Date.now() - seconds * 1000)
const shifts = [
  { start_hour: 8, end_hour: 16 },
  { start_hour: 22, end_hour: 6, end_day_offset: 1 },
]

test.each<[string, () => string, zh: string, en: string]>([
  ['a game day', () => formatGameDay('0001-03-01T12:30:00'), '第60天 12:30', 'Day 60 12:30'],
  ['the leap day of year 4', () => formatGameDay('0004-02-29 10:00'), '第1155天 10:00', 'Day 1155 10:00'],
  ['a leap day that never was', () => formatGameDay('0001-02-29T10:00'), '', ''],
  ['a month that never was', () => formatGameDay('0001-13-01T10:00'), '', ''],
  ['shifts', () => formatShifts(shifts), '8:00-16:00 / 22:00-次日6:00', '8:00-16:00 / 22:00-6:00 (+1d)'],
  ['no shifts', () => formatShifts([]), '自由接单', 'Freelance'],
  ['not an hour ago', () => formatLastActive(ago(59 * 60 + 59)), '59 分钟前', '59m ago'],
  ['an hour ago', () => formatLastActive(ago(3600)), '1 小时前', '1h ago'],
  ['a clock running ahead', () => formatLastActive(ago(-90)), '刚刚', 'Just now'],
  ['an unreadable time', () => formatLastActive('soon'), '从未活跃', 'Never active'],
  ['an unreadable date', () => formatDateTime('soon'), '', ''],
  ['a time of this device', () => formatShortDateTime(new Date(2026, 2, 7, 9, 5)), '3/7 09:05', '3/7 09:05'],
  ['a real date', () => formatRealDate('2026-03-07'), '3月7日', 'Mar 7'],
  ['less than an hour left', () => left('0001-01-01T08:45:00'), '剩余 45 分钟', '45m left'],
  ['an hour and a half left', () => left('0001-01-01T09:29:01'), '剩余 1 小时 30 分钟', '1h 30m left'],
  ['two hours left', () => left('0001-01-01T10:00:00'), '剩余 2 小时', '2h left'],
  ['time is up', () => left('0001-01-01T07:00:00'), '剩余 0 分钟', '0m left'],
])('%s reads well in both languages', (_, format, zh, en) => {
  vi.useFakeTimers()
  setLocale('zh')
  expect(format()).toBe(zh)
  setLocale('en')
  expect(format()).toBe(en)
})

const left = (end: string) => formatTimeLeft(end, '0001-01-01T08:00:00')

test('a game time is shown as it is written, whatever zone the device is in', () => {
  expect(formatClock('2026-03-07T23:59:00+08:00')).toBe('23:59')
})

test('a date is the same day west of Greenwich', () => {
  vi.stubEnv('TZ', 'America/New_York')
  setLocale('en')
  expect(formatRealDate('2026-03-07')).toBe('Mar 7')
  vi.unstubAllEnvs()
})
