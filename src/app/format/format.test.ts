import { afterEach, expect, test, vi } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import {
  formatClock,
  formatDateTime,
  formatGameDay,
  formatLastActive,
  formatMoney,
  formatNumber,
  formatRealDate,
  formatShifts,
  formatShortDateTime,
  formatTimeLeft,
  percentTone,
  roundMoney,
  stripMarkdown,
} from './format'

afterEach(() => void vi.useRealTimers())

const ago = (seconds: number) => new Date(Date.now() - seconds * 1000)
const shifts = [
  { start_hour: 8, end_hour: 16 },
  { start_hour: 22, end_hour: 6, end_day_offset: 1 },
]

test.each<[string, () => string, zh: string, en: string]>([
  ['money', () => formatMoney(1234.56), '1,234.6元', '$1,234.6'],
  ['a debt', () => formatMoney(-5), '-5元', '-$5'],
  ['next to nothing', () => formatMoney(-0.04), '0元', '$0'],
  ['money as a text', () => formatMoney('12.25'), '12.3元', '$12.3'],
  ['a small compact number', () => formatNumber(9999, { compact: true }), '9,999', '9,999'],
  ['a compact debt', () => formatNumber(-12_345, { compact: true }), '-1.2万', '-12.3k'],
  ['a compact fortune', () => formatNumber(15_000_000, { compact: true }), '1500万', '15m'],
  ['a compact treasure', () => formatNumber(123_456_789, { compact: true }), '1.2亿', '123.5m'],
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

test('halves are rounded away from zero as far as the nudge reaches', () => {
  expect([1.25, -1.25, 2.25, -2.25].map(roundMoney)).toEqual([1.3, -1.3, 2.3, -2.2])
  expect(() => roundMoney(undefined)).toThrow('金钱必须是有限数字: undefined')
})

test('a game time is shown as it is written, whatever zone the device is in', () => {
  expect(formatClock('2026-03-07T23:59:00+08:00')).toBe('23:59')
})

test('a date is the same day west of Greenwich', () => {
  vi.stubEnv('TZ', 'America/New_York')
  setLocale('en')
  expect(formatRealDate('2026-03-07')).toBe('Mar 7')
  vi.unstubAllEnvs()
})

test('a progress bar warns below thirty percent', () => {
  expect([29, 30, 69, 70].map(percentTone)).toEqual(['cinnabar', 'gold', 'gold', 'jade'])
})

test('markdown leaves its words', () => {
  expect(stripMarkdown('## Title\n- **bold** `item`\n```\ncode\n```\n2、 *two*')).toBe('Title bold item two')
})
