/** Items, recipes, invented dishes and the bar's drinks, in one language, as the client loads them. */
import type { ItemTemplate, RecipeTemplate } from '@/game/core/stores/game-config'
import type { CustomDishEntry, CustomDrinkEntry } from '@/game/core/stores/invented-food'
import { CARDS } from '../../catalogue/things/cards'
import { RECIPES, type Creation } from '../../catalogue/things/dishes'
import type { Drink } from '../../catalogue/things/drinks'
import { nameOf, REGISTERED } from '../../catalogue/things/items'
import type { Locale } from '../../ground/words'

/**
 * The list of cards is searched once for each item. `card_set` comes after the spread of `facts`,
 * so it wins over a fact of that name. For an item that is no card it is undefined, and JSON then
 * leaves the key out.
 */
export const itemTemplates = (locale: Locale): ItemTemplate[] =>
  Object.entries(REGISTERED).map(([id, { name, description, type, category, facts }]) => ({
    id,
    name: name[locale],
    description: description[locale],
    item_type: type,
    shop_category: category ?? null,
    extra_attributes: { ...facts, card_set: CARDS.find(({ template_id }) => template_id === id)?.setName[locale] },
  }))

/**
 * The key of a recipe is the dish it makes: 'tpl:soup' gives the recipe id 'recipe:soup', while
 * `product_template_id` keeps 'tpl:soup'.
 */
export const recipeTemplates = (locale: Locale): RecipeTemplate[] =>
  Object.entries(RECIPES).map(([dish, { name, level, minutes, needs }]) => ({
    id: dish.replace('tpl:', 'recipe:'),
    name: name[locale],
    required_proficiency_level: level,
    product_template_id: dish,
    product_quantity: 1,
    required_equipment: 'stove',
    duration_minutes: minutes,
    ingredients: needs.map(([template_id, quantity]) => ({ template_id, name: nameOf(template_id)[locale], quantity })),
  }))

/**
 * Ingredients carry only id and quantity here, without the names that `recipeTemplates` adds.
 * `effects` is handed over by reference, so changing it in the result would change the creation as
 * well.
 */
export const customDish = ({ name, taste, rarity, effects, needs }: Creation, locale: Locale): CustomDishEntry => ({
  name: name[locale],
  description: taste[locale],
  rarity,
  effects,
  ingredients: needs.map(([template_id, quantity]) => ({ template_id, quantity })),
})

/**
 * `strength` is a text and needs the language, while `rarity` is passed on untouched.
 */
export const customDrink = ({ name, description, rarity, strength }: Drink, locale: Locale): CustomDrinkEntry => ({
  name: name[locale],
  description: description[locale],
  rarity,
  strength: strength[locale],
})
