/*
 * Checks that each update continues the chain of cursors, decodes its payload and passes it to the
 * handler for its kind. `consumeEnvelope` tests the envelope, version, world and cursor, then
 * branches to `consumeLog` for story updates or `consumeChange` for the others. `baseline` and
 * `awaitsSnapshot` hold the shared state: a handled update moves the baseline, and a hard resync
 * drops it. The owner must call `resetBaseline` with a snapshot's cursor before updates can be
 * applied, and again after every hard resync.
 */
import { PROTOCOL_VERSION } from '@/app/http/protocol-version'
import type { VisualPacket } from '../playback/packets'
import type { ClockState } from '../world/records'
import { RealtimeFailure } from './connection-failure'
import { isFilledText, isObject } from './json-checks'
import {
  type EnvelopeRoute,
  type FurnitureUpdate,
  type LogDelta,
  type RealtimeEnvelope,
  type SceneStateSignal,
  type StatePartUpdate,
  type StreamCursor,
  decodeEnvelopePayload,
  isClockState,
  isCursor,
  isFurnitureUpdate,
  isSceneStateSignal,
  parseRealtimeEnvelope,
  sameCursor,
  validateLogDelta,
  validateStateUpdate,
  validateVisualPacketHeader,
} from './protocol'

/**
 * Handed to the handlers together with the payload. `cursor` is that of the update being applied;
 * the baseline moves to it only after the handler has returned.
 */
export interface DeliveryContext {
  cursor: StreamCursor
  tickMarker: string
  route: EnvelopeRoute
}

/**
 * The first reason is the update's own request. The others arise when a `log_delta` can't be
 * decoded, validated or applied, in that order.
 */
type LogCatchUpReason = 'log_resync' | 'invalid_log_delta_payload' | 'invalid_log_delta_body' | 'log_delta_apply_failed'

export interface EnvelopeConsumerOptions {
  getWorldId(): string | null
  onHardResync(error: Error): void // called when the whole world must be fetched again
  onState?(update: StatePartUpdate, context: DeliveryContext): void
  onVisual?(packet: VisualPacket, context: DeliveryContext): void
  onSceneState?(signal: SceneStateSignal, context: DeliveryContext): void
  onFurniture?(update: FurnitureUpdate, context: DeliveryContext): void
  onClock?(clock: ClockState, context: DeliveryContext): void
  onLogDelta?(delta: LogDelta, context: DeliveryContext): void
  onLogCatchUp?(roleId: string, reason: LogCatchUpReason): unknown // called when a resident's story lacks entries
}

export type RealtimeEnvelopeConsumer = ReturnType<typeof createRealtimeEnvelopeConsumer>

/**
 * After `applied` and `log-recovery` the chain goes on with the next update. `hard-resync` is also
 * returned for updates that are ignored while a snapshot is awaited.
 */
type EnvelopeOutcome = 'applied' | 'hard-resync' | 'log-recovery'

/**
 * Applies updates one by one, each only if it follows the one before. After a gap or an invalid update, the whole world
 * is fetched again. A `log_delta` adds entries to a resident's story. If it names the right resident, but is otherwise
 * invalid, only the missing entries are fetched.
 */
