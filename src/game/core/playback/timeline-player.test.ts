import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createFakeStage, FakeActor } from '../testing/fake-actor'
import type { TimelinePlayerOptions } from './timeline-player'
import { startVisibleDeadline } from './beat-time-limit'
import type { Beat, TransitionBeat } from './beats'
import type { SceneAssetLoadState } from './stage'

const idle: Beat = { body: { action: 'idle' } }
const walk: Beat = { body: { action: 'walk', to_anchor: { kind: 'spawn' } } }
const leave: TransitionBeat = { beat_type: 'transition', from_scene: 'street', to_scene: 'home' }

/** Residents on the street. The beats of those in `busy` end only when the test ends them. */
function open({ busy = [] as string[], ...player }: { busy?: string[] } & Partial<TimelinePlayerOptions> = {}) {
  const stage = createFakeStage(player)
  const actors = ['a', 'b'].map((id) => {
    const actor = new FakeActor(id, !busy.includes(id))
    actor.enterScene(stage.street)
    actor.told.length = 0
    stage.fake.cast.set(id, actor)
    return actor
  })
  const play = (beats: Beat[]) => {
    const outcome = stage.timeline.playSegmentBeats('a', beats, stage.controller.runId).then(
      () => 'played',
      (error: Error) => error.message,
    )
    return outcome
  }
  return { ...stage, a: actors[0]!, b: actors[1]!, play }
}

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const ride: Beat = {
  body: { action: 'traveling', from_place_id: 'a', to_place_id: 'b', progress: 0, remaining_ms: 60_000 },
}

test.each([
  ['a walk', walk, 100],
  ['a ride that should end in a minute', ride, 90],
  ['a pose that should last two seconds', { ...idle, duration_ms: 2000 }, 32],
  ['a change of scene', leave, 30],
])('a beat that never ends is interrupted after its time limit: %s', async (_, beat, seconds) => {
  const { a, play, timeline } = open({ busy: ['a'] })
  const outcome = play([beat])
  await vi.advanceTimersByTimeAsync(seconds * 1000 - 100)
  expect(a.told).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(200)
  expect(await outcome).toContain(`[卡拍超时] actor=a 超 ${seconds}s 未完成`)
  expect(a.told.at(-1)).toBe('interrupt')
  expect(timeline.activeBeats.size).toBe(0)
  expect(vi.getTimerCount()).toBe(0)
})

test("a long gap between drawn frames uses up only 200 ms of a beat's time limit", () => {
  const frames: FrameRequestCallback[] = []
  vi.stubGlobal('requestAnimationFrame', (draw: FrameRequestCallback) => frames.push(draw))
  const onExpired = vi.fn()
  startVisibleDeadline({ ms: 1000, isCounting: () => true, onExpired, onFailed: () => {} })
  const start = performance.now()
  for (const seconds of [600, 601, 602, 603]) frames.pop()?.(start + seconds * 1000)
  expect(onExpired).not.toHaveBeenCalled()
  frames.pop()?.(start + 604_000)
  expect(onExpired).toHaveBeenCalledOnce()
  vi.unstubAllGlobals()
})

test.each<[string, SceneAssetLoadState, string]>([
  ['fails', { status: 'failed', error: new Error('no map') }, 'no map'],
  ['is cancelled', { status: 'cancelled' }, '转场目标加载已取消: scene=home'],
])('a change of scene waits while the new scene loads, and fails if loading %s', async (_, end, message) => {
  let load: SceneAssetLoadState = { status: 'loading' }
  const { play, a } = open({ busy: ['a'], getTransitionAssetLoad: () => load })
  const outcome = play([leave])
  await vi.advanceTimersByTimeAsync(120_000)
  expect(a.told).toEqual(['transition'])
  load = end
  await vi.advanceTimersByTimeAsync(50)
  expect(await outcome).toBe(message)
})

test.each<[Beat, string]>([
  [{ ...idle, duration_ms: -1 }, 'lane a duration_ms 非法: -1'],
  [JSON.parse('{"body": {"action": "idle", "at": {"kind": "roof"}}}'), 'lane a.body.at anchor.kind 非法: roof'],
  [
    { body: { action: 'walk', to_anchor: { kind: 'spawn', room: 'hall' } } },
    'lane a.body.to_anchor anchor 字段非法: room',
  ],
])('an invalid beat is rejected: %j', async (beat, message) => {
  expect(await open().play([beat])).toBe(message)
})

test('outdated pictures for a beat are loaded again, at most twice', async () => {
  let outdated = 2
  const prepareActorBeat = vi.fn(async () => () => outdated-- <= 0)
  const { play, a } = open({ prepareActorBeat })
  expect(await play([idle])).toBe('played')
  expect(a.told).toEqual(['idle'])
  outdated = 3
  expect(await play([idle])).toBe('actor beat preparation repeatedly superseded: actor=a')
  expect(prepareActorBeat).toHaveBeenCalledTimes(6)
})

test('if one actor of a group fails, the others are interrupted', async () => {
  const { a, b, timeline, controller } = open({ busy: ['a', 'b'] })
  const step = timeline.playGroupStep({ tracks: { a: walk, b: idle } }, controller.runId)
  const outcome = expect(step).rejects.toThrow('no path')
  await vi.advanceTimersByTimeAsync(10)
  a.beat?.fail(new Error('no path'))
  await outcome
  expect(b.told).toEqual(['idle', 'interrupt'])
  expect(timeline.activeBeats.size).toBe(0)
})

test('a beat waits while the page is hidden, and a reset of the playback cancels the waiting beat', async () => {
  const { play, a, controller } = open()
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  const waits = play([idle])
  await vi.advanceTimersByTimeAsync(1000)
  expect(a.told).toEqual([])
  hidden.mockReturnValue(false)
  document.dispatchEvent(new Event('visibilitychange'))
  await waits
  expect(a.told).toEqual(['idle'])

  hidden.mockReturnValue(true)
  const left = play([idle])
  controller.reset()
  await left
  expect(a.told).toEqual(['idle'])
})
