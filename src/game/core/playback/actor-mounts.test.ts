/*
 * Checks when a requested mount goes through, is shared or is cancelled. `open` gives each test
 * its own actor and scene and holds the texture promises back until `load`, so that a test can
 * change something while a mount is pending. The results and the order of entries in `told` show
 * what came of it.
 */
import { expect, test, vi } from 'vitest'
import { detachActor, mountActorWithPriority, type MountPriority } from './actor-mounts'
import { FakeActor, FakeScene } from '../testing/fake-actor'

/** The pictures for a mount have loaded when the test calls `load`. */
function open() {
  const actor = new FakeActor('lin')
  const scene = new FakeScene('street')
  const loads: (() => void)[] = []
  // Each request adds its own resolver. `load` settles only those collected so far, so a later
  // request needs another `load`.
  const registerActorTexture = vi.fn(() => new Promise<void>((resolve) => loads.push(resolve)))
  const mount = (priority: MountPriority, isActive?: () => boolean) =>
    mountActorWithPriority(actor, scene, {
      registerActorTexture,
      textureOptions: {},
      resolveEntry: () => ({ x: 0, y: 0 }),
      priority,
      isActive,
    })
  return { actor, scene, mount, registerActorTexture, load: () => loads.forEach((done) => done()) }
}
type Mounts = ReturnType<typeof open>

test('equal requests to add an actor to a scene share one load, and add it only once', async () => {
  const { mount, load, registerActorTexture, actor } = open()
  const both = [mount('committed'), mount('committed')]
  load()
  const entered = { cancelled: false, alreadyMounted: false }
  expect(await Promise.all(both)).toEqual([entered, entered])
  expect(registerActorTexture).toHaveBeenCalledOnce()
  // The finished mount is no longer pending, so this registers the texture again, but finds the
  // actor already in the scene with a sprite.
  const again = mount('committed')
  load()
  expect(await again).toEqual({ cancelled: false, alreadyMounted: true })
  expect(actor.told).toEqual(['enter street'])
})

test('an actor leaves its old scene before it enters a new one', async () => {
  const { actor, mount, load } = open()
  actor.enterScene(new FakeScene('home'))
  const result = mount('committed')
  load()
  await result
  expect(actor.told).toEqual(['enter home', 'leave home', 'enter street'])
})

test.each<[string, MountPriority, (mounts: Mounts) => unknown]>([
  ['superseded', 'committed', ({ mount }) => void mount('playback')],
  ['superseded', 'playback', ({ actor }) => (actor.appearance = {})],
  ['actor_left', 'committed', ({ actor }) => detachActor(actor)],
  ['scene_closed', 'committed', ({ scene }) => (scene.isShuttingDown = true)],
])('a $1 request to add an actor is cancelled with reason "%s"', async (cancellationReason, priority, meanwhile) => {
  const mounts = open()
  const result = mounts.mount(priority)
  // The texture is already requested here, as nothing is awaited before that. `detachActor` also
  // drops the pending mount, so `actor_left` depends on `hasLeft` being checked before
  // `superseded`.
  meanwhile(mounts)
  mounts.load()
  expect(await result).toMatchObject({ cancelled: true, cancellationReason })
})

test('a request to add an actor is cancelled if playback is already adding the actor, or if it is outdated', async () => {
  const { mount } = open()
  void mount('playback')
  // Both refusals come before any texture is requested, so this test never calls `load`.
  expect(await mount('committed')).toMatchObject({ cancellationReason: 'lower_priority' })
  expect(await mount('playback', () => false)).toMatchObject({ cancellationReason: 'generation_changed' })
})
