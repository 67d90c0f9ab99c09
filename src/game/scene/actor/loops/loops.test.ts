/*
 * Tests the loops on two levels: functions of time are called directly, and whole loops run on a
 * rehearsal scene whose time moves on through `pass`. Actors come from `cast`, get a lasting state
 * through `stand` or a beat through `play`, and are read back with `seen` as an animation and a
 * position. Many expected numbers follow from the speeds and durations in the loops, so changing
 * those means working the numbers out again. The tests of roaming pets that depend on chance
 * replace `Math.random` with a seeded one.
 */
import { describe, expect, test, vi } from 'vitest'
import type { StandingBody } from '@/game/core/playback/beats'
import { seededRandom } from '@/game/core/testing/story-fixtures'
import type { MapPoint } from '../../map/map-data'
import { directionOf } from '../../walk/direction'
import { Ground } from '../../walk/ground'
import { eachFrame } from '../each-frame'
import { distance } from '../movement-arithmetic'
import { play, point, pose, seen, stand, startRehearsal } from '../testing/rehearsal'
import { basketballShotAt } from './basketball-shot'
import { swimLanePoint } from './swimming-lanes'

test('a frame loop that throws reports the error once and stops', async () => {
  const { pass, scene } = await startRehearsal()
  const [onError, onStop] = [vi.fn(), vi.fn()]
  // The step throws whenever it runs, so a loop that went on through the 100 ms would call
  // `onError` more than once.
  eachFrame(scene, () => JSON.parse(''), { onError, onStop })
  await pass(100)
  expect([onError.mock.calls.length, onStop.mock.calls.length]).toEqual([1, 1])
})

describe('the pool', () => {
  const swimmer = (slot: number) => ({
    x: 320,
    y: 0,
    pool: { mode: 'swim' as const, top: 260, bottom: 520, radius: 28, slot },
  })

  test('swimmers stay in their own lanes, move smoothly and face the way they swim', () => {
    for (let time = 0; time < 40_000; time += 50) {
      // The second point, 0.01 ms later, gives the momentary heading with which the reported
      // direction is compared.
      const [here, next] = [swimLanePoint(swimmer(0), time), swimLanePoint(swimmer(0), time + 0.01)]
      expect(Math.abs(here.x - 320) <= 28 && here.y >= 260 && here.y <= 520).toBe(true)
      expect(here.direction).toBe(directionOf(next.x - here.x, next.y - here.y))
      expect(distance(here, swimLanePoint(swimmer(0), time + 50))).toBeLessThan(2)
      // Two slots are compared at the same moment, because swimmers must keep apart while both are
      // moving.
      expect(distance(here, swimLanePoint(swimmer(1), time))).toBeGreaterThan(48)
    }
  })

  test('a swimmer who starts at the ladder gets in and out without a jump; others start in their lane', async () => {
    const { cast, pass, scene } = await startRehearsal()
    // Ann starts at the ladder and has to get in; bob stands elsewhere and is put straight into
    // the lane.
    const [ann, bob] = [await cast('ann', {}, { x: 140, y: 216 }), await cast('bob')]
    for (const actor of [ann, bob]) stand(actor, { action: 'pool', phase: 'stay', at: pose('lane') })
    expect(distance(bob.sprite!, swimLanePoint(swimmer(0), scene.time.now))).toBeLessThan(1)
    let last: MapPoint = { x: 140, y: 216 }
    function expectNoJump(): void {
      const { x, y } = ann.sprite!
      // Limits the movement between two checks. The ladder is at x 140 and the lane at 292 or
      // more, so a jump from one to the other would far exceed it.
      expect(distance(last, { x, y })).toBeLessThan(4.5)
      last = { x, y }
    }
    await pass(4000, expectNoJump)
    // The place in the lane depends on the scene's clock and not on when a swimmer began, so both
    // must now coincide.
    expect(seen(ann)).toBe(seen(bob))
    const exit = play(ann, { action: 'pool', phase: 'exit', at: pose('lane') })
    await pass(4000, expectNoJump)
    expect([exit.outcome, seen(ann)]).toEqual(['over', 'idle_down 140,216'])
  })
})

