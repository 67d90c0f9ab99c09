/** The event stream: sends players what their resident may know. Each update names the previous one, to reveal gaps. */
import { randomUUID } from 'node:crypto'
import type { ServerResponse } from 'node:http'
import { constants, deflateRawSync, gzipSync } from 'node:zlib'
import { PROTOCOL_VERSION } from '@/app/http/protocol-version'
import type { EnvelopeRoute, RealtimeEnvelope, StreamCursor } from '@/game/core/stream/protocol'
import type { SceneSnapshot } from '@/game/core/world/records'
import type { Audience, Change } from '../ground/stage'
import type { Resident, World } from '../memory'
import { noteReturn } from '../state/player/absence'
import type { Faults, StreamFault } from './faults'
import { sceneSnapshot, worldSnapshot, type Position } from './snapshots'
import { toWire } from './wire'

export interface Streams {
  epoch: string // a random id, new whenever the city's server starts
  position(world: World): Position
  open(watcher: Watcher, response: ServerResponse): void
  tell(world: World, change: Change, to: Audience): void
  resync(world: World): void // sends everybody a new snapshot of the world
  /**
   * Returns the scene that the resident entered with update number `seq`, as the scene was at that moment. A slow
   * client may ask for the scene when the resident has already left it.
   */
  sceneAsEntered(resident: Resident, seq: number): SceneSnapshot | undefined
  isHeard(world: World): boolean // whether any player or operator is connected
  isWatched(resident: Resident): boolean // whether the resident's own player is connected
  sweep(): void // ends the streams of whoever may not listen any more
  close(): void
}

/** Somebody who follows a resident: its player, or an operator. */
export interface Watcher {
  world: World
  resident: Resident
  isPlayer: boolean // true for the resident's player, false for an operator who only watches
  isSignedIn(): boolean
}

interface Listener extends Watcher {
  response: ServerResponse
  acceptsGzip: boolean
  last: StreamCursor
  held: string[] // updates delayed by the test faults `swap` and `late`
  waiting: NodeJS.Timeout | null
  entered: SceneSnapshot[] // the scenes that the resident entered last, each as it was at that moment
}

const SCENES_KEPT = 8
/** Begins a gzip stream. Its compressed events can follow one by one, because each ends with a flush. */
const GZIP_HEADER = Buffer.from([0x1f, 0x8b, 8, 0, 0, 0, 0, 0, 0, 0xff])
const MOST_UNREAD = 4 * 2 ** 20 // bytes; a client with more unread data is disconnected, and has to connect again

