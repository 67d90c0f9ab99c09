/*
 * Checks how a visual packet becomes segments: one for each actor it mentions, or a single one for
 * a group, which must first pass validation. The tests build small packets from a shared `head`
 * and call the builders directly.
 */
import { expect, test } from 'vitest'
import type { Beat, GroupStep } from './beats'
import { buildGroupSegment, buildIndependentSegments, type VisualPacket } from './packets'

/**
 * Differs from the epoch and seq in `head`, so the expected 'e1' and 7 prove that a segment takes
 * its position from the cursor.
 */
const cursor = { epoch: 'e1', seq: 7 }
const head = { epoch: 'packets', seq: 1, tick_marker: 'tick' }
const sit: Beat = { body: { action: 'sit' } }
const step = (...ids: string[]): GroupStep => ({ tracks: Object.fromEntries(ids.map((id) => [id, sit])) })

test('a packet is split into one segment for each actor that it mentions', () => {
  const packet: VisualPacket = {
    ...head,
    actor_exits: ['c', 'a'],
    end_states: { b: { scene: 'park' } },
    role_intros: null,
    playback: { kind: 'independent', tracks: { a: [sit] } },
  }
  // Actors with tracks come first and exits last, without duplicates: 'a' has a track and an exit
  // but gets one segment.
  expect(buildIndependentSegments(packet, cursor, 0)).toMatchObject([
    { actorId: 'a', beats: [sit], endState: null, exit: true, packetEpoch: 'e1', packetSeq: 7 },
    { actorId: 'b', beats: [], endState: { scene: 'park' }, exit: false },
    { actorId: 'c', beats: [], endState: null, exit: true },
  ])
})

// The order of the checks matters: with 'a,c,d' in the only step, 'b' is idle too, but the
// strangers are reported first.
test.each([
  ['with the same actor twice', ['a', 'a'], [step('a')], [], 'group participants 必须是至少两个不重复 actor: a,a'],
  ['without steps', ['a', 'b'], [], [], 'group steps 不能为空'],
  ['with a step without actors', ['a', 'b'], [step('a', 'b'), step()], [], 'group steps[1].tracks 不能为空'],
  [
    'with steps for actors outside the group',
    ['a', 'b'],
    [step('a', 'c', 'd')],
    [],
    'group steps[0].tracks 包含非 participant actor: c,d',
  ],
  ['with an actor who appears in no step', ['a', 'b'], [step('a')], [], 'group participant 未出现在任何 step: b'],
  [
    'with the exit of an actor outside the group',
    ['a', 'b'],
    [step('a'), step('b')],
    ['c'],
    'group 状态 delta 包含非 participant actor: c',
  ],
])('a group %s is rejected', (_, participants, steps, actor_exits, message) => {
  const build = () => buildGroupSegment({ ...head, actor_exits }, { kind: 'group', participants, steps }, cursor, 0)
  expect(build).toThrow(message)
})
