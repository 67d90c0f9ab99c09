/** Ingredients become dishes, and dishes are eaten. */
import { rankOf } from '../../catalogue/skills-and-effects'
import { CREATED, CREATIONS, MENU, RECIPES, type Creation, type Dish } from '../../catalogue/things/dishes'
import { pick } from '../../ground/chance'
import { dayOf } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import type { Plan, Resident, World } from '../../memory'
import { DISHES } from '../../texts/pastimes/everyday'
import { dishesOf } from '../shops/own-dishes-and-drinks'
import { tellCore } from '../shown/tell'
import { countOf, give, newThing, remove, stow, take } from './bag'

export const knownRecipes = ({ skills }: Resident): string[] =>
  Object.keys(RECIPES).filter((dish) => RECIPES[dish]!.level <= rankOf(skills.cooking ?? 0))

const hasAllFor = (me: Resident, { needs }: Dish) => needs.every(([item, quantity]) => countOf(me, item) >= quantity)

const batchOf = ({ ledger }: World, me: Resident, item: string) =>
  ledger.things.findLast((line) => line.who === me.id && line.item === item && line.quantity > 0)?.id ?? []

/** The dish named, or any that the bag allows; null when something is lacking. */
export function cook(stage: Stage, me: Resident, wanted?: string): string | null {
  const { world } = stage
  const possible = (wanted ? [wanted] : knownRecipes(me)).filter((id) => RECIPES[id] && hasAllFor(me, RECIPES[id]))
  if (!possible.length) return null
  const dish = pick(world, possible)
  const { needs } = RECIPES[dish]!
  const from = needs.flatMap(([item]) => batchOf(world, me, item))
  for (const [item, quantity] of needs) remove(world, me, item, quantity, 'used')
  stow(world, me, newThing(world, dish, { quality: 'normal' }), 1, 'made', from)
  tellCore(stage, me)
  return dish
}

/** Of the catalogue: the one that a meal's lines speak of. */
export const chosenDish = ({ dish }: Plan['words']): string | undefined =>
  MENU[DISHES.findIndex(({ en }) => typeof dish === 'object' && en === dish.en)]

/** What it does to the body follows from the meal's length, like everything else. */
export const eat = (stage: Stage, me: Resident, item: string): boolean => take(stage, me, item, 1, 'eaten') > 0

/** A serving of one of its own dishes, with the first of the effects lit. */
const servingOf = ({ effects }: Creation) => ({
  quality: 'fine',
  dish_effects: effects.slice(0, 1),
  dish_effect_tier: 2,
})

/** The next that it does not know yet; when there is none, one of them once more. */
export function inventDish(stage: Stage, me: Resident): Creation & { key: string; item: string } {
  const all = Object.keys(CREATIONS)
  const key = all.find((other) => !dishesOf(me).includes(other)) ?? pick(stage.world, all)
  const creation = CREATIONS[key]!
  if (!me.dishes.includes(key)) me.dishes.push(key)
  me.footprints.dish_research ??= dayOf(stage.world.time)
  give(stage, me, CREATED + key, 1, 'made', servingOf(creation))
  return { ...creation, key, item: CREATED + key }
}
