import type { CommerceLine } from '@/game/core/story/receipt-records'
import { RECIPES } from '../../catalogue/things/dishes'
import type { Goods } from '../../catalogue/things/item'
import { nameOf } from '../../catalogue/things/items'
import { pick } from '../../ground/chance'
import { dayOf } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import type { Resident, World } from '../../memory'
import { CAT_FOOD } from '../home/cats'
import { priceOn } from '../market/supermarket-prices'
import { bookPayment, type Deal } from '../money/purse'
import { add, countOf } from './bag'
import { knownRecipes } from './cooking'

const receiptFor = (world: World, goods: Goods[]): CommerceLine[] =>
  goods.map(([item, quantity]) => {
    const subtotal = Math.max(1, Math.round(priceOn(world, item, dayOf(world.time)) * quantity))
    return { name: nameOf(item), quantity, subtotal, direction: 'expense' }
  })

const totalOf = (receipt: CommerceLine[]) => receipt.reduce((sum, { subtotal }) => sum + subtotal, 0)

export function buy(stage: Stage, me: Resident, goods: Goods[], deal: Deal): CommerceLine[] {
  const receipt = receiptFor(stage.world, goods)
  for (const [item, quantity] of goods) add(stage.world, me, item, quantity, 'bought')
  bookPayment(stage, me, -totalOf(receipt), deal, receipt)
  return receipt
}

/** Returns which ingredients of two random dishes run low, and cat food if needed. If nothing is missing: biscuits. */
export function shoppingList(world: World, me: Resident): Goods[] {
  const wanted = new Map([0, 1].flatMap(() => RECIPES[pick(world, knownRecipes(me))]!.needs))
  const lacking = [...wanted].map(([item, quantity]): Goods => [item, 2 * quantity - countOf(me, item)])
  const list = lacking.filter(([, quantity]) => quantity > 0)
  if (me.details.cats?.length && !countOf(me, CAT_FOOD)) list.push([CAT_FOOD, 2])
  return list.length ? list : [['tpl:food.biscuits', 1]]
}
