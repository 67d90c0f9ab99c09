import { expect, onTestFinished, test, vi } from 'vitest'
import { watch } from 'vue'
import { trackEvent } from '@/app/telemetry/analytics'
import { reportError } from '@/app/telemetry/crash-reports'
import { VisualActorMountError } from '../../playback/actor-mounts'
import type { Beat } from '../../playback/beats'
import type { PlaybackSegment } from '../../playback/packets'
import type { PlaybackResult, SegmentPlayer } from '../../playback/stage'
import { STREET, samplePresence } from '../../testing/sample-snapshot'
import { enterScriptedWorld, wait } from '../../testing/scripted-world'

vi.mock('@/app/telemetry/analytics', { spy: true })
vi.mock('@/app/telemetry/crash-reports', { spy: true })

const sit: Beat = { body: { action: 'sit' } }
const toPark: Beat = { beat_type: 'transition', from_scene: 'residential_street', to_scene: 'park' }

const sits = (id: string) => ({
  playback: { kind: 'independent', tracks: { [id]: [sit] } },
  end_states: { [id]: { body: sit.body } },
  actor_exits: null,
})
const goesToPark = (id: string) => ({
  playback: { kind: 'independent', tracks: { [id]: [toPark] } },
  actor_commit_states: { [id]: { scene: 'park', location: { place_id: 'place:outdoor.park' } } },
})

/** A canvas on which every segment takes a second. */
async function enter() {
  const world = await enterScriptedWorld()
  const log: string[] = []
  const who = (segment: PlaybackSegment) =>
    segment.kind === 'group' ? segment.participants.join('+') : segment.actorId
  const play = vi.fn((segment: PlaybackSegment) => {
    log.push(`play ${who(segment)}`)
    return new Promise<PlaybackResult>((resolve) => setTimeout(resolve, 1000, { status: 'played' }))
  })
  const commit = async (segment: PlaybackSegment) => void log.push(`show ${who(segment)}`)
  const player: SegmentPlayer = {
    playSegment: play,
    playGroup: play,
    commitSegment: commit,
    commitGroup: commit,
    syncSceneSnapshot: async () => void log.push('show scene'),
    syncRoleMetadata: async (ids) => void log.push(`dress ${[...ids]}`),
  }
  world.game.registerSegmentPlayer(player)
  const pose = (id: string) => world.game.allRolePresences[id]?.visual_state.body?.action
  return { ...world, log, play, player, pose }
}

const skips = () => vi.mocked(trackEvent).mock.calls.filter(([name]) => name === 'visual.playback_skipped')

test('a packet updates the world copy once it has played; if the viewer changes scenes, everybody else is removed', async () => {
  const { game, tell, log, pose } = await enter()
  await tell('visual', sits('bo'))
  await tell('visual', goesToPark('mei'))
  expect([pose('bo'), log]).toEqual(['idle', ['play bo']]) // the viewer leaves after all earlier packets have played
  await wait(1000)
  expect(pose('bo')).toBe('sit')
  await wait(1000)
  expect(log).toEqual(['play bo', 'show bo', 'play mei', 'show mei'])
  expect(game.gameState?.scene).toBe('park')
  expect([game.allRolePresences, game.allActors, game.rolePublicStatuses].map(Object.keys)).toEqual([
    ['mei'],
    [],
    ['mei'],
  ])
})

test('a group packet that moves the viewer to another scene waits for all earlier packets', async () => {
  const { tell, log } = await enter()
  await tell('visual', sits('bo'))
  const steps = [{ tracks: { mei: toPark, cat: toPark } }]
  await tell('visual', { playback: { kind: 'group', participants: ['mei', 'cat'], steps } })
  expect(log).toEqual(['play bo'])
  await wait(1000)
  await wait(1000)
  expect(log).toEqual(['play bo', 'show bo', 'play mei+cat', 'show mei+cat'])
})

test('a group packet adds new residents before it plays, and applies end states and exits afterwards', async () => {
  const { game, tell, log, pose } = await enter()
  await tell('visual', {
    playback: { kind: 'group', participants: ['lin', 'bo'], steps: [{ tracks: { lin: sit, bo: sit } }] },
    role_intros: { lin: { ...samplePresence('Lin'), role_id: 'lin' } },
    end_states: { lin: { body: sit.body } },
    actor_exits: ['bo'],
  })
  await wait(1000)
  expect(log).toEqual(['dress lin', 'play lin+bo', 'show lin+bo'])
  expect([pose('lin'), pose('bo'), game.rolePublicStatuses.bo]).toEqual(['sit', undefined, undefined])
})

