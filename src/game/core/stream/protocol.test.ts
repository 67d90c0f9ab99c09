/*
 * Checks what the stream's validators accept and refuse, mostly as tables of a description, an
 * input and the expected verdict. The inputs are kept otherwise valid, so that one detail decides
 * each row. Payloads go through `packPayload` and back through the decoder, and are also damaged
 * on purpose. Where a validator returns the value itself, `toBe` also shows that it is the same
 * object and not a copy.
 */
import { expect, test } from 'vitest'
import {
  decodeEnvelopePayload,
  isClockState,
  isCursor,
  isFurnitureUpdate,
  normalizeEnvelopeRoute,
  parseRealtimeEnvelope,
  validateLogDelta,
  validateStateUpdate,
} from './protocol'
import { packPayload } from '../testing/sample-payload'

test.each([
  ['an empty epoch is invalid', { epoch: '', seq: 1 }, false],
  ['a fractional position is invalid', { epoch: 'e', seq: 1.5 }, false],
  ['position 0 is valid', { epoch: 'e', seq: 0 }, true],
  ['a position above the largest safe integer is invalid', { epoch: 'e', seq: 2 ** 53 }, false],
])('cursor: %s', (_, cursor, valid) => expect(isCursor(cursor)).toBe(valid))

// A row with `role_ids: null` counts as one without the field, so it takes the default, an empty
// list.
test.each([
  ['a broadcast is valid', { broadcast: true }, true],
  ['a broadcast with a resident is invalid', { broadcast: true, role_ids: ['a'] }, false],
  ['no recipient at all is invalid', {}, false],
  ['a scene without any resident is valid', { scenes: ['park'], role_ids: null }, true],
  ['the same resident twice is invalid', { role_ids: ['a', 'a'] }, false],
  ['an empty resident id is invalid', { role_ids: [''] }, false],
  ['a broadcast flag that is not a boolean is invalid', { broadcast: 'yes' }, false],
])('recipients of an update: %s', (_, route, valid) => {
  // Each row gets a valid world id here, so only its recipients decide.
  expect(normalizeEnvelopeRoute({ world_id: 'w', ...route }) !== null).toBe(valid)
})

test('an envelope is read with its known fields and defaults; an invalid one is rejected', () => {
  const cursor = { epoch: 'e', seq: 3 }
  // The parser accepts whole versions from 1 up, so 75 is not a required value. `prev` and
  // `payload_gz` are left out to show their defaults.
  const sent = {
    protocol_version: 75,
    cursor,
    tick_marker: 't',
    kind: 'clock',
    route: { world_id: 'w', broadcast: true },
  }
  // The result is a new object: `extra` is gone, and the missing fields are filled with null or
  // empty lists.
  expect(parseRealtimeEnvelope({ ...sent, extra: 1 })).toEqual({
    ...sent,
    prev: null,
    payload_gz: null,
    route: { world_id: 'w', broadcast: true, role_ids: [], scenes: [] },
  })
  expect(parseRealtimeEnvelope({ ...sent, kind: 'gossip' })).toBeNull()
  // A `prev` without a seq refuses the whole envelope. It is not treated like a missing one, which
  // would become null.
  expect(parseRealtimeEnvelope({ ...sent, prev: { epoch: 'e' } })).toBeNull()
})

const LONG = Array.from({ length: 6000 }, (_, index) => Math.sin(index)) // larger than most payloads, packed or not

test('a packed payload is read with or without padding; a malformed one is rejected', () => {
  for (const value of [{ a: '早' }, { a: '早安' }, { a: '早安，' }, LONG]) {
    const packed = packPayload(value)
    expect(decodeEnvelopePayload(packed)).toEqual(value)
    // Only the padding at the end is cut off, as the decoder must accept both forms.
    expect(decodeEnvelopePayload(packed.replace(/=+$/, ''))).toEqual(value)
  }
  expect(decodeEnvelopePayload(null)).toBeNull()
  // These fail at different stages. 'abcde' has a length that base64 cannot have, and 'ab-_' uses
  // digits of the URL variant, which `atob` refuses. The texts with spaces or a line break would
  // pass `atob`, but their length no longer fits the decoded bytes. The last one keeps 12 digits,
  // thus 9 bytes, which is less than the 10 bytes of a gzip header.
  for (const broken of [
    '',
    'abcde',
    'ab-_',
    'aGVsbG8=',
    `${packPayload('x')}====`,
    ` ${packPayload('xy')} `,
    `${packPayload('xy')}\n`,
    packPayload('xyz').replace('H', 'H '),
    packPayload('x').slice(0, 12),
  ]) {
    expect(() => decodeEnvelopePayload(broken)).toThrow()
  }
})

/**
 * Turns a thrown error into a value, so that the loop below can compare both outcomes in one
 * expectation. The spread passes each byte as an argument, which suits a short payload but not one
 * as long as LONG.
 */
function readOrRefuse(packed: Uint8Array): unknown {
  try {
    return decodeEnvelopePayload(btoa(String.fromCharCode(...packed)))
  } catch {
    return 'refused'
  }
}

