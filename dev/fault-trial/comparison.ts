/** What "right" means: everything that screens can read equals what the city would tell now. */
import { expect } from 'vitest'
import type { GameStore } from '@/game/core/stores/game-store'
import { deriveFeedExperience, withProcessAsNowCard } from '@/game/core/story/feed'
import type { WorldSnapshot } from '@/game/core/world/records'
import { localizeDisplayTree } from '@/game/core/world/texts-in-two-languages'
import type { Controls } from '../../local-world/city'
import type { FakeCanvas } from './fake-canvas'

const mapValues = <From, To>(byId: Record<string, From>, change: (value: From, id: string) => To) =>
  Object.fromEntries(Object.entries(byId).map(([id, value]) => [id, change(value, id)]))

export function expectSameWorld(game: GameStore, truth: WorldSnapshot): void {
  const told = localizeDisplayTree(truth)
  const { jobs, ...core } = told.viewer.core
  const viewer = truth.role_presences[truth.viewer_role_id]
  const runtimes = new Map(truth.scene_place_runtime_states?.map((runtime) => [runtime.place_id, runtime]))

  expect(game.gameState).toMatchObject({
    game_time: truth.clock.game_time,
    is_paused: truth.clock.paused,
    weather: truth.weather.weather,
    story_flags: truth.story_flags.story_flags,
    can_operate: truth.can_operate,
    scene: viewer?.scene,
    farm_state: truth.viewer.farm ?? null,
  })
  expect(game.role).toEqual({
    ...core,
    jobs: jobs.map(({ posting_id }) => expect.objectContaining({ posting_id })),
    attribute_effects: told.viewer.attributes,
    package: truth.viewer.package?.package,
    location: viewer?.location,
  })
  expect(game.phone).toEqual(told.viewer.phone)
  expect(game.housing).toEqual(told.viewer.housing)
  expect(game.market).toEqual(told.market)
  expect(game.placeCounts).toEqual(truth.place_counts.place_counts)
  expect(game.places).toEqual(
    mapValues(told.place_topology.places, (place, id) => {
      const { place_id: _, ...runtime } = runtimes.get(id) ?? {}
      return { ...place, furniture: [], ...runtime }
    }),
  )
  expect(game.sceneFarmState).toEqual(truth.scene_farm_state ?? null)
  expect(game.allRolePresences).toEqual(truth.role_presences)
  expect(game.allActors).toEqual(mapValues(told.actors, (actor, actor_id) => ({ ...actor, actor_id })))
  expect(game.rolePublicStatuses).toEqual(told.role_public_statuses)
}

/** Every day from `firstDay` on at least, and no entry of them missing. */
export function expectSameStory(game: GameStore, story: ReturnType<Controls['storyOf']>, firstDay: number): void {
  const oldestDay = game.feedOldestLoadedDay ?? Infinity
  expect(oldestDay).toBeLessThanOrEqual(Math.max(1, firstDay))
  const cards = new Map(story.cards.map((card) => [card.card_id, card]))
  const entries = story.entries.filter(({ game_time }) => game_time.day_number >= oldestDay)
  const { stream } = deriveFeedExperience((id) => cards.get(id)!, entries)
  const process = game.rolePublicStatuses[game.currentRoleId ?? '']?.process_aggregate_id
  expect(game.feedStream).toEqual(withProcessAsNowCard(stream, process))
}

/** Everybody is there whose pictures can be had, and stands as told. */
export function expectSamePicture(canvas: FakeCanvas, truth: WorldSnapshot): void {
  const people = Object.entries({ ...truth.actors, ...truth.role_presences })
  expect(canvas.picture()).toEqual({
    scene: truth.role_presences[truth.viewer_role_id]?.scene,
    poses: Object.fromEntries(
      people.flatMap(([id, { visual_state }]) => (canvas.canDraw(id) ? [[id, visual_state]] : [])),
    ),
  })
}
