/*
 * Rehearses beats on actors in a test scene and checks how they look while playing and what
 * remains afterwards. Each test starts its own rehearsal, casts actors, plays beats and, where
 * time matters, lets some pass. A beat's `outcome` reads "playing" until it ends, then "over", or
 * holds the error's message if it failed. The two tables at the top cover normal durations and
 * invalid bodies; the later tests cover errors at the end, emotes, toasts, carried items and
 * durations of 0.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import type { BeatBody } from '@/game/core/playback/beats'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { farmHand, play, point, pose, seen, startRehearsal, walledIn } from '../testing/rehearsal'

/**
 * Both jobs need an actor in farm clothes: without them, fishing fails with "不是 farm wardrobe", as
 * a row of the invalid beats shows.
 */
const isFarmJob = ({ action }: BeatBody) => action === 'farm_work' || action === 'fishing'

// The columns are the body, its duration in ms, the animation shortly before the end, the things
// drawn at that moment, and the animation and position left behind. Durations of walks follow from
// the distance: 100 to 220 is 120 px in 2000 ms, and the cart's 60 px take 1000 ms, so both move
// at 60 px per second.
test.each<[BeatBody, number, string, string[], string]>([
  [{ action: 'walk', to_anchor: point(220, 100) }, 2000, 'walk_right', [], 'idle_right 220,100'],
  [{ action: 'push_cart', to_anchor: point(100, 160) }, 1000, 'push_cart_down', ['cart'], 'idle_down 100,160'],
  [{ action: 'phone', phone_phase: 'out' }, 500, 'phone_out', [], 'phone_out 100,100'],
  [{ action: 'phone', phone_phase: 'away' }, 500, 'phone_away', [], 'idle_down 100,100'],
  [
    { action: 'pickup', at: pose('chair'), item_id: 'apple' },
    800,
    'pick_up_left',
    ['pickup_items'],
    'idle_left 200,100',
  ],
  [{ action: 'gift', receiver_actor_id: 'bob', item_id: 'book' }, 1000, 'gift_up', ['pickup_items'], 'idle_up 100,100'],
  [{ action: 'read' }, 2500, 'read_loop', [expect.stringMatching(/^char_/)], 'idle_down 100,100'],
  [{ action: 'work', work_kind: 'guitar' }, 2000, 'guitar_down', [], 'guitar_down 100,100'],
  [{ action: 'workout', workout_kind: 'weights' }, 2000, 'lift_loop_down', ['gym_weight_plate'], 'idle_down 100,100'],
  [
    { action: 'farm_work', operation: 'water', at: pose('desk') },
    1500,
    'farm_watering_up',
    ['farm_tool_watering'],
    'farm_idle_up 240,100',
  ],
  [{ action: 'farm_work', operation: 'feed' }, 1500, 'farm_harvest_down', ['ranch_grain'], 'farm_idle_down 100,100'],
  [
    { action: 'fishing', phase: 'pull' },
    1200,
    'farm_fishing_pull_down',
    ['farm_tool_fishing_pull'],
    'farm_idle_down 100,100',
  ],
  [{ action: 'eat_drink', at: pose('chair') }, 1800, 'sit2_left', [], 'sit2_left 200,100'],
  [{ action: 'faint' }, 600, 'hurt_down', [], 'hurt_down 100,100'],
  [
    { action: 'traveling', from_place_id: 'a', to_place_id: 'b', progress: 0.5, remaining_ms: 900 },
    900,
    'walk_right',
    [],
    'idle_right 500,200',
  ],
])('the beat %j lasts %i ms with the animation %s', async (body, ms, animation, carried, after) => {
  const { cast, pass, things } = await startRehearsal()
  const ann = await cast('ann', isFarmJob(body) ? { appearance: farmHand } : {})
  // Bob stands above Ann, who is at 100,100. The gift's row has no direction, so she turns to him
  // and plays `gift_up`.
  await cast('bob', {}, { x: 100, y: 60 })
  const beat = play(ann, body)
  // Looks 60 ms before the expected end and 60 ms after it, so a duration that is off by more than
  // that fails. The first look compares only the animation's name, because a walker's position is
  // still changing.
  await pass(ms - 60)
  expect([beat.outcome, seen(ann).split(' ')[0], things()]).toEqual(['playing', animation, carried])
  await pass(120)
  expect([beat.outcome, seen(ann), things()]).toEqual(['over', after, []])
})

