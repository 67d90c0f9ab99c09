/*
 * Runs walks on small maps, each laid out for one rule, and checks positions, played animations
 * and door states after simulated time. `walkYard` supplies the scene and `walkerAt` the actors,
 * and time passes only through `pass` or `pathfinder.advance`. Most expected numbers follow from
 * the speed: 1000 ms move an unhindered walker 60 px. Where the shape of a path matters and its
 * timing doesn't, tests ask `Ground` or `doorPathSteps` directly. The door tests share one house,
 * whose door takes 500 ms to open and 500 ms to close.
 */
import { describe, expect, test, vi } from 'vitest'
import { distance } from '../actor/movement-arithmetic'
import type { InteractionPoint, MapObject } from '../map/map-data'
import { Ground } from './ground'
import { doorPathSteps } from './halts-at-doors'
import { walkerAt, walkYard } from './testing/walk-yard'

describe('a walk', () => {
  const open = { width: 400, height: 400 }

  test('covers 60 px per second, corners included, and ends exactly on its goal', () => {
    const { pathfinder } = walkYard(open)
    const [ada, done] = [walkerAt(4, 4), vi.fn()]
    pathfinder.findPathAndWalk(ada, 204, 44, done, { animPrefix: 'run' })
    // The route is 200 px across and 40 px down: 40 px of each go into a diagonal of 40 × √2 px,
    // which leaves 160 px straight. That makes about 216.6 px, or 3610 ms.
    const ms = ((160 + 40 * Math.SQRT2) / 60) * 1000
    pathfinder.advance(ms - 1)
    expect(done).not.toHaveBeenCalled()
    pathfinder.advance(2)
    expect(done).toHaveBeenCalledOnce()
    expect(ada.sprite).toMatchObject({ x: 204, y: 44, depth: 44 })
    expect([...ada.played].sort()).toEqual(['run_down', 'run_right']) // one turn, no staircase
  })

  test('updates depth and decorations of the actor every frame, and reports each change of direction', () => {
    const { pathfinder, pass } = walkYard(open)
    const [ada, onDirectionChange] = [{ ...walkerAt(4, 4), depthBias: 3, updateDecorations: vi.fn() }, vi.fn()]
    pathfinder.findPathAndWalk(ada, 4, 304, () => {}, { onDirectionChange })
    pass(1000)
    // After 60 px, y is 64, and the bias of 3 makes the depth 67. `closeTo` allows for the
    // rounding errors of 100 added frames.
    expect([ada.sprite.depth, onDirectionChange.mock.calls]).toEqual([expect.closeTo(67), [['down']]])
    expect(ada.updateDecorations).toHaveBeenCalledTimes(100)
  })

  test('within one grid cell ends at once and cancels the previous walk', () => {
    const { pathfinder, pass } = walkYard(open)
    const [ada, first, second] = [walkerAt(4, 4), vi.fn(), vi.fn()]
    pathfinder.findPathAndWalk(ada, 44, 4, first)
    pathfinder.findPathAndWalk(ada, 6, 7, second)
    expect(second).toHaveBeenCalledOnce()
    pass(2000)
    expect([ada.sprite.x, ada.sprite.y, first.mock.calls]).toEqual([6, 7, []])
  })

  test('keeps clear of walls where there is room', () => {
    const ground = new Ground(400, 200, [{ x: 60, y: 0, width: 280, height: 96 }])
    const corners = ground.findPath({ x: 20, y: 100 }, { x: 380, y: 100 })!
    // The straight line at y = 100 runs 4 px below the wall. Leaving it costs a few turns and
    // diagonal steps, but staying costs `nearCollisionCost` for each cell along the wall.
    expect(Math.max(...corners.map(({ y }) => y))).toBeGreaterThanOrEqual(108)
  })

  // The corners (103, 95) and (105, 97) leave a gap of 2 px each way. The first wall starts at the
  // top edge of the map, so the only other way leads below the second one, which ends at y = 167.
  test('never passes diagonally between two walls whose corners almost touch', () => {
    const ground = new Ground(200, 200, [
      { x: 97, y: 0, width: 6, height: 95 },
      { x: 105, y: 97, width: 6, height: 70 },
    ])
    const corners = ground.findPath({ x: 60, y: 100 }, { x: 140, y: 60 })!
    expect(Math.max(...corners.map(({ y }) => y))).toBeGreaterThan(167)
  })

  test('past a single obstacle has at most two turns, at any angle', () => {
    const ground = new Ground(400, 400, [{ x: 180, y: 150, width: 30, height: 30 }])
    // The path includes its start and goal, so subtracting 2 leaves the number of corners.
    const turns = [20, 90, 170, 260, 380].map((y) => ground.findPath({ x: 4, y: 60 }, { x: 396, y })!.length - 2)
    expect(Math.max(...turns)).toBeLessThanOrEqual(2)
  })

  test('ends in the main area of the map, even if an enclosed pocket is nearer to the goal', () => {
    const ground = new Ground(400, 100, [{ x: 32, y: 0, width: 40, height: 100 }])
    // The point lies inside the wall, 4 px from the pocket on its left but 36 px from the larger
    // area on its right.
    expect(ground.findApproachPoint(36, 50)).toEqual({ x: 76, y: 50 })
  })

  test('begins or ends beside a wall if its start or goal lies within the wall', () => {
    const walls = [20, 200].map((x) => ({ x, y: 20, width: 20, height: 20 }))
    const { pathfinder, pass } = walkYard({ ...open, collisions: walls })
    // The start is 2 px above the lower edge of the first wall, and the goal 2 px inside the right
    // edge of the second. The walker is put outside at once, before any time passes.
    const ada = walkerAt(30, 38)
    pathfinder.findPathAndWalk(ada, 218, 30, () => {})
    expect(ada.sprite).toMatchObject({ x: 30, y: 42 })
    pass(5000)
    expect(ada.sprite).toMatchObject({ x: 226, y: 30 })
  })

  test.each([
    ['deep in a wall', { x: 100, y: 0, width: 300, height: 400 }],
    ['behind a wall', { x: 100, y: 0, width: 16, height: 400 }],
  ])('to a goal %s fails', (_, wall) => {
    const { pathfinder } = walkYard({ ...open, collisions: [wall] })
    const [done, onError] = [vi.fn(), vi.fn()]
    const message = '[pathfinding] no path in yard: ada -> (300, 50)'
    // Without `onError` the call itself throws. With it, the same error goes to the callback
    // instead, and nothing is thrown.
    expect(() => pathfinder.findPathAndWalk(walkerAt(20, 20), 300, 50, done)).toThrow(message)
    pathfinder.findPathAndWalk(walkerAt(20, 20), 300, 50, done, { onError })
    expect(onError.mock.calls).toEqual([[new Error(message)]])
    expect(done).not.toHaveBeenCalled()
  })

  test('out of a bed goes to the bedside first; a missing path from there is reported to onError', () => {
    const bed = { x: 40, y: 40, width: 60, height: 60 }
    const { pathfinder, pass } = walkYard({ ...open, collisions: [bed, { x: 200, y: 0, width: 16, height: 400 }] })
    const [ada, onError] = [walkerAt(70, 70), vi.fn()]
    const leave = (x: number) =>
      pathfinder.findPathAndWalk(ada, 300, 70, () => {}, { departure: { x, y: 70, depth: 105 }, onError })
    // This point is still inside the bed, which ends at x = 100. Such a departure throws even
    // though `onError` is given.
    expect(() => leave(90)).toThrow('[pathfinding] blocked pose departure in yard: (90, 70)')
    leave(130)
    // The bedside is 60 px away, which takes 1000 ms. Halfway there, the depth is still that of
    // the pose, not y, and no error has come up, because the path onward is searched only from the
    // bedside.
    pass(500)
    expect([Math.round(ada.sprite.x), ada.sprite.depth, onError.mock.calls.length]).toEqual([100, 105, 0])
    pass(600)
    expect(onError).toHaveBeenCalledOnce()
  })

  test('out of a bed plays the requested animation, and keeps the depth of the bed only up to the bedside', () => {
    const { pathfinder, pass } = walkYard(open)
    const ada = walkerAt(70, 68)
    const put = vi.spyOn(ada, 'setPosition')
    pathfinder.findPathAndWalk(ada, 100, 12, () => {}, { departure: { x: 100, y: 68, depth: 105 }, animPrefix: 'run' })
    pass(3000)
    // The single `setPosition` call is the one at the bedside, so the spy shows where the first
    // step ends. From there on the depth follows y again, down to 12.
    expect([put.mock.calls, ada.played, ada.sprite.depth]).toEqual([[[100, 68]], ['run_right', 'run_up'], 12])
  })

  test.each(['actionId', 'sprite', 'isActive', 'stopWalk'])(
    'cancelled through %s stops on the spot and reports no arrival',
    (how) => {
      const { pathfinder, pass } = walkYard(open)
      const [ada, done] = [walkerAt(4, 4), vi.fn()]
      // Kept from before the cancellation, because the `sprite` case replaces `ada.sprite` and the
      // check is about the sprite that was walking.
      const { sprite } = ada
      let isActive = true
      pathfinder.findPathAndWalk(ada, 304, 4, done, { isActive: () => isActive })
      pass(1000)
      if (how === 'actionId') ada.actionId++
      if (how === 'sprite') ada.sprite = walkerAt(0, 0).sprite
      if (how === 'isActive') isActive = false
      if (how === 'stopWalk') pathfinder.stopWalk(ada)
      pass(9000)
      expect([Math.round(sprite.x), done.mock.calls.length]).toEqual([64, 0])
    },
  )

  test('alongside others on the same route keeps its distance from them, and everybody arrives', () => {
    const { pathfinder, pass } = walkYard({ ...open, collisions: [{ x: 200, y: 0, width: 16, height: 300 }] })
    // Two walkers start on the same point, where neither is ahead, and the third starts 24 px
    // behind them, which is less than `walkingGap`. The wall sends all of them round its lower
    // end.
    const walkers = [walkerAt(100, 60), walkerAt(76, 60), walkerAt(100, 60)]
    const done = vi.fn()
    for (const walker of walkers) pathfinder.findPathAndWalk(walker, 300, 60, done)
    pass(5000)
    const [a, b, c] = walkers.map(({ sprite: { x, y } }) => ({ x, y }))
    expect(Math.min(distance(a!, b!), distance(b!, c!), distance(c!, a!))).toBeGreaterThan(30)
    pass(7000)
    expect(done).toHaveBeenCalledTimes(3)
  })

  test('that crosses another one makes only one of the two actors wait', () => {
    const { pathfinder, pass } = walkYard(open)
    // If Bo starts straight down and Ada diagonally, each sees the other ahead: Bo leads by (17 −
    // 13) × 0.707 ≈ 2.8 px along Ada's way, and Ada by 13 px along Bo's. The check of
    // `waitsBehind` keeps them from waiting for each other.
    const [ada, bo] = [walkerAt(43, 83), walkerAt(60, 70)]
    pathfinder.findPathAndWalk(ada, 243, 283, () => {})
    pathfinder.findPathAndWalk(bo, 100, 300, () => {})
    pass(500)
    expect([ada, bo].filter(({ played }) => played.at(-1)?.startsWith('idle'))).toHaveLength(1)
    pass(1000)
    expect(distance(ada.sprite, bo.sprite)).toBeGreaterThan(30)
  })

  test('waits for others only a few times, then goes on', () => {
    const { pathfinder, pass } = walkYard(open)
    const ada = walkerAt(4, 100)
    pathfinder.findPathAndWalk(ada, 380, 100, () => {})
    for (let others = 0; others < 30; others++) {
      // A new walker appears 15 px ahead every 100 ms. One wait at that lead lasts (30 + 12 − 15)
      // / 60 s = 450 ms, so three waits use up 1350 of the 3000 ms. Without a limit, Ada would
      // hardly leave her start.
      pathfinder.findPathAndWalk(walkerAt(ada.sprite.x + 15, 100), 380, 100, () => {})
      pass(100)
    }
    expect(ada.sprite.x).toBeGreaterThan(50)
  })

  test('whose arrival callback throws does not stop other walks', () => {
    const { pathfinder, failures } = walkYard(open)
    const done = vi.fn()
    pathfinder.findPathAndWalk(walkerAt(4, 4), 44, 4, () => JSON.parse('{'))
    pathfinder.findPathAndWalk(walkerAt(4, 104), 44, 104, done)
    // Both walks of 40 px end within this single frame, so the error must be caught for each walk,
    // not for the whole frame.
    pathfinder.advance(1000)
    expect([failures.length, done.mock.calls.length]).toEqual([1, 1])
  })
})

