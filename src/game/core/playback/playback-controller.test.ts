import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { createFakeStage, FakeScene, presence } from '../testing/fake-actor'
import type { Beat, TransitionBeat } from './beats'
import {
  buildGroupSegment,
  buildIndependentSegments,
  type IndependentSegment,
  type PlaybackSegment,
  type VisualPacket,
} from './packets'
import type { PlaybackResult } from './stage'
import { visualTransitionFailureContext } from './viewer-transition'
import { CAST_PATIENCE_MS } from './waiting-for-pictures'

const cursor = { epoch: 'epoch-1', seq: 7 }
const idle: Beat = { body: { action: 'idle' } }
const leave: TransitionBeat = { beat_type: 'transition', from_scene: 'street', to_scene: 'home' }

const segment = (actorId: string, beats: Beat[], changes: Partial<VisualPacket> = {}): IndependentSegment => {
  const packet: VisualPacket = { epoch: 'packets', seq: 1, tick_marker: 'tick', ...changes }
  packet.playback = { kind: 'independent', tracks: { [actorId]: beats } }
  return buildIndependentSegments(packet, cursor, 0)[0]!
}
const group = (tracks: Record<string, Beat>, changes: Partial<VisualPacket> = {}) => {
  const packet: VisualPacket = { epoch: 'packets', seq: 1, tick_marker: 'tick', ...changes }
  return buildGroupSegment(packet, { kind: 'group', participants: Object.keys(tracks), steps: [{ tracks }] }, cursor, 0)
}

/** The viewer and Lin stand on the street, which is ready; Mei is at home. */
async function open(player?: Parameters<typeof createFakeStage>[0]) {
  const stage = createFakeStage(player)
  stage.fake.presences = { viewer: presence('street'), lin: presence('street'), mei: presence('home') }
  await stage.controller.onSceneReady(stage.street)
  for (const actor of stage.fake.cast.values()) actor.told.length = 0
  const told = (id: string) => stage.fake.cast.get(id)?.told
  return { ...stage, told }
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => vi.useRealTimers())

const skipped = (reason: string, unexpected = false) => ({ status: 'skipped', reason, unexpected })

test.each<[string, IndependentSegment, (stage: Awaited<ReturnType<typeof open>>) => void, unknown]>([
  ['played if its resident is on the scene', segment('lin', [idle]), () => {}, { status: 'played' }],
  [
    'skipped if its resident is elsewhere',
    segment('mei', [{ ...idle, scene: 'home' }]),
    () => {},
    skipped('off_scene'),
  ],
  [
    'skipped if the scene already shows too many residents',
    segment('lin', [idle]),
    ({ fake }) => fake.capped.add('lin'),
    skipped('display_capped'),
  ],
  ['skipped if its resident is unknown', segment('stranger', [idle]), () => {}, skipped('actor_not_known')],
  [
    'skipped, and reported as unexpected, before the scene is ready',
    segment('lin', [idle]),
    ({ controller, fake }) => {
      Object.assign(fake, { isHardReset: true, scene: null })
      void controller.handleHardReset()
    },
    skipped('not_ready', true),
  ],
  [
    'skipped while no scene is available',
    segment('lin', [idle]),
    ({ controller }) => controller.onSceneUnavailable(),
    skipped('not_ready'),
  ],
  [
    'skipped if the scene closes while its resident is added',
    segment('mei', [idle]),
    ({ fake }) => {
      fake.mountResult = { cancelled: true, alreadyMounted: false, cancellationReason: 'scene_closed' }
    },
    skipped('off_scene'),
  ],
])('a segment is %s', async (_, played, arrange, result) => {
  const stage = await open()
  arrange(stage)
  expect(await stage.controller.playSegment(played)).toEqual(result)
})

