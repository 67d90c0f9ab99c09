import { expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { formatMoney, formatNumber, roundMoney } from './money'

test.each<[string, () => string, zh: string, en: string]>([
  ['money', () => formatMoney(1234.56), '1,234.6元', '$1,234.6'],
  ['a debt', () => formatMoney(-5), '-5元', '-$5'],
  ['next to nothing', () => formatMoney(-0.04), '0元', '$0'],
  ['money as a text', () => formatMoney('12.25'), '12.3元', '$12.3'],
  ['a small compact number', () => formatNumber(9999, { compact: true }), '9,999', '9,999'],
  ['a compact debt', () => formatNumber(-12_345, { compact: true }), '-1.2万', '-12.3k'],
  ['a compact fortune', () => formatNumber(15_000_000, { compact: true }), '1500万', '15m'],
  ['a compact treasure', () => formatNumber(123_456_789, { compact: true }), '1.2亿', '123.5m'],
])('%s reads well in both languages', (_, format, zh, en) => {
  setLocale('zh')
  expect(format()).toBe(zh)
  setLocale('en')
  expect(format()).toBe(en)
})

test('halves are rounded away from zero as far as the nudge reaches', () => {
  expect([1.25, -1.25, 2.25, -2.25].map(roundMoney)).toEqual([1.3, -1.3, 2.3, -2.2])
  expect(() => roundMoney(undefined)).toThrow('金钱必须是有限数字: undefined')
})
