import type { DeliveryMenuItem } from '@/app/api/phone-records'
import { FIRST_ORDERS, FURNITURE_FEE } from '../../catalogue/businesses/delivery'
import { ICE_CREAM, WORKSHOP } from '../../catalogue/places/places'
import { itemOf, nameOf } from '../../catalogue/things/items'
import { numberOf } from '../../ground/chance'
import { clock, DAY, dayOf, MINUTE } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import { fill, say, withNote, type Pair } from '../../ground/words'
import type { Resident } from '../../memory'
import { addressesOf } from '../account/wallet-menu'
import { catchUp, drink } from '../body/needs-and-skills'
import { rearrange } from '../home/rearranging'
import { newNumberIn } from '../money/ledger'
import { pay } from '../money/purse'
import { thank } from '../player/gifts'
import { tellHousing, tellPhone } from '../shown/tell'
import { newId, write } from '../story/story'
import { give, take } from '../things/bag'
import { deliveryMenu, menuItem } from './delivery-menu'
import { timetableOf } from './furniture-orders'
import type { Delivery, PieceOrder } from './order-records'

const ORDERS_KEPT = 20
const ON_THE_WAY = 25 * MINUTE
const AFTER_SUPPER = clock('20:30')
const PLATFORM = 'delivery_platform'

type Choice = Pick<DeliveryMenuItem, 'restaurant_place_id' | 'food_template_id'>

function tellFoodOrders(stage: Stage, me: Resident) {
  me.orders.foodVersion += 1
  tellPhone(stage, me)
}

/** Charges the resident only if `paidBy` is 'self'. A gift is paid from the player's wallet. */
export function orderFood(stage: Stage, me: Resident, choice: Choice, paidBy: Delivery['paidBy'], quantity = 1) {
  const { world } = stage
  const { restaurant_place_id: place, food_template_id: item } = choice
  const offer = menuItem(world, world.locale, place, item)
  if (!offer) throw new Error(`Nobody delivers ${item} from ${place}`)
  if (paidBy === 'self') {
    me.footprints.delivery ??= dayOf(world.time)
    pay(stage, me, offer.customer_price * quantity, { kind: 'delivery_purchase', party: PLATFORM, meal: item })
    pay(stage, me, offer.delivery_fee * quantity, { kind: 'delivery_fee', party: PLATFORM })
  }
  const at = Math.floor(world.time)
  const order: Delivery = { id: newNumberIn(world), at, item, quantity, place, paidBy, delivered: false }
  const { food } = me.orders
  me.orders.food = [...food.filter((old, index) => !old.delivered || index > food.length - ORDERS_KEPT), order]
  tellFoodOrders(stage, me)
  return order
}

export function placeFirstOrders(stage: Stage, me: Resident) {
  const { world } = stage
  const { meal, piece } = FIRST_ORDERS
  orderFood(stage, me, meal, 'self')
  pay(stage, me, itemOf(piece).price + FURNITURE_FEE, { kind: 'furniture_purchase', party: WORKSHOP })
  me.orders.furniture.push({ id: newNumberIn(world), at: Math.floor(world.time), item: piece, status: 'queued' })
}

/** About every third evening, newcomers order a dessert after supper. */
export function orderDessert(stage: Stage, me: Resident, now: number) {
  const whim = numberOf(`${me.id} dessert ${dayOf(now)}`)
  if (now % DAY !== AFTER_SUPPER || me.persona !== 'newcomer' || whim % 3) return
  const { menu } = deliveryMenu(stage.world, stage.world.locale)
  const desserts = menu.filter(
    ({ restaurant_place_id, total_price }) => restaurant_place_id === ICE_CREAM && total_price <= me.money,
  )
  const choice = desserts[Math.floor(whim / 3) % desserts.length]
  if (choice) orderFood(stage, me, choice, 'self')
}

function ring(stage: Stage, me: Resident, text: Pair, item: string, note?: string) {
  const [title, content] = [say('A delivery', '送到了'), withNote(fill(text, { thing: nameOf(item) }), note)]
  write(stage, me, null, { notice: { record_type: 'system_notice', category: 'delivery', title, content } })
}

const BROUGHT = {
  self: say('The courier is here: {thing}.', '外卖到了：{thing}。'),
  player: say(
    "The courier has found the way, with the player's treat: {thing}.",
    '外卖员找到了人，玩家请的{thing}送到了。',
  ),
  waiting: say("The player's treat is waiting at the door: {thing}.", '玩家请的{thing}已经在门口等着了。'),
}

/** The resident eats one serving at once, and the others go into its bag. */
function handOverFood(stage: Stage, me: Resident, order: Delivery) {
  const { item, quantity, paidBy, waits } = order
  const { type, facts } = itemOf(item)
  Object.assign(order, { delivered: true, waits: undefined, eatenAt: stage.world.time })
  catchUp(stage.world, me)
  me.vitals.satiety = Math.min(100, me.vitals.satiety + (facts?.nutrition ?? 0))
  give(stage, me, item, quantity, paidBy === 'self' ? 'bought' : 'received')
  take(stage, me, item, 1, 'eaten')
  if (type === 'alcohol') drink(stage, me)
  ring(stage, me, BROUGHT[waits ? 'waiting' : paidBy], item, order.note)
  if (paidBy === 'player') thank(stage, me, 'treat', nameOf(item))
  tellFoodOrders(stage, me)
}

function advance(stage: Stage, me: Resident, order: PieceOrder) {
  const { world } = stage
  const [status = order.status] = timetableOf(order).findLast(([, from]) => from <= world.time) ?? []
  if (status === order.status) return
  order.status = status
  if (status === 'delivered') {
    me.household.furniture.push({ id: newId(world, 'furniture'), template_id: order.item, room: 'shared' })
    rearrange(stage, me, {})
    tellHousing(stage, me)
    ring(
      stage,
      me,
      say('{thing} has come from the workshop, and found its place.', '{thing}从工坊送到，已经摆好了。'),
      order.item,
    )
  }
  tellPhone(stage, me)
}

/** Whether the meal was sent to the resident's home or workplace while the resident is elsewhere. */
const isSentElsewhere = (me: Resident, { to }: Delivery) =>
  to !== me.place && addressesOf(me).some(({ destination_id }) => destination_id === to)

/** A meal that was sent home or to work waits there. With any other address, the courier finds the resident. */
function bringFood(stage: Stage, me: Resident, order: Delivery) {
  if (!isSentElsewhere(me, order)) return handOverFood(stage, me, order)
  if (order.waits) return
  Object.assign(order, { delivered: true, waits: true })
  tellFoodOrders(stage, me)
}

export function serveOrders(stage: Stage, me: Resident) {
  for (const order of me.orders.food)
    if ((!order.delivered || order.waits) && !me.walk && order.at + ON_THE_WAY <= stage.world.time)
      bringFood(stage, me, order)
  for (const order of me.orders.furniture) if (order.status !== 'delivered') advance(stage, me, order)
}
