/*
 * Keeps a resident's bag in step with the world's ledger. `stow` and `unstow` change a single
 * entry and write the matching ledger line; `add` and `remove` work by template id and go through
 * these two. `give` and `take` do the same and then update the client, so code that makes several
 * changes can use the quiet ones and call `tellCore` once at the end.
 */
import type { PackageItem } from '@/game/core/world/records'
import { CREATED } from '../../catalogue/things/dishes'
import { itemOf } from '../../catalogue/things/items'
import type { Stage } from '../../ground/stage'
import type { Resident, World } from '../../memory'
import { newLine } from '../money/ledger'
import type { Why } from '../records'
import { tellCore } from '../shown/tell'
import { newId } from '../story/story'

export const quantityOf = ({ quantity = 1 }: PackageItem) => quantity

export const countOf = ({ bag }: Resident, item: string): number =>
  bag.reduce((sum, held) => sum + (held.template_id === item ? quantityOf(held) : 0), 0)

/** Garments get ids of their own; other things that are alike share one entry of the bag. */
export function newThing(world: World, item: string, extra: Partial<PackageItem> = {}): PackageItem {
  const { type, price, facts } = itemOf(item)
  const own = type === 'clothing' && { id: newId(world, 'garment'), cleanliness: 100, durability: 100 }
  const filling = item.startsWith(CREATED) && { nutrition: facts?.nutrition } // the client's list lacks custom dishes
  return { template_id: item, value: price, ...own, ...filling, ...extra }
}

/**
 * `JSON.stringify` leaves out undefined fields, so the quantity doesn't count. Any other
 * difference, such as the quality of a dish, makes a separate entry.
 */
const likeness = (thing: PackageItem) => JSON.stringify({ ...thing, quantity: undefined })

/** Puts things into a bag. Only this and `unstow` add or remove things, and neither sends an update to the client. */
export function stow(world: World, me: Resident, thing: PackageItem, quantity: number, why: Why, from?: number[]) {
  const item = thing.template_id
  let heap = me.bag.find((held) => held.template_id === item && likeness(held) === likeness(thing))
  if (heap) heap.quantity = quantityOf(heap) + quantity
  else me.bag.push((heap = { ...thing, quantity }))
  world.ledger.things.push({ ...newLine(world, me.id), item, quantity, why, ...(from && { from }) })
  return heap
}

export function unstow(world: World, me: Resident, heap: PackageItem, quantity: number, why: Why) {
  // `quantity` must not exceed what the entry holds, because only a remainder of exactly zero
  // removes it. The bag is then a new array, so a loop over the old one isn't disturbed.
  heap.quantity = quantityOf(heap) - quantity
  if (!heap.quantity) me.bag = me.bag.filter((held) => held !== heap)
  world.ledger.things.push({ ...newLine(world, me.id), item: heap.template_id, quantity: -quantity, why })
}

export function add(
  world: World,
  me: Resident,
  item: string,
  quantity: number,
  why: Why,
  extra?: Partial<PackageItem>,
) {
  const thing = newThing(world, item, extra)
  // Each garment needs its own id, so a request for three calls `add` again for two, then for one,
  // and each call stows one piece. The piece returned is the one stowed last.
  if (thing.id && quantity > 1) add(world, me, item, quantity - 1, why, extra)
  return stow(world, me, thing, thing.id ? 1 : quantity, why)
}

export function remove(world: World, me: Resident, item: string, quantity: number, why: Why): number {
  let removed = 0
  for (const heap of me.bag.filter(({ template_id }) => template_id === item)) {
    // With entries of 3 and 4, removing 5 takes 3 from the first and 2 from the second. If the bag
    // holds too few, the result is smaller than `quantity`.
    const some = Math.min(quantity - removed, quantityOf(heap))
    if (some > 0) unstow(world, me, heap, some, why)
    removed += some
  }
  return removed
}

export function give(
  stage: Stage,
  me: Resident,
  item: string,
  quantity: number,
  why: Why,
  extra?: Partial<PackageItem>,
) {
  const heap = add(stage.world, me, item, quantity, why, extra)
  tellCore(stage, me)
  return heap
}

export function take(stage: Stage, me: Resident, item: string, quantity: number, why: Why): number {
  const taken = remove(stage.world, me, item, quantity, why)
  if (taken) tellCore(stage, me)
  return taken
}

const MOST = { garments: 10, ofAKind: 9 }

/** Keeps the bag small. The garment that the player suggested last stays, even if it is the oldest. */
export function clearOut(world: World, me: Resident) {
  const garments = me.bag.filter(({ id }) => id && id !== me.suggestions.at(-1)?.garment)
  // New garments go to the end of the bag, so the first are the oldest. Of 13, the first three go;
  // with ten or fewer, the slice is empty.
  for (const old of garments.slice(0, -MOST.garments)) unstow(world, me, old, 1, 'given')
  for (const heap of me.bag) {
    if (quantityOf(heap) > MOST.ofAKind) unstow(world, me, heap, quantityOf(heap) - MOST.ofAKind, 'discarded')
  }
}
