/*
 * Feeds hand-made envelopes to a consumer whose baseline is sequence number 10 of epoch `e1`, and
 * checks the outcome and which recovery was requested. `envelope` builds a valid clock update, and
 * the cases replace single fields to break one rule or another. Many tests then send a further
 * update, because the returned outcome alone doesn't show whether the baseline moved on, stayed or
 * was dropped.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { type EnvelopeConsumerOptions, createRealtimeEnvelopeConsumer } from './updates-in-order'

beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => {}))
import { packPayload } from '../testing/sample-payload'

const at = (seq: number, epoch = 'e1') => ({ epoch, seq })
const clock = { game_time: {}, paused: false }

/**
 * `changes` replaces whole top-level fields and doesn't merge nested ones, so a case that changes
 * `route` must give all of it.
 */
const envelope = (seq: number, prev: number, changes: object = {}) =>
  JSON.stringify({
    protocol_version: 75,
    cursor: at(seq),
    prev: at(prev),
    tick_marker: 't',
    kind: 'clock',
    route: { world_id: 'w', broadcast: true },
    payload_gz: packPayload(clock),
    ...changes,
  })

/**
 * Story updates must go to exactly one resident, so the default broadcast route would be refused
 * for them.
 */
const toRole = { route: { world_id: 'w', role_ids: ['r'] } }
const delta = { role_id: 'r', after_record_entry_id: 0, through_record_entry_id: 0, card_upserts: [], entries: [] }

/**
 * After this, `envelope(11, 10)` is a valid next update. A test can pass its own handlers, since
 * `options` is spread last.
 */
function consumerAt10(options: Partial<EnvelopeConsumerOptions> = {}) {
  const onHardResync = vi.fn<(error: Error) => void>()
  const onLogCatchUp = vi.fn()
  const consumer = createRealtimeEnvelopeConsumer({ getWorldId: () => 'w', onHardResync, onLogCatchUp, ...options })
  consumer.resetBaseline(at(10))
  return { ...consumer, onHardResync, onLogCatchUp }
}

test('updates that refer to the previous update are applied, even if their sequence numbers are not consecutive', () => {
  const { consumeEnvelope } = consumerAt10()
  // `map` consumes the envelopes in order, and each accepted cursor becomes the baseline of the
  // next. 17 may follow 10 because its `prev` is 10.
  expect([envelope(17, 10), envelope(18, 17), envelope(40, 18)].map(consumeEnvelope)).toEqual(Array(3).fill('applied'))
})

// With the baseline at 10, `envelope(12, 11)` fails because its `prev` is 11, so an update was
// missed. `envelope(10, 10)` has the right `prev`, but doesn't advance. The new epoch fails
// although its `prev` matches.
test.each([
  ['a missing update', envelope(12, 11)],
  ['a gap of several updates', envelope(14, 13)],
  ['an update with the same cursor as the previous update', envelope(10, 10)],
  ['an update from a new epoch', envelope(0, 10, { cursor: at(0, 'e2') })],
  ["an update that doesn't refer to the previous update", envelope(11, 10, { prev: null })],
  ['an update that is not JSON', '{'],
  ['an update without recipients', envelope(11, 10, { route: { world_id: 'w' } })],
  ['an update with another protocol version', envelope(11, 10, { protocol_version: 76 })],
  ['an update of another world', envelope(11, 10, { route: { world_id: 'x', broadcast: true } })],
  ['an unreadable payload', envelope(11, 10, { payload_gz: 'AAAA' })],
  ['an invalid clock', envelope(11, 10, { payload_gz: packPayload({ paused: 'true' }) })],
  ['a story update that is broadcast', envelope(11, 10, { kind: 'log_delta', payload_gz: packPayload(delta) })],
  [
    'a story update that is sent to two residents',
    envelope(11, 10, {
      route: { world_id: 'w', role_ids: ['r', 's'] },
      kind: 'log_delta',
      payload_gz: packPayload(delta),
    }),
  ],
  [
    'a story update that is sent to another resident',
    envelope(11, 10, { ...toRole, kind: 'log_delta', payload_gz: packPayload({ ...delta, role_id: 'x' }) }),
  ],
  [
    'a packet with another tick than its envelope',
    envelope(11, 10, { kind: 'visual', payload_gz: packPayload({ epoch: 'e1', seq: 11, tick_marker: 'u' }) }),
  ],
  [
    'a scene change that is sent to another scene',
    envelope(11, 10, {
      kind: 'scene_state',
      route: { world_id: 'w', scenes: ['park'] },
      payload_gz: packPayload({ world_id: 'w', scene: 'beach' }),
    }),
  ],
])('%s triggers one hard resync, and updates are ignored until the next snapshot', (_, broken) => {
  const { consumeEnvelope, resetBaseline, onHardResync } = consumerAt10()
  expect(consumeEnvelope(broken)).toBe('hard-resync')
  // This update would fit the old baseline. It is ignored because a snapshot is awaited, and it
  // must not call `onHardResync` again.
  expect(consumeEnvelope(envelope(11, 10))).toBe('hard-resync')
  expect(onHardResync).toHaveBeenCalledOnce()
  // The snapshot may be far ahead of the last update: the chain simply continues from 20.
  resetBaseline(at(20))
  expect(consumeEnvelope(envelope(21, 20))).toBe('applied')
})