export function createRealtimeEnvelopeConsumer(options: EnvelopeConsumerOptions) {
  let baseline: StreamCursor | null = null // the cursor that the next update must follow
  let awaitsSnapshot = false // true during a resync: updates are ignored until a new snapshot is applied

  function hardResync(message: string, cause?: unknown): EnvelopeOutcome {
    // The state changes before the callback runs. If the callback applies a snapshot at once,
    // `resetBaseline` has the last word; in the reverse order, its new baseline would be wiped
    // out.
    baseline = null
    awaitsSnapshot = true
    options.onHardResync(new Error(message, cause === undefined ? undefined : { cause }))
    return 'hard-resync'
  }

  // Nobody waits for this promise, so a failed catch-up is logged here. Otherwise it would become
  // an unhandled rejection.
  async function catchUpLog(roleId: string, reason: LogCatchUpReason): Promise<void> {
    try {
      await options.onLogCatchUp?.(roleId, reason)
    } catch (error) {
      console.warn(`角色 ${roleId} 日志补齐失败`, error)
    }
  }

  function consumeEnvelope(data: unknown): EnvelopeOutcome {
    // Updates may keep arriving while the snapshot is fetched. Returning here keeps one break in
    // the chain from calling `onHardResync` for each of them.
    if (awaitsSnapshot) return 'hard-resync'
    let sent = data
    // Anything but a string is taken as already parsed, and goes straight to the format check.
    if (typeof data === 'string') {
      try {
        sent = JSON.parse(data)
      } catch {
        return hardResync('realtime envelope JSON 无效')
      }
    }
    const envelope = parseRealtimeEnvelope(sent)
    if (!envelope) return hardResync('realtime envelope 或 route 格式无效')
    const { cursor, prev, protocol_version, route } = envelope
    // This doesn't mark the client as outdated yet. That happens in `resetBaseline`, if the
    // snapshot's version differs too.
    if (protocol_version !== PROTOCOL_VERSION) return hardResync(versionMismatch('realtime', protocol_version))
    if (route.world_id !== options.getWorldId()) return hardResync('realtime route world_id 与当前世界不一致')
    if (!baseline) return hardResync('realtime update 到达时尚未建立 snapshot cursor 基线')
    // Sequence numbers must grow, but may skip. With the baseline at 10, an update with `prev` 10
    // and `seq` 17 follows; one with `prev` 11 and `seq` 12 doesn't, because 11 never arrived. A
    // new epoch breaks the chain even if `prev` matches.
    const follows = prev && sameCursor(prev, baseline) && cursor.epoch === baseline.epoch && cursor.seq > baseline.seq
    if (!follows) return hardResync('realtime per-subscriber cursor 链断裂或 epoch 改变')
    const isLog = envelope.kind === 'log_delta' || envelope.kind === 'log_resync'
    return isLog ? consumeLog(envelope) : consumeChange(envelope)
  }

  const versionMismatch = (what: string, actual: unknown) =>
    `${what} protocol_version 不匹配: expected=${PROTOCOL_VERSION}, actual=${String(actual)}`

  function consumeLog({ kind, cursor, tick_marker, route, payload_gz }: RealtimeEnvelope): EnvelopeOutcome {
    const [roleId, ...others] = route.role_ids
    // Without exactly one resident, it is unclear whose story to catch up on, so the milder
    // recovery is not possible.
    if (roleId === undefined || others.length > 0 || route.scenes.length > 0) {
      return hardResync('私有日志 update 使用了无效 route')
    }
    const recover = (reason: LogCatchUpReason): EnvelopeOutcome => {
      // The baseline moves on although the entries were not applied. The catch-up fetches them
      // separately, and without this step the next update would seem to follow a gap and cause a
      // hard resync.
      baseline = cursor
      void catchUpLog(roleId, reason)
      return 'log-recovery'
    }
    if (kind === 'log_resync') return recover('log_resync')
    let payload: unknown
    try {
      payload = decodeEnvelopePayload(payload_gz)
    } catch {
      return recover('invalid_log_delta_payload')
    }
    // Checked before the full validation, so a story meant for another resident causes a hard
    // resync even if its body is invalid as well. A payload without a usable `role_id` passes here
    // and is left to the validation, which can lead to a catch-up.
    if (isObject(payload) && isFilledText(payload.role_id) && payload.role_id !== roleId) {
      return hardResync('log_delta payload role_id 与私有 route 不一致')
    }
    const delta = validateLogDelta(payload)
    if (!delta) return recover('invalid_log_delta_body')
    try {
      options.onLogDelta?.(delta, { cursor, tickMarker: tick_marker, route })
    } catch (error) {
      console.warn(`角色 ${roleId} 日志增量无法应用`, error)
      return recover('log_delta_apply_failed')
    }
    return accept(cursor)
  }

  function consumeChange({ kind, cursor, tick_marker, route, payload_gz }: RealtimeEnvelope): EnvelopeOutcome {
    let payload: unknown
    try {
      payload = decodeEnvelopePayload(payload_gz)
    } catch {
      return hardResync(`realtime ${kind} payload 解码失败`)
    }
    const context: DeliveryContext = { cursor, tickMarker: tick_marker, route }
    try {
      const fault = handOut(kind, payload, context)
      // The cursor is accepted only after the handler has returned, so the baseline never names a
      // change that failed.
      return fault === null ? accept(cursor) : hardResync(fault)
    } catch (error) {
      // The handler may have thrown halfway through its changes, so the update isn't skipped: the
      // whole world is fetched again.
      return hardResync(`realtime ${kind} payload 应用失败`, error)
    }
  }

  /** Passes the payload to its handler. Returns what is wrong with the payload, or null. */
  function handOut(kind: RealtimeEnvelope['kind'], payload: unknown, context: DeliveryContext): string | null {
    if (kind === 'state') {
      const update = validateStateUpdate(payload)
      if (!update) return 'realtime state payload 格式无效'
      options.onState?.(update, context)
    } else if (kind === 'visual') {
      const packet = validateVisualPacketHeader(payload)
      if (!packet) return 'realtime visual payload 格式无效'
      // The packet carries a tick marker of its own. If the envelope says `t` and the packet `u`,
      // they don't belong together.
      if (packet.tick_marker !== context.tickMarker) return 'realtime visual tick_marker 与 envelope 不一致'
      options.onVisual?.(packet, context)
    } else if (kind === 'furniture') {
      if (!isFurnitureUpdate(payload)) return 'Invalid furniture scene update'
      options.onFurniture?.(payload, context)
    } else if (kind === 'scene_state') {
      const { scenes } = context.route
      // The route must name exactly one scene, and the payload the same one. A signal for `beach`
      // that was sent to `['park']` is refused, as is one for another world.
      const isMeant =
        isSceneStateSignal(payload) &&
        payload.world_id === options.getWorldId() &&
        scenes.length === 1 &&
        scenes[0] === payload.scene
      if (!isMeant) return 'realtime scene_state signal 格式无效'
      options.onSceneState?.(payload, context)
    } else if (kind === 'clock') {
      if (!isClockState(payload)) return 'realtime clock payload 格式无效'
      options.onClock?.(payload, context)
    } else kind satisfies 'log_delta' | 'log_resync' // `consumeLog` handles these
    // Also reached if the options have no handler for this kind. The update then counts as
    // applied, and the chain stays intact.
    return null
  }

  function accept(cursor: StreamCursor): EnvelopeOutcome {
    // `consumeEnvelope` made sure that there was a baseline, so it can only have been cleared
    // while the handler ran. Setting it to this cursor would undo that, and `onHardResync` isn't
    // called a second time.
    if (!baseline) return 'hard-resync' // the update's handler has requested a new snapshot
    baseline = cursor
    return 'applied'
  }

  return {
    consumeEnvelope,

    /** Called when a snapshot is applied. */
    resetBaseline(cursor: unknown, protocolVersion: unknown = PROTOCOL_VERSION): void {
      // A snapshot without a version counts as matching. Both checks come before any assignment,
      // so after a throw the state is as before, and a consumer that awaits a snapshot goes on
      // ignoring updates.
      if (protocolVersion !== PROTOCOL_VERSION) {
        throw new RealtimeFailure(versionMismatch('realtime snapshot', protocolVersion), { appVersionStale: true })
      }
      if (!isCursor(cursor)) throw new Error('realtime snapshot cursor 无效')
      // Copies the two fields, so that later changes to the snapshot's own object can't move the
      // baseline.
      baseline = { epoch: cursor.epoch, seq: cursor.seq }
      awaitsSnapshot = false
    },

    // For a caller that fetches the snapshot itself: updates are ignored from now on, without a
    // call to `onHardResync`. It may be called from inside an update handler.
    awaitSnapshot(): void {
      baseline = null
      awaitsSnapshot = true
    },

    // Unlike after `awaitSnapshot`, the next valid update for the current world is not ignored,
    // but requests a hard resync.
    clearBaseline(): void {
      baseline = null
      awaitsSnapshot = false
    },
  }
}
