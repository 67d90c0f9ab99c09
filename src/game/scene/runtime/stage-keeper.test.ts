/*
 * Checks which actors the scene shows, and in which pose, after world events, failed image loads,
 * scene changes and repairs. A test opens a fake engine, sends packets with `tell` or a whole new
 * state with `snapshot`, lets time pass with `wait`, and then compares `picture()`, which maps
 * each visible actor to its action. `entrances` tells how often an actor was placed in a scene, so
 * an unchanged count proves that nobody took it off and put it back. `started` lists the scenes in
 * the order they were started.
 */
import { describe, expect, test, vi } from 'vitest'
import { reportError } from '@/app/telemetry/crash-reports'
import { EnvironmentFailure } from '@/app/telemetry/fault-or-environment'
import type { Beat, VisualState } from '@/game/core/playback/beats'
import { STREET, samplePresence } from '@/game/core/testing/sample-snapshot'
import { wait } from '@/game/core/testing/scripted-world'
import type { ActorState } from '@/game/core/world/records'
import { appearanceSheetKey } from '@/game/sprites/looks/actor-look'
import { CARD_MS, openFakeEngine, type PictureTroubles, PICTURES_MS } from './testing/fake-engine'

// With `spy`, the module keeps its real behaviour and its calls are recorded, which
// `reportedStages` depends on.
vi.mock('@/app/telemetry/crash-reports', { spy: true })

const street = 'residential_street'
const standing = (action: 'idle' | 'sit' | 'sleep', scene = street): VisualState => ({
  scene,
  body: { action, at: { kind: 'spawn' } },
})
/**
 * Differs from the sample look in the hair alone. That gives Bo an image sheet of his own, so a
 * test can make it fail without affecting Mei.
 */
const redHair = { ...samplePresence('').appearance, hair_variant: 1 }
const cat: Omit<ActorState, 'actor_id'> = {
  display_name: 'Momo',
  actor_kind: 'pet',
  sprite_kind: 'dog',
  place_id: STREET,
  visual_state: standing('sleep'),
}
const role_presences = {
  mei: samplePresence('Mei'),
  bo: samplePresence('Bo', { appearance: redHair, visual_state: standing('sit') }),
}
/**
 * The expected picture when all is well. Mei is the viewer.
 */
const everybody = { mei: 'idle', bo: 'sit', cat: 'sleep' }
const open = (troubles?: PictureTroubles) => openFakeEngine({ role_presences, actors: { cat } }, troubles)

/**
 * A packet in which one actor plays the given beats independently of others. Without beats the
 * track is empty.
 */
const plays = (id: string, ...beats: Beat[]) => ({ playback: { kind: 'independent', tracks: { [id]: beats } } })
/**
 * Keeps an actor busy for 4 seconds. The waits in the tests are chosen to end before or after
 * that.
 */
const stroll: Beat = { body: { action: 'walk', to_anchor: { kind: 'spawn' } }, duration_ms: 4000 }
const toPark: Beat = { beat_type: 'transition', from_scene: street, to_scene: 'park' }
/**
 * A scene change that is also committed: besides the transition beat, the packet carries the new
 * scene and the final pose. Beats in `after` are played once the actor has arrived.
 */
const goesToPark = (id: string, ...after: Beat[]) => ({
  ...plays(id, toPark, ...after),
  end_states: { [id]: standing('sit', 'park') },
  actor_commit_states: { [id]: { scene: 'park', location: { place_id: STREET } } },
})
const focus = () => window.dispatchEvent(new Event('focus'))
const reportedStages = () => vi.mocked(reportError).mock.calls.map(([, { stage }]) => stage)

