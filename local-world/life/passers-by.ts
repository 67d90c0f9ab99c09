/** Strangers who come out of one door and go into another. One packet holds their whole life, so no snapshot knows them. */
import { isDeepStrictEqual } from 'node:util'
import type { BeatAnchor } from '@/game/core/playback/records'
import type { Resident } from '../memory'
import { PASSERS_BY } from '../texts/regulars'
import { castAs } from './casting'
import { doorsOf } from './places'
import { standsAt, walkingTime } from './spots'
import { here, next, type Stage } from './stage'
import { newId } from './story'

/** They are gone within so many game seconds: a player's change of scene waits for all that plays there. */
export function passBy({ world, tell }: Stage, me: Resident, within: number) {
  const watchers = Object.values(world.residents).filter(({ owner, scene }) => owner !== null && scene === me.scene)
  if (watchers.length !== 1 || watchers[0] !== me) return
  const doors = doorsOf(me.place).map((scene): BeatAnchor => ({ kind: 'scene_door', scene }))
  // Who set off from one door at one moment would be drawn as one.
  let ways = doors
    .filter((from) => !isDeepStrictEqual(from, standsAt(me)))
    .flatMap((from) => doors.flatMap((to) => (from === to ? [] : { from, to })))
    .filter(({ from, to }) => walkingTime(world, me, from, to) <= within)
  for (const stride of [1, 5]) {
    if (!ways.length) return
    const { from, to } = ways[(world.nextNumber * stride) % ways.length]!
    ways = ways.filter((way) => way.from !== from)
    const actor_id = castAs(newId(world, 'npc_passer'))
    const { scene, place } = me
    const stranger = {
      actor_id,
      display_name: next(me, 'passers-by', PASSERS_BY)[world.locale],
      actor_kind: 'npc',
      place_id: place,
      visual_state: { scene, body: { action: 'idle' as const, at: from } },
    }
    const tracks = { [actor_id]: [{ scene, body: { action: 'walk' as const, to_anchor: to } }] }
    const life = { actor_intros: { [actor_id]: stranger }, actor_exits: [actor_id] }
    tell({ kind: 'visual', payload: { playback: { kind: 'independent', tracks }, ...life } }, here(me))
  }
}
