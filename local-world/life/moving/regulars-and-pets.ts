/** Computes the figures in a scene that aren't residents: people who are always there, cats and the farm's dog. */
import type { StandingBody } from '@/game/core/playback/beats'
import type { ActorState } from '@/game/core/world/records'
import { mapOf, placeOfScene } from '../../catalogue/places/city-plan'
import { FARM, MARKET } from '../../catalogue/places/places'
import { spotsOf, type Spot } from '../../ground/maps'
import { anchorOf, bodyOn, machinesOn, switched } from '../../ground/stances'
import type { World } from '../../memory'
import { FARM_DOG, MARKET_CAT, REGULARS } from '../../texts/people/regulars'
import { isOpenGround } from './paths'

export const DOG = 'dog_turnip'

type Figures = Record<string, Omit<ActorState, 'actor_id'>>

/**
 * Builds the record afresh on each call, so nobody has to keep it in step with the world. Regulars
 * go in first, then the market cat or the dog, then residents' cats, and a later figure replaces
 * an earlier one with the same id.
 */
export function figuresIn(world: World, scene: string): Figures {
  const place = placeOfScene(scene)
  const map = mapOf(world, place)
  const named = (name: string) => spotsOf(map).find((spot) => spot.name === name)
  const figure = (display_name: string, body: StandingBody, running: string[] = []) => ({
    display_name,
    actor_kind: 'npc',
    place_id: place,
    visual_state: { scene, body, ...switched(running, 'running') },
  })
  // `actor_kind` must come after the spread, because `figure` has already set it to 'npc'.
  const pet = (name: string, spot: Spot | undefined) => ({
    ...figure(name, bodyOn(map, spot, 'idle')),
    actor_kind: 'pet',
  })
  const cat = (name: string, sprite_variant: string, spot: Spot | undefined) => ({
    ...pet(name, spot),
    sprite_kind: 'cat',
    sprite_variant,
    interactable: true,
  })

  const figures: Figures = {}
  for (const regular of REGULARS[place] ?? []) {
    const spot = named(regular.spot)
    // A regular is left out if the map has no spot of that name.
    if (spot)
      figures[regular.id] = figure(
        regular.name[world.locale],
        bodyOn(map, spot, regular.body),
        machinesOn(map, spot, regular),
      )
  }
  if (place === MARKET) figures.cat_parsley = cat(MARKET_CAT[world.locale], 'truffle', named('stand_0'))
  if (place === FARM) figures[DOG] = { ...pet(FARM_DOG[world.locale], named('stand_0')), sprite_kind: 'dog' }
  // Compares homes, not whereabouts, so cats are there even while their owner is out. For another
  // home, or without cats, the inner list is empty.
  for (const { home, details } of Object.values(world.residents)) {
    for (const { actor_id, name, appearance } of (home === place && details.cats) || []) {
      // The id is the key in the record, so a cat without one can't be shown.
      if (actor_id) figures[actor_id] = cat(name, appearance, catsCorner(map))
    }
  }
  return figures
}

/** Where a home's cats lie: on the living room floor, out of the way of whoever sits there. */
export function catsCorner(map: string): Spot | undefined {
  const spots = spotsOf(map)
  // The first matching piece of furniture marks the living room. If there is none, `near` and the
  // corners stay empty and the result is undefined.
  const seat = spots.find(({ name }) => /^(pouf|sideboard|bookcase)_0$/.test(name))
  const near = spots.find(({ name }) => name === seat?.approach) ?? seat
  // Since y grows downwards, a spot at y 200 gives 240, 224 and 200. The first of them on open
  // ground wins, so the cat lies as far in front as the room allows.
  const corners = near ? [40, 24, 0].map((down): Spot => ({ ...near, kind: 'point', name: '', y: near.y + down })) : []
  return corners.find((corner) => isOpenGround(map, corner))
}

/**
 * Falls back to the default anchor if the scene has no such figure, or if its body has no `at`.
 */
export const restingPlace = (world: World, scene: string, figure: string) => {
  const body = figuresIn(world, scene)[figure]?.visual_state.body
  return (body && 'at' in body && body.at) || anchorOf(undefined)
}
