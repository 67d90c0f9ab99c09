/** Players spend energy to shorten a resident's activity. Each unit saves one game minute. */
import { MINUTE } from '../../ground/game-time'
import { refuse } from '../../ground/refusal'
import type { Account, Resident, World } from '../../memory'
import { isPastime, pastimes } from '../../texts/people/personas'
import { energyOf, enterEnergy } from './allowances'

/**
 * Whether the activity can be shortened. Not if the daily routine or a host decides when it ends, and not during an
 * interruption or a walk.
 */
export const isBoostable = ({ doing, aside, walk }: Resident): boolean =>
  doing !== null &&
  isPastime(doing.pastime) &&
  !!pastimes[doing.pastime].minutes &&
  !doing.words.host &&
  !aside &&
  !walk

/** Shortens an activity. Spends only what is needed: clients may send one unit too many. */
export function boost({ time }: World, account: Account, me: Resident, activity: string, energy: number) {
  const { doing } = me
  if (doing?.id !== activity || !isBoostable(me) || doing.until <= time)
    return refuse(409, 'This activity cannot be sped up any more.', '这个活动已经不能加速了。')
  if (energy > energyOf(account)) refuse(409, 'You do not have so much energy.', '能量不够了。')
  const needed = Math.max(1, Math.ceil((doing.until - time - 2) / MINUTE)) // 2 s of tolerance: clients round seconds
  const spent = Math.min(energy, needed)
  enterEnergy(account, 'boost', -spent)
  doing.until = spent === needed ? time : doing.until - spent * MINUTE
}