export function openStreams(faults: Faults): Streams {
  const epoch = randomUUID()
  const lastChanges = new Map<string, number>() // world → number of its last change
  const listeners = new Set<Listener>()

  const seqOf = ({ id }: World) => lastChanges.get(id) ?? 0
  const position = (world: World): Position => {
    const seq = seqOf(world)
    return { cursor: { epoch, seq }, tick_marker: marker(seq) }
  }

  const isWatched = (resident: Resident) =>
    [...listeners].some((listener) => listener.isPlayer && listener.resident === resident)

  function drop(listener: Listener) {
    if (!listeners.delete(listener)) return
    const { resident, world, isPlayer } = listener
    if (isPlayer) resident.playerLeft = { at: Math.floor(world.time), on: new Date().toISOString() }
    if (listener.waiting) clearTimeout(listener.waiting)
    listener.response.destroy()
  }

  function send(listener: Listener, event: string) {
    const { response, acceptsGzip } = listener
    if (response.writableLength > MOST_UNREAD) drop(listener)
    else response.write(acceptsGzip ? deflateRawSync(event, { finishFlush: constants.Z_SYNC_FLUSH }) : event)
  }

  function sendUpdate(listener: Listener, envelope: RealtimeEnvelope) {
    const event = update(envelope)
    const fault: StreamFault | undefined = faults.stream.shift()
    if (fault === 'cut') return drop(listener)
    if (fault === 'skip') return
    if (fault === 'swap') return void listener.held.push(event)
    if (fault === 'garble') return send(listener, update({ ...envelope, payload_gz: 'AAAA' }))
    if (fault === 'late') listener.waiting = setTimeout(() => catchUp(listener), 300)
    if (listener.waiting) return void listener.held.push(event)
    send(listener, event)
    if (fault === 'double') send(listener, event)
    catchUp(listener)
  }

  function catchUp(listener: Listener) {
    listener.waiting = null
    for (const event of listener.held.splice(0)) send(listener, event)
  }

  function snapshot(listener: Listener, name: 'connected' | 'resync') {
    const { world, resident, isPlayer } = listener
    const current = position(world)
    listener.last = current.cursor
    listener.held = []
    send(listener, `event: ${name}\ndata: ${toWire(worldSnapshot(world, resident, current, isPlayer))}\n\n`)
  }

  return {
    epoch,
    position,
    open(watcher, response) {
      const acceptsGzip = response.req.headers['accept-encoding']?.includes('gzip') ?? false
      response.writeHead(200, {
        'Content-Type': 'text/event-stream',
        'Cache-Control': 'no-cache, no-transform',
        'X-Accel-Buffering': 'no',
        ...(acceptsGzip && { 'Content-Encoding': 'gzip' }),
      })
      if (watcher.isPlayer && !isWatched(watcher.resident)) noteReturn(watcher.resident, watcher.world.time)
      const last = { epoch, seq: 0 }
      if (acceptsGzip) response.write(GZIP_HEADER)
      const listener: Listener = { ...watcher, response, acceptsGzip, last, held: [], waiting: null, entered: [] }
      listeners.add(listener)
      response.on('close', () => drop(listener))
      snapshot(listener, 'connected')
    },
    tell(world, { kind, payload }, to) {
      const seq = seqOf(world) + 1
      lastChanges.set(world.id, seq)
      const cursor = { epoch, seq }
      const tick_marker = marker(seq)
      let payload_gz = ''
      for (const listener of listeners) {
        if (listener.world !== world) continue
        if (!mayListen(listener)) drop(listener)
        else if (hears(listener.resident, to)) {
          payload_gz ||= pack(kind === 'visual' ? { ...payload, ...cursor, tick_marker } : payload)
          if (kind === 'scene_state') {
            const scene = structuredClone(sceneSnapshot(world, payload.scene, position(world), listener.resident))
            listener.entered = [...listener.entered, scene].slice(-SCENES_KEPT)
          }
          const prev = listener.last
          listener.last = cursor
          const route = routeTo(world, listener.resident, to)
          const protocol_version = PROTOCOL_VERSION
          sendUpdate(listener, { protocol_version, cursor, prev, tick_marker, kind, route, payload_gz })
        }
      }
    },
    resync(world) {
      for (const listener of listeners) if (listener.world === world) snapshot(listener, 'resync')
    },
    sceneAsEntered: (resident, seq) =>
      [...listeners]
        .flatMap((listener) => (listener.resident === resident ? listener.entered : []))
        .find(({ cursor }) => cursor.seq === seq),
    isHeard: (world) => [...listeners].some((listener) => listener.world === world),
    isWatched,
    sweep() {
      for (const listener of listeners) if (!mayListen(listener)) drop(listener)
    },
    close() {
      for (const listener of listeners) drop(listener)
    },
  }
}

export const mayListen = ({ world, resident, isSignedIn }: Watcher) => resident.id in world.residents && isSignedIn()

const marker = (seq: number) => String(seq).padStart(12, '0')
const update = (envelope: RealtimeEnvelope) => `event: update\ndata: ${JSON.stringify(envelope)}\n\n`
const pack = (payload: unknown) => gzipSync(toWire(payload), { level: 1 }).toString('base64')

function hears({ id, scene }: Resident, to: Audience): boolean {
  if ('everybody' in to) return true
  if ('resident' in to) return to.resident === id
  return (to.scene === scene && to.except !== id) || to.and === id
}

function routeTo(world: World, resident: Resident, to: Audience): EnvelopeRoute {
  const route = { world_id: world.id, broadcast: false, role_ids: [], scenes: [] }
  if ('everybody' in to) return { ...route, broadcast: true }
  if ('resident' in to) {
    // a private update names a scene only if the client must fetch that scene
    return { ...route, role_ids: [resident.id], scenes: to.entering ? [to.entering] : [] }
  }
  return { ...route, scenes: [to.scene] }
}
