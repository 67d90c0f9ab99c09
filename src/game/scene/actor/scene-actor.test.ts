/*
 * Plays actors through a rehearsal scene and checks what can be seen and what is left behind. A
 * test casts actors, gives them a lasting state with `stand` or a beat with `play`, lets time run
 * with `pass`, and compares the result. `seen` sums up an actor as its animation and position,
 * while `scene.taken` lists occupied seats and beds. The later groups interrupt, re-dress or
 * remove an actor in the middle of an action, since leftovers of the old action would show there.
 */
import { describe, expect, test, vi } from 'vitest'
import type { StandingBody } from '@/game/core/playback/beats'
import { lookOf } from '@/game/sprites/testing/engine'
import { actorNeedsTextureRepair } from '../runtime/repairs/broken-figure'
import { actorTransitionEvent } from '../runtime/transition-beats'
import { farmHand, play, point, pose, seen, stand, startRehearsal } from './testing/rehearsal'

/**
 * The first leg is 300 px long and the second 100 px. The test of a new look relies on this: after
 * 4000 ms the actor is at 400,240, which is 340 px along the route and past the corner.
 */
const jog: StandingBody = { action: 'jog', route: [point(100, 200), point(400, 200), point(400, 300)], route_offset: 0 }
const basketball: StandingBody = { action: 'basketball', at: point(100, 200), rim: { x: 190, y: 116 }, hoop_depth: 200 }

describe('standing states of an actor', () => {
  // Each row holds the state, the expected animation with position, and the seats or beds taken.
  // An actor cast without a position starts at 100,100, so rows without an anchor stay there. The
  // chef at the chair takes no seat, because `work` is not a seated action and only the chair's
  // place and direction are used.
  test.each<[StandingBody, string, string[]]>([
    [{ action: 'sit', at: pose('chair') }, 'sit2_left 200,100', ['chair']],
    [{ action: 'eat', at: pose('chair'), direction: 'right' }, 'sit2_right 200,100', ['chair']],
    [{ action: 'eat' }, 'idle_down 100,100', []],
    [{ action: 'work', work_kind: 'computer', at: pose('desk') }, 'idle_up 240,100', ['desk']],
    [{ action: 'work', work_kind: 'chef', at: pose('chair') }, 'idle_left 200,100', []],
    [{ action: 'sleep', at: pose('bed') }, 'sleep_single 300,100', ['quilt left']],
    [{ action: 'sleep', at: pose('cot') }, 'sleep_single 400,60', ['blanket']],
    [{ action: 'wash', at: pose('desk'), face_actor_id: 'bob' }, 'punch_right 240,100', []],
    [{ action: 'idle', at: { kind: 'actor', actor_id: 'nobody' } }, 'idle_down 20,20', []],
    [{ action: 'phone', phone_phase: 'loop' }, 'phone_loop 100,100', []],
  ])('the state %j shows the actor as "%s", and the next state frees the seat or bed', async (body, shown, taken) => {
    const { cast, scene } = await startRehearsal()
    const ann = await cast()
    // Bob stands to the right of the desk at 240,100, which is why the row with `face_actor_id`
    // expects `punch_right`.
    await cast('bob', {}, { x: 400, y: 100 })
    stand(ann, body)
    expect([seen(ann), [...scene.taken]]).toEqual([shown, taken])
    // This state names no anchor, so the seat or bed has to be freed by the change of state
    // itself, not by a move to another place.
    stand(ann, { action: 'idle' })
    expect([...scene.taken]).toEqual([])
  })

  test('an actor who sits at a machine has the depth of the seat, and the machine runs', async () => {
    const { cast, scene } = await startRehearsal()
    const ann = await cast()
    ann.applyVisualState({
      body: { action: 'sit', at: pose('chair') },
      scene_anim: [{ target: 'tv', state: 'running' }],
    })
    // The depth is 5 more than the chair's y of 100: the pose's `delta` has to reach the sprite
    // along with its position.
    expect([ann.sprite?.depth, scene.objectStates]).toEqual([105, { tv: 'running' }])
  })

  test('three actors at the same door stand side by side', async () => {
    const { cast, scene } = await startRehearsal()
    const door = { x: 300, y: 200 }
    vi.spyOn(scene.anchors, 'resolveSceneDoorPoint').mockReturnValue(door)
    // Ann starts on the door point and Bob 20 px to its left, and both keep their x. Cy comes from
    // elsewhere and must get a place of his own, 32 px to the right of the door.
    const all = [await cast('ann', {}, door), await cast('bob', {}, { x: 280, y: 200 }), await cast('cy')]
    for (const actor of all) stand(actor, { action: 'idle', at: { kind: 'scene_door', scene: 'park' } })
    expect(all.map(({ sprite }) => sprite?.x)).toEqual([300, 280, 332])
  })

  test('states and beats for another scene are skipped', async () => {
    const { cast, pass } = await startRehearsal()
    const ann = await cast()
    ann.applyVisualState({ scene: 'park', body: { action: 'sit' } })
    // A skipped beat still has to end, or whoever waits for its outcome would wait forever.
    const beat = play(ann, { scene: 'park', body: { action: 'sit' } })
    await pass(0)
    expect([beat.outcome, seen(ann)]).toEqual(['over', 'idle_down 100,100'])
  })

  test('an actor who walks out of a bed keeps the drawing depth of the bed while stepping out', async () => {
    const { cast, pass, scene } = await startRehearsal()
    const ann = await cast()
    stand(ann, { action: 'sleep', at: pose('bed') })
    play(ann, { action: 'walk', to_anchor: point(400, 100) })
    await pass(200)
    // The target lies to the right, yet the actor first moves down, towards the departure point of
    // the bed. At y 112 it still has the bed's depth of 150, although the bed itself is already
    // free.
    expect([seen(ann), ann.sprite?.depth, scene.taken.size]).toEqual(['walk_down 300,112', 150, 0])
  })
})