// The second column is just a part of the error's message. In the last row, `JSON.parse` gets an
// action past the type checker that is no handler's name but is inherited by ordinary objects, so
// a plain lookup in the handler table would find a function.
test.each<[BeatBody, string]>([
  [{ action: 'walk', to_anchor: { kind: 'actor', actor_id: 'zed' } }, '找不到 walk 目标点: actor:zed（scene=farm）'],
  [{ action: 'push_cart', to_anchor: walledIn }, '[pathfinding] no path'],
  [{ action: 'sit', at: pose('sofa') }, '找不到 sit anchor: pose:sofa'],
  [{ action: 'soak', at: pose('chair') }, 'soak only supports down: left'],
  [{ action: 'soak' }, 'missing animation'],
  [{ action: 'workout', workout_kind: 'weights', direction: 'left' }, '只支持 down 朝向: left'],
  [{ action: 'fishing', phase: 'wait' }, '不是 farm wardrobe'],
  [{ action: 'pool', phase: 'stay', at: pose('lane') }, 'pool lane beat must use exit phase'],
  [{ action: 'jog', route: [], route_offset: 0 }, 'requires duration_ms'],
  [JSON.parse('{"action":"constructor"}'), 'unknown body.action: constructor'],
])('the invalid beat %j fails and leaves nothing behind', async (body, message) => {
  const { cast, pass, things } = await startRehearsal()
  const ann = await cast()
  const beat = play(ann, body)
  await pass(20)
  expect(beat.outcome).toContain(message)
  // A failed beat must also remove its own entry from `pendingBeats`, and a cart that was already
  // shown must go.
  expect([things(), ann.pendingBeats.size, ann.isWalking]).toEqual([[], 0, false])
})

// These beats end in different ways: a pickup by a timer, a walk by arriving, and the pool exit by
// its own motion. An error in the closing step has to reach `fail` on each path.
test.each<BeatBody>([
  { action: 'pickup' },
  { action: 'walk', to_anchor: point(100, 130) },
  { action: 'pool', phase: 'exit', at: pose('lane') },
])('an error at the end of the action $action fails the beat instead of leaving it pending', async (body) => {
  const { cast, pass, scene } = await startRehearsal()
  const ann = await cast()
  const beat = play(ann, body)
  // Removed only after the beat has started, so the start succeeds and the return to the idle pose
  // is what throws.
  scene.anims.remove(ann.animKey('idle', 'down'))
  await pass(2000)
  expect(beat.outcome).toContain('missing animation')
})

test('a hit pushes the actor back, and a weight rises with the lifting animation', async () => {
  const { cast, pass } = await startRehearsal()
  const ann = await cast()
  await cast('bob', {}, { x: 70, y: 100 })
  const xs: number[] = []
  play(ann, { action: 'hurt', face_actor_id: 'bob' })
  // Bob is to the left of Ann, so the blow drives her to the right: x goes from 100 to about 106
  // and back, never below 100. The maximum is rounded because the samples may miss the exact peak.
  await pass(400, () => xs.push(ann.sprite!.x))
  expect([Math.min(...xs), Math.round(Math.max(...xs)), seen(ann)]).toEqual([100, 106, 'hurt_left 100,100'])

  play(ann, { action: 'workout', workout_kind: 'weights' })
  await pass(620)
  // The weight's y is 32 px above Ann's own y of 100 at this frame of the lift.
  expect([ann.sprite?.anims.currentFrame?.index, ann.carriedOverlay?.sprite.y]).toEqual([8, 100 - 32])
  ann.interruptCurrentBeat()
  // The weight is moved by a listener on the sprite's animation frames. It has to go with the
  // action, or it would keep running during later animations.
  expect(ann.sprite?.listenerCount('animationupdate')).toBe(0)
})

test('renovation work changes the animation speed until the next beat', async () => {
  const ann = await (await startRehearsal()).cast()
  play(ann, { action: 'work', work_kind: 'renovation' })
  // The speed belongs to the sprite, not to one animation, so it would carry over into reading if
  // the next beat did not reset it.
  expect([ann.hasRenovationVisual, ann.sprite?.anims.timeScale === 1]).toEqual([true, false])
  play(ann, { action: 'read' })
  expect([ann.hasRenovationVisual, ann.sprite?.anims.timeScale]).toEqual([false, 1])
})

