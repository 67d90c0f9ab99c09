/** What others see of a resident: how it looks, where it stands and what it is busy with. */
import type { VisualState } from '@/game/core/playback/beats'
import type { ActiveActivity, RolePresence, RolePublicStatus } from '@/game/core/world/records'
import { placeName } from '../../catalogue/places/city-plan'
import { gameTime } from '../../ground/game-time'
import { switched } from '../../ground/stances'
import { fill, say, type Pair } from '../../ground/words'
import type { Resident, World } from '../../memory'
import type { Pastime } from '../../texts/pastimes/pastime'
import { isPastime, pastimes } from '../../texts/people/personas'
import { isBoostable } from '../account/boost'

export const visualState = ({ scene, body, running = [] }: Resident): VisualState => ({
  scene,
  body,
  ...switched(running, 'running'),
})

/**
 * The wardrobe is added to a copy of the appearance, so the stored one stays as it is. Without a
 * wardrobe the stored object itself is returned.
 */
export const presence = (me: Resident): RolePresence => ({
  name: me.name,
  gender: me.gender,
  appearance: me.wardrobe ? { ...me.appearance, wardrobe: me.wardrobe } : me.appearance,
  titles: Object.keys(me.titles),
  scene: me.scene,
  location: { place_id: me.place },
  visual_state: visualState(me),
})

/**
 * Gives null both for a resident that does nothing and for one whose current activity is not a
 * known pastime, so callers need only one check.
 */
export const pastimeOf = ({ doing }: Resident): Pastime | null =>
  doing && isPastime(doing.pastime) ? pastimes[doing.pastime] : null

const ASLEEP = say('Asleep', '睡着了')

export function publicStatus(me: Resident): RolePublicStatus {
  const asleep = pastimeOf(me)?.body === 'sleep' ? ASLEEP : null
  // A plan goes before the current activity, even if the plan has no card: the card of `doing` is
  // not used as a substitute then.
  const card = me.story.cards[(me.plan ?? me.doing)?.card ?? '']
  return {
    process_busy_reason: null,
    process_type: null,
    process_aggregate_id: card?.aggregate_id ?? null,
    call_block_reason: asleep && say('asleep', '睡着了'), // follows a name: "Mei is asleep"
    gesture_block_reason: asleep,
    active_activity: activityOf(me),
  }
}

/**
 * Only the resident's own home gets the special wording; somebody else's home is named like any
 * other place.
 */
export const wayTo = ({ home }: Resident, place: string): Pair =>
  place === home
    ? say('On the way home', '往家走')
    : fill(say('On the way to {place}', '去{place}'), { place: placeName(place) })

function activityOf(me: Resident): ActiveActivity | null {
  // The order of the checks decides what others see: an aside hides a walk, a walk hides the
  // arrival at a planned place, and the current pastime comes last. A plan for another place shows
  // nothing by itself.
  const { aside, walk, doing, plan, place } = me
  if (aside) return { activity_type: aside.type, description: aside.description }
  if (walk) return { activity_type: 'MoveActivity', description: wayTo(me, walk.to), activity_id: walk.id }
  if (!doing && plan?.place === place && isPastime(plan.pastime)) {
    const { type, now } = pastimes[plan.pastime] // the resident has arrived, and is looking for a spot
    return { activity_type: type, description: fill(now, {}) }
  }
  const pastime = pastimeOf(me)
  if (!doing || !pastime) return null
  // The anchor is the start of the activity, so the elapsed time beside it stays 0 and progress
  // follows from the clock. The duration covers the whole activity: from 1000 to 2799.6 it is
  // 1800.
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

export function placeCounts(world: World): Record<string, number> {
  // A place where nobody is has no key at all, so readers must treat a missing count as zero.
  const counts: Record<string, number> = {}
  for (const { place } of Object.values(world.residents)) counts[place] = (counts[place] ?? 0) + 1
  return counts
}
