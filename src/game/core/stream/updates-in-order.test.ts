import { beforeEach, expect, test, vi } from 'vitest'
import { type EnvelopeConsumerOptions, createRealtimeEnvelopeConsumer } from './updates-in-order'

beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => {}))
import { packPayload } from '../testing/sample-payload'

const at = (seq: number, epoch = 'e1') => ({ epoch, seq })
const clock = { game_time: {}, paused: false }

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

const toRole = { route: { world_id: 'w', role_ids: ['r'] } }
const delta = { role_id: 'r', after_record_entry_id: 0, through_record_entry_id: 0, card_upserts: [], entries: [] }

/** A consumer whose copy stands at position 10. */
function consumerAt10(options: Partial<EnvelopeConsumerOptions> = {}) {
  const onHardResync = vi.fn<(error: Error) => void>()
  const onLogCatchUp = vi.fn()
  const consumer = createRealtimeEnvelopeConsumer({ getWorldId: () => 'w', onHardResync, onLogCatchUp, ...options })
  consumer.resetBaseline(at(10))
  return { ...consumer, onHardResync, onLogCatchUp }
}

test('each update follows the one before, whatever their distance', () => {
  const { consumeEnvelope } = consumerAt10()
  expect([envelope(17, 10), envelope(18, 17), envelope(40, 18)].map(consumeEnvelope)).toEqual(Array(3).fill('applied'))
})

test.each([
  ['sent twice', envelope(12, 11)],
  ['a gap', envelope(14, 13)],
  ['the position of the last one', envelope(10, 10)],
  ['a new epoch', envelope(0, 10, { cursor: at(0, 'e2') })],
  ['no word of the one before', envelope(11, 10, { prev: null })],
  ['not JSON', '{'],
  ['a route to nobody', envelope(11, 10, { route: { world_id: 'w' } })],
  ['another protocol', envelope(11, 10, { protocol_version: 76 })],
  ['another world', envelope(11, 10, { route: { world_id: 'x', broadcast: true } })],
  ['an unreadable payload', envelope(11, 10, { payload_gz: 'AAAA' })],
  ['a clock that is none', envelope(11, 10, { payload_gz: packPayload({ paused: 'true' }) })],
  ['a private story told to everybody', envelope(11, 10, { kind: 'log_delta', payload_gz: packPayload(delta) })],
  [
    'a private story told to two',
    envelope(11, 10, {
      route: { world_id: 'w', role_ids: ['r', 's'] },
      kind: 'log_delta',
      payload_gz: packPayload(delta),
    }),
  ],
  [
    "somebody else's story",
    envelope(11, 10, { ...toRole, kind: 'log_delta', payload_gz: packPayload({ ...delta, role_id: 'x' }) }),
  ],
  [
    'a packet of another tick',
    envelope(11, 10, { kind: 'visual', payload_gz: packPayload({ epoch: 'e1', seq: 11, tick_marker: 'u' }) }),
  ],
  [
    'a scene other than addressed',
    envelope(11, 10, {
      kind: 'scene_state',
      route: { world_id: 'w', scenes: ['park'] },
      payload_gz: packPayload({ world_id: 'w', scene: 'beach' }),
    }),
  ],
])('%s throws the copy away, once until the next snapshot', (_, broken) => {
  const { consumeEnvelope, resetBaseline, onHardResync } = consumerAt10()
  expect(consumeEnvelope(broken)).toBe('hard-resync')
  expect(consumeEnvelope(envelope(11, 10))).toBe('hard-resync')
  expect(onHardResync).toHaveBeenCalledOnce()
  resetBaseline(at(20))
  expect(consumeEnvelope(envelope(21, 20))).toBe('applied')
})

test('an update before any snapshot asks for one', () => {
  const { clearBaseline, consumeEnvelope, onHardResync } = consumerAt10()
  clearBaseline()
  expect(consumeEnvelope(envelope(11, 10))).toBe('hard-resync')
  expect(onHardResync).toHaveBeenCalledOnce()
})

test('a handler that fails, or starts a resync itself, leaves nothing to build on', () => {
  const failing = consumerAt10({
    onClock: () => {
      throw new Error('no such time')
    },
  })
  expect(failing.consumeEnvelope(envelope(11, 10))).toBe('hard-resync')
  expect(failing.onHardResync).toHaveBeenCalledOnce()

  const resyncing = consumerAt10({ onClock: () => resyncing.awaitSnapshot() })
  expect(resyncing.consumeEnvelope(envelope(11, 10))).toBe('hard-resync')
  expect(resyncing.onHardResync).not.toHaveBeenCalled()
})

test.each([
  ['log_resync', { kind: 'log_resync', payload_gz: null }],
  ['invalid_log_delta_payload', { kind: 'log_delta', payload_gz: '?' }],
  ['invalid_log_delta_body', { kind: 'log_delta', payload_gz: packPayload({ ...delta, entries: null }) }],
  ['log_delta_apply_failed', { kind: 'log_delta', payload_gz: packPayload(delta) }],
])('%s heals one story and holds up nothing else', (reason, changes) => {
  const { consumeEnvelope, onLogCatchUp, onHardResync } = consumerAt10({
    onLogDelta: () => {
      throw new Error('does not fit')
    },
  })
  expect(consumeEnvelope(envelope(11, 10, { ...toRole, ...changes }))).toBe('log-recovery')
  expect(onLogCatchUp).toHaveBeenCalledExactlyOnceWith('r', reason)
  expect(consumeEnvelope(envelope(12, 11))).toBe('applied')
  expect(onHardResync).not.toHaveBeenCalled()
})

test('a snapshot of another protocol says that the page is too old', () => {
  const { resetBaseline } = consumerAt10()
  expect(() => resetBaseline(at(1), 76)).toThrow(expect.objectContaining({ appVersionStale: true }))
  expect(() => resetBaseline({ epoch: 'e1' })).toThrow('realtime snapshot cursor 无效')
})
