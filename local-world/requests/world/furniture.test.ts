/*
 * Tests the furniture editor over HTTP against one shared city. The helper moveIn creates a guest
 * with a resident and returns functions that read the layout, move a piece, and read the same home
 * from the scene. The tests compare these views with each other, before and after a change.
 */
import { afterAll, expect, test, vi } from 'vitest'
import type { HomeLayoutRecord } from '@/app/api/furniture'
import { positionsOf } from '@/game/scene/furniture/pieces'
import { startCity } from '../../city'
import { sceneSnapshot } from '../../server/snapshots'
import { listen, newResident, visitAsGuest } from '../../visitor'

const LAYOUT = '/game/home/furniture-layout'
const { city, origin, close } = await startCity({ controls: true })
const world = city.controls.memory.worlds.willow_quay!
afterAll(close)

/**
 * Each call brings a new player into the same world, so a test can have several.
 */
async function moveIn() {
  const player = await visitAsGuest(origin)
  const { role_id } = (await player.ask<{ role_id: string }>('POST', '/role/create', newResident(world.id))).body
  const me = world.residents[role_id]!
  const look = async () => (await player.ask<Required<HomeLayoutRecord>>('GET', `${LAYOUT}?role_id=${role_id}`)).body

  /** Moves one piece down, and returns the problem that the city has with it, if any. */
  async function move(kind: string, down: number, revision = me.household.revision) {
    const { furniture } = await look()
    // Changes the fetched copy, which has no effect on the city until it is sent. Template ids are
    // matched by their ending.
    furniture.find(({ template_id }) => template_id.endsWith(kind))!.position.y += down
    // Sends the positions of all pieces, not just the moved one, along with the revision on which
    // the change is based.
    const change = { role_id, unit_id: me.home, revision, positions: positionsOf(furniture) }
    const { body } = await player.ask('PUT', LAYOUT, change)
    // The request itself returns just an action id. Whether the change was accepted is in the
    // player's snapshot, and comparing the ids makes sure that the result belongs to this change.
    const result = city.controls.snapshotFor(role_id).viewer.housing.furniture_layout_result
    expect(result?.action_id).toBe(body.action_id)
    return result?.problem
  }

  // Reads the positions from the scene's snapshot, independently of the editor's route. The cursor
  // is empty because just the furniture matters here.
  function inScene() {
    const position = { cursor: { epoch: '', seq: 0 }, tick_marker: '' }
    return positionsOf(
      sceneSnapshot(world, me.home, position).place_runtimes!.flatMap(({ furniture }) => furniture ?? []),
    )
  }
  return { player, me, look, move, inScene }
}

test('all furniture of a newcomer is placed, at the same positions in the editor and the scene', async () => {
  const { player, me, look, move, inScene } = await moveIn()
  const before = positionsOf((await look()).furniture)
  expect([Object.keys(before).length, inScene()]).toEqual([me.household.furniture.length, before])

  // The resident is put into the home before the stream opens, so that the stream reports changes
  // there.
  me.scene = me.home
  const stream = await listen(origin, player, world.id, me.id)
  expect(await move('wall_picture', 1)).toBeNull()
  const after = positionsOf((await look()).furniture)
  expect(after).not.toEqual(before)
  expect(inScene()).toEqual(after)
  // The updates arrive on their own time, so the expectation is repeated until it holds.
  await vi.waitFor(() => expect(stream.updates.map(({ kind }) => kind)).toEqual(['furniture', 'furniture', 'state']))
  stream.stop()
})

test('an outdated, invalid or forbidden furniture change has no effect', async () => {
  const [{ me, look, move }, { me: housemate }] = [await moveIn(), await moveIn()]
  // Puts the second resident into the same home, in another bedroom.
  Object.assign(housemate, { home: me.home, bedroom: 'bedroom_02' })
  // Leaves the first resident with nothing outside the bedroom, so that a piece elsewhere in the
  // home isn't theirs to move.
  me.household.furniture = me.household.furniture.filter(({ room }) => room === 'bedroom')
  const before = await look()
  // One cause for each attempt: a revision that isn't the current one, a picture moved far off its
  // wall, and a plant that this resident may not move.
  const problems = [await move('wall_picture', 1, 99), await move('wall_picture', 90), await move('potted_plant', -1)]
  // The whole record is compared, so a refused change must leave no trace in it.
  expect([problems, await look()]).toEqual([['changed', 'wall', 'permission'], before])
})
