/** Where purse and bag change together. */
import { RoleTitleId } from '@/app/labels/data/residents'
import type { CommerceLine } from '@/game/core/story/details'
import { LANTERN_HOUR, LANTERN_PRICE } from '../catalogue/campaigns'
import { BY_RARITY, CARDS, DRAW_PRICES } from '../catalogue/cards'
import { RECIPES } from '../catalogue/dishes'
import { CATCHES } from '../catalogue/goods'
import type { Goods } from '../catalogue/item'
import { nameOf } from '../catalogue/items'
import { between, pick, type Dice } from '../ground/chance'
import { dayOf } from '../ground/game-time'
import type { Stage } from '../ground/stage'
import type { Resident, World } from '../memory'
import { countOf } from '../readings/bag'
import { isOn } from '../readings/campaigns'
import { priceOn } from '../readings/prices'
import { add } from './bag'
import { tally } from './census'
import { awardTitle } from './facts'
import { knownRecipes } from './kitchen'
import { pay, settle, type Deal } from './purse'
import type { Title } from './records'
import { tellCore } from './tell'

const receiptFor = (world: World, goods: Goods[]): CommerceLine[] =>
  goods.map(([item, quantity]) => {
    // Rounding comes after the multiplication, and a line costs at least 1: at a price of 0.3,
    // four pieces make 1.2 and cost 1, and a single piece, which would round to 0, costs 1 as
    // well.
    const subtotal = Math.max(1, Math.round(priceOn(world, item, dayOf(world.time)) * quantity))
    return { name: nameOf(item), quantity, subtotal, direction: 'expense' }
  })

/**
 * Adds the rounded subtotals, not the raw prices, so the sum charged equals the sum of the lines
 * shown. An empty receipt gives 0.
 */
const totalOf = (receipt: CommerceLine[]) => receipt.reduce((sum, { subtotal }) => sum + subtotal, 0)

/** At today's prices. */
export function buy(stage: Stage, me: Resident, goods: Goods[], deal: Deal): CommerceLine[] {
  const receipt = receiptFor(stage.world, goods)
  for (const [item, quantity] of goods) add(stage.world, me, item, quantity, 'bought')
  // `settle` gets the total as a negative change to the purse, whereas `drawCards` hands `pay` a
  // positive price. Passing the receipt's own total keeps the charge and the receipt in step.
  settle(stage, me, -totalOf(receipt), deal, receipt)
  return receipt
}

/** What is lacking to cook two dishes twice; never nothing. */
export function shoppingList(world: World, me: Resident): Goods[] {
  const wanted = new Map([0, 1].flatMap(() => RECIPES[pick(world, knownRecipes(me))]!.needs))
  // Counts what the bag already holds: with a need of 3 and 4 in the bag, 2 * 3 - 4 leaves 2 to
  // buy. With 7 in the bag the result is -1, which the filter below drops.
  const lacking = [...wanted].map(([item, quantity]): Goods => [item, 2 * quantity - countOf(me, item)])
  const list = lacking.filter(([, quantity]) => quantity > 0)
  // Cat food doesn't depend on the recipes: it is added for owners of cats once the bag has none
  // at all, two at a time.
  if (me.details.cats?.length && !countOf(me, CAT_FOOD)) list.push([CAT_FOOD, 2])
  return list.length ? list : [['tpl:food.biscuits', 1]]
}

/**
 * `shoppingList` above may use this constant because its body runs only when it is called, after
 * the module has loaded.
 */
export const CAT_FOOD = 'tpl:daily_supply.cat_food'

/**
 * Turns weights into copies: odds of 3 and 1 make a pool of four entries, three of them the first
 * thing. Odds must be whole numbers, since `Array.from` drops the fraction of a length, and a
 * thing with odds of 0 can't come up.
 */
const byOdds = <Thing>(dice: Dice, things: Thing[], odds: (thing: Thing) => number): Thing =>
  pick(
    dice,
    things.flatMap((thing) => Array.from({ length: odds(thing) }, () => thing)),
  )

/**
 * Lets `drawCards` build a title from a set's name and still pass a checked `Title`. A set without
 * an entry in `RoleTitleId` simply earns none.
 */
