/** What others see of a resident: how it looks, where it stands and what it is busy with. */
import type { Beat, GroupStep, VisualState } from '@/game/core/playback/records'
import type { ActiveActivity, RolePresence, RolePublicStatus, TopologyPlace } from '@/game/core/world/records'
import type { Resident, World } from '../memory'
import type { Pastime } from '../texts/pastime'
import { isPastime, pastimes } from '../texts/personas'
import { fill, say, type Pair } from '../words'
import { gameTime } from './game-time'
import { placeName, topology } from './places'
import { here, type Stage } from './stage'
import { switched } from './stances'

export const visualState = ({ scene, body, running = [] }: Resident): VisualState => ({
  scene,
  body,
  ...switched(running, 'running'),
})

export const presence = (me: Resident): RolePresence => ({
  name: me.name,
  gender: me.gender,
  appearance: me.wardrobe ? { ...me.appearance, wardrobe: me.wardrobe } : me.appearance,
  titles: Object.keys(me.titles),
  scene: me.scene,
  location: { place_id: me.place },
  visual_state: visualState(me),
})

export const pastimeOf = ({ doing }: Resident): Pastime | null =>
  doing && isPastime(doing.pastime) ? pastimes[doing.pastime] : null

/** Energy shortens what ends by the clock: not a script, not a visit, and nothing while something has come between. */
export const isBoostable = (me: Resident) =>
  Boolean(pastimeOf(me)?.minutes) && !me.doing?.words.host && !me.aside && !me.walk

const ASLEEP = say('Asleep', '睡着了')

export function publicStatus(me: Resident): RolePublicStatus {
  const asleep = pastimeOf(me)?.body === 'sleep' ? ASLEEP : null
  const card = me.story.cards[(me.plan ?? me.doing)?.card ?? '']
  return {
    process_busy_reason: null,
    process_type: null,
    process_aggregate_id: card?.aggregate_id ?? null,
    call_block_reason: asleep && say('asleep', '睡着了'), // after "Mei is"
    gesture_block_reason: asleep,
    active_activity: activityOf(me),
  }
}

export const wayTo = ({ home }: Resident, place: string): Pair =>
  place === home
    ? say('On the way home', '往家走')
    : fill(say('On the way to {place}', '去{place}'), { place: placeName(place) })

function activityOf(me: Resident): ActiveActivity | null {
  const { aside, walk, doing, plan, place } = me
  if (aside) return { activity_type: aside.type, description: aside.description }
  if (walk) return { activity_type: 'MoveActivity', description: wayTo(me, walk.to), activity_id: walk.id }
  if (!doing && plan?.place === place && isPastime(plan.pastime)) {
    const { type, now } = pastimes[plan.pastime] // it is there, and only looks for its spot
    return { activity_type: type, description: fill(now, {}) }
  }
  const pastime = pastimeOf(me)
  if (!doing || !pastime) return null
  return {
    activity_type: pastime.type,
    subkind: doing.subkind ?? pastime.subkind ?? null,
    description: fill(pastime.now, {}),
    activity_id: doing.id,
    boostable: isBoostable(me),
    progress_anchor_game_time: gameTime(doing.since).current_datetime,
    progress_elapsed_seconds: 0,
    duration_seconds: Math.round(doing.until - doing.since),
  }
}

export const tellStatus = ({ tell }: Stage, me: Resident) =>
  tell(
    {
      kind: 'state',
      payload: { part: 'role_public_status', operation: 'replace', key: me.id, payload: publicStatus(me) },
    },
    here(me),
  )

/** Plays beats before everybody in the scene; afterwards the resident stands as `body` says, and those machines run. */
export function act(
  stage: Stage,
  me: Resident,
  beats: Beat[],
  body = me.body,
  running = body === me.body ? me.running : [],
) {
  const { world, tell } = stage
  const before = me.running ?? []
  Object.assign(me, { body, running: running?.length ? running : undefined })
  const isUsed = (machine: string) =>
    Object.values(world.residents).some((user) => user.scene === me.scene && user.running?.includes(machine))
  const stopped = before.filter((machine) => !isUsed(machine))
  const first = stopped.length ? [{ scene: me.scene, ...switched(stopped, 'idle') }] : []
  const playback = { kind: 'independent' as const, tracks: { [me.id]: [...first, ...beats] } }
  tell({ kind: 'visual', payload: { playback, end_states: { [me.id]: visualState(me) } } }, here(me))
}

/** Step by step; afterwards each stands as its memory says. */
export function actTogether({ tell }: Stage, both: [Resident, Resident], steps: GroupStep[]) {
  const playback = { kind: 'group' as const, participants: both.map(({ id }) => id), steps }
  const end_states = Object.fromEntries(both.map((who) => [who.id, visualState(who)]))
  tell({ kind: 'visual', payload: { playback, end_states } }, here(both[0]))
}

/** How many residents are in each place. */
export function placeCounts(world: World): Record<string, number> {
  const counts: Record<string, number> = {}
  for (const { place } of Object.values(world.residents)) counts[place] = (counts[place] ?? 0) + 1
  return counts
}

/** Tells which places came and went with a resident's home. */
export function tellPlaces({ world, tell }: Stage, before: Record<string, TopologyPlace>) {
  const now = topology(world)
  const part = 'place_topology'
  for (const place of Object.values(now)) {
    if (place.id in before) continue
    tell({ kind: 'state', payload: { part, operation: 'replace', key: place.id, payload: place } }, { everybody: true })
  }
  for (const id of Object.keys(before)) {
    if (id in now) continue
    tell({ kind: 'state', payload: { part, operation: 'remove', key: id, payload: null } }, { everybody: true })
  }
}
