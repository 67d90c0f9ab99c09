import { expect, test } from 'vitest'
import { errorName, errorText } from './error-for-logs'
import { errorTemplate, fnv1aHex, reportKey } from './fingerprints'

const itself: Record<string, unknown> = {}
itself.itself = itself

test.each([
  [new TypeError('no'), 'TypeError', 'no'],
  ['no', 'StringError', 'no'],
  [undefined, 'UnknownError', 'unknown'],
  [{ a: 1 }, 'objectError', '{"a":1}'],
  [itself, 'objectError', '[object Object]'],
])('a thrown value is logged with the error name $1 and the text $2', (thrown, name, text) => {
  expect([errorName(thrown), errorText(thrown)]).toEqual([name, text])
})

test.each([
  [
    'Role role_1a2b3c4d missing in world 42 at /assets/maps/a1.png',
    'Role {id} missing in world {n} at /assets/maps/a1.png',
  ],
  ['load failed: /assets/items/fish.png?v=3 after 2.5 s', 'load failed: /assets/items/fish.png?v=3 after {n} s'],
  ['got {"a":{"b":[1]},"c":"d"} for 0f8fad5b-d9cb-469f-a165-70867728950e', 'got {json} for {uuid}'],
  ['build 3547be24e0ce1481 of scene=home_01', 'build {id} of scene=home_{n}'],
  [`${'7'.repeat(300)} is long`, '{id} is long'],
])('errors that differ only in ids or numbers are grouped as $1', (text, template) => {
  expect(errorTemplate(new Error(text))).toBe(template)
})

test('the fingerprint hash of a text is stable', () => {
  expect(['', 'abc', '城市'].map(fnv1aHex)).toEqual(['811c9dc5', '1a47e90b', 'e59605a9'])
})

test('crash reports are grouped by fingerprint, else by error type and text, else by message', () => {
  const exception = { values: [{ type: 'TypeError', value: 'row 7' }] }
  expect(reportKey({ fingerprint: ['a', 'b'], exception })).toBe('a|b')
  expect(reportKey({ exception })).toBe('TypeError:row {n}')
  expect(reportKey({ message: 'row 7' })).toBe('message:row {n}')
})