test('furniture, scene snapshots and packets are applied in the order in which they arrived', async () => {
  const { game, answers, tell, cursor, log, askedFor } = await enter()
  const scene = { world_id: 'w1', scene: 'residential_street' }
  answers['/game/state/scene'] = () => ({
    ...scene,
    cursor: cursor(),
    tick_marker: 't',
    role_presences: { mei: samplePresence('Mei'), lin: samplePresence('Lin') },
    role_public_statuses: { lin: { process_busy_reason: 'Reading' } },
    actors: {},
    place_runtimes: [{ place_id: STREET, installed_appliances: [], fitout_stage: 'done' }],
  })
  await tell('visual', sits('bo'))
  await tell('scene_state', scene, { scenes: [scene.scene] })
  await tell('furniture', {
    place_id: STREET,
    furniture: [{ id: 'f', template_id: 'bench', position: { x: 1, y: 2 } }],
  })
  await tell('visual', sits('lin'))
  expect(askedFor('/game/state/scene')).toEqual([{ ...scene, role_id: 'mei', epoch: 'e1', after_seq: '102' }])
  expect(game.places[STREET]?.furniture).toEqual([])
  await wait(2000)
  expect(log).toEqual(['play bo', 'show bo', 'show scene', 'play lin', 'show lin'])
  expect(game.places[STREET]).toMatchObject({ fitout_stage: 'done', furniture: [{ id: 'f' }] })
  expect(Object.keys(game.rolePublicStatuses)).toEqual(['mei', 'lin'])
})

test('a world snapshot cancels all running and waiting playback', async () => {
  const { game, tell, snapshot, log, pose } = await enter()
  await tell('visual', sits('bo'))
  await tell('visual', sits('bo'))
  await snapshot({}, 'resync')
  await wait(2000)
  expect([log, pose('bo'), game.justHardReset]).toEqual([['play bo'], 'idle', true])
})

test('leaving the world cancels all running and waiting playback', async () => {
  const { game, tell, log } = await enter()
  await tell('visual', sits('bo'))
  await tell('visual', sits('bo'))
  game.cleanup()
  await wait(2000)
  expect(log).toEqual(['play bo'])
})

test('a playback failure is reported with its reason, and the world copy is updated anyway', async () => {
  const { tell, play, pose } = await enter()
  const failure = new VisualActorMountError('segment', 'superseded', 'bo', 'residential_street', 101)
  play.mockRejectedValueOnce(failure)
  await tell('visual', sits('bo'))
  expect(pose('bo')).toBe('sit')
  expect(vi.mocked(reportError).mock.calls).toMatchObject([
    [failure, { stage: 'visual_playback', tags: { mount_failure_reason: 'superseded', scene: 'residential_street' } }],
  ])
})

test('an unexpectedly skipped segment is reported to the analytics, and the world copy is updated anyway', async () => {
  const { tell, play, pose } = await enter()
  play.mockResolvedValueOnce({ status: 'skipped', reason: 'actor_not_mounted', unexpected: true })
  await tell('visual', sits('bo'))
  expect(pose('bo')).toBe('sit')
  expect(skips().map(([, facts]) => facts)).toMatchObject([
    {
      skip_reason: 'actor_not_mounted',
      actor_kind: 'role',
      body_action: 'sit',
      viewer_involved: false,
      packet_seq: 101,
    },
  ])
})

test('without a canvas, packets still update the world copy, and no skipped segment is reported', async () => {
  const { game, tell, pose } = await enter()
  game.registerSegmentPlayer(null)
  await tell('visual', sits('bo'))
  expect([pose('bo'), game.isVisualLaneBusyFor('bo'), skips()]).toEqual(['sit', false, []])
})

test.each([
  ['visual-backlog-overflow:257:256', 'visual', { actor_exits: Array.from({ length: 257 }, (_, id) => `a${id}`) }],
  ['scene-snapshot-failed', 'scene_state', { world_id: 'w1', scene: 'park' }],
  ['delivery-chain-invalid', 'visual', { playback: { kind: 'group', participants: ['bo'], steps: [] } }],
] as const)('the world is fetched again after the failure %s', async (reason, kind, payload) => {
  const { tell, streams } = await enter()
  await tell(kind, payload, { scenes: ['park'] })
  expect(trackEvent).toHaveBeenCalledExactlyOnceWith('realtime.cursor_resync', expect.objectContaining({ reason }))
  expect(streams).toMatchObject([{ isOpen: false }, { isOpen: true }])
})

test('the world is fetched again after furniture that could not be applied', async () => {
  const { game, tell, streams } = await enter()
  const draw = () => {
    throw new Error('no such piece')
  }
  onTestFinished(watch(() => game.places, draw, { once: true }))
  await tell('furniture', { place_id: STREET, furniture: [{ id: 'f', template_id: '?', position: { x: 1, y: 2 } }] })
  const reason = 'scene-state-barrier-failed'
  expect(trackEvent).toHaveBeenCalledExactlyOnceWith('realtime.cursor_resync', expect.objectContaining({ reason }))
  expect(streams).toMatchObject([{ isOpen: false }, { isOpen: true }])
})

test('a pet that a packet introduces is added to the world copy', async () => {
  const { game, tell } = await enter()
  const dog = { ...game.allActors.cat, actor_id: 'dog', display_name: 'Biscuit' }
  await tell('visual', { ...sits('dog'), actor_intros: { dog } })
  await wait(1000)
  expect(game.allActors.dog).toMatchObject({ display_name: 'Biscuit' })
})
