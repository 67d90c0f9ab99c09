import type { DeliveryOrder } from '@/app/api/phone-records'
import type { RolePhoneState } from '@/game/core/world/records'
import { COURIERS, KITCHENS } from '../../catalogue/businesses/delivery'
import { nameOf } from '../../catalogue/things/items'
import { say, type Locale } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { cookOf, kitchenName } from './delivery-menu'

export const deliveryState = ({ orders }: Resident): RolePhoneState['delivery'] => ({
  orders_version: orders.foodVersion,
  active_order_count: orders.food.filter(({ delivered }) => !delivered).length,
})

const UNDER_WAY = say('The bag is on the bicycle', '骑手正在赶来')
const WAITING = say('Left at the door', '已放在门口')
const ARRIVED = say('Arrived, and enjoyed', '已送达，吃得很香')

export const foodOrders = (world: World, { orders }: Resident, locale: Locale): DeliveryOrder[] =>
  orders.food.toReversed().map(({ id, item, quantity, place, delivered, waits }) => {
    const kitchen = KITCHENS.find((other) => other.place === place)
    return {
      order_id: String(id),
      food_name: nameOf(item)[locale] + (quantity > 1 ? ` × ${quantity}` : ''),
      status: (waits ? WAITING : delivered ? ARRIVED : UNDER_WAY)[locale],
      delivered,
      restaurant_name: kitchen ? kitchenName(kitchen)[locale] : '',
      cook_name: kitchen ? cookOf(world, kitchen) : '',
      courier_name: COURIERS[id % COURIERS.length]?.[locale] ?? '',
    }
  })
