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
  [
    'a game time is shown as day number and time',
    () => formatGameDay('0001-03-01T12:30:00'),
    '第60天 12:30',
    'Day 60 12:30',
  ],
  [
    'the leap day of year 4 is counted in the day number',
    () => formatGameDay('0004-02-29 10:00'),
    '第1155天 10:00',
    'Day 1155 10:00',
  ],
  ['a game time on a nonexistent leap day is left empty', () => formatGameDay('0001-02-29T10:00'), '', ''],
  ['a game time in a nonexistent month is left empty', () => formatGameDay('0001-13-01T10:00'), '', ''],
  [
    'shifts are listed, with a mark if they end on the next day',
    () => formatShifts(shifts),
    '8:00-16:00 / 22:00-次日6:00',
    '8:00-16:00 / 22:00-6:00 (+1d)',
  ],
  ['a job without shifts is shown as freelance', () => formatShifts([]), '自由接单', 'Freelance'],
  [
    'the last activity is shown in minutes if it was less than an hour ago',
    () => formatLastActive(ago(59 * 60 + 59)),
    '59 分钟前',
    '59m ago',
  ],
  ['the last activity is shown in hours after an hour', () => formatLastActive(ago(3600)), '1 小时前', '1h ago'],
  ['a last activity in the future is shown as "just now"', () => formatLastActive(ago(-90)), '刚刚', 'Just now'],
  [
    'an unreadable last activity is shown as "never active"',
    () => formatLastActive('soon'),
    '从未活跃',
    'Never active',
  ],
  ['an unreadable date is left empty', () => formatDateTime('soon'), '', ''],
  [
    'a date and time is shown in the time zone of the device',
    () => formatShortDateTime(new Date(2026, 2, 7, 9, 5)),
    '3/7 09:05',
    '3/7 09:05',
  ],
  ['a date without a time is shown as month and day', () => formatRealDate('2026-03-07'), '3月7日', 'Mar 7'],
  [
    'a remaining time of less than an hour is shown in minutes',
    () => left('0001-01-01T08:45:00'),
    '剩余 45 分钟',
    '45m left',
  ],
  [
    'a remaining time is rounded up to minutes',
    () => left('0001-01-01T09:29:01'),
    '剩余 1 小时 30 分钟',
    '1h 30m left',
  ],
  [
    'a remaining time of two hours is shown without minutes',
    () => left('0001-01-01T10:00:00'),
    '剩余 2 小时',
    '2h left',
  ],
  ['a remaining time is 0 minutes after the deadline', () => left('0001-01-01T07:00:00'), '剩余 0 分钟', '0m left'],
])('%s, in both languages', (_, format, zh, en) => {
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

test('a date without a time stays the same day in time zones west of UTC', () => {
  vi.stubEnv('TZ', 'America/New_York')
  setLocale('en')
  expect(formatRealDate('2026-03-07')).toBe('Mar 7')
  vi.unstubAllEnvs()
})
