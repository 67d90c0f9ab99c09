import { expect, test } from 'vitest'
import { iconAssetSources, itemImage } from '@/ui-kit/icons/icon-registry'
import { itemArtworkUrl } from './item-artwork'

const icon = (name: string) => iconAssetSources[`../assets/icons/${name}.png`]

test.each([
  [{ item_type: 'alcohol', cat_appearance: 'black' }, '/assets/characters/pets/cat_black_portrait.png'],
  [{ item_type: 'alcohol', template_id: 'tpl:food.coffee' }, icon('cocktail')],
  [{ item_type: 'food', template_id: 'tpl:food.coffee', shop_category: 'drinks' }, icon('coffee')],
  [{ item_type: 'food', shop_category: 'ready_meals' }, icon('meal')],
  [{ item_type: 'food', shop_category: 'bakery' }, itemImage.food],
  [{ item_type: 'misc', shop_category: 'drinks' }, itemImage.misc],
  [{ item_type: 'ingredient', template_id: 'tpl:ingredient.lobster' }, itemImage.lobster],
  [{ item_type: 'ingredient', template_id: 'tpl:ingredient.truffle' }, null],
  [{ item_type: 'constructor' }, null],
])('the image of the item %j fits its type, template and shop category', (item, picture) =>
  expect(itemArtworkUrl(item)).toBe(picture),
)