test('badge, emote and cart follow a walking actor; a floating amount stays where it appeared', async () => {
  const { cast, pass } = await startRehearsal()
  const ann = await cast()
  ann.syncStatusBadge('drink', 0.47)
  play(ann, { bubble: { icon: 'heart', text: '-3', float_up: true } })
  play(ann, { action: 'push_cart', to_anchor: point(400, 100) })
  await pass(1000)
  // These constants keep pointing to the objects of this moment. That is why the old badge can
  // still be examined below after the actor has received a new one.
  const { sprite, statusBadge, shownEmote, carriedOverlay, floatTexts } = ann
  const ahead = [statusBadge?.icon, shownEmote?.base, carriedOverlay?.sprite].map((thing) => thing!.x - sprite!.x)
  // The distances from the sprite are 20 px for the badge, none for the emote and 32 px for the
  // cart, which is pushed ahead to the right.
  expect([ahead, statusBadge?.bar.frame.name]).toEqual([[20, 0, 32], 8])
  ann.syncStatusBadge('drink', null)
  expect(statusBadge?.bar.visible).toBe(false)
  // A different icon replaces the whole badge: the old icon is destroyed. The call before it kept
  // the icon and only hid the bar.
  ann.syncStatusBadge('renovation_hammer', null)
  expect([statusBadge?.icon.active, ann.statusBadge?.iconId]).toEqual([false, 'renovation_hammer'])
  // The amount appeared at x 100 and is still there after 1000 ms, while the actor has moved on.
  // Within the next 600 ms it disappears.
  expect([...floatTexts]).toMatchObject([{ text: '-3', x: 100 }])
  await pass(600)
  expect(floatTexts.size).toBe(0)
})

test('the labels of an actor show a new name and a new title at once', async () => {
  const { cast, pass } = await startRehearsal()
  // The actor starts with a title, so the test covers changing a label that exists, not adding
  // one.
  const ann = await cast('ann', { title: 'Cook' })
  await pass(20)
  ann.setDisplayName('Anna')
  ann.setTitle('Chef')
  await pass(20)
  const labels = [ann.nameLabel, ann.titleLabel].map((label) => [label?.text, label?.visible])
  expect(labels).toEqual([
    ['Anna', true],
    ['Chef', true],
  ])
})

test('a tap on an actor is reported only if the camera confirms it while the actor is in the scene', async () => {
  const { cast, scene } = await startRehearsal()
  const [onTap, stopPropagation] = [vi.fn(), vi.fn()]
  const ann = await cast('ann', { onTap })
  // The mock holds back the confirmation, so the test can call the callback itself at a chosen
  // moment.
  const pressed = vi.spyOn(scene.cameraDirector, 'actorPointerDown').mockReturnValue()
  ann.sprite?.emit('pointerdown', { event: { stopPropagation } })
  expect([stopPropagation.mock.calls.length, onTap.mock.calls]).toEqual([1, []])
  const [tap] = pressed.mock.lastCall!
  tap()
  ann.leaveScene()
  // The second confirmation comes after the actor has left, so the single call expected below
  // stems from the first.
  tap()
  expect(onTap.mock.calls).toEqual([[ann]])
})