describe('basketball', () => {
  // The columns are the time, the action, the ball's rounded x and y, and whether it is in the
  // net. At 1.95 s the ball is half-way from 12,-34 to 90,-84, so x is 51 and y is -59 less the
  // arc's 58, which is -117. The last row is the same moment one cycle later.
  test.each([
    [0.2, 'idle', 12, -18, false],
    [1.35, 'throw', 12, -34, false],
    [1.95, 'throw', 51, -117, false],
    [2.5, 'idle', 90, -63, true],
    [2.95, 'idle', 84, -35, false],
    [3.8, 'walk', 70, -12, false],
    [5.1, 'pick_up', 64, -18, false],
    [5.65, 'walk', 14, -18, false],
    [6.8 + 1.95, 'throw', 51, -117, false],
  ])('player and ball are in the right position at %f s', (seconds, ...expected) => {
    const { action, ball, isInNet } = basketballShotAt(seconds)
    expect([action, Math.round(ball.x), Math.round(ball.y), isInNet]).toEqual(expected)
  })

  test('a shot to the left goes through the given rim', async () => {
    const { cast, pass, scene } = await startRehearsal()
    const ann = await cast()
    stand(ann, { action: 'basketball', at: point(300, 300), rim: { x: 180, y: 132 }, hoop_depth: 280 })
    const bob = await cast('bob')
    const toTheRight = { direction: 'right', rim: { x: 420, y: 132 }, hoop_depth: 280 } as const
    stand(bob, { action: 'basketball', at: point(300, 300), ...toTheRight })
    await pass(2420)
    // At 2.42 s the ball has just passed the rim, so its depth is 280 + 0.5. Bob's ball has the
    // same depth, but the expected x of 180 fits only ann's.
    const ball = scene.children.list.find((object) => 'depth' in object && object.depth === 280.5)
    expect(ball).toMatchObject({ x: 180, y: expect.closeTo(140, -1) })
    // At 4.42 s both pick up the ball 52 px from their spot, ann at 300 - 52 and bob at 300 + 52.
    await pass(2000)
    expect([ann, bob].map(seen)).toEqual(['pick_up_left 248,300', 'pick_up_right 352,300'])
  })
})

test('a jogger starts at its route offset and goes round the route; an invalid route throws', async () => {
  const { cast, pass } = await startRehearsal()
  const ann = await cast()
  const route = [point(100, 100), point(400, 100), point(400, 500)] // 1200 px long
  stand(ann, { action: 'jog', route, route_offset: 1100 })
  expect([seen(ann), ann.sprite?.anims.timeScale]).toEqual(['walk_up 160,180', 1.4])
  // In 2000 ms the jogger runs 170 px: 1100 + 170 is 70 px into the next round, which is 170,100
  // on the first leg.
  await pass(2000)
  expect(seen(ann)).toBe('walk_right 170,100')
  // An offset equal to the length of the route is already outside, because the range excludes its
  // end.
  expect(() => stand(ann, { action: 'jog', route, route_offset: 1200 })).toThrow('jog offset outside route')
  expect(() => stand(ann, { action: 'jog', route: [point(9, 9)], route_offset: 0 })).toThrow('zero length')
})

test('two fighters take turns, even if one started much later', async () => {
  const { cast, pass, things } = await startRehearsal()
  const [ann, bob] = [await cast(), await cast('bob', {}, { x: 130, y: 100 })]
  ann.applyVisualState({
    body: { action: 'combat', opponent_actor_id: 'bob', initiative: 'first' },
    bubble: { icon: 'angry' },
  })
  await pass(60_500)
  // The fight itself must add no objects to the scene, however many turns have passed.
  expect(things()).toHaveLength(2) // the bubble, and the emote that appears in it
  // Bob joins a minute later and must fall into the turn that ann is in, not begin one of his own.
  stand(bob, { action: 'combat', opponent_actor_id: 'ann', initiative: 'second' })
  play(bob, { bubble: { icon: 'boom' } })
  // The 3000 ms cover two full cycles. Each of the four units of a cycle gives one pair, so a
  // fighter out of step would add others, such as two punches at once.
  const pairs = new Set<string>()
  await pass(3000, () => pairs.add([ann, bob].map((fighter) => seen(fighter).split(' ')[0]).join(' ')))
  expect([...pairs].sort()).toEqual([
    'hurt_right punch_left',
    'idle_right punch_left',
    'punch_right hurt_left',
    'punch_right idle_left',
  ])
})

