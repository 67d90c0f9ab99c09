/*
 * Checks the stage lights in a rehearsed scene, reading where the pools of light land from a spy
 * on the graphics layer. The scene's stage hook is routed to the lighting, so actors who arrive,
 * move or leave switch it. Advancing the clock then shows the sweep.
 */
import { expect, test, vi } from 'vitest'
import { startRehearsal } from '../../actor/testing/rehearsal'
import { objectsKey } from '../map-pictures'
import { StageLighting } from './bar-stage-lights'

const objects = ['stage_deck', 'upper_light_left', 'upper_light_right'].map((name) => ({
  name,
  file: name,
  x: 200,
  y: 300,
  width: 100,
  height: 50,
}))

test('the stage lights are on and moving while at least one resident is on the stage', async () => {
  const { scene, cast, pass } = await startRehearsal()
  expect(() => new StageLighting(scene, objects.slice(1), 'bar')).toThrow('missing map object: stage_deck')
  scene.addBlankSheet(objectsKey('bar'))
  for (const { file } of objects) scene.textures.get(objectsKey('bar')).add(file, 0, 0, 0, 100, 50)
  const layers = vi.spyOn(scene.add, 'graphics')
  const lighting = new StageLighting(scene, objects, 'bar')
  const beams = layers.mock.results[0]!.value
  const pools = vi.spyOn(beams, 'fillEllipse')
  // Each redraw fills one ellipse per lamp, so the last two calls belong to the latest redraw.
  const aims = () => pools.mock.calls.slice(-2).map(([x]) => x)
  scene.syncStagePerformance = (actor, isPresent) => lighting.syncActor(actor, isPresent)

  await cast('guest', { actorKind: 'crowd' }, { x: 250, y: 280 })
  const ann = await cast()
  expect(beams.visible).toBe(false)
  ann.setPosition(200, 300)
  expect([beams.visible, aims()]).toEqual([true, [262, 242]])
  const bob = await cast('bob', {}, { x: 250, y: 280 })
  await pass(800)
  ann.leaveScene()
  await pass(820)
  // The latest redraw is at 1600 ms, a quarter of a sweep: 262 + 18 and 242 - 18. Bob kept the
  // sweep running when Ann left.
  expect(aims()).toEqual([280, 224])

  bob.setPosition(250, 301)
  pools.mockClear()
  await pass(500)
  expect([beams.visible, aims()]).toEqual([false, []])
})