describe('interrupting an actor', () => {
  test('ends the current beat at once and does not affect the next one', async () => {
    const { cast, pass, things } = await startRehearsal()
    const ann = await cast()
    const first = play(ann, { action: 'pickup', item_id: 'apple' })
    await pass(400)
    ann.interruptCurrentBeat()
    await pass(0)
    expect([first.outcome, things()]).toEqual(['over', []])
    // If the interrupted pickup still had a timer running, it would change the picture during
    // these 1000 ms. Sitting without a seat or direction faces right.
    play(ann, { action: 'sit' })
    await pass(1000)
    expect(seen(ann)).toBe('sit_right 100,100')
  })

  test.each<StandingBody>([
    { action: 'walk', to_anchor: point(400, 100) },
    { action: 'push_cart', to_anchor: point(400, 100) },
    { action: 'hurt' },
    jog,
    basketball,
    { action: 'traveling', from_place_id: 'a', to_place_id: 'b', progress: 0, remaining_ms: 9000 },
  ])('stops the action $action and leaves no objects behind', async (body) => {
    const { cast, pass, things } = await startRehearsal()
    const ann = await cast()
    // No row has the action `combat`, so the beat is played for each one. Its duration of 9000 ms
    // outlasts the wait below, which puts the interruption in the middle of the beat.
    if (body.action !== 'combat') play(ann, { body, duration_ms: 9000 })
    await pass(body.action === 'hurt' ? 40 : 3500)
    ann.interruptCurrentBeat()
    const left = seen(ann)
    await pass(500)
    expect(left).toMatch(body.action === 'hurt' ? 'hurt_down 100,100' : /^idle_/)
    // The picture must be the same 500 ms later: nothing may go on moving or animating the actor.
    expect([seen(ann), things()]).toEqual([left, []])
    // Transparency, animation speed and pause belong to the sprite, so a value left over from one
    // action would carry into the next.
    expect(ann.sprite).toMatchObject({ alpha: 1, anims: { timeScale: 1, isPaused: false } })
  })

  // The run is a lasting state set with `stand`, not a beat, so there is no beat to interrupt.
  test('does not stop a run on a treadmill', async () => {
    const ann = await (await startRehearsal()).cast()
    stand(ann, { action: 'workout', workout_kind: 'treadmill' })
    ann.interruptCurrentBeat()
    expect(seen(ann)).toBe('walk_down 100,100')
  })
})

describe('a new look', () => {
  test('does not interrupt a jogging actor, neither while the images load nor when they are applied', async () => {
    const { cast, pass, prepare, scene } = await startRehearsal()
    const ann = await cast()
    stand(ann, jog)
    const look = lookOf({ skin: 2 })
    // Looks are compared by content: an equal copy returns false, and the actor keeps the first
    // object.
    expect([ann.setAppearance(look), ann.setAppearance({ ...look }), ann.appearance === look]).toEqual([
      true,
      false,
      true,
    ])
    await pass(4000)
    // While the new images are missing, the old texture must not count as broken, or a repair
    // would disturb the jog.
    expect([seen(ann), actorNeedsTextureRepair(scene, ann)]).toEqual(['walk_down 400,240', false])
    expect(ann.resumeTextureOptions()).toEqual({ body: jog, animationSuffix: 'walk_down' })
    await prepare(look)
    ann.syncTextureToAppearance()
    expect([seen(ann), ann.sprite?.texture.key]).toEqual(['walk_down 400,240', ann.sheetKey])
  })

  test('in city clothes ends an action that needs farm clothes', async () => {
    const { cast, prepare, things } = await startRehearsal()
    const ann = await cast('ann', { appearance: farmHand })
    stand(ann, { action: 'fishing', phase: 'wait', direction: 'up' })
    ann.setAppearance(lookOf())
    // The answer is already known before the images are ready: with these clothes there is no body
    // or animation to resume. Afterwards the actor stands idle, but still faces up.
    expect(ann.resumeTextureOptions()).toEqual({ body: null, animationSuffix: null })
    await prepare(lookOf())
    ann.syncTextureToAppearance()
    expect([seen(ann), things()]).toEqual(['idle_up 100,100', []])
  })

  test('in farm clothes is applied without interrupting a walk', async () => {
    const { cast, pass, prepare } = await startRehearsal()
    const ann = await cast()
    play(ann, { action: 'walk', to_anchor: point(400, 100) })
    await pass(500)
    ann.setAppearance(farmHand)
    await prepare(farmHand)
    ann.syncTextureToAppearance()
    // The walk has covered 30 px in 500 ms. Only the prefix of the animation changes, while the
    // position and direction stay.
    expect(seen(ann)).toBe('farm_walk_right 130,100')
  })
})

