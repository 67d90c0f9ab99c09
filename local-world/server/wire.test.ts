import { expect, test } from 'vitest'
import { fromWire, readBack, toWire } from './wire'

const ON = '2026-05-04T03:02:01.123Z'

test.each([
  ['times name no zone', '/auth/me', { created_at: ON }, '{"created_at":"2026-05-04T03:02:01.123000"}'],
  ['ids are texts where nothing says otherwise', '/shop/entries', { id: 7 }, '{"id":"key_7"}'],
  ['posts have numbers', '/game/moments', { id: 7 }, '{"id":7}'],
  ['a message is the same one on the phone and in its page', '', { last_message_id: 7 }, '{"last_message_id":"key_7"}'],
])('%s', (_, path, body, wire) => {
  expect(toWire(body, path)).toBe(wire)
  expect(readBack(wire)).toEqual(body)
})

test('a client hands the ids back as it got them', () => {
  expect(fromWire('/api/admin/reports/key_7/resolve?before_id=key_12')).toBe(
    '/api/admin/reports/7/resolve?before_id=12',
  )
})