const isTitle = (id: string): id is Title => Object.hasOwn(RoleTitleId, id)

/** Whoever tells of it writes the receipt. */
export function drawCards(stage: Stage, me: Resident, count: number) {
  const { world } = stage
  const { details } = me
  const today = dayOf(world.time)
  const share = isOn(LANTERN_HOUR, world.time) ? LANTERN_PRICE.price_numerator / LANTERN_PRICE.price_denominator : 1
  // A count with its own entry in `DRAW_PRICES` gets that bundle price; another count pays the
  // single price for each card. The share is applied before the one rounding: at 20 a card and a
  // share of 0.8, two cards cost 32.
  const price = Math.round((DRAW_PRICES[count] ?? count * DRAW_PRICES[1]!) * share)
  const cards = Array.from({ length: count }, () => {
    const card = byOdds(world, CARDS, ({ rarity }) => BY_RARITY[rarity].odds)
    // Must be read before the card is added, or each card would count as its own duplicate.
    // Because earlier cards of the same draw are already in the bag, the second of two equal cards
    // is marked as a duplicate.
    const duplicate = countOf(me, card.template_id) > 0
    add(world, me, card.template_id, 1, 'drawn')
    return { ...card, duplicate }
  })
  // Yesterday's counters are never cleared; they are ignored when the stored day isn't today.
  // After 3 cards yesterday, a draw of 10 sets the count to 10, and one more card today makes it
  // 11.
  const soFar = (used = 0) => (details.gacha_draw_quota_day_number === today ? used : 0)
  details.gacha_draw_quota_used = soFar(details.gacha_draw_quota_used) + count
  details.gacha_spend_used = soFar(details.gacha_spend_used) + price
  // Has to follow both counters: `soFar` compares with the stored day, and setting it earlier
  // would carry the old day's numbers into today.
  details.gacha_draw_quota_day_number = details.gacha_spend_day_number = today
  me.footprints.gacha ??= today
  pay(stage, me, price, { kind: 'card_draw', party: 'card_club' })
  // Titles are looked at only when the whole draw is in the bag, so a set completed by the last
  // card counts. Only sets that occur in this draw are tested.
  for (const { set } of cards) {
    const title = `gacha.${set}`
    // Every card of the set must be in the bag now, whether it came from this draw or was there
    // before.
    const isWhole = CARDS.every((card) => card.set !== set || countOf(me, card.template_id) > 0)
    if (isWhole && isTitle(title)) awardTitle(stage, me, title)
  }
  return { price, cards }
}

/**
 * Weights for single catches, not for whole rarities: one common catch is 30 times as likely as
 * one legendary catch, and adding another common one to `CATCHES` lowers the chance of all the
 * rest.
 */
const BITES = { common: 30, uncommon: 10, rare: 3, legendary: 1 }

export function logCatch({ details }: Resident, item: string, kg: number) {
  // Both names point at the records stored in `details`, which are created on the first catch, so
  // the writes below change the resident itself.
  const [log, heaviest] = [(details.fishing_log ??= {}), (details.fishing_max_weight_kg ??= {})]
  log[item] = (log[item] ?? 0) + 1
  // Keeps the record weight: a lighter catch raises the count above but leaves this number alone.
  heaviest[item] = Math.max(heaviest[item] ?? 0, kg)
}

export function landCatch(stage: Stage, me: Resident) {
  const { world } = stage
  const { item, rarity, kg: usual } = byOdds(world, CATCHES, (one) => BITES[one.rarity])
  // The dice give a percentage of the usual weight, and one division by 100 both undoes the
  // percentage and leaves two decimals: a usual 0.9 kg at 73 makes 65.7, rounded to 66, so 0.66
  // kg.
  const kg = Math.round(usual * between(world, 60, 150)) / 100
  add(world, me, item, 1, 'caught')
  logCatch(me, item, kg)
  tally(world, 'caught')
  me.footprints.fishing ??= dayOf(world.time)
  // Comes after the bag, the log, the tally and the footprint have changed, so the catch is
  // complete in the resident's state by the time it is told.
  tellCore(stage, me)
  return { item, name: nameOf(item), rarity, kg }
}
