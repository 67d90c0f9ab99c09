import { expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { formatMoney, formatNumber, roundMoney } from './money'

test.each<[string, () => string, zh: string, en: string]>([
  ['money has thousands separators and a currency', () => formatMoney(1234.56), '1,234.6元', '$1,234.6'],
  ['a negative amount of money starts with a minus sign', () => formatMoney(-5), '-5元', '-$5'],
  ['an amount of money that rounds to zero has no minus sign', () => formatMoney(-0.04), '0元', '$0'],
  ['an amount of money may be given as a string', () => formatMoney('12.25'), '12.3元', '$12.3'],
  ['a compact number below 10,000 is not shortened', () => formatNumber(9999, { compact: true }), '9,999', '9,999'],
  ['a negative compact number is shortened', () => formatNumber(-12_345, { compact: true }), '-1.2万', '-12.3k'],
  ['a compact number in the millions is shortened', () => formatNumber(15_000_000, { compact: true }), '1500万', '15m'],
  [
    'a compact number above 100 million is shortened',
    () => formatNumber(123_456_789, { compact: true }),
    '1.2亿',
    '123.5m',
  ],
])('%s, in both languages', (_, format, zh, en) => {
  setLocale('zh')
  expect(format()).toBe(zh)
  setLocale('en')
  expect(format()).toBe(en)
})

test('money is rounded to one decimal, and a missing amount throws', () => {
  expect([1.25, -1.25, 2.25, -2.25].map(roundMoney)).toEqual([1.3, -1.3, 2.3, -2.2])
  expect(() => roundMoney(undefined)).toThrow('金钱必须是有限数字: undefined')
})
