import { setTimeout as wait } from 'node:timers/promises'
import { afterAll, expect, onTestFinished, test, vi } from 'vitest'
import { buildGroupSegment, type VisualPacket } from '@/game/core/playback/packets'
import {
  decodeEnvelopePayload,
  parseRealtimeEnvelope,
  validateLogDelta,
  validateStateUpdate,
} from '@/game/core/stream/protocol'
import { commitVisualDeltas, introduceRoles } from '@/game/core/world/comings-and-goings'
import type { SceneSnapshot } from '@/game/core/world/records'
import { checkWorldSnapshot } from '@/game/core/world/snapshot-check'
import { landPart, landScene, landWorld } from '@/game/core/world/snapshots-and-updates'
import { emptyWorld } from '@/game/core/world/world-copy'
import { startCity } from '../city'
import { signOutEverywhere } from '../sign-in/sessions'
import { breaksIn, listen, newResident, visitAsGuest, type Listening, type Visitor } from '../visitor'

vi.mock('@/app/messages/catalogue', () => ({ currentLocale: () => 'en' })) // the real one needs a browser

const { city, origin, close } = await startCity({ controls: true })
const { controls } = city
controls.memory.worlds.willow_quay!.maxRoles = 50
afterAll(close)
vi.setConfig({ testTimeout: 60_000 })

async function open(me: Visitor, role: string): Promise<Listening> {
  const heard = await listen(origin, me, 'willow_quay', role)
  onTestFinished(heard.stop)
  return heard
}

async function enter(): Promise<{ me: Visitor; role: string; heard: Listening }> {
  const me = await visitAsGuest(origin)
  const { body } = await me.ask<{ role_id: string }>('POST', '/role/create', newResident('willow_quay'))
  return { me, role: body.role_id, heard: await open(me, body.role_id) }
}

/** Waits until all updates so far have arrived. The last one is for everybody, so its cursor is the world's. */
const caughtUp = ({ updates, snapshots }: Listening) =>
  vi.waitFor(
    () => {
      const { cursor } = controls.snapshotFor(snapshots[0]!.viewer_role_id)
      expect(updates.at(-1)?.cursor).toEqual(cursor)
    },
    { interval: 2, timeout: 20_000 },
  )

test('a client that follows the stream has the same state as a new snapshot', async () => {
  const { me, role, heard } = await enter()
  const world = emptyWorld()
  const [snapshot] = heard.snapshots
  checkWorldSnapshot(snapshot, role)
  landWorld(world, snapshot, role)
  let landed = snapshot.cursor.seq
  const scenes = new Set<string>()
  for (let half = 0; half < 24; half += 1) {
    controls.step(60_000) // half an hour in the city
    await caughtUp(heard)
    for (const sent of heard.updates.splice(0)) {
      const { kind, cursor, tick_marker } = parseRealtimeEnvelope(sent)!
      const payload = decodeEnvelopePayload(sent.payload_gz)
      if (kind === 'state') {
        const update = validateStateUpdate(payload)!
        if (update.part !== 'role_public_status') landPart(world, update, cursor, role)
      }
      if (kind === 'clock') world.clock = payload as typeof world.clock
      if (kind === 'log_delta') expect(validateLogDelta(payload)).not.toBeNull()
      if (kind === 'scene_state') {
        const { scene } = payload as { scene: string }
        const at = `scene=${encodeURIComponent(scene)}&epoch=${cursor.epoch}&after_seq=${cursor.seq}`
        const { body } = await me.ask<SceneSnapshot>(
          'GET',
          `/game/state/scene?world_id=willow_quay&role_id=${role}&${at}`,
        )
        if (!body.role_presences) continue // the resident has left that scene already; the next signal follows
        landScene(world, body, body.cursor, role, [scene])
        landed = body.cursor.seq
        scenes.add(scene)
      }
      if (kind === 'visual' && cursor.seq > landed) land(payload as VisualPacket, tick_marker)
    }
  }
  const truth = controls.snapshotFor(role)
  expect(scenes.size).toBeGreaterThan(4)
  expect(world.presences).toEqual(truth.role_presences)
  expect(world.placeCounts).toEqual(truth.place_counts.place_counts)
  expect(world.topology).toEqual(truth.place_topology.places)
  expect([world.core, world.phone, world.weather]).toEqual([truth.viewer.core, truth.viewer.phone, truth.weather])

  function land(packet: VisualPacket, tick_marker: string) {
    expect(packet.tick_marker).toBe(tick_marker)
    if (packet.playback?.kind === 'group') buildGroupSegment(packet, packet.playback, packet, 0)
    if (packet.role_intros) introduceRoles(world, packet.role_intros)
    const { end_states, actor_commit_states } = packet
    const deltas = Object.entries(end_states ?? {}).map(([actorId, endState]) => ({
      actorId,
      endState,
      commitState: actor_commit_states?.[actorId] ?? null,
      exit: false,
    }))
    commitVisualDeltas(world, deltas, role)
  }
})