test('a traveller keeps moving, and stands still after arriving', async () => {
  const { cast, pass } = await startRehearsal()
  const ann = await cast()
  stand(ann, { action: 'traveling', from_place_id: 'a', to_place_id: 'b', progress: 0.5, remaining_ms: 10_000 })
  await pass(200)
  // Ann covers the last 250 px in 10,000 ms, so 200 ms take her 5 px on, from 250 to 255.
  expect(seen(ann)).toBe('walk_right 255,200')
  await pass(11_000)
  expect(seen(ann)).toBe('idle_right 500,200')
})

describe('pets', () => {
  const atHome: StandingBody = { action: 'idle', at: point(510, 60) } // beside a wall

  test('a cat walks around near its place and stays in its room; receiving the same state again does not move it', async () => {
    vi.spyOn(Math, 'random').mockImplementation(seededRandom(1))
    const { cast, pass, scene } = await startRehearsal()
    // The rooms meet at x 490, only 20 px from the cat's place, so a cat that ignored rooms could
    // easily cross over.
    scene.points.rooms.set('parlour', [{ x: 490, y: 0, width: 150, height: 640 }])
    scene.points.rooms.set('hall', [{ x: 0, y: 0, width: 490, height: 640 }])
    const cat = await cast('cat', { appearance: { kind: 'cat', variant: 'hugo' } })
    stand(cat, atHome)
    play(cat, { bubble: { icon: 'heart' } })
    const spots = new Set<string>()
    function expectNearHome(): void {
      const { x, y } = cat.sprite!
      if (x < 490 || x > 525 || Math.abs(y - 60) > 36) throw new Error(`strayed to ${x},${y}`)
      // Only resting places are collected; points passed on the way would make the count below
      // meaningless.
      if (!cat.isWalking) spots.add(`${x},${y}`)
    }
    await pass(120_000, expectNearHome)
    for (let times = 0; times < 12; times++) {
      cat.applyTimelineEndState({ body: atHome })
      await pass(6000, expectNearHome)
    }
    expect([spots.size > 5, cat.nameLabel]).toEqual([true, null])
    const { x, y } = cat.sprite!
    // The same state from the timeline leaves the cat where it has wandered, while
    // `applyVisualState` without `keepCatRest` puts it back at its place.
    cat.applyTimelineEndState({ body: atHome })
    expect(cat.sprite).toMatchObject({ x, y })
    cat.applyVisualState({ body: atHome })
    expect(seen(cat)).toBe('idle_down 510,60')
  })

  test('a cat stays where it is if new furniture blocks every way', async () => {
    const { cast, pass, scene } = await startRehearsal()
    const cat = await cast('cat', { appearance: { kind: 'cat', variant: 'hugo' } }, { x: 300, y: 300 })
    stand(cat, { action: 'idle' })
    // The ground is replaced after roaming has begun, with one obstacle that covers the whole map.
    scene.pathfinder.ground = new Ground(640, 640, [{ x: 0, y: 0, width: 640, height: 640 }])
    await pass(60_000)
    expect(seen(cat)).toBe('idle_down 300,300')
  })

  test('a dog looks for a path to run at once, and tries again later if none was found', async () => {
    vi.spyOn(Math, 'random').mockImplementation(seededRandom(1))
    const { cast, pass, scene } = await startRehearsal()
    const dog = await cast('dog', { appearance: { kind: 'dog' } })
    const walks = vi.spyOn(scene.pathfinder, 'findPathAndWalk')
    // Only the first search fails, through `onError`; later calls reach the real method.
    walks.mockImplementationOnce((_walker, _x, _y, _done, options) => options?.onError?.(new Error('no path')))
    stand(dog, { action: 'idle' })
    await pass(20)
    expect([walks.mock.calls.length, seen(dog)]).toEqual([1, 'idle_down 100,100'])
    // Waits for the second attempt but gives up at 8100 ms, so a dog that never tries again fails
    // the next check instead of hanging the test.
    while (!dog.isWalking && scene.time.now < 8100) await pass(200)
    expect(seen(dog)).toMatch(/^run_/)
    dog.interruptCurrentBeat()
    // The count of searches must stay at 2, which shows that the interruption ended the roaming
    // and not just the current run.
    await pass(20_000)
    expect([walks.mock.calls.length, seen(dog)]).toEqual([2, expect.stringMatching(/^idle_/)])
  })
})
