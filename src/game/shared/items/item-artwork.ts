import { catPortraitUrl } from '@/game/sprites/portraits/portraits'
import { itemImage, resolveIcon } from '@/ui-kit/icons/icon-registry'

/** The fields that decide an item's picture. For an item template, pass its `id` as `template_id`. */
export interface ItemLike {
  template_id?: string | null
  item_type?: string | null
  shop_category?: string | null
  cat_appearance?: string | null
}

const table = (entries: Record<string, string>) => new Map<unknown, string>(Object.entries(entries))
const named = (prefix: string, names: string) =>
  new Map<unknown, string>(names.split(/\s+/).map((name) => [prefix + name, name]))

const templateIconOverrides = table({
  'tpl:misc.cotton': 'cotton',
  'tpl:misc.indigo': 'indigo',
  'tpl:misc.broken_boot': 'shoe',
  'tpl:daily_supply.pesticide': 'supply',
  'tpl:daily_supply.cat_food': 'paw',
  'tpl:appl.tv': 'television',
  'tpl:appl.computer': 'computer',
  'tpl:appl.air_conditioner': 'air_conditioner',
  'tpl:appl.robot_vacuum': 'robot_vacuum',
  'tpl:appl.vacuum_cleaner': 'vacuum_cleaner',
  'tpl:appl.washing_machine': 'laundry',
  'tpl:food.coffee': 'coffee',
  'tpl:food.ice_cream': 'ice_cream',
})
const foodCategoryIcons = table({ drinks: 'drink', snacks_frozen: 'snack', ready_meals: 'meal' })
const itemTypeIcons = table({ daily_supply: 'supply', gift: 'gift' })
const ingredientPictures = named(
  'tpl:ingredient.',
  `rice flour egg chicken pork fish tofu vegetable oil soy_sauce salt chili green_onion garlic sugar tomato potato onion
   beef shrimp kelp sea_bass crab squid yellow_croaker lobster bluefin_tuna`,
)
const itemTypePictures = named('', 'food medicine clothing card book appliance seed tool collectible misc')

function iconOf({ template_id, item_type, shop_category }: ItemLike): string | undefined {
  if (item_type === 'alcohol') return 'cocktail'
  const ofFood = item_type === 'food' ? foodCategoryIcons.get(shop_category) : undefined
  return templateIconOverrides.get(template_id) ?? ofFood ?? itemTypeIcons.get(item_type)
}

/** Returns null if the item has no picture. Callers then show an icon. */
export function itemArtworkUrl(item: ItemLike): string | null {
  if (item.cat_appearance) return catPortraitUrl(item.cat_appearance)
  const iconName = iconOf(item)
  if (iconName) {
    const icon = resolveIcon(iconName)
    return icon.kind === 'image' ? icon.src : null
  }
  const picture = ingredientPictures.get(item.template_id) ?? itemTypePictures.get(item.item_type)
  return (picture && itemImage[picture]) || null
}
