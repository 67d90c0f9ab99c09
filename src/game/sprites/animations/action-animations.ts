import type { StandingBody } from '@/game/core/playback/beats'
import type { PerformerName } from '../sheets/sheet-keys'
import type { CityAnimation } from './city-animations'

export type ActionAnimation = CityAnimation | PerformerName | 'soak'
type WorkStance = 'sit' | 'idle' | 'renovation' | PerformerName

const workStances: Partial<Record<string, WorkStance>> = {
  cashier: 'sit',
  programming: 'sit',
  study: 'sit',
  computer: 'sit',
  trading: 'sit',
  doctor: 'sit',
  tailoring: 'sit',
  chef: 'idle',
  bartending: 'idle',
  washing: 'idle',
  exercise: 'idle',
  store_clerk: 'idle',
  cleaning: 'idle',
  milling: 'idle',
  singing: 'singing',
  guitar: 'guitar',
  percussion: 'percussion',
  renovation: 'renovation',
}

export function workStance(workKind: string): WorkStance {
  if (!workKind) throw new Error('work stance 缺少 work_kind')
  const stance = workStances[workKind]
  if (!stance) throw new Error(`未知 work_kind: ${workKind}`)
  return stance
}

const workoutAnimations: Partial<Record<string, CityAnimation>> = {
  treadmill: 'walk',
  punching_bag: 'punch',
  weights: 'lift_loop',
}

export function workoutAnimation(workoutKind: string): CityAnimation {
  const animation = workoutAnimations[workoutKind]
  if (!animation) throw new Error(`未知 workout_kind: ${workoutKind}`)
  return animation
}

const ANIMATIONS: Partial<Record<StandingBody['action'], ActionAnimation>> = {
  pool: 'idle',
  eat: 'idle',
  eat_drink: 'idle',
  idle: 'idle',
  walk: 'walk',
  run: 'walk',
  jog: 'walk',
  traveling: 'walk',
  sit: 'sit',
  sleep: 'sleep',
  basketball: 'throw',
  push_cart: 'push_cart',
  bathe: 'push_cart',
  gift: 'gift',
  phone: 'phone',
  pickup: 'pick_up',
  read: 'read',
  wash: 'punch',
  punch: 'punch',
  combat: 'punch',
  attack: 'punch',
  stab: 'stab',
  hurt: 'hurt',
  faint: 'hurt',
  soak: 'soak',
}

/** Returns the animation for an actor in city clothes. Throws for farm work and fishing, which need farm clothes. */
export function cityAnimationAction(body: StandingBody): ActionAnimation {
  if (body.action === 'workout') return workoutAnimation(body.workout_kind)
  if (body.action === 'work') return workStance(body.work_kind)
  const animation = ANIMATIONS[body.action]
  if (!animation) throw new Error(`unknown city body action: ${body.action}`)
  return animation
}