test('a hundred open games lose no update', async () => {
  const players = await Promise.all(Array.from({ length: 10 }, enter))
  const windows = players.flatMap(({ me, role }) => Array.from({ length: 9 }, () => open(me, role)))
  const all = [...players.map(({ heard }) => heard), ...(await Promise.all(windows))]
  for (let second = 0; second < 30; second += 1) {
    controls.step(1000)
    await wait(5)
  }
  for (const heard of all) await caughtUp(heard)
  expect(all.map(breaksIn)).toEqual(Array(100).fill(0))
  expect(Math.min(...all.map(({ updates }) => updates.length))).toBeGreaterThan(30)
})

test.each(['skip', 'double', 'swap'] as const)(
  'the simulated fault "%s" breaks the sequence of updates',
  async (fault) => {
    const { heard } = await enter()
    controls.faults.stream.push(fault)
    controls.step(5000)
    await caughtUp(heard)
    expect(breaksIn(heard)).toBeGreaterThan(0)
  },
)

test('late updates arrive in order, and a stream that was cut can be reopened with a new ticket', async () => {
  const { me, role, heard } = await enter()
  const before = performance.now()
  controls.faults.stream.push('late')
  controls.step(3000)
  await caughtUp(heard)
  expect(performance.now() - before).toBeGreaterThan(250)
  expect(breaksIn(heard)).toBe(0)
  controls.faults.stream.push('cut')
  controls.step(1000)
  await heard.ended
  const again = await open(me, role)
  expect(again.snapshots[0]!.cursor.seq).toBeGreaterThan(heard.snapshots[0]!.cursor.seq)
})

test('a ticket opens only one stream', async () => {
  const { me, role } = await enter()
  const { body } = await me.ask<{ ticket: string }>('POST', `/game/stream-ticket?world_id=willow_quay&role_id=${role}`)
  const address = `${origin}/api/game/stream?world_id=willow_quay&ticket=${body.ticket}`
  const first = await fetch(address)
  await first.body?.cancel()
  expect([first.status, (await fetch(address)).status]).toEqual([200, 403])
})

test('when a session ends, its stream ends and its tickets are refused', async () => {
  const { me, role, heard } = await enter()
  const { body } = await me.ask<{ ticket: string }>('POST', `/game/stream-ticket?world_id=willow_quay&role_id=${role}`)
  signOutEverywhere(controls.memory, controls.memory.accounts[me.user]!)
  controls.step(1000)
  await heard.ended
  expect(heard.updates).toEqual([])
  expect((await fetch(`${origin}/api/game/stream?world_id=willow_quay&ticket=${body.ticket}`)).status).toBe(403)
})

test("a resident's thoughts and texts to its player are not sent to other players", async () => {
  const [ann, bob] = [await enter(), await enter()] // both start in the same scene
  await ann.me.ask('POST', '/game/player/message', { role_id: ann.role, content: 'Hello' })
  controls.step(20_000)
  await Promise.all([caughtUp(ann.heard), caughtUp(bob.heard)])
  const tonesOfAnn = ({ updates }: Listening) =>
    updates.flatMap(({ payload_gz }) => {
      const spoken = new RegExp(`"speaker_id":"${ann.role}","text":".*?","tone":"(\\w+)"`)
      return spoken.exec(JSON.stringify(decodeEnvelopePayload(payload_gz)))?.[1] ?? []
    })
  expect(tonesOfAnn(ann.heard)).toEqual(expect.arrayContaining(['sms', 'thought']))
  expect(tonesOfAnn(bob.heard)).toEqual([])
})
