/*
 * Estimates a cat's present satiety from its last recorded value and its hourly loss.
 */
import { gameMinutesBetween } from '@/app/format/times'
import type { Cat } from '@/game/core/world/role-details'

type Appetite = Pick<Cat, 'satiety' | 'satiety_updated_at' | 'satiety_loss_per_hour'>

/** How full a cat is now, in percent. */
export function satietyAt(now: string, { satiety, satiety_updated_at, satiety_loss_per_hour }: Appetite): number {
  const lost = (gameMinutesBetween(now, satiety_updated_at) * satiety_loss_per_hour) / 60
  // Rounding up means that 0 appears only when nothing is left: 0.3 still shows as 1.
  return Math.ceil(Math.max(0, satiety - lost))
}