test('a segment fails with the reason if its resident cannot be added to the scene', async () => {
  const { controller, fake } = await open()
  fake.mountResult = { cancelled: true, alreadyMounted: false, cancellationReason: 'superseded' }
  await expect(controller.playSegment(segment('mei', [idle]))).rejects.toMatchObject({
    mountFailureReason: 'superseded',
    message: 'segment actor 挂载失败: reason=superseded, actor=mei, scene=street, seq=7',
  })
})

test('a group is skipped without an error if the scene closes while its residents are added', async () => {
  const { controller, fake } = await open()
  fake.mountResult = { cancelled: true, alreadyMounted: false, cancellationReason: 'scene_closed' }
  expect(await controller.playGroup(group({ lin: idle, mei: idle }))).toEqual(skipped('off_scene'))
})

test('residents who play together with the viewer are shown even if the scene is full', async () => {
  const { controller, fake, told } = await open()
  fake.capped.add('lin')
  expect(await controller.playGroup(group({ lin: idle, mei: idle }))).toEqual({ status: 'played' })
  expect([told('lin'), told('mei')]).toEqual([[], ['enter street', 'idle']])
  expect(await controller.playGroup(group({ viewer: idle, lin: idle }))).toEqual({ status: 'played' })
  expect(told('lin')).toEqual(['idle'])
})

test('after a segment, each resident takes its end pose, or leaves the scene if the segment says so', async () => {
  const { controller, told } = await open()
  const endStates = { lin: { body: { action: 'sit' as const } }, viewer: { scene: 'home' } }
  await controller.commitSegment(segment('lin', [], { end_states: endStates }))
  await controller.commitGroup(group({ lin: idle, viewer: idle }, { actor_exits: ['lin'], end_states: endStates }))
  expect(told('lin')).toEqual(['stand sit', 'leave street'])
  expect(told('viewer')).toEqual([])
})

test.each(['pictures', 'pose'])(
  "if one resident's %s cannot be shown, the others still take their end pose",
  async (missing) => {
    const fail = () => {
      throw new Error('no such thing')
    }
    const { controller, fake, told } = await open({
      prepareActorBeat: async (id) => (id === 'lin' && missing === 'pictures' ? fail() : undefined),
    })
    if (missing === 'pose') fake.cast.get('lin')!.applyTimelineEndState = fail
    const end_states = { lin: { body: { action: 'sit' as const } }, viewer: { body: { action: 'sit' as const } } }
    const together = group({ lin: idle, viewer: idle }, { end_states })
    await expect(controller.commitGroup(together)).rejects.toThrow('no such thing')
    expect(told('viewer')).toEqual(['stand sit'])
  },
)

test('a pose is prepared again if its pictures are outdated, at most twice', async () => {
  let outdated = 0
  const prepareActorBeat = async () => () => outdated-- <= 0
  const { controller, told } = await open({ prepareActorBeat })
  const sit = () => controller.commitSegment(segment('lin', [], { end_states: { lin: { body: { action: 'sit' } } } }))
  outdated = 2
  await sit()
  expect(told('lin')).toEqual(['stand sit'])
  outdated = 3
  await expect(sit()).rejects.toThrow('end state appearance repeatedly superseded: actor=lin')
  expect(told('lin')).toEqual(['stand sit'])
})

const never = new Promise<never>(() => {})
const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)