test('an emote without a duration ends with its step; one with a duration does not', async () => {
  const { cast, pass, things } = await startRehearsal()
  const ann = await cast()
  const beat = play(ann, { bubble: { icon: 'heart' } })
  await pass(1000)
  // The beat is over at once, but its emote stays until the step's transient things are cleared.
  expect([beat.outcome, things()]).toEqual(['over', ['bubbles', 'bubbles']])
  ann.clearStepScopedTransient()
  await pass(300)
  expect(things()).toEqual([])
  // With a duration, clearing the step leaves the badge alone. It still disappears by itself
  // between 2000 and 2500 ms, long before the 9000 ms are over.
  play(ann, { bubble: { icon: 'drink' }, duration_ms: 9000 })
  ann.clearStepScopedTransient()
  await pass(2000)
  expect(things()).toContain('badges')
  await pass(500)
  expect(things()).toEqual([])
})

test.each([
  ['an emote', 'heart', ['bubbles', 'bubbles']],
  ['a badge', 'fork', ['bubbles', 'bubbles', 'badges']],
  ['unknown', 'jetpack', []],
])('a bubble icon that is %s does not end the beat it comes with', async (_, icon, shown) => {
  // Keeps `console.error` quiet; the row with the unknown icon must still leave the beat playing,
  // with nothing drawn.
  vi.spyOn(console, 'error').mockReturnValue()
  const { cast, pass, things } = await startRehearsal()
  const beat = play(await cast(), { body: { action: 'sit' }, bubble: { icon }, duration_ms: 1500 })
  await pass(1000)
  expect([beat.outcome, things()]).toEqual(['playing', shown])
})

test('an emote that accompanies putting the phone away ends with that action', async () => {
  const { cast, pass, things } = await startRehearsal()
  play(await cast(), { body: { action: 'phone', phone_phase: 'away' }, bubble: { icon: 'heart' } })
  // Putting the phone away takes 500 ms, so the emote is checked at 480 ms and again at 520 ms,
  // when it must be gone without a fade.
  await pass(480)
  expect(things()).toContain('bubbles')
  await pass(40)
  expect(things()).toEqual([])
})

// A pickup treats 0 like a missing duration and takes its usual 800 ms, whereas idling accepts 0
// and ends right away.
test.each<[BeatBody['action'], string]>([
  ['pickup', 'playing'],
  ['idle', 'over'],
])('a beat with the action "%s" and a duration of 0 ms is %s after 100 ms', async (action, outcome) => {
  const { cast, pass } = await startRehearsal()
  const beat = play(await cast(), { body: JSON.parse(`{"action":"${action}"}`), duration_ms: 0 })
  await pass(100)
  expect(beat.outcome).toBe(outcome)
})

test('only the viewer’s toasts are shown; a beat of an actor who is not in the scene ends at once', async () => {
  // The toast store needs an active Pinia outside a component, and a new one starts without
  // toasts.
  setActivePinia(createPinia())
  const { cast, pass, scene } = await startRehearsal()
  const [ann, bob] = [await cast(), await cast('bob')]
  play(bob, { toast: { text: 'Not mine' } })
  play(ann, { toast: { text: 'Fired', importance: 'warn' }, scene_anim: [{ target: 'tv', state: 'running' }] })
  play(ann, { toast: { text: 'Promoted', importance: 'key' } })
  bob.leaveScene()
  const beat = play(bob, { toast: { text: 'Nor this' }, body: { action: 'sit' } })
  // Awaiting even 0 ms lets the promise's callbacks run, so that the outcome can be read.
  await pass(0)
  expect(useNotifyStore().toasts).toMatchObject([
    { text: 'Fired', tone: 'red' },
    { text: 'Promoted', tone: 'yellow' },
  ])
  expect([beat.outcome, scene.objectStates]).toEqual(['over', { tv: 'running' }])
})

test('an emote and a carried item are never shown together; an unknown item is shown as a box', async () => {
  const { cast, things } = await startRehearsal()
  const ann = await cast()
  play(ann, { body: { action: 'pickup', item_id: 'apple' }, bubble: { icon: 'heart' } })
  // The beat asks for both a heart and an apple; the item is shown after the emote and replaces
  // it.
  expect([things(), ann.itemIcon?.frame.name]).toEqual([['pickup_items'], 16])
  // Text in a bubble floats up only if `float_up` is set too, so no floating text appears here.
  play(ann, { bubble: { icon: 'heart', text: 'for the log only' } })
  expect([things(), ann.floatTexts.size]).toEqual([['bubbles'], 0])
  play(ann, { action: 'gift', receiver_actor_id: 'bob', item_id: 'tpl:unheard_of' })
  expect([things(), ann.itemIcon?.frame.name]).toEqual([['pickup_items'], 139])
})
