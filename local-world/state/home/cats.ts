import { NEWCOMER_EXTRAS } from '../../catalogue/belongings'
import { numberOf } from '../../ground/chance'
import { gameTime } from '../../ground/game-time'
import type { Resident, World } from '../../memory'
import { remove } from '../things/bag'

export const CAT_FOOD = 'tpl:daily_supply.cat_food'

export function bringCat(world: World, me: Resident) {
  const { name, appearance } = NEWCOMER_EXTRAS.cats[numberOf(me.id) % NEWCOMER_EXTRAS.cats.length]!
  const fed = { satiety: 90, satiety_updated_at: gameTime(world.time).current_datetime, satiety_loss_per_hour: 2 }
  const id = `cat_${me.id}`
  me.details.cats = [{ id, actor_id: id, name: name[world.locale], appearance, listed: false, ...fed }]
  me.details.cat_food_bowl = { food: 3, capacity: 4 }
}

/** Every midnight, the cats eat from their bowl. It is refilled first if it can't feed all, and there is cat food. */
export function feedCats(world: World, me: Resident, now: number) {
  const { cats = [], cat_food_bowl: bowl } = me.details
  if (!bowl) return
  if (bowl.food < cats.length && remove(world, me, CAT_FOOD, 1, 'used')) bowl.food = bowl.capacity
  for (const cat of cats.slice(0, bowl.food)) {
    Object.assign(cat, { satiety: 100, satiety_updated_at: gameTime(now).current_datetime })
    bowl.food -= 1
  }
}