test('a payload with any single flipped bit is either rejected or read correctly', () => {
  const sent = { money: 1_234_567, name: 'Mei', items: [1, 2, 3, 4, 5] }
  const packed = Uint8Array.from(atob(packPayload(sent)), (char) => char.charCodeAt(0))
  for (let bit = 0; bit < packed.length * 8; bit += 1) {
    // `bit >> 3` selects the byte and `bit % 8` the bit in it: bit 19 flips the 8 in byte 2. `map`
    // makes a new array, so the damage does not add up over the rounds.
    const damaged = packed.map((byte, index) => (index === bit >> 3 ? byte ^ (1 << (bit % 8)) : byte))
    expect([sent, 'refused']).toContainEqual(readOrRefuse(damaged)) // some bits don't matter, such as the date's
  }
})

/**
 * Part, operation and key are valid here, so the payload alone decides.
 */
const status = (changes: object) => ({ part: 'role_public_status', operation: 'replace', key: 'r', payload: changes })

// The key must be exactly null for weather, so leaving it out is refused, as undefined is not
// null. Weather also cannot be removed, only replaced, whereas a farm can.
test.each([
  ['new weather is valid', { part: 'weather', operation: 'replace', key: null, payload: { weather: 'rainy' } }, true],
  ['weather without a key field is invalid', { part: 'weather', operation: 'replace', payload: {} }, false],
  ['removing the weather is invalid', { part: 'weather', operation: 'remove', key: null, payload: null }, false],
  ['removing a farm is valid', { part: 'farm', operation: 'remove', key: 'f', payload: null }, true],
  ['removing a farm with a payload is invalid', { part: 'farm', operation: 'remove', key: 'f', payload: {} }, false],
  ['an array as the payload is invalid', { part: 'farm', operation: 'replace', key: 'f', payload: [] }, false],
  ['an unknown part is invalid', { part: 'moon', operation: 'replace', key: null, payload: {} }, false],
  ['a resident without an activity is valid', status({ active_activity: null }), true],
  [
    'an activity description in only one language is invalid',
    status({ active_activity: { activity_type: 'A', description: { zh: '吃' } } }),
    false,
  ],
  [
    'an empty activity description is invalid',
    status({ active_activity: { activity_type: 'A', description: '' } }),
    false,
  ],
  [
    'a text in three languages is invalid',
    status({ call_block_reason: { zh: '忙', en: 'Busy', fr: 'Occupé' } }),
    false,
  ],
])('state update: %s', (_, update, valid) => expect(validateStateUpdate(update)).toBe(valid ? update : null))

test('a place has at most 24 pieces of furniture, each with a valid position', () => {
  const piece = { id: 'a', template_id: 't', position: { x: 1, y: 2 } }
  // The pieces all share the id 'a' and 24 of them still pass, so ids need not be unique.
  // `changes` replaces whole fields: a new position takes the place of the old one.
  const update = (count: number, changes = {}) => ({
    place_id: 'p',
    furniture: Array.from({ length: count }, () => ({ ...piece, ...changes })),
  })
  expect(isFurnitureUpdate(update(24))).toBe(true)
  expect(isFurnitureUpdate(update(25))).toBe(false)
  expect(isFurnitureUpdate(update(1, { position: { x: NaN, y: 0 } }))).toBe(false)
  expect(isFurnitureUpdate(update(1, { position: { x: 0, y: 0, supportId: '' } }))).toBe(false)
})

test('a clock update needs a boolean that says whether the clock is paused', () => {
  // An empty `game_time` is enough, as the guard asks only for an object there.
  expect(isClockState({ game_time: {}, paused: false })).toBe(true)
  expect(isClockState({ game_time: {}, paused: 'true' })).toBe(false)
})

const at = { current_datetime: '2026-03-02T08:00:00' }
/**
 * Has neither a decision nor a phase, so it is invalid by itself; the rows add what they need.
 */
const event = { record_entry_id: 1, card_id: 'c', kind: 'event', source_aggregate_id: 'a', game_time: at }

test.each([
  ['a decision is valid', { ...event, decision: {} }, true],
  ['a phase is valid', { ...event, phase: {}, phase_id: 'p' }, true],
  ['a phase without its id is invalid', { ...event, phase: {}, phase_id: '' }, false],
  ['an event with both a decision and a phase is invalid', { ...event, decision: {}, phase: {}, phase_id: 'p' }, false],
  ['an event without a decision or a phase is invalid', event, false],
  ['a notice is valid', { record_entry_id: 1, card_id: 'c', kind: 'standalone', game_time: at, item: {} }, true],
  ['an entry with the id 0 is invalid', { ...event, decision: {}, record_entry_id: 0 }, false],
])('story update: %s', (_, entry, valid) => {
  const delta = {
    role_id: 'r',
    after_record_entry_id: 0,
    through_record_entry_id: 1,
    card_upserts: [],
    entries: [entry],
  }
  expect(validateLogDelta(delta)).toBe(valid ? delta : null)
  // The range would run backwards, from 2 to 1. This line and the next prove something only in
  // rows with a valid entry, as an invalid one gives null anyway.
  expect(validateLogDelta({ ...delta, after_record_entry_id: 2 })).toBeNull()
  // One incomplete card refuses the whole delta, even if its entries are valid.
  expect(validateLogDelta({ ...delta, card_upserts: [{ card_id: 'c' }] })).toBeNull()
})
