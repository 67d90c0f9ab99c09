/** Dishes and drinks that residents have made up themselves. Each has a name and a description of its own. */
import { getCustomDishes, getCustomDrinks } from '@/app/api/game-state'
import { translate } from '@/app/messages/catalogue'
import { createBatchedCatalog } from './batched-catalog'
import type { ItemTemplate } from './game-config'

export interface CustomDishEntry {
  name: string
  description: string
  rarity: string
  effects?: string[]
  ingredients: { template_id: string; quantity: number }[]
}

export interface CustomDrinkEntry {
  name: string
  description: string
  rarity?: string | null
  strength?: string | null
}

const DISH = 'tpl:food.custom.'
const DRINK = 'tpl:drink.'

const withPrefix = (prefix: string, ids: string[]) =>
  ids.filter((id) => id.startsWith(prefix)).map((id) => id.slice(prefix.length))

export const isInvented = (templateId: string): boolean => templateId.startsWith(DRINK) || templateId.startsWith(DISH)

export function createInventedFood() {
  const dishes = createBatchedCatalog<CustomDishEntry>(
    async (roleId, ids) => (await getCustomDishes<CustomDishEntry>(roleId, ids)).payload.dishes,
    'custom_dish.catalog_entry',
  )
  const drinks = createBatchedCatalog<CustomDrinkEntry>(
    async (roleId, ids) => (await getCustomDrinks<CustomDrinkEntry>(roleId, ids)).drinks,
    'custom_drink.catalog_entry',
  )

  function drinkTemplate(id: string, drinkId: string): ItemTemplate {
    const drink = drinks.get(drinkId)
    return {
      id,
      name: drink?.name ?? translate('phone.bar.catalog_placeholder'),
      description: drink?.description ?? '',
      item_type: 'alcohol',
      extra_attributes: {
        drink_id: drinkId,
        rarity: drink?.rarity ?? null,
        strength: drink?.strength ?? null,
        catalog_failed: drinkId in drinks.lost.value,
        catalog_pending: !drink,
      },
    }
  }

  function dishTemplate(id: string, recipeId: string): ItemTemplate {
    const dish = dishes.get(recipeId)
    if (!dish) {
      const name = translate('dossier.item.custom_dish_placeholder')
      return { id, name, description: '', item_type: 'food', extra_attributes: {} }
    }
    const { name, description, rarity, effects = [] } = dish
    const extra_attributes = { taste_description: description, rarity, dish_effects: effects }
    return { id, name, description, item_type: 'food', extra_attributes }
  }

  return {
    templateOf(id: string): ItemTemplate | null {
      if (id.startsWith(DRINK)) return drinkTemplate(id, id.slice(DRINK.length))
      return id.startsWith(DISH) ? dishTemplate(id, id.slice(DISH.length)) : null
    },
    /** Forgets the loaded dishes and drinks if the resident changes. */
    setRole(roleId: string | null): void {
      dishes.setRole(roleId)
      drinks.setRole(roleId)
    },
    /**
     * Fetches the invented dishes and drinks among these items. With `missing`, asks again even for those that the
     * backend did not know before.
     */
    async refresh(roleId: string, templateIds: string[], options?: { missing?: boolean }): Promise<void> {
      await Promise.all([
        dishes.refresh(roleId, withPrefix(DISH, templateIds), options),
        drinks.refresh(roleId, withPrefix(DRINK, templateIds), options),
      ])
    },
    dishRecipe: (recipeId: string): CustomDishEntry | null => dishes.get(recipeId),
    hasDishFailed: (recipeId: string): boolean => recipeId in dishes.lost.value,
  }
}