describe('actors in the scene', () => {
  test('actors are shown in their stored pose; those without a pose or a known place are left out', async () => {
    const actors = {
      cat,
      unplaced: { ...cat, visual_state: { scene: street } },
      lost: { ...cat, place_id: 'place:nowhere' },
    }
    const { picture, game } = await openFakeEngine({ role_presences, actors })
    expect(picture()).toEqual(everybody)
    // Leaving these two out is normal: it neither reports an error nor resets the game.
    expect([game.justHardReset, reportedStages()]).toEqual([false, []])
  })

  test.each([
    ['a network error is retried', new EnvironmentFailure('asset_download', 'lost'), everybody],
    ['other errors are not retried', new Error('no such hair'), { mei: 'idle', cat: 'sleep' }],
  ])('an actor whose images fail to load is missing, but the others are shown; %s', async (_, failure, later) => {
    // Keyed by image sheet, so only Bo is affected. The map is read while the test runs: clearing
    // it later makes the images loadable again.
    const failing: PictureTroubles = new Map([[appearanceSheetKey(redHair), failure]])
    const { picture } = await open(failing)
    expect([picture(), reportedStages()]).toEqual([{ mei: 'idle', cat: 'sleep' }, ['scene_actor_sync']])
    await wait(6000)
    failing.clear()
    await wait(6000)
    expect(picture()).toEqual(later)
  })

  test('a pose whose images failed to load is shown once they can be loaded', async () => {
    const failing: PictureTroubles = new Map()
    const { picture, tell } = await open(failing)
    // Set only after opening, so that Bo is already sitting in the scene when the images for the
    // next pose fail.
    failing.set(appearanceSheetKey(redHair), new EnvironmentFailure('asset_download', 'lost'))
    await tell('visual', { ...plays('bo'), end_states: { bo: standing('sleep') } })
    await wait(1000)
    expect(picture().bo).toBe('sit')
    failing.clear()
    await wait(5000)
    expect(picture().bo).toBe('sleep')
  })

  test('an exit event removes any actor except the viewer', async () => {
    const { picture, tell, actor } = await open()
    await tell('visual', { ...plays('mei'), actor_exits: ['mei', 'bo', 'cat'] })
    await wait(1000)
    // One entrance shows that Mei was never removed, rather than removed and placed again.
    expect([picture(), actor('mei').entrances]).toEqual([{ mei: 'idle' }, 1])
  })

  test('beyond the display cap the viewer is still shown, and the state of hidden roles is still updated', async () => {
    // With Mei there are 105 residents for 100 places, so five stay hidden, r103 among them. Its
    // stroll can't be seen, yet its end state must be stored.
    const crowd = Object.fromEntries(Array.from({ length: 104 }, (_, n) => [`r${n}`, samplePresence(`R${n}`)]))
    const { picture, tell, game } = await openFakeEngine({ role_presences: { ...crowd, mei: role_presences.mei } })
    await tell('visual', { ...plays('r103', stroll), end_states: { r103: standing('sit') } })
    await wait(500)
    expect(Object.keys(picture())).toHaveLength(100)
    expect([picture().mei, picture().r103]).toEqual(['idle', undefined])
    expect(game.allRolePresences.r103?.visual_state.body?.action).toBe('sit')
  })
})

