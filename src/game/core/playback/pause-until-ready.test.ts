/*
 * Checks when the lanes pause and resume around a scene that becomes ready, a hard reset and the
 * viewer's change of scene. Each test sets up the state on `fake`, calls the controller, and reads
 * the outcome back from the same object: `lanes`, the `log` of started scenes, and the actors in
 * `cast`. Fake timers make the wait for pictures exact to the millisecond.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createFakeStage, FakeScene, presence } from '../testing/fake-actor'
import { CAST_PATIENCE_MS } from './waiting-for-pictures'

function open() {
  const stage = createFakeStage()
  stage.fake.presences = { viewer: presence('street'), lin: presence('street'), mei: presence('street') }
  return { ...stage, shown: () => [...stage.fake.cast.values()].filter((actor) => actor.scene).map((a) => a.actorId) }
}

type Opened = ReturnType<typeof open>

/**
 * The async variant also lets promise callbacks run, so `wait(0)` lets pending work go on without
 * any time passing.
 */
const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => void vi.useRealTimers())

test.each([
  ['the scene is ready', ({ controller, street }: Opened) => controller.onSceneReady(street)],
  [
    'a hard reset begins',
    ({ controller, fake }: Opened) => {
      // The test sets the reset state by hand before it calls the handler. A successful reset must
      // clear `isHardReset` again.
      Object.assign(fake, { isHardReset: true, revision: 1 })
      return controller.handleHardReset()
    },
  ],
])('when %s, playback waits briefly for all actors, and late ones are added afterwards', async (_, begin) => {
  const opened = open()
  const { fake, shown } = opened
  let arrive!: () => void
  fake.stalled.set('lin', new Promise((resolve) => (arrive = resolve)))
  const ready = begin(opened)
  // At 499 ms the two actors with pictures are shown but the lanes are still paused. One more
  // millisecond reaches the limit of 500, and playback goes on without 'lin'.
  await wait(CAST_PATIENCE_MS - 1)
  expect([shown(), fake.lanes]).toEqual([['viewer', 'mei'], 'paused'])
  await wait(1)
  await ready
  expect(fake).toMatchObject({ lanes: 'running', isHardReset: false })
  arrive()
  await wait(0)
  expect(shown()).toContain('lin')
})

test.each([
  ["the viewer's scene is started", 'home', { log: ['start home'], lanes: 'paused' }],
  ["nothing happens if the viewer's scene is already shown", 'street', { log: [], lanes: 'running' }],
])('when a scene without the viewer is ready, %s', async (_, viewerScene, expected) => {
  const { controller, fake, street } = open()
  await controller.onSceneReady(street)
  fake.presences.viewer = presence(viewerScene)
  // The viewer is in 'home' or 'street', never in 'park', so this scene must not be taken for the
  // viewer's.
  await controller.onSceneReady(new FakeScene('park'))
  expect(fake).toMatchObject(expected)
})

test("a hard reset starts the viewer's scene, and playback resumes when that is ready", async () => {
  const { controller, fake } = open()
  Object.assign(fake, { isHardReset: true, revision: 1, scene: new FakeScene('home') })
  await controller.handleHardReset()
  // The scene at hand is 'home' but the viewer is in 'street', so the reset stays open until
  // 'street' is ready.
  expect(fake).toMatchObject({ log: ['reset actors', 'start street'], lanes: 'paused', isHardReset: true })
  fake.scene = new FakeScene('street')
  await controller.onSceneReady(fake.scene)
  expect(fake).toMatchObject({ lanes: 'running', isHardReset: false })
  // The exact list shows that 'lin' entered only once, and never the outdated 'home'.
  expect(fake.cast.get('lin')?.told).toEqual(['enter street', 'pose'])
})

test('after a hard reset without a scene for the viewer, nobody is shown and playback continues', async () => {
  const { controller, fake, street, shown } = open()
  await controller.onSceneReady(street)
  // This replaces the whole map, so 'lin' and 'mei' have no presence left either and must
  // disappear with the viewer.
  fake.presences = { viewer: presence(null) }
  Object.assign(fake, { isHardReset: true, revision: 1 })
  await controller.handleHardReset()
  expect(shown()).toEqual([])
  expect(fake).toMatchObject({ lanes: 'running', isHardReset: false })
})

test('if the viewer changes scenes while a hard reset places the actors, the new scene is started', async () => {
  const { controller, fake } = open()
  Object.assign(fake, { isHardReset: true, revision: 1 })
  const reset = controller.handleHardReset()
  // The reset is still under way, as its promise has not been awaited. It has to notice the new
  // place before it ends.
  fake.presences = { ...fake.presences, viewer: presence('home') }
  await reset
  expect(fake.log.at(-1)).toBe('start home')
})

test('if the viewer changes scenes while a hard reset loads its scene, the new one is started once', async () => {
  const { controller, fake } = open()
  Object.assign(fake, { isHardReset: true, revision: 1, scene: null })
  await controller.handleHardReset()
  // A scene that is not the awaited one must not start 'street' a second time. The exact log below
  // would show it.
  await controller.onSceneReady(new FakeScene('park'))
  fake.presences = { viewer: presence('home') }
  fake.scene = new FakeScene('street')
  await controller.onSceneReady(fake.scene)
  expect(fake.log).toEqual(['reset actors', 'start street', 'start home'])
})

test('after a reset, playback continues without being drawn until a scene is ready again', async () => {
  const { controller, fake, street } = open()
  const first = controller.onSceneReady(street)
  // The reset comes while the first call is unfinished. That call must not switch the lanes back
  // to 'drawn' when it ends.
  controller.reset()
  await first
  expect([controller.laneState(), fake.lanes]).toEqual(['undrawn', 'running'])
  // Two overlapping calls for the same scene must still end with the lanes running.
  await Promise.all([controller.onSceneReady(street), controller.onSceneReady(street)])
  expect([controller.laneState(), fake.lanes]).toEqual(['drawn', 'running'])
})

test("the viewer's change of scene ends even if the viewer's pictures don't load", async () => {
  const { controller, fake } = open()
  const complete = vi.fn()
  const endCard = controller.beginPendingTransition('home', complete)
  fake.scene = new FakeScene('home')
  // This promise never settles, so only the time limit can let the scene become ready.
  fake.stalled.set('viewer', new Promise(() => {}))
  void controller.onSceneReady(fake.scene)
  await wait(CAST_PATIENCE_MS)
  // The scene alone is not enough: the beat ends only once `endCard` has been called as well.
  expect(complete).not.toHaveBeenCalled()
  endCard()
  expect(complete).toHaveBeenCalledOnce()
  expect([controller.pendingTransition(), fake.log]).toEqual([null, []])
})

test('playback continues while no scene is available, and pauses briefly when one is ready', async () => {
  const { controller, fake, street } = open()
  Object.assign(fake, { isHardReset: true, revision: 1, scene: null })
  await controller.handleHardReset()
  expect(fake.lanes).toBe('paused')
  controller.onSceneUnavailable()
  expect(fake.lanes).toBe('running')
  fake.scene = street
  const ready = controller.onSceneReady(street)
  // Checked before `ready` is awaited, so the pause has to begin within the call itself.
  expect(fake.lanes).toBe('paused')
  await ready
  expect(fake).toMatchObject({ lanes: 'running', isHardReset: false })
})
