import { expect, test } from 'vitest'
import { fromWire, readBack, toWire } from './wire'

const ON = '2026-05-04T03:02:01.123Z'

test.each([
  ['times are sent without a time zone', '/auth/me', { created_at: ON }, '{"created_at":"2026-05-04T03:02:01.123000"}'],
  ['ids are sent as strings by default', '/shop/entries', { id: 7 }, '{"id":"key_7"}'],
  ['the ids of posts are sent as numbers', '/game/moments', { id: 7 }, '{"id":7}'],
  ["the id of the phone's last message is sent as a string", '', { last_message_id: 7 }, '{"last_message_id":"key_7"}'],
])('%s', (_, path, body, wire) => {
  expect(toWire(body, path)).toBe(wire)
  expect(readBack(wire)).toEqual(body)
})

test('string ids in the address of a request are converted back to numbers', () => {
  expect(fromWire('/api/admin/reports/key_7/resolve?before_id=key_12')).toBe(
    '/api/admin/reports/7/resolve?before_id=12',
  )
})