describe('a busy actor', () => {
  test('gets a new name, title and look without being stopped', async () => {
    const { tell, actor } = await open()
    // Uses the sample look instead of the red hair, so name, title and look all change at once.
    const intro = { ...samplePresence('Bob', { titles: ['champion'] }), role_id: 'bo' }
    await tell('visual', { ...plays('bo', stroll), role_intros: { bo: intro } })
    await wait(1000)
    expect(actor('bo')).toMatchObject({ name: 'Bob', shownLook: appearanceSheetKey(intro.appearance), entrances: 1 })
    expect([actor('bo').title, actor('bo').beat]).not.toContain(null)

    const luna = { ...cat, actor_id: 'cat', display_name: 'Luna' }
    await tell('visual', { ...plays('cat', stroll), actor_intros: { cat: luna } })
    await wait(1000)
    expect([actor('cat').name, actor('cat').beat === null]).toEqual(['Luna', false])
  })

  test('does not delay playback while the images of its new look load', async () => {
    const bo = { ...samplePresence('Bo', { appearance: { ...redHair, hair_variant: 3 } }), role_id: 'bo' }
    // The new look takes 2000 ms to load. The check after 1000 ms therefore falls while it is
    // still loading, and the end state must be stored by then.
    const { tell, game } = await open(new Map([[appearanceSheetKey(bo.appearance), 2000]]))
    await tell('visual', { ...plays('bo'), role_intros: { bo }, end_states: { bo: standing('sleep') } })
    await wait(1000)
    expect(game.allRolePresences.bo?.visual_state.body?.action).toBe('sleep')
    await wait(10_000)
  })

  test("can be the goal of another actor's walk, even if its images are still loading", async () => {
    const appearance = { ...redHair, hair_variant: 2 }
    const { tell, actor } = await open(new Map([[appearanceSheetKey(appearance), 300]]))
    const toIvo: Beat = { body: { action: 'walk', to_anchor: { kind: 'actor', actor_id: 'ivo' } }, duration_ms: 4000 }
    // Both tracks start together, so Bo sets out for Ivo while Ivo's images still need 300 ms.
    const playback = { kind: 'independent', tracks: { ivo: [stroll], bo: [toIvo] } }
    const ivo = { ...samplePresence('Ivo', { appearance }), role_id: 'ivo' }
    await tell('visual', { playback, role_intros: { ivo } })
    await wait(1000)
    expect(['ivo', 'bo'].filter((id) => actor(id).beat)).toEqual(['ivo', 'bo'])
  })

  test('that no longer belongs in the scene is removed only after its current action', async () => {
    const { tell, picture, keeper, game, actor } = await open()
    await tell('visual', plays('bo', stroll))
    await wait(1000)
    delete game.allRolePresences.bo
    // The sync comes 1 second into the 4-second stroll and the check at 2 seconds, when Bo must
    // still be walking. The next check, at 5 seconds, is after the stroll.
    await Promise.all([keeper.segmentPlayer.syncSceneSnapshot?.(), wait(1000)])
    expect(actor('bo').beat).not.toBeNull()
    await wait(3000)
    expect(picture()).toEqual({ mei: 'idle', cat: 'sleep' })
  })
})

describe('a scene change', () => {
  test("of another actor removes that actor and does not change the viewer's scene", async () => {
    const { tell, picture, started } = await open()
    await tell('visual', goesToPark('bo'))
    await wait(1000)
    expect([picture(), started]).toEqual([{ mei: 'idle', cat: 'sleep' }, [street]])
  })

  test.each([
    ['before the transition card covers the old scene', 50],
    ['while the new scene loads', 500],
    ['while the transition card is shown', 1200],
    ['while the viewer walks on and the change is not yet committed', CARD_MS + 1000],
  ])('of the viewer is not undone by a repair %s', async (_, ms) => {
    const { tell, picture, started, game, keeper, actor } = await open()
    // The stroll after the transition holds back the commit, so even the latest repair in the
    // table comes while the stored state still names the street.
    await tell('visual', goesToPark('mei', stroll))
    await wait(ms)
    keeper.scheduleRepair('restorewebgl')
    await wait(200)
    // Bo stayed on the street, so seeing him would mean that the repair had brought back the old
    // scene.
    expect(picture().bo).toBeUndefined()
    await wait(10_000)
    expect([started, picture(), game.isVisualLaneBusyFor('mei')]).toEqual([[street, 'park'], { mei: 'sit' }, false])
    expect(actor('mei').entrances).toBe(3) // the street, the park, and the repair that had waited
  })

  test('shows everybody who moved together in the new scene before the transition card disappears', async () => {
    const { tell, picture } = await open()
    const tracks = { mei: toPark, bo: toPark, cat: toPark }
    await tell('visual', { playback: { kind: 'group', participants: Object.keys(tracks), steps: [{ tracks }] } })
    await wait(CARD_MS - 500)
    expect(Object.keys(picture()).sort()).toEqual(['bo', 'cat', 'mei'])
  })

  test('that fails reloads the world state, even right after another reload', async () => {
    const { game, snapshot, tell, actor } = await open()
    await wait(2000)
    void game.resyncForeground('visibilitychange')
    // Completes the reload begun above. The new epoch marks this as a fresh state of the world.
    await snapshot({ role_presences, actors: { cat }, cursor: { epoch: 'e2', seq: 1 } })
    await wait(400)
    await tell('visual', plays('mei', toPark))
    await wait(150)
    // Checked before the beat fails, so that 'connecting' below can only come from the failure.
    expect(game.realtimeDebugState.status).toBe('connected')
    actor('mei').beat!.fail(new Error('no pictures'))
    await wait()
    expect(game.realtimeDebugState.status).toBe('connecting')
  })

  test('ends when a new snapshot arrives, and the viewer is shown where the snapshot says', async () => {
    const { tell, snapshot, picture, started, game } = await open()
    await tell('visual', goesToPark('mei'))
    await wait(1000)
    await snapshot({ role_presences, actors: { cat }, cursor: { epoch: 'e2', seq: 1 } })
    await wait(3000)
    // The park was started but not committed, so the snapshot sends the viewer back to the street.
    expect([started, picture(), game.justHardReset]).toEqual([[street, 'park', street], everybody, false])
  })

  test.each([
    ['without a transition beat', { ...goesToPark('mei'), ...plays('mei') }, [street, 'park']],
    ['that is played but not committed', plays('mei', toPark), [street, 'park', street]],
  ])('%s ends in the committed scene', async (_, packet, scenes) => {
    const { tell, started, picture } = await open()
    await tell('visual', packet)
    await wait(5000)
    expect([started, Object.keys(picture())]).toEqual([scenes, expect.arrayContaining(['mei'])])
  })
})

