import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createFakeStage, FakeScene, presence } from '../testing/fake-actor'
import { CAST_PATIENCE_MS } from './waiting-for-pictures'

function open() {
  const stage = createFakeStage()
  stage.fake.presences = { viewer: presence('street'), lin: presence('street'), mei: presence('street') }
  return { ...stage, shown: () => [...stage.fake.cast.values()].filter((actor) => actor.scene).map((a) => a.actorId) }
}

type Opened = ReturnType<typeof open>

const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => void vi.useRealTimers())

test.each([
  ['the scene is ready', ({ controller, street }: Opened) => controller.onSceneReady(street)],
  [
    'the world starts over',
    ({ controller, fake }: Opened) => {
      Object.assign(fake, { isHardReset: true, revision: 1 })
      return controller.handleHardReset()
    },
  ],
])('once %s, the lanes wait a moment for everybody, and whoever comes late joins', async (_, begin) => {
  const opened = open()
  const { fake, shown } = opened
  let arrive!: () => void
  fake.stalled.set('lin', new Promise((resolve) => (arrive = resolve)))
  const ready = begin(opened)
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
  ['is not the one shown', 'home', { log: ['start home'], lanes: 'paused' }],
  ['is shown already', 'street', { log: [], lanes: 'running' }],
])('a scene that gets ready while the scene of the viewer %s', async (_, viewerScene, expected) => {
  const { controller, fake, street } = open()
  await controller.onSceneReady(street)
  fake.presences.viewer = presence(viewerScene)
  await controller.onSceneReady(new FakeScene('park'))
  expect(fake).toMatchObject(expected)
})

test('after the world copy started over, the scene is the one that the viewer is in', async () => {
  const { controller, fake } = open()
  Object.assign(fake, { isHardReset: true, revision: 1, scene: new FakeScene('home') })
  await controller.handleHardReset()
  expect(fake).toMatchObject({ log: ['reset actors', 'start street'], lanes: 'paused', isHardReset: true })
  fake.scene = new FakeScene('street')
  await controller.onSceneReady(fake.scene)
  expect(fake).toMatchObject({ lanes: 'running', isHardReset: false })
  expect(fake.cast.get('lin')?.told).toEqual(['enter street', 'pose'])
})

test('a viewer that is in no scene leaves an empty one, and nothing waits for it', async () => {
  const { controller, fake, street, shown } = open()
  await controller.onSceneReady(street)
  fake.presences = { viewer: presence(null) }
  Object.assign(fake, { isHardReset: true, revision: 1 })
  await controller.handleHardReset()
  expect(shown()).toEqual([])
  expect(fake).toMatchObject({ lanes: 'running', isHardReset: false })
})

test('a viewer that is moved while everybody is put in place is followed', async () => {
  const { controller, fake } = open()
  Object.assign(fake, { isHardReset: true, revision: 1 })
  const reset = controller.handleHardReset()
  fake.presences = { ...fake.presences, viewer: presence('home') }
  await reset
  expect(fake.log.at(-1)).toBe('start home')
})

test('a viewer that is moved while its scene loads after a hard reset is followed, and no scene starts twice', async () => {
  const { controller, fake } = open()
  Object.assign(fake, { isHardReset: true, revision: 1, scene: null })
  await controller.handleHardReset()
  await controller.onSceneReady(new FakeScene('park'))
  fake.presences = { viewer: presence('home') }
  fake.scene = new FakeScene('street')
  await controller.onSceneReady(fake.scene)
  expect(fake.log).toEqual(['reset actors', 'start street', 'start home'])
})

test('only the latest of two syncs has the lanes drawn', async () => {
  const { controller, fake, street } = open()
  const first = controller.onSceneReady(street)
  controller.reset()
  await first
  expect([controller.lanes(), fake.lanes]).toEqual(['undrawn', 'running'])
  await Promise.all([controller.onSceneReady(street), controller.onSceneReady(street)])
  expect([controller.lanes(), fake.lanes]).toEqual(['drawn', 'running'])
})

test('a viewer that cannot be drawn where it went has arrived all the same', async () => {
  const { controller, fake } = open()
  const complete = vi.fn()
  const endCard = controller.beginPendingTransition('home', complete)
  fake.scene = new FakeScene('home')
  fake.stalled.set('viewer', new Promise(() => {}))
  void controller.onSceneReady(fake.scene)
  await wait(CAST_PATIENCE_MS)
  expect(complete).not.toHaveBeenCalled()
  endCard()
  expect(complete).toHaveBeenCalledOnce()
  expect([controller.pendingTransition(), fake.log]).toEqual([null, []])
})

test('a scene that cannot be had holds up no lane, and finds them at rest when it comes', async () => {
  const { controller, fake, street } = open()
  Object.assign(fake, { isHardReset: true, revision: 1, scene: null })
  await controller.handleHardReset()
  expect(fake.lanes).toBe('paused')
  controller.onSceneUnavailable()
  expect(fake.lanes).toBe('running')
  fake.scene = street
  const ready = controller.onSceneReady(street)
  expect(fake.lanes).toBe('paused')
  await ready
  expect(fake).toMatchObject({ lanes: 'running', isHardReset: false })
})
