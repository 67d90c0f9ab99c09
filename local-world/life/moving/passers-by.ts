/** Strangers who cross a scene. The world doesn't store them: one packet tells the client everything that they do. */
import { isDeepStrictEqual } from 'node:util'
import type { ActionBeat, BeatAnchor } from '@/game/core/playback/beats'
import { doorsOf } from '../../catalogue/places/city-plan'
import { castAs } from '../../ground/casting'
import { PACE } from '../../ground/game-time'
import { here, nextFor, type Change, type Life, type Stage } from '../../ground/stage'
import { anchorOf } from '../../ground/stances'
import type { Resident, World } from '../../memory'
import { newId } from '../../state/story/story'
import { PASSERS_BY } from '../../texts/people/regulars'
import { passingWords, writePassingWord } from '../telling/kinds-of-entries'
import type { Somebody } from '../together/shared-events'
import { readingMs } from './bubbles'
import { besideOf, pointAt, standsAt, walkingTime } from './spots'

/**
 * Lets up to two strangers walk past. Their walks take at most `within` game seconds, because the client finishes them
 * before it shows the resident in another scene.
 */
export function passBy({ world, tell }: Stage, me: Resident, within: number) {
  const watchers = Object.values(world.residents).filter(({ owner, scene }) => owner !== null && scene === me.scene)
  if (watchers.length !== 1 || watchers[0] !== me) return
  const doors = doorsOf(me.place).map((scene): BeatAnchor => ({ kind: 'scene_door', scene }))
  // Two people who start at the same door would overlap. So each stranger gets a door where nobody else starts.
  let ways = doors
    .filter((from) => !isDeepStrictEqual(from, standsAt(me)))
    .flatMap((from) => doors.flatMap((to) => (from === to ? [] : { from, to })))
    .filter(({ from, to }) => walkingTime(world, me, from, to) <= within)
  for (const stride of [1, 5]) {
    if (!ways.length) return
    const { from, to } = ways[(world.nextNumber * stride) % ways.length]!
    ways = ways.filter((way) => way.from !== from)
    const stranger = { id: newPasser(world), name: nextFor(me, 'passers-by', PASSERS_BY)[me.reads ?? world.locale] }
    tell(visitOf(stranger, me, from, [{ body: { action: 'walk', to_anchor: to } }]), here(me))
  }
}

const newPasser = (world: World) => castAs(newId(world, 'npc_passer'))

function visitOf({ id, name }: Somebody, { scene, place }: Resident, from: BeatAnchor, beats: ActionBeat[]): Change {
  const stranger = {
    actor_id: id,
    display_name: name,
    actor_kind: 'npc',
    place_id: place,
    visual_state: { scene, body: { action: 'idle' as const, at: from } },
  }
  const tracks = { [id]: beats.map((beat) => ({ scene, ...beat })) }
  const life = { actor_intros: { [id]: stranger }, actor_exits: [id] }
  return { kind: 'visual', payload: { playback: { kind: 'independent', tracks }, ...life } }
}

const ARMS_LENGTH = 48 // px

/**
 * A stranger comes up to the resident, asks something and goes on. Only the resident's own player sees this: other
 * clients would play the talk to its end, even if their player's resident has already left the scene.
 */
export function* stopBy(stage: Stage, me: Resident): Life {
  const { world, tell } = stage
  const said = passingWords(stage, me, newPasser(world))
  const beside = anchorOf(besideOf(world, me, pointAt(world, me), -ARMS_LENGTH))
  const far = (door: BeatAnchor) => walkingTime(world, me, door, beside)
  const doors = doorsOf(me.place).map((scene): BeatAnchor => ({ kind: 'scene_door', scene }))
  const [from, to = from] = doors.toSorted((a, b) => far(a) - far(b))
  const audience = { kind: 'place' as const, place_id: me.place }
  const talk = said.map(({ speaker, text }): ActionBeat => ({
    dialogue: { speaker_id: speaker.id, text, tone: 'speech', audience },
    duration_ms: readingMs(text),
  }))
  const beats: ActionBeat[] = [
    { body: { action: 'walk', to_anchor: beside } },
    { body: { action: 'idle', face_actor_id: me.id }, duration_ms: 300 },
    ...talk,
    { body: { action: 'walk', to_anchor: to! } },
  ]
  tell(visitOf(said[0]!.speaker, me, from!, beats), { resident: me.id })
  yield far(from!)
  writePassingWord(stage, me, said)
  yield talk.reduce((sum, { duration_ms }) => sum + (duration_ms! / 1000) * PACE, far(to!))
}