test('an update before the first snapshot triggers a hard resync', () => {
  const { clearBaseline, consumeEnvelope, onHardResync } = consumerAt10()
  // `clearBaseline` doesn't make the consumer wait for a snapshot, so the next update still gets
  // as far as requesting one.
  clearBaseline()
  expect(consumeEnvelope(envelope(11, 10))).toBe('hard-resync')
  expect(onHardResync).toHaveBeenCalledOnce()
})

test('an update handler that throws triggers a hard resync; a handler that starts a resync itself triggers no second one', () => {
  const failing = consumerAt10({
    onClock: () => {
      throw new Error('no such time')
    },
  })
  expect(failing.consumeEnvelope(envelope(11, 10))).toBe('hard-resync')
  expect(failing.onHardResync).toHaveBeenCalledOnce()

  // The handler can refer to `resyncing` because it runs only after the assignment. It clears the
  // baseline while its own update is being applied, which the consumer notices afterwards.
  const resyncing = consumerAt10({ onClock: () => resyncing.awaitSnapshot() })
  expect(resyncing.consumeEnvelope(envelope(11, 10))).toBe('hard-resync')
  expect(resyncing.onHardResync).not.toHaveBeenCalled()
})

// The cases stop at successive steps: the kind itself, decoding, validation and the handler. Only
// the last one reaches the `onLogDelta` that throws.
test.each([
  ['log_resync', { kind: 'log_resync', payload_gz: null }],
  ['invalid_log_delta_payload', { kind: 'log_delta', payload_gz: '?' }],
  ['invalid_log_delta_body', { kind: 'log_delta', payload_gz: packPayload({ ...delta, entries: null }) }],
  ['log_delta_apply_failed', { kind: 'log_delta', payload_gz: packPayload(delta) }],
])('a story update that causes "%s" triggers a catch-up of the story, not a hard resync', (reason, changes) => {
  const { consumeEnvelope, onLogCatchUp, onHardResync } = consumerAt10({
    onLogDelta: () => {
      throw new Error('does not fit')
    },
  })
  expect(consumeEnvelope(envelope(11, 10, { ...toRole, ...changes }))).toBe('log-recovery')
  expect(onLogCatchUp).toHaveBeenCalledExactlyOnceWith('r', reason)
  // Update 12 names 11 as its predecessor, so this passes only if the failed story update still
  // moved the baseline to 11.
  expect(consumeEnvelope(envelope(12, 11))).toBe('applied')
  expect(onHardResync).not.toHaveBeenCalled()
})

test('a snapshot with another protocol version marks the client as outdated', () => {
  const { resetBaseline } = consumerAt10()
  // The version is checked before the cursor. The next line omits the version, which then counts
  // as matching, so the missing `seq` is what fails.
  expect(() => resetBaseline(at(1), 76)).toThrow(expect.objectContaining({ appVersionStale: true }))
  expect(() => resetBaseline({ epoch: 'e1' })).toThrow('realtime snapshot cursor 无效')
})