describe('if the pictures of an actor load slowly', () => {
  const sitting: Beat = { body: { action: 'sit' }, duration_ms: 3000 }

  test('its current beat is not drawn, and its next beat is drawn once the pictures have loaded', async () => {
    const { controller, fake, told } = await open()
    fake.presences.mei = presence('street')
    let arrive!: () => void
    fake.stalled.set('mei', new Promise((resolve) => (arrive = resolve)))
    const result = vi.fn()
    void controller.playSegment(segment('mei', [sitting, idle])).then(result)
    await wait(CAST_PATIENCE_MS + 1000)
    expect(told('mei')).toEqual([])
    arrive()
    await wait(1900)
    expect([told('mei'), result.mock.calls]).toEqual([['enter street', 'pose'], []])
    await wait(300)
    expect([told('mei'), result.mock.calls]).toEqual([['enter street', 'pose', 'idle'], [[skipped('pictures_late')]]])
  })

  test("the viewer's change of scene is skipped instead of delayed", async () => {
    const { controller, fake } = await open()
    fake.cast.get('viewer')!.leaveScene()
    fake.stalled.set('viewer', never)
    const result = vi.fn()
    void controller.playSegment(segment('viewer', [sitting, leave, sitting])).then(result)
    await wait(CAST_PATIENCE_MS)
    expect(result).toHaveBeenCalledExactlyOnceWith(skipped('pictures_late'))
  })

  test('the others in its group play without it', async () => {
    const { controller, fake, told } = await open()
    fake.presences.mei = presence('street')
    fake.stalled.set('mei', never)
    const played = controller.playGroup(group({ lin: idle, mei: sitting }))
    await wait(CAST_PATIENCE_MS + 10)
    expect(told('lin')).toEqual(['idle'])
    await wait(3000)
    expect(await played).toEqual({ status: 'played' })
  })

  test('its speech bubble is shown without the movement, and the pose follows later', async () => {
    const { controller, fake, told } = await open({
      prepareActorBeat: (id) => (id === 'lin' ? never : Promise.resolve(undefined)),
    })
    const lin = fake.cast.get('lin')!
    const dispatch = vi.spyOn(lin, 'dispatchBeat')
    const bubble = { icon: 'music' }
    void controller.playSegment(segment('lin', [{ ...sitting, bubble }]))
    await wait(CAST_PATIENCE_MS)
    expect(dispatch).toHaveBeenCalledExactlyOnceWith({ bubble, body: null, duration_ms: 3000 - CAST_PATIENCE_MS })
    const committed = controller.commitSegment(segment('lin', [], { end_states: { lin: { body: { action: 'sit' } } } }))
    await wait(CAST_PATIENCE_MS)
    await committed
    expect(told('lin')).toEqual(['bubble']) // the pose follows in the next task
    await wait(1)
    expect(told('lin')).toEqual(['bubble', 'pose'])
  })
})

const approach = (actor_id: string): Beat => ({ body: { action: 'walk', to_anchor: { kind: 'actor', actor_id } } })

test("a resident doesn't walk up to someone who has left or has not appeared yet", async () => {
  const { controller, fake, told } = await open()
  expect(controller.getBeatSkipReason('viewer', approach('lin'))).toBeNull()
  expect(controller.getBeatSkipReason('viewer', approach('mei'))).toBe('actor_anchor_left:mei')
  fake.presences.mei = presence('street')
  fake.capped.add('mei')
  expect(controller.getBeatSkipReason('viewer', approach('mei'))).toBe('actor_anchor_capped:mei')
  await controller.playSegment(segment('viewer', [approach('mei'), approach('stranger'), idle]))
  expect(told('mei')).toEqual(['enter street', 'pose'])
  expect(told('viewer')).toEqual(['walk', 'idle'])

  fake.presences.bo = presence('street')
  fake.stalled.set('bo', never)
  const played = controller.playSegment(segment('viewer', [approach('bo'), idle]))
  await wait(CAST_PATIENCE_MS)
  expect(await played).toEqual({ status: 'played' })
  expect(told('viewer')).toEqual(['walk', 'idle', 'idle'])
})

/** Starts the viewer's transition from the street to its home, alone or in a group. */
async function leaveHome(kind: PlaybackSegment['kind'] = 'independent') {
  const stage = await open()
  const viewer = stage.fake.cast.get('viewer')!
  viewer.endsAtOnce = false
  const played =
    kind === 'group'
      ? stage.controller.playGroup(group({ viewer: leave, lin: idle }))
      : stage.controller.playSegment(segment('viewer', [leave]))
  await vi.advanceTimersByTimeAsync(1)
  stage.stage.leaveSceneActors(stage.street)
  const endOverlay = stage.controller.beginPendingTransition('home', () => viewer.beat?.end())
  const home = new FakeScene('home')
  stage.fake.scene = home
  return { ...stage, viewer, played, endOverlay, home }
}

