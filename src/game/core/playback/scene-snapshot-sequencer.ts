/**
 * Keeps three kinds of updates in order: visual packets, the furniture of a place, and the state of a whole scene. The
 * stream only announces a scene's state, which must then be fetched. Until that has arrived, later updates of the three
 * kinds wait.
 */
import type { FurnitureUpdate, SceneStateSignal, StreamCursor } from '../stream/protocol'
import type { DeliveryContext } from '../stream/updates-in-order'
import type { SceneSnapshot } from '../world/records'
import { validateSceneSnapshot } from '../world/snapshot-check'
import type { VisualPacket } from './packets'

const MOST_HELD = 256

interface SceneSnapshotSequencerOptions {
  getRoleId(): string | null
  enqueueVisual(packet: VisualPacket, context: DeliveryContext): void
  enqueueBarrier(cursor: StreamCursor, step: () => Promise<void>): void
  applyFurniture(update: FurnitureUpdate, context: DeliveryContext): Promise<void>
  /** Fetches the scene's state at this cursor or later. */
  fetchScene(request: SceneStateSignal, cursor: StreamCursor, signal: AbortSignal): Promise<SceneSnapshot>
  applyScene(snapshot: SceneSnapshot): Promise<void>
  /** Called when updates are lost: the scene may now be wrong, so the whole world has to be loaded again. */
  onFailure(error: unknown): void
}

export function createSceneSnapshotSequencer(options: SceneSnapshotSequencerOptions) {
  let era = new AbortController()
  let baseline: StreamCursor | null = null // the world copy contains all updates up to here
  let isFetching = false
  let hasFailed = false
  let held: { cursor: StreamCursor; handle: () => void }[] = []

  function reset(cursor: StreamCursor | null = null): void {
    era.abort()
    era = new AbortController()
    baseline = cursor && { epoch: cursor.epoch, seq: cursor.seq }
    isFetching = false
    hasFailed = false
    held = []
  }

  function fail(error: unknown): void {
    reset()
    hasFailed = true
    options.onFailure(error)
  }

  function take(cursor: StreamCursor, handle: () => void): void {
    if (hasFailed) return
    if (baseline && cursor.epoch !== baseline.epoch) return fail(new Error('scene snapshot epoch changed'))
    if (baseline && cursor.seq <= baseline.seq) return
    if (!isFetching) return handle()
    if (held.length === MOST_HELD) return fail(new Error('scene snapshot pending updates overflow'))
    held.push({ cursor, handle })
  }

  function loadScene(request: SceneStateSignal, cursor: StreamCursor): void {
    const { signal } = era
    isFetching = true
    const fetched = attempt(() => options.fetchScene(request, cursor, signal))
    options.enqueueBarrier(cursor, async () => {
      try {
        const result = await fetched
        if (signal.aborted) return
        if ('error' in result) throw result.error
        const snapshot = validateSceneSnapshot(result.value, request, cursor, options.getRoleId())
        if (!snapshot) throw new Error('scene snapshot does not cover requested transition')
        await options.applyScene(snapshot)
        if (signal.aborted) return
        baseline = { ...snapshot.cursor }
        isFetching = false
        const waiting = held
        held = []
        for (const { cursor, handle } of waiting) take(cursor, handle)
      } catch (error) {
        if (!signal.aborted) fail(error)
      }
    })
  }

  return {
    reset,
    onVisual(packet: VisualPacket, context: DeliveryContext): void {
      take(context.cursor, () => options.enqueueVisual(packet, context))
    },
    onFurniture(update: FurnitureUpdate, context: DeliveryContext): void {
      take(context.cursor, () => {
        options.enqueueBarrier(context.cursor, () => options.applyFurniture(update, context))
      })
    },
    onSceneState(request: SceneStateSignal, context: DeliveryContext): void {
      const { role_ids: roleIds } = context.route
      const viewer = options.getRoleId()
      if (roleIds.length > 0 && (viewer === null || !roleIds.includes(viewer))) return
      take(context.cursor, () => loadScene(request, context.cursor))
    },
  }
}

type Outcome<Value> = { value: Value } | { error: unknown }

/** Returns a failure as a value. A rejected promise that is awaited only later would be reported as unhandled. */
async function attempt<Value>(run: () => Promise<Value>): Promise<Outcome<Value>> {
  try {
    return { value: await run() }
  } catch (error) {
    return { error }
  }
}
