/*
 * Plays exercise pastimes, from rounds of several stances to a bout between two residents. The
 * bout's result is settled before any blow is shown, and the blows are then chosen to match it.
 * Since the partner may leave during a pause, its presence is checked again before the bout starts
 * and before its ending is shown. The story entry comes last, so a bout broken off leaves none.
 */
import type { GroupStep, PlainAction } from '@/game/core/playback/beats'
import type { Life, Stage } from '../../ground/stage'
import { anchorOf } from '../../ground/stances'
import type { Resident } from '../../memory'
import { BIG_WEN } from '../../texts/people/regulars'
import { act, actTogether } from '../moving/beats'
import { emote } from '../moving/bubbles'
import { takeSpot, walk } from '../moving/moves'
import { stopBy } from '../moving/passers-by'
import { besideOf, pointAt, standsAt } from '../moving/spots'
import { awaitCompanion, companionHere, companionOf } from '../together/company'
import { fight, writeFight } from '../together/sparring'
import { meet } from '../together/talk'
import { inTurn, linger, seconds, type Script } from './play'

export const swim = inTurn(
  { can: 'swim', by: /^swim_1/, body: 'pool' },
  { can: 'water_play', body: 'pool' },
  { can: 'rest', by: /lounger/, body: 'pool' },
)

/**
 * Each machine gets an equal share of what is left, but at least 9 s at the first and 6 s at the
 * others. With only 12 s left, the round still takes 9 + 6 + 6 = 21 s.
 */
export const circuit = inTurn(
  { can: 'treadmill', body: { workout: 'treadmill' } },
  { can: 'weights', body: { workout: 'weights' } },
  { can: 'punch', body: { workout: 'punching_bag' } },
)

/** The resident jogs alone. If it has a companion, the two first meet at the start, and the companion stays there. */
export const jog: Script = function* ({ stage, world, me, pastime }) {
  if (companionOf(world, me)) {
    // `idle` replaces the pastime's own body, so the resident stands while it waits and starts
    // moving only with the second `takeSpot`.
    yield* takeSpot(stage, me, { ...pastime, body: 'idle' })
    yield* awaitCompanion(world, me)
    yield seconds(3)
  }
  yield* takeSpot(stage, me, pastime)
}

export const hoops: Script = function* (play) {
  yield* takeSpot(play.stage, play.me, play.pastime)
  yield* linger(play, 0.3)
  yield* stopBy(play.stage, play.me)
}

const BLOW = 0.7 // seconds

/**
 * One moment of a bout as seen from `me`. Without a third value it lasts `BLOW`.
 */
type Blow = [mine: PlainAction, theirs: PlainAction, seconds?: number]

/**
 * Both tracks of a step last equally long, so each blow meets its reaction. The pause is the sum
 * of the steps plus 0.5 s: the opening takes 1 + 3 × 0.7 + 0.5 = 3.6 s.
 */
function* exchange(stage: Stage, me: Resident, other: Resident, blows: Blow[]): Life {
  const beat = (who: Resident, against: Resident, action: PlainAction, time: number) => ({
    [who.id]: {
      scene: who.scene,
      body: { action, at: standsAt(who), face_actor_id: against.id },
      duration_ms: time * 1000,
    },
  })
  const steps = blows.map(([mine, theirs, time = BLOW]): GroupStep => ({
    tracks: { ...beat(me, other, mine, time), ...beat(other, me, theirs, time) },
  }))
  actTogether(stage, [me, other], steps)
  yield seconds(blows.reduce((sum, [, , time = BLOW]) => sum + time, 0.5))
}

/** Without a partner, the scene shows the punching bag, but the story tells of a fight with Big Wen. */
export const spar: Script = function* (play) {
  const { stage, world, me, pastime, card } = play
  yield* takeSpot(stage, me, { can: 'stand', by: /^ring_0/, body: 'idle', quiet: true })
  yield* awaitCompanion(world, me)
  const [other, corner] = [companionHere(world, me), besideOf(world, me, pointAt(world, me))]
  if (!other) {
    yield* takeSpot(stage, me, pastime)
    yield* linger(play, 0.8)
    const wen = { id: BIG_WEN.id, name: BIG_WEN.name[world.locale] }
    return writeFight(stage, me, card, wen, fight(world, me, wen))
  }
  yield* walk(stage, other, anchorOf(corner))
  // `me` is passed first, so `winner_side === 'first'` below means that `me` won. The `initiative`
  // values follow the same order.
  const result = fight(world, me, other)
  const isStillOn = () => companionHere(world, me) === other
  if (!isStillOn()) return
  me.body = { action: 'combat', opponent_actor_id: other.id, initiative: 'first', at: standsAt(me) }
  other.body = { action: 'combat', opponent_actor_id: me.id, initiative: 'second', at: standsAt(other) }
  yield* exchange(stage, me, other, [
    ['idle', 'idle', 1],
    ['attack', 'hurt'],
    ['hurt', 'punch'],
    ['stab', 'hurt'],
  ])
  yield seconds(6)
  // Only `me` is put back to idle here. The partner is no longer at hand, and its body may already
  // belong to something else.
  if (!isStillOn()) return act(stage, me, [], { action: 'idle', at: standsAt(me) })
  me.body = { action: 'idle', at: standsAt(me), face_actor_id: other.id }
  other.body = { action: 'idle', at: standsAt(other), face_actor_id: me.id }
  const won = result.winner_side === 'first'
  yield* exchange(
    stage,
    me,
    other,
    won
      ? [
          ['attack', 'hurt'],
          ['idle', 'faint', 2],
        ]
      : [
          ['hurt', 'attack'],
          ['faint', 'idle', 2],
        ],
  )
  writeFight(stage, me, card, other, result)
  meet(stage, me, other)
  emote(stage, me, won ? 'badge' : 'droplet')
  yield seconds(2)
}
