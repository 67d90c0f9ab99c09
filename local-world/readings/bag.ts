/*
 * Counts what a resident carries; an entry without a quantity is a single piece.
 */
import type { PackageItem } from '@/game/core/world/records'
import type { Resident } from '../memory'
export const quantityOf = ({ quantity = 1 }: PackageItem) => quantity

export const countOf = ({ bag }: Resident, item: string): number =>
  bag.reduce((sum, held) => sum + (held.template_id === item ? quantityOf(held) : 0), 0)