test.each(['overlay', 'scene'])(
  "the viewer's change of scene delays other segments until overlay and scene are done (%s first)",
  async (first) => {
    const { controller, fake, played, endOverlay, home, told } = await leaveHome()
    let waited: PlaybackResult | null = null
    void controller.playSegment(segment('mei', [idle])).then((result) => (waited = result))
    const steps = [endOverlay, () => controller.onSceneReady(home)]
    if (first === 'scene') steps.reverse()
    await steps[0]?.()
    await vi.advanceTimersByTimeAsync(100)
    expect(waited).toBeNull()
    await steps[1]?.()
    expect(await played).toEqual({ status: 'played' })
    await vi.advanceTimersByTimeAsync(1)
    expect(waited).toEqual({ status: 'played' })
    expect(told('mei')).toEqual(['enter home', 'pose', 'idle'])
    expect(fake.lanes).toBe('running')
  },
)

test("a segment that waits for the viewer's change of scene is cancelled by a hard reset", async () => {
  const { controller, fake, told } = await leaveHome()
  const waiting = controller.playSegment(segment('mei', [{ body: { action: 'sit' } }]))
  fake.presences.viewer = presence('home')
  fake.isHardReset = true
  await controller.handleHardReset()
  expect(await waiting).toMatchObject({ status: 'cancelled' })
  expect(told('mei')).not.toContain('sit')
})

test.each([
  ['alone', 'independent'],
  ['in a group', 'group'],
] as const)(
  'if a change of scene by the viewer %s fails, playback stops until the world is loaded again',
  async (_, kind) => {
    const { controller, fake, viewer, played } = await leaveHome(kind)
    const failure = played.catch((error: unknown) => error)
    viewer.beat?.fail(new Error('no way'))
    const error = await failure
    expect(visualTransitionFailureContext(error)).toMatchObject({
      fromScene: 'street',
      toScene: 'home',
      waitingFor: 'both',
      committedScene: 'street',
      packetSeq: 7,
    })
    expect(fake.lanes).toBe('paused')
    expect(fake.log).toEqual(['reset actors', 'cancel home', 'resync'])
    expect(await controller.playSegment(segment('lin', [idle]))).toEqual(skipped('not_ready', true))
  },
)

type Opened = Awaited<ReturnType<typeof open>>

test.each<[string, (stage: Opened) => unknown]>([
  [
    'a segment that makes its actor leave',
    ({ controller }) => controller.playSegment(segment('lin', [], { actor_exits: ['lin'] })),
  ],
  [
    'a hard reset',
    ({ controller, fake }) => {
      Object.assign(fake, { isHardReset: true, revision: 1 })
      return controller.handleHardReset()
    },
  ],
])('a running beat is interrupted by %s', async (_, takeOver) => {
  const stage = await open()
  stage.fake.cast.get('lin')!.endsAtOnce = false
  void stage.controller.playSegment(segment('lin', [idle]))
  await vi.advanceTimersByTimeAsync(1)
  void takeOver(stage)
  await vi.advanceTimersByTimeAsync(1)
  expect(stage.told('lin')).toContain('interrupt')
})

test('the viewer stays on the scene even if a segment names it as leaving', async () => {
  const { controller, told } = await open()
  await controller.commitSegment(segment('viewer', [], { actor_exits: ['viewer'] }))
  expect(told('viewer')).toEqual([])
})

test('a resident that a segment introduces is added to the scene, even without a beat', async () => {
  const { controller, fake, told } = await open()
  fake.presences = { ...fake.presences, mei: presence('street') }
  await controller.commitSegment(
    segment('mei', [], { role_intros: { mei: { ...presence('street'), role_id: 'mei' } } }),
  )
  expect(told('mei')).toEqual(['enter street', 'pose'])
})