test('a body has clearance only where none of its sides touches a wall', () => {
  const ground = new Ground(200, 200, [{ x: 96, y: 96, width: 8, height: 8 }])
  // The body reaches 20 px to the left and right of its point and 10 px up and down. At (80, 100)
  // it extends to x = 100, into the wall, and at (10, 50) it extends past the edge of the map.
  const fitsAt = (x: number, y: number) => ground.hasClearance(x, y, 20, 10)
  expect([fitsAt(80, 100), fitsAt(100, 90), fitsAt(10, 50), fitsAt(100, 80)]).toEqual([false, false, false, true])
})

describe('a door', () => {
  const once = { frames: Array.from({ length: 5 }, () => ({ file: 'door.png', duration: 100 })), loop: false }
  const door: MapObject = {
    x: 0,
    y: 0,
    width: 0,
    height: 0,
    file: '',
    name: 'door',
    states: { opening: once, closing: once },
  }
  // The door's line lies midway, at x = 124, and each side is 30 px from it. On a level path,
  // walkers therefore halt at exactly x = 94 and x = 154.
  const sides: InteractionPoint[] = [
    { class: 'doorway', name: 'west', pair: 'east', animated_obj: 'door', x: 94, y: 52 },
    { class: 'doorway', name: 'east', pair: 'west', animated_obj: 'door', x: 154, y: 52 },
  ]
  // A wall at x = 124 with the door in it, and an open passage farther down.
  const collisions = [
    { x: 116, y: 0, width: 16, height: 30 },
    { x: 116, y: 74, width: 16, height: 100 },
  ]
  const house = (objects = [door]) => walkYard({ width: 300, height: 260, collisions, interactions: sides, objects })

  test('stays open until the last of several actors has passed, even if furniture is moved meanwhile', () => {
    const { pathfinder, doorStates, pass } = house()
    const [ada, bo] = [walkerAt(64, 52), walkerAt(36, 52)]
    for (const walker of [ada, bo]) pathfinder.findPathAndWalk(walker, 244, 52, () => {})
    // Ada needs 500 ms for the 30 px to the door and then waits 500 ms for it to open, so 980 ms
    // is just before she goes on.
    pass(980)
    expect([ada.sprite.x, ada.played.at(-1), doorStates]).toEqual([94, 'idle_right', ['opening']])
    expect(bo.sprite.x, 'behind, so that both are seen').toBeLessThan(70)
    pathfinder.ground = new Ground(300, 260, collisions)
    pathfinder.findPathAndWalk(walkerAt(30, 52), 244, 52, () => {}) // finds the door open, and doesn't wait
    pass(1500)
    expect([ada.played.at(-1), doorStates]).toEqual(['walk_right', ['opening']])
    // Ada has released the door by now, but Bo holds it until his own step at x = 154.
    while (bo.sprite.x < 150) pass(10)
    expect(doorStates).toEqual(['opening'])
    pass(1500)
    expect(doorStates).toEqual(['opening', 'closing', 'idle'])
  })

  test('closes when the walk through it is cancelled, and opens again for the next actor', () => {
    const { pathfinder, doorStates, pass } = house()
    const ada = walkerAt(94, 52)
    pathfinder.findPathAndWalk(ada, 244, 52, () => {})
    ada.actionId++
    // Closing takes 500 ms, so the next actor comes while the door still moves. It has no users
    // then, so `open` starts it again, with no `idle` in between.
    pass(300)
    pathfinder.findPathAndWalk(walkerAt(94, 52), 244, 52, () => {})
    pass(1000)
    expect(doorStates).toEqual(['opening', 'closing', 'opening'])
  })

  test('opens only once for a path that has a corner in the doorway', () => {
    const { pathfinder, points } = house()
    // The corner lies on the door's line, so both segments touch it, each at distance 60.
    // `crossings` drops the second one because it is less than 1 px from the first.
    const way = [64, 124, 244].map((x) => ({ x, y: 52 }))
    const halts = doorPathSteps(way, points.doorways, pathfinder.ground).filter((step) => step.door)
    expect(halts.map((step) => `${step.door?.state} at ${step.x}`)).toEqual(['opening at 94', 'closing at 154'])
  })

  test('stays closed for an actor who passes the wall through another opening', () => {
    const { pathfinder, doorStates, pass } = house()
    // This path crosses the endless line of the door at (124, 220), but the lower wall, from y =
    // 74 to 174, blocks the view from the door's middle, so the crossing doesn't count.
    pathfinder.findPathAndWalk(walkerAt(60, 220), 200, 220, () => {})
    pass(5000)
    expect(doorStates).toEqual([])
  })

  test.each([
    [[], '[doorway] unknown animated object: door'],
    [[{ ...door, states: { opening: once, closing: once.frames } }], '[doorway] expected one-shot door.closing'],
  ])('that cannot be animated ends the walk in front of it with the error $1', (objects, message) => {
    const { pathfinder, pass } = house(objects)
    const [ada, onError] = [walkerAt(64, 52), vi.fn()]
    pathfinder.findPathAndWalk(ada, 244, 52, () => {}, { onError })
    pass(5000)
    expect([onError.mock.calls, ada.sprite.x]).toEqual([[[new Error(message)]], 94])
  })
})
