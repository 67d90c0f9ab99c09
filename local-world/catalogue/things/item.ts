/** What every row of the catalogue has in common. */
import type { EnumValue } from '@/app/labels/enum-labels'
import type { ItemFacts } from '@/game/core/stores/game-config'
import type { Pair } from '../../ground/words'

export interface Item {
  name: Pair
  description: Pair
  type: EnumValue<'ItemType'>
  price: number // what it usually costs
  category?: string // its shelf in a shop
  facts?: ItemFacts
}

export type Goods = [item: string, quantity: number]

/** Makes items of a table's rows, each under its whole id. */
export const shelve = <Row>(prefix: string, rows: Record<string, Row>, item: (row: Row, key: string) => Item) =>
  Object.fromEntries(Object.entries(rows).map(([key, row]): [string, Item] => [prefix + key, item(row, key)]))
