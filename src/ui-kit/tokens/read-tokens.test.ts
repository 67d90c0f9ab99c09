import { afterEach, expect, test } from 'vitest'
import { cssColorToInt, readToken, readTokenNumber, tokenTextStyle } from './read-tokens'

const root = document.documentElement
afterEach(() => root.removeAttribute('style'))

test('reading a design token falls back to a second token, then to the default value', () => {
  root.style.setProperty('--px-line-2', ' 2px ')
  expect(readToken('--px-line-2')).toBe('2px')
  expect(readToken('--px-none', '--px-line-2')).toBe('2px')
  expect(readToken('--px-none', '--px-neither', 'thin')).toBe('thin')
  expect(readTokenNumber('--px-line-2')).toBe(2)
  expect(readTokenNumber('--px-none', '--px-neither', 7)).toBe(7)
})

test.each([
  ['#abc', 0xaabbcc],
  [' #232A52 ', 0x232a52],
  ['rgb(35, 42, 82)', 0x232a52],
  ['rgba(35 42 82 / 0.5)', 0x232a52],
])('the CSS color %s is converted to an integer', (color, value) => {
  expect(cssColorToInt(color)).toBe(value)
})

test('tokenTextStyle resolves the size token and keeps the other style properties', () => {
  root.style.setProperty('--px-text-18', '18px')
  expect(tokenTextStyle({ sizeToken: '--px-text-18', align: 'center' })).toMatchObject({
    fontSize: '18px',
    align: 'center',
  })
})
