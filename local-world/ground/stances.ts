/** Turns a stance (what somebody does) and a spot of the map into a pose, and finds the machines that run for it. */
import type { BeatAnchor, SceneObjectState, StandingBody } from '@/game/core/playback/beats'
import { workStance } from '@/game/sprites/animations/action-animations'
import type { Stance } from '../texts/pastimes/pastime'
import { spotsOf, type Spot } from './maps'

const HOOP = { rim: { x: 662, y: 372 }, hoop_depth: 456 }

export const distance = (a: Spot, b: Spot) => Math.hypot(a.x - b.x, a.y - b.y)

export function anchorOf(spot: Spot | undefined): BeatAnchor {
  if (spot?.kind === 'point') return { kind: 'point', x: spot.x, y: spot.y }
  return spot?.kind === 'pose' || spot?.kind === 'target' ? { kind: spot.kind, id: spot.name } : { kind: 'spawn' }
}

export const joggingRound = (map: string): Spot[] =>
  spotsOf(map)
    .filter(({ name }) => /^jog_\d$/.test(name))
    .toSorted((a, b) => a.name.localeCompare(b.name))

/** Returns the pose for the activity `how`. If the spot isn't made for it, the figure just stands there. */
export function bodyOn(map: string, spot: Spot | undefined, how: Stance['body']): StandingBody {
  const at = anchorOf(spot)
  const standing: StandingBody = { action: 'idle', at }
  if (how === 'jog') {
    const round = joggingRound(map)
    return spot && spot === round[0] ? { action: 'jog', route: round.map(anchorOf), route_offset: 0 } : standing
  }
  if (typeof how === 'object' && 'work' in how) {
    const stance = workStance(how.work)
    const fits = spot?.kind === 'pose' || stance !== 'sit'
    return fits ? { action: 'work', work_kind: how.work, at } : standing
  }
  if (spot?.kind !== 'pose') return standing
  if (typeof how === 'object') return { action: 'workout', workout_kind: how.workout, at }
  if (how === 'pool') return spot.capabilities.includes('pool') ? { action: 'pool', phase: 'stay', at } : standing
  if (how === 'fishing') return { action: 'fishing', phase: 'wait', at }
  if (how === 'basketball') return { action: 'basketball', direction: 'right', ...HOOP, at }
  return { action: how, at }
}

export function machinesOn(
  map: string,
  spot: Spot | undefined,
  { runs, body }: Pick<Stance, 'runs' | 'body'>,
): string[] {
  if (spot?.kind !== 'pose') return []
  const machines = spotsOf(map).filter(({ kind }) => kind === 'machine')
  const own = body === 'idle' || body === 'eat' ? [] : machines.filter(({ name }) => spot.runs.includes(name))
  const named = machines
    .filter(({ name }) => runs?.test(name))
    .toSorted((a, b) => distance(a, spot) - distance(b, spot))
  return [...own, ...named.slice(0, 1)].map(({ name }) => name)
}

/** Returns the field of a beat or a visual state that tells the client to switch machines on or off. */
export const switched = (machines: string[], state: 'running' | 'idle'): { scene_anim?: SceneObjectState[] } =>
  machines.length ? { scene_anim: machines.map((target) => ({ target, state })) } : {}
