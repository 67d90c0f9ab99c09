/** Checks that everything the screens can read equals the city's state at this moment. */
import { expect } from 'vitest'
import type { GameStore } from '@/game/core/stores/game-store'
import type { StateParts } from '@/game/core/stream/protocol'
import { deriveFeedExperience, withProcessAsNowCard } from '@/game/core/story/feed'
import type { WorldSnapshot } from '@/game/core/world/records'
import { localizeDisplayTree } from '@/game/core/world/texts-in-two-languages'
import type { Controls } from '../../local-world/city'
import type { FakeCanvas } from './fake-canvas'

/**
 * Compares the client's game store and canvas with a snapshot and story taken from the city. The
 * world comparison localizes the snapshot once, then hands both versions to a table of checks, one
 * entry per state part, so that displayed texts are compared in the player's language and the rest
 * with the raw snapshot. Story and picture have their own entry points. A mismatch throws at once,
 * so the checks after it don't run.
 */
const mapValues = <From, To>(byId: Record<string, From>, change: (value: From, id: string) => To) =>
  Object.fromEntries(Object.entries(byId).map(([id, value]) => [id, change(value, id)]))

/** `truth` is the city's snapshot, `localized` the same in the player's language. */
type Check = (game: GameStore, localized: WorldSnapshot, truth: WorldSnapshot) => void

/**
 * Jobs match on `posting_id` alone, so the store's jobs may carry more fields, but their number
 * and order must agree.
 */
const checkRole: Check = (game, { viewer: { core, attributes, package: bag } }, { role_presences, viewer_role_id }) =>
  expect(game.role).toEqual({
    ...core,
    jobs: core.jobs?.map(({ posting_id }) => expect.objectContaining({ posting_id })),
    attribute_effects: attributes,
    package: bag?.package,
    location: role_presences[viewer_role_id]?.location,
  })

const checkPlaces: Check = (game, localized, truth) => {
  const runtimes = new Map(truth.scene_place_runtime_states?.map((runtime) => [runtime.place_id, runtime]))
  expect(game.places).toEqual(
    mapValues(localized.place_topology.places, (place, id) => {
      // The id is already the key of the map, so it must not become a field that the expected
      // place gains from its runtime state.
      const { place_id: _, ...runtime } = runtimes.get(id) ?? {}
      // The order matters: a place without runtime state is expected to have no furniture, while
      // furniture in a runtime state replaces the empty list.
      return { ...place, furniture: [], ...runtime }
    }),
  )
}

export const CHECKS = {
  role_core: checkRole,
  role_attributes: checkRole,
  role_public_status: (game, localized) => expect(game.rolePublicStatuses).toEqual(localized.role_public_statuses),
  role_phone: (game, localized) => expect(game.phone).toEqual(localized.viewer.phone),
  role_housing: (game, localized) => expect(game.housing).toEqual(localized.viewer.housing),
  weather: (game, _, truth) => expect(game.gameState?.weather).toBe(truth.weather.weather),
  market: (game, localized) => expect(game.market).toEqual(localized.market),
  story_flags: (game, _, truth) => expect(game.gameState?.story_flags).toEqual(truth.story_flags.story_flags),
  place_counts: (game, _, truth) => expect(game.placeCounts).toEqual(truth.place_counts.place_counts),
  farm(game, _, truth) {
    // `toEqual` tells null from undefined, so without a farm the store must hold null.
    expect(game.gameState?.farm_state).toEqual(truth.viewer.farm ?? null)
    expect(game.sceneFarmState).toEqual(truth.scene_farm_state ?? null)
  },
  place_runtime: checkPlaces,
  place_topology: checkPlaces,
} satisfies Record<keyof StateParts, Check>

export function expectSameWorld(game: GameStore, truth: WorldSnapshot): void {
  const localized = localizeDisplayTree(truth)
  // The set runs a shared check once: the twelve entries hold ten different functions.
  for (const check of new Set<Check>(Object.values(CHECKS))) check(game, localized, truth)
  expect(game.gameState).toMatchObject({
    game_time: truth.clock.game_time,
    is_paused: truth.clock.paused,
    can_operate: truth.can_operate,
    scene: truth.role_presences[truth.viewer_role_id]?.scene,
  })
  expect(game.allRolePresences).toEqual(truth.role_presences)
  expect(game.allActors).toEqual(mapValues(localized.actors, (actor, actor_id) => ({ ...actor, actor_id })))
}

/** Checks that the client has loaded the whole story from `firstDay` on. */
export function expectSameStory(game: GameStore, story: ReturnType<Controls['storyOf']>, firstDay: number): void {
  const oldestDay = game.feedOldestLoadedDay ?? Infinity
  // Loading more than needed is fine: with `firstDay` 3, an oldest day of 2 passes. If no day is
  // loaded, Infinity fails here.
  expect(oldestDay).toBeLessThanOrEqual(Math.max(1, firstDay))
  const cards = new Map(story.cards.map((card) => [card.card_id, card]))
  const entries = story.entries.filter(({ game_time }) => game_time.day_number >= oldestDay)
  const { stream } = deriveFeedExperience((id) => cards.get(id)!, entries)
  // The process comes from the store itself, so a wrong one is only noticed by the
  // `role_public_status` check.
  const process = game.rolePublicStatuses[game.currentRoleId ?? '']?.process_aggregate_id
  expect(game.feedStream).toEqual(withProcessAsNowCard(stream, process))
}

/** Checks scene and poses on the canvas against the city's snapshot, except for actors whose pictures don't load. */
export function expectSamePicture(canvas: FakeCanvas, truth: WorldSnapshot): void {
  const people = Object.entries({ ...truth.actors, ...truth.role_presences })
  // `picture()` leaves out the same actors through `canDraw`, so both sides must keep using that
  // filter.
  expect(canvas.picture()).toEqual({
    scene: truth.role_presences[truth.viewer_role_id]?.scene,
    poses: Object.fromEntries(
      people.flatMap(([id, { visual_state }]) => (canvas.canDraw(id) ? [[id, visual_state]] : [])),
    ),
  })
}
