/** What a resident does with its body within one scene. Each move takes as long as the scene needs to show it. */
import type { Beat, BeatAnchor, BeatBody, StandingBody } from '@/game/core/playback/beats'
import type { MapPoint } from '@/game/scene/map/map-data'
import { walkSpeed } from '@/game/scene/walk/walk-speed'
import { mapOf } from '../../catalogue/places/city-plan'
import { PACE } from '../../ground/game-time'
import type { Spot } from '../../ground/maps'
import { here, type Life, type Stage } from '../../ground/stage'
import { anchorOf, bodyOn, distance, joggingRound, machinesOn } from '../../ground/stances'
import type { Resident, World } from '../../memory'
import { presence, visualState } from '../../state/shown/visible'
import type { Stance } from '../../texts/pastimes/pastime'
import { hostOf } from '../together/company'
import { act } from './beats'
import { isOpenGround, pointsAlong } from './paths'
import { pathTo, pointAt, spotFor, standsAt, walkingTime } from './spots'

const STRETCH = 150 // px
const AHEAD = 0.4 // seconds: the next stretch is sent this early, or the walker would pause in between
const BY_THE_SIDE = { x: 30, y: -20 } // px: companions walk beside the path, or their names would hide the host's face

const THERE_SINCE = 'there since'

export const isOnItsWay = ({ time }: World, { marks }: Resident) => time < (marks[THERE_SINCE] ?? 0)

/**
 * Walks to `to` and stands there. If a player may be watching, the walk is sent in short stretches. So a player who
 * opens the game sees the walker where it is, and a change of scene needn't wait for the end of a long walk.
 */
export function* walk(stage: Stage, me: Resident, to: BeatAnchor): Life {
  const { world } = stage
  const isSeen = Object.values(world.residents).some(({ owner, scene }) => owner !== null && scene === me.scene)
  const path = isSeen && pathTo(world, me, standsAt(me), to)
  let left = walkingTime(world, me, standsAt(me), to)
  me.marks[THERE_SINCE] = world.time + left
  const besideHost = ({ x, y }: MapPoint): MapPoint => {
    const beside = { x: x + BY_THE_SIDE.x, y: y + BY_THE_SIDE.y }
    return hostOf(world, me) && isOpenGround(mapOf(world, me.place), beside) ? beside : { x, y }
  }
  const goOn = (at: BeatAnchor) =>
    act(stage, me, [{ scene: me.scene, body: { action: 'walk', to_anchor: at } }], { action: 'idle', at })
  for (const [index, point] of (path ? pointsAlong(path, STRETCH) : []).entries()) {
    goOn({ kind: 'point', ...besideHost(point) })
    const time = (STRETCH / walkSpeed - (index ? 0 : AHEAD)) * PACE
    left -= time
    yield time
  }
  goOn(to)
  yield left
}

/** Walks to a free spot that suits the stance, near `how.near` if given, and takes the pose there. */
export function* takeSpot(
  stage: Stage,
  me: Resident,
  stance: Stance,
  how: { near?: Resident; gait?: 'push_cart' } = {},
): Life {
  const { world } = stage
  yield* getUp(stage, me)
  dress(stage, me, stance.wardrobe)
  const map = mapOf(world, me.place)
  const spot = spotFor(world, me, stance, how.near)
  const to = anchorOf(spot)
  const time = walkingTime(world, me, standsAt(me), to)
  const beat: Beat = { scene: me.scene, body: { action: how.gait ?? 'walk', to_anchor: to } }
  act(stage, me, [beat], bodyOn(map, spot, stance.body), machinesOn(map, spot, stance))
  me.marks[THERE_SINCE] = world.time + time
  yield time
}

/** Plays poses one after another, each for its number of seconds. Then the resident returns to its earlier pose. */
export function* perform(stage: Stage, me: Resident, ...steps: [BeatBody, seconds: number][]): Life {
  act(
    stage,
    me,
    steps.map(([body, seconds]) => ({ scene: me.scene, body, duration_ms: Math.round(seconds * 1000) })),
  )
  yield steps.reduce((sum, [, seconds]) => sum + seconds, 0.3) * PACE
}

export const usePhone = (stage: Stage, me: Resident, seconds: number): Life =>
  perform(
    stage,
    me,
    [{ action: 'phone', phone_phase: 'out' }, 0.5],
    [{ action: 'phone', phone_phase: 'loop' }, seconds],
    [{ action: 'phone', phone_phase: 'away' }, 0.5],
  )

/** Ends the current pose. Whoever sits or eats stays seated; others then stand, beside the bed or desk they used. */
export function* getUp(stage: Stage, me: Resident): Life {
  const { world } = stage
  const { body } = me
  const at = standsAt(me)
  if (body.action === 'sit' || body.action === 'idle') return
  if (body.action === 'jog') return yield* stopJogging(stage, me)
  if (body.action === 'eat' || body.action === 'eat_drink') return act(stage, me, [], { action: 'sit', at })
  const approach = pointAt(world, me)?.approach
  const standing: StandingBody = { action: 'idle', at: approach ? { kind: 'target', id: approach } : at }
  if (body.action !== 'pool') return act(stage, me, [], standing)
  act(stage, me, [{ scene: me.scene, body: { ...body, phase: 'exit' } }], standing)
  yield (at?.kind === 'pose' && at.id.startsWith('swim') ? 5 : 2) * PACE
}

const JOGGING = 85 // px a second, as in the client's scene

/** A jogger doesn't stop at once: it walks on to the next corner of its route, and stands there. */
function* stopJogging(stage: Stage, me: Resident): Life {
  const { world } = stage
  const round = joggingRound(mapOf(world, me.place))
  const corner = (index: number): Spot => round[index % round.length]!
  let [left, index] = [((world.time - (me.marks[THERE_SINCE] ?? world.time)) / PACE) * JOGGING, 0]
  for (; round.length > 1 && left > 0; index++) left -= distance(corner(index), corner(index + 1))
  const to = anchorOf(corner(index))
  act(stage, me, [{ scene: me.scene, body: { action: 'walk', to_anchor: to } }], { action: 'idle', at: to })
  yield (1 + Math.abs(left) / 60) * PACE
}

/** Puts the farm clothes on, or takes them off. The resident stands up first. */
export function dress(stage: Stage, me: Resident, wardrobe: Stance['wardrobe']) {
  if (me.wardrobe === wardrobe) return
  act(stage, me, [], { action: 'idle', at: standsAt(me) })
  me.wardrobe = wardrobe
  const changed = {
    role_intros: { [me.id]: { ...presence(me), role_id: me.id } },
    end_states: { [me.id]: visualState(me) },
  }
  stage.tell({ kind: 'visual', payload: changed }, here(me))
}
