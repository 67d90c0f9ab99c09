/** The two ledgers of a world. One lists every change of a resident's money, the other every change of its bag. */
import { dayOf } from '../../ground/game-time'
import type { World } from '../../memory'
import type { Books } from '../records'

export const newNumberIn = (world: World): number => (world.nextNumber += 1)

export const newLine = (world: World, who: string) => ({ id: newNumberIn(world), at: Math.floor(world.time), who })

export const newBooks = (time: number): Books => ({
  keptUntil: time,
  ledger: { firstDay: dayOf(time), money: [], things: [] },
  census: [],
})

export const LEDGER_DAYS = 61 // today, 30 days for the longest report, and the 30 days before for comparison

/**
 * Deletes old ledger lines, and adds their amounts to the resident's `carriedForward`. The sum of `carriedForward` and
 * the remaining lines is always what the resident has: its money, and the things in its bag.
 */
export function forgetOldLines({ ledger, residents, time }: World) {
  ledger.firstDay = Math.max(ledger.firstDay, dayOf(time) - LEDGER_DAYS + 1)
  const takeOld = <Line extends { at: number }>(lines: Line[]) =>
    lines.splice(0, lines.findLastIndex(({ at }) => dayOf(at) < ledger.firstDay) + 1)
  for (const { who, amount } of takeOld(ledger.money)) {
    const carriedForward = residents[who]?.carriedForward
    if (carriedForward) carriedForward.money += amount
  }
  for (const { who, item, quantity } of takeOld(ledger.things)) {
    const things = residents[who]?.carriedForward.things
    if (!things) continue
    things[item] = (things[item] ?? 0) + quantity
    if (!things[item]) delete things[item]
  }
}
