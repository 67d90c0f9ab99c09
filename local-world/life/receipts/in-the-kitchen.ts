import type { FeedRecord } from '@/game/core/story/log-records'
import type { DishResearchStep } from '@/game/core/story/receipt-records'
import type { Goods } from '../../catalogue/things/item'
import { nameOf } from '../../catalogue/things/items'
import { nextFor, type Stage } from '../../ground/stage'
import { fill, say } from '../../ground/words'
import type { KeptCard, Resident } from '../../memory'
import { rememberDish } from '../../state/story/highlights'
import { writePhase } from '../../state/story/story'
import { inventDish } from '../../state/things/cooking'
import { FLOPS } from '../../texts/story/receipts'
import { toast } from '../moving/bubbles'
import { result, type RecordedAction } from './recorded-action'

const inTheKitchen = (stage: Stage, me: Resident, card: KeptCard, items: FeedRecord[]) =>
  writePhase(
    stage,
    me,
    card,
    { kind: 'interaction', interaction_type: 'kitchen', name: say('In the kitchen', '在厨房') },
    items,
  )

export const startCooking: RecordedAction = (stage, me, card) =>
  inTheKitchen(stage, me, card, [
    result(
      nextFor(me, 'kitchen', [
        say('Looks into the fridge until it has an idea.', '盯着冰箱看，直到有了主意。'),
        say('Chops everything, then reads the recipe.', '先把东西全切了，再看菜谱。'),
      ]),
    ),
    result(say('Lights the stove.', '点火，热锅。')),
  ])

const ROASTING = say('roasting', '烤')
const HEATS = [say('low heat', '小火'), say('high heat', '大火'), say('medium heat', '中火')]
const stepsFor = (needs: Goods[]): DishResearchStep[] =>
  needs.map(([item, quantity], index) => ({ ingredient_name: nameOf(item), quantity, heat_label: HEATS[index % 3]! }))

export const makeDish: RecordedAction = (stage, me, card) => {
  const known = me.dishes.length
  const { name, taste, rarity, effects, price, needs } = inventDish(stage, me)
  const isNew = me.dishes.length > known
  const invented = { dish_name: name, dish_description: taste, rarity, effects, price }
  const found = fill(
    isNew ? say('A new dish: {name}!', '新菜诞生：{name}！') : say('{name}, better than ever!', '{name}，比哪回都好！'),
    { name },
  )
  inTheKitchen(stage, me, card, [
    result(found, { kind: 'dish_research', technique_label: ROASTING, steps: stepsFor(needs), ...invented }),
    result(say('Writes it down at once, on the flour bag.', '赶紧记下来，就记在面粉袋上。')),
  ])
  if (isNew) rememberDish(stage, me, name)
  toast(stage, me, found, 'key')
}

export const spoilDish: RecordedAction = (stage, me, card) => {
  const failure_reason = nextFor(me, 'flops', FLOPS)
  const steps = stepsFor([
    ['tpl:ingredient.flour', 1],
    ['tpl:ingredient.egg', 2],
    ['tpl:ingredient.salt', 3],
  ])
  inTheKitchen(stage, me, card, [
    result(failure_reason, { kind: 'dish_research', technique_label: ROASTING, steps, rarity: null, failure_reason }),
  ])
}
