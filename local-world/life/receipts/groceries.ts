import { MARKET } from '../../catalogue/places/places'
import type { Goods } from '../../catalogue/things/item'
import { buy, shoppingList } from '../../state/things/shopping'
import { floatSum } from '../moving/bubbles'
import type { RecordedAction } from './recorded-action'

const NOT_ON_THE_LIST: Goods[] = [
  ['tpl:ingredient.tomato', 3],
  ['tpl:ingredient.potato', 2],
  ['tpl:food.lemonade', 2],
]

export const buyGroceries: RecordedAction = (stage, me, card) => {
  const list = shoppingList(stage.world, me)
  const goods = [...new Map([...list, ...NOT_ON_THE_LIST.slice(list.length - 1)])]
  const lines = buy(stage, me, goods, { kind: 'grocery_purchase', party: MARKET, card: card.card_id })
  floatSum(stage, me, -lines.reduce((sum, { subtotal }) => sum + subtotal, 0))
}
