/**
 * For tests: finds what the scene would refuse or show wrongly. Call `faultsOf` as soon as a packet is sent, because it
 * also checks the world's current state.
 */
import { beatAnchorAt, beatAnchorTo, type Beat, type StandingBody } from '@/game/core/playback/beats'
import { mapOf } from '../../catalogue/places/city-plan'
import { spotsOf, type Spot } from '../../ground/maps'
import type { Packet } from '../../ground/stage'
import type { World } from '../../memory'
import { REGULARS } from '../../texts/people/regulars'
import { isOpenGround } from '../moving/paths'
import { pointAt, standsAt } from '../moving/spots'

/**
 * Checks a packet against the map and the residents and returns each problem as a line of text, so
 * an empty list means that nothing was found. beatsOf flattens both forms of playback into pairs
 * of actor and beat, and faultsOf runs these and the end states through the same tests. Those
 * cover posture, anchors, animated targets, clothes and shared places, with faultsOfBody handling
 * the posture. Clothes and shared places depend on the residents as they are now, not as they were
 * when the packet was made.
 */
export function beatsOf({ playback }: Packet): [actor: string, beat: Beat][] {
  if (playback?.kind === 'group') return playback.steps.flatMap(({ tracks }) => Object.entries(tracks))
  return Object.entries(playback?.tracks ?? {}).flatMap(([id, beats]) =>
    beats.map((beat): [string, Beat] => [id, beat]),
  )
}

/**
 * What a resident may do while wardrobe is set. Actions such as walk are fine in either outfit,
 * but farm_work and fishing are faults without it.
 */
const IN_FARM_CLOTHES = ['idle', 'walk', 'pickup', 'phone', 'farm_work', 'fishing']
const FROM_THE_FRONT = ['soak', 'weights', 'singing', 'guitar', 'percussion']

export function faultsOfBody(spots: Spot[], body: StandingBody): string[] {
  const at = beatAnchorAt(body)
  // Stays undefined when the body is not anchored to a pose. The two tests below treat that
  // differently: the direction counts as down and passes, but a swimmer without a pose is a fault.
  const pose = spots.find(({ kind, name }) => kind === 'pose' && at?.kind === 'pose' && name === at.id)
  const what = body.action === 'work' ? body.work_kind : body.action === 'workout' ? body.workout_kind : body.action
  const faults = []
  if (FROM_THE_FRONT.includes(what) && (pose?.direction ?? 'down') !== 'down') faults.push(`${what} is not drawn so`)
  if (what === 'pool' && !pose?.capabilities.includes('pool')) faults.push('swimming on land')
  return faults
}

export function faultsOf(world: World, packet: Packet): string[] {
  const states = Object.entries(packet.end_states ?? {})
  return [...beatsOf(packet), ...states].flatMap(([id, step]) => {
    const me = world.residents[id]
    // Skips ids that are not residents, anybody on the world map, and steps with a beat_type,
    // which are not checked here.
    if (!me || me.scene === 'world_map' || 'beat_type' in step) return []
    const map = mapOf(world, me.place)
    const spots = spotsOf(map)
    const { body, scene_anim } = step
    const faults = body ? faultsOfBody(spots, body) : []

    const route = body?.action === 'jog' ? body.route : []
    for (const anchor of [beatAnchorAt(body), beatAnchorTo(body), ...route]) {
      // These two kinds name no place on the map, so there is nothing to look up.
      if (!anchor || anchor.kind === 'actor' || anchor.kind === 'current') continue
      // A free point must lie on open ground, while a named anchor must lead to a known spot.
      const exists = anchor.kind === 'point' ? isOpenGround(map, anchor) : pointAt(world, me, anchor)
      if (!exists) faults.push(`no ${JSON.stringify(anchor)}`)
    }
    for (const { target } of scene_anim ?? []) {
      if (target !== 'butcher_meat' && !spots.some(({ name }) => name === target)) faults.push(`no ${target}`)
    }
    const needsFarmClothes = body?.action === 'farm_work' || body?.action === 'fishing'
    if (body && (me.wardrobe ? !IN_FARM_CLOTHES.includes(body.action) : needsFarmClothes)) {
      faults.push(`${body.action} in the wrong clothes`)
    }
    if (me.wardrobe && map !== 'farm' && map !== 'beach') faults.push('still in farm clothes')
    const at = standsAt(me)
    // The resident itself is among the sitters, which is why the count below has to exceed 1. A
    // spot listed for a regular counts as taken even with a single sitter.
    const sitters = Object.values(world.residents).filter(
      (other) => other.scene === me.scene && standsAt(other)?.kind === 'pose',
    )
    const isShared =
      at?.kind === 'pose' &&
      (sitters.filter((other) => pointAt(world, other)?.name === at.id).length > 1 ||
        REGULARS[me.place]?.some(({ spot }) => spot === at.id))
    if (isShared) faults.push(`two on ${at.id}`)
    return faults.map((fault) => `${map}: ${fault}`)
  })
}