describe('leaving a scene', () => {
  // Gives an actor something of every kind to clean up: a bed, a badge, an emote, a floating text,
  // a speech bubble and a running beat.
  async function busyActor() {
    const rehearsal = await startRehearsal()
    const { scene, cast } = rehearsal
    // Counted before the actor is cast, so that equal numbers afterwards show that no object or
    // `update` listener remains.
    const holdings = () => [scene.children.length, scene.events.listenerCount('update')]
    const before = holdings()
    const ann = await cast('ann', { title: 'Cook' })
    ann.syncStatusBadge('drink', 0.5)
    const beat = play(ann, {
      body: { action: 'sleep', at: pose('bed') },
      bubble: { icon: 'zzz', text: '+1', float_up: true },
      dialogue: { speaker_id: 'ann', text: 'Night!', audience: { kind: 'place', place_id: 'farm' } },
    })
    return { ...rehearsal, ann, beat, before, holdings }
  }

  test.each(['when it leaves the scene', 'when its sprite is destroyed'])(
    'an actor frees its objects, listeners and textures %s',
    async (how) => {
      const { ann, beat, before, holdings, pass, scene } = await busyActor()
      if (how === 'when it leaves the scene') ann.leaveScene()
      else ann.sprite?.destroy()
      await pass(0)
      expect([beat.outcome, ann.scene, ann.sprite, scene.taken.size, holdings()]).toEqual([
        'over',
        null,
        null,
        0,
        before,
      ])
      // Textures belong to the game's texture manager, not to the scene's children, so the counts
      // above would miss them.
      expect(scene.textures.getTextureKeys().filter((key) => key.startsWith('speech_'))).toEqual([])
      // Gives any timer that is still running the time to fire and fail on the destroyed objects.
      await pass(7000)
    },
  )

  test('an actor whose animations are gone can still be reset and removed', async () => {
    const { cast, scene } = await startRehearsal()
    const ann = await cast()
    stand(ann, jog)
    // The animations vanish while one of them is in use, so neither the reset nor the removal may
    // depend on finding them.
    for (const key of scene.anims.getAnimsFromTexture(ann.sheetKey)) scene.anims.remove(key)
    ann.hardReset()
    ann.leaveScene()
    expect(ann.sprite).toBeNull()
  })

  test('an actor whose scene has stopped does not try to free its old bed, even in the restarted scene', async () => {
    const { ann, beat, game, pass, scene } = await busyActor()
    // A restarted scene is the same object, so comparing scenes can't tell the actor that its bed
    // belonged to the earlier run. The change to `idle` below is when it would try to free that
    // bed.
    const asked = vi.spyOn(scene, 'setSwappableSleep')
    game.scene.stop('farm')
    await pass(20)
    expect([beat.outcome, ann.scene, ann.sprite]).toEqual(['over', null, null])
    game.scene.start('farm')
    await pass(20)
    ann.enterScene(scene, { x: 50, y: 50 })
    stand(ann, { action: 'idle' })
    expect(asked).not.toHaveBeenCalled()
  })

  test('a transition beat ends when the transition is resolved, not when the old scene stops', async () => {
    const { cast, game, pass } = await startRehearsal()
    const ann = await cast()
    const heard = vi.fn()
    // The listener is on the game's own events, which outlive the scene that is stopped.
    game.events.on(actorTransitionEvent, heard)
    const beat = play(ann, { beat_type: 'transition', from_scene: 'farm', to_scene: 'park' })
    game.scene.stop('farm')
    // Without this option, leaving the scene would end the beat, as the tests above expect.
    ann.leaveScene({ settlePendingBeats: false })
    await pass(20)
    expect(beat.outcome).toBe('playing')
    // If the event was never sent, nothing is resolved here and the last expectation fails.
    heard.mock.lastCall?.[0].resolve()
    await pass(0)
    expect(beat.outcome).toBe('over')
  })
})