describe('a repair of the scene', () => {
  test('does not touch intact actors, nor a broken actor that is still busy', async () => {
    const { actor, tell } = await open()
    await tell('visual', plays('bo', stroll))
    await wait(500)
    actor('bo').isBroken = true
    focus()
    await wait(1000)
    // At 1.5 seconds Bo is still strolling, so his broken sprite has to wait.
    expect(['mei', 'bo', 'cat'].map((id) => actor(id).entrances)).toEqual([1, 1, 1])
  })

  test.each(['bo', 'cat'])('places all actors again when the sprite of %s is broken', async (id) => {
    const { actor, picture } = await open()
    actor(id).isBroken = true
    focus()
    await wait(1000)
    // One broken sprite is enough to have everybody placed again, hence two entrances even for
    // intact actors.
    expect([picture(), actor('mei').entrances, actor('cat').entrances]).toEqual([everybody, 2, 2])
  })

  test.each([
    ['leaves an intact scene alone', false, 1],
    ['still repairs a broken actor', true, 2],
  ])('waits for an actor whose images are still loading, and then %s', async (_, isBroken, entrances) => {
    const { actor, picture, game, keeper } = await open()
    game.allRolePresences.ivo = samplePresence('Ivo')
    // Not awaited: Ivo's images must still be loading when the repair falls due, after half of
    // their loading time.
    void keeper.segmentPlayer.syncSceneSnapshot?.()
    actor('cat').isBroken = isBroken
    keeper.scheduleRepair('focus', { delayMs: PICTURES_MS / 2 })
    await wait(3000)
    expect([picture(), actor('mei').entrances]).toEqual([{ ...everybody, ivo: 'idle' }, entrances])
  })

  test('does not place actors a second time while a new snapshot is applied', async () => {
    const { actor, snapshot, keeper, picture } = await open()
    // The repair is requested with no delay right after the snapshot. A second entrance would mean
    // that both had placed the actors.
    await snapshot({ role_presences, actors: { cat }, cursor: { epoch: 'e2', seq: 1 } })
    keeper.scheduleRepair('restorewebgl', { delayMs: 0 })
    await wait(3000)
    expect([picture(), actor('mei').entrances]).toEqual([everybody, 1])
  })

  test('removes an actor who is no longer in the world state, and leaves the others alone', async () => {
    const { actor, picture, game } = await open()
    delete game.allRolePresences.bo
    focus()
    await wait(1000)
    // Unlike a broken sprite, a surplus actor doesn't cause the others to be placed again.
    expect([picture(), actor('mei').entrances]).toEqual([{ mei: 'idle', cat: 'sleep' }, 1])
  })

  test('that still waits for images when the canvas is closed leaves no actor in the scene', async () => {
    const { actor, keeper } = await open()
    // Fetched before the canvas closes, so that the same actor can be examined afterwards.
    const bo = actor('bo')
    keeper.scheduleRepair('engine-step-failed', { delayMs: 0 })
    await wait(PICTURES_MS / 2)
    // Stops halfway through the loading. The wait that follows gives the images time to arrive,
    // and even then Bo must not enter the scene.
    keeper.stop()
    await wait(1000)
    expect(bo.scene).toBeNull()
  })
})
