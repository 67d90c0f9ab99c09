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
  ['an epoch is never empty', { epoch: '', seq: 1 }, false],
  ['a position is a whole number', { epoch: 'e', seq: 1.5 }, false],
  ['positions begin at 0', { epoch: 'e', seq: 0 }, true],
  ['beyond exact numbers nothing can be compared', { epoch: 'e', seq: 2 ** 53 }, false],
])('cursor: %s', (_, cursor, valid) => expect(isCursor(cursor)).toBe(valid))

test.each([
  ['everybody', { broadcast: true }, true],
  ['everybody and somebody', { broadcast: true, role_ids: ['a'] }, false],
  ['nobody', {}, false],
  ['one scene, the rest left out', { scenes: ['park'], role_ids: null }, true],
  ['somebody twice', { role_ids: ['a', 'a'] }, false],
  ['an empty id', { role_ids: [''] }, false],
  ['a broadcast that is no boolean', { broadcast: 'yes' }, false],
])('route to %s', (_, route, valid) => {
  expect(normalizeEnvelopeRoute({ world_id: 'w', ...route }) !== null).toBe(valid)
})

test('an envelope keeps its seven fields and gets its defaults', () => {
  const cursor = { epoch: 'e', seq: 3 }
  const sent = {
    protocol_version: 75,
    cursor,
    tick_marker: 't',
    kind: 'clock',
    route: { world_id: 'w', broadcast: true },
  }
  expect(parseRealtimeEnvelope({ ...sent, extra: 1 })).toEqual({
    ...sent,
    prev: null,
    payload_gz: null,
    route: { world_id: 'w', broadcast: true, role_ids: [], scenes: [] },
  })
  expect(parseRealtimeEnvelope({ ...sent, kind: 'gossip' })).toBeNull()
  expect(parseRealtimeEnvelope({ ...sent, prev: { epoch: 'e' } })).toBeNull()
})

const LONG = Array.from({ length: 6000 }, (_, index) => Math.sin(index)) // larger than most payloads, packed or not

test('a payload survives its packing, padded or not', () => {
  for (const value of [{ a: '早' }, { a: '早安' }, { a: '早安，' }, LONG]) {
    const packed = packPayload(value)
    expect(decodeEnvelopePayload(packed)).toEqual(value)
    expect(decodeEnvelopePayload(packed.replace(/=+$/, ''))).toEqual(value)
  }
  expect(decodeEnvelopePayload(null)).toBeNull()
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

function readOrRefuse(packed: Uint8Array): unknown {
  try {
    return decodeEnvelopePayload(btoa(String.fromCharCode(...packed)))
  } catch {
    return 'refused'
  }
}

test('whichever bit of a payload flips on its way, nothing false is read from it', () => {
  const sent = { money: 1_234_567, name: 'Mei', items: [1, 2, 3, 4, 5] }
  const packed = Uint8Array.from(atob(packPayload(sent)), (char) => char.charCodeAt(0))
  for (let bit = 0; bit < packed.length * 8; bit += 1) {
    const damaged = packed.map((byte, index) => (index === bit >> 3 ? byte ^ (1 << (bit % 8)) : byte))
    expect([sent, 'refused']).toContainEqual(readOrRefuse(damaged)) // some bits, such as the date's, don't matter
  }
})

const status = (changes: object) => ({ part: 'role_public_status', operation: 'replace', key: 'r', payload: changes })

test.each([
  ['weather', { part: 'weather', operation: 'replace', key: null, payload: { weather: 'rainy' } }, true],
  ['weather without a key field', { part: 'weather', operation: 'replace', payload: {} }, false],
  ['weather that goes away', { part: 'weather', operation: 'remove', key: null, payload: null }, false],
  ['a farm that goes away', { part: 'farm', operation: 'remove', key: 'f', payload: null }, true],
  ['a farm that goes and stays', { part: 'farm', operation: 'remove', key: 'f', payload: {} }, false],
  ['a list in place of a record', { part: 'farm', operation: 'replace', key: 'f', payload: [] }, false],
  ['an unknown part', { part: 'moon', operation: 'replace', key: null, payload: {} }, false],
  ['an idle resident', status({ active_activity: null }), true],
  [
    'an activity in one language',
    status({ active_activity: { activity_type: 'A', description: { zh: '吃' } } }),
    false,
  ],
  ['an activity without words', status({ active_activity: { activity_type: 'A', description: '' } }), false],
  ['a reason in three languages', status({ call_block_reason: { zh: '忙', en: 'Busy', fr: 'Occupé' } }), false],
])('state: %s', (_, update, valid) => expect(validateStateUpdate(update)).toBe(valid ? update : null))

test('a place takes 24 pieces of furniture, each somewhere', () => {
  const piece = { id: 'a', template_id: 't', position: { x: 1, y: 2 } }
  const update = (count: number, changes = {}) => ({
    place_id: 'p',
    furniture: Array.from({ length: count }, () => ({ ...piece, ...changes })),
  })
  expect(isFurnitureUpdate(update(24))).toBe(true)
  expect(isFurnitureUpdate(update(25))).toBe(false)
  expect(isFurnitureUpdate(update(1, { position: { x: NaN, y: 0 } }))).toBe(false)
  expect(isFurnitureUpdate(update(1, { position: { x: 0, y: 0, supportId: '' } }))).toBe(false)
})

test('a clock says whether it runs', () => {
  expect(isClockState({ game_time: {}, paused: false })).toBe(true)
  expect(isClockState({ game_time: {}, paused: 'true' })).toBe(false)
})

const at = { current_datetime: '2026-03-02T08:00:00' }
const event = { record_entry_id: 1, card_id: 'c', kind: 'event', source_aggregate_id: 'a', game_time: at }

test.each([
  ['a decision', { ...event, decision: {} }, true],
  ['a phase', { ...event, phase: {}, phase_id: 'p' }, true],
  ['a phase without its id', { ...event, phase: {}, phase_id: '' }, false],
  ['decision and phase at once', { ...event, decision: {}, phase: {}, phase_id: 'p' }, false],
  ['neither', event, false],
  ['a notice', { record_entry_id: 1, card_id: 'c', kind: 'standalone', game_time: at, item: {} }, true],
  ['an entry numbered 0', { ...event, decision: {}, record_entry_id: 0 }, false],
])('log delta with %s', (_, entry, valid) => {
  const delta = {
    role_id: 'r',
    after_record_entry_id: 0,
    through_record_entry_id: 1,
    card_upserts: [],
    entries: [entry],
  }
  expect(validateLogDelta(delta)).toBe(valid ? delta : null)
  expect(validateLogDelta({ ...delta, after_record_entry_id: 2 })).toBeNull()
  expect(validateLogDelta({ ...delta, card_upserts: [{ card_id: 'c' }] })).toBeNull()
})
