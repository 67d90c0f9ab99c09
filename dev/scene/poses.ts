/** Chooses what a resident does at a pose of the map, by the pose's capabilities. */
import type { BeatAnchor, StandingBody } from '@/game/core/playback/beats'
import type { Pose } from '@/game/scene/map/map-points'

/**
 * The helpers below fix the action first and take the anchor later, so that one table can serve
 * every pose.
 */
type BodyAt = (at: BeatAnchor) => StandingBody

const work =
  (work_kind: string): BodyAt =>
  (at) => ({ action: 'work', work_kind, at })
const workout =
  (workout_kind: string): BodyAt =>
  (at) => ({ action: 'workout', workout_kind, at })
const plain =
  (action: 'sit' | 'sleep' | 'eat' | 'wash' | 'bathe'): BodyAt =>
  (at) => ({ action, at })

/**
 * The keys are capabilities of a pose. Several may lead to the same action, as `rest` and
 * `haircut` do.
 */
const BODIES: Record<string, BodyAt> = {
  rest: plain('sit'),
  haircut: plain('sit'),
  eat: plain('eat'),
  sleep: plain('sleep'),
  wash: plain('wash'),
  bathe: plain('bathe'),
  perform: work('guitar'),
  bartend: work('bartending'),
  cook: work('chef'),
  computer: work('computer'),
  sew: work('tailoring'),
  mill: work('milling'),
  renovate: work('renovation'),
  treadmill: workout('treadmill'),
  weights: workout('weights'),
  punch: workout('punching_bag'),
}

export function bodyAtPose(id: string, { capabilities, pool }: Pose): StandingBody {
  const at: BeatAnchor = { kind: 'pose', id }
  // A pool pose is decided before its capabilities are looked at.
  if (pool) return { action: 'pool', phase: 'stay', at }
  // The pose's own order decides, not the table's: `eat` before `rest` gives eating. Capabilities
  // without an entry are passed over, and if none is left the resident stands idle.
  return capabilities.map((capability) => BODIES[capability]?.(at)).find(Boolean) ?? { action: 'idle', at }
}
