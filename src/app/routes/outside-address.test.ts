import { expect, test } from 'vitest'
import { safeAddress } from './outside-address'

test.each([
  ['https://pay.example/o/1', 'https://pay.example/o/1'],
  ['/api/checkout/abc', `${location.origin}/api/checkout/abc`],
  ['http://pay.example/o/1', null],
  ['//pay.example/o/1', null],
  [' JavaScript:alert(1)', null],
  ['data:text/html,<script>1</script>', null],
  [`blob:${location.origin}/1234`, null],
  ['https://', null],
  [' ', null],
  [undefined, null],
])('the safe form of the external address "%s" is %s', (given, address) => {
  expect(safeAddress(given)).toBe(address)
})
