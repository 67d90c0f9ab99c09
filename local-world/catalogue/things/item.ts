import type { EnumValue } from '@/app/labels/enum-labels'
import type { ItemFacts } from '@/game/core/stores/game-config'
import type { Pair } from '../../ground/words'

export interface Item {
  name: Pair
  description: Pair
  type: EnumValue<'ItemType'>
  price: number // the usual price
  category?: string // shop category, such as 'drinks'; decides which picture the client shows for most food
  facts?: ItemFacts
}

export type Goods = [item: string, quantity: number]

/** Makes an item of each row. The item's id is the prefix and the row's key, such as `tpl:ingredient.tomato`. */
export const shelve = <Row>(prefix: string, rows: Record<string, Row>, item: (row: Row, key: string) => Item) =>
  Object.fromEntries(Object.entries(rows).map(([key, row]): [string, Item] => [prefix + key, item(row, key)]))
