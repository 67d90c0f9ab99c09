import { rankOf } from '../../catalogue/skills-and-effects'
import { CREATED, CREATIONS, MENU, RECIPES, type Creation, type Dish } from '../../catalogue/things/dishes'
import { pick } from '../../ground/chance'
import { dayOf } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import type { Plan, Resident, World } from '../../memory'
import { MENU_NAMES } from '../../texts/pastimes/everyday'
import { dishesOf } from '../shops/own-dishes-and-drinks'
import { tellCore } from '../shown/tell'
import { countOf, give, newThing, remove, stow, take } from './bag'

export const knownRecipes = ({ skills }: Resident): string[] =>
  Object.keys(RECIPES).filter((dish) => RECIPES[dish]!.level <= rankOf(skills.cooking ?? 0))

const hasAllFor = (me: Resident, { needs }: Dish) => needs.every(([item, quantity]) => countOf(me, item) >= quantity)

const batchOf = ({ ledger }: World, me: Resident, item: string) =>
  ledger.things.findLast((line) => line.who === me.id && line.item === item && line.quantity > 0)?.id ?? []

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

/** Returns the catalogue id of the planned dish. The plan's `words` contain only the dish's name. */
export const chosenDish = ({ dish }: Plan['words']): string | undefined =>
  MENU[MENU_NAMES.findIndex(({ en }) => typeof dish === 'object' && en === dish.en)]

/** Removes one serving from the bag. Satiety doesn't change here: it rises with the time spent at the meal. */
export const eat = (stage: Stage, me: Resident, item: string): boolean => take(stage, me, item, 1, 'eaten') > 0

/** The details of one serving. A serving has only some of the dish's possible effects: here, always the first. */
const servingOf = ({ effects }: Creation) => ({
  quality: 'fine',
  dish_effects: effects.slice(0, 1),
  dish_effect_tier: 2,
})

export function inventDish(stage: Stage, me: Resident): Creation & { key: string; item: string } {
  const all = Object.keys(CREATIONS)
  const key = all.find((other) => !dishesOf(me).includes(other)) ?? pick(stage.world, all)
  const creation = CREATIONS[key]!
  if (!me.dishes.includes(key)) me.dishes.push(key)
  me.footprints.dish_research ??= dayOf(stage.world.time)
  give(stage, me, CREATED + key, 1, 'made', servingOf(creation))
  return { ...creation, key, item: CREATED + key }
}
