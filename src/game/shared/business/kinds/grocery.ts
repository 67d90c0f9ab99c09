/*
 * Prepares a grocery's record and its past trades for display, as facts and rows. The shop's
 * functions take the detail record, while the trade view needs just one trade. Codes such as
 * stances and directions pass through the label tables, amounts through the money format, and the
 * finished pieces through the message catalogue. Nothing is stored between calls.
 */
import type { GroceryDetail, GroceryTrade } from '@/app/api/business-records'
import { capitalized } from '@/app/format/capitalized'
import { formatMoney } from '@/app/format/money'
import { formatGameDay } from '@/app/format/times'
import { enumLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import { resolveSystemText } from '@/game/core/world/texts-in-two-languages'
import { type Fact, fact, type Row } from '../../rows/rows'

/**
 * Counts units, not different goods: quantities of 7 and 3 give 10. An empty stock gives 0.
 */
export const groceryStockCount = ({ stock }: GroceryDetail): number =>
  stock.reduce((sum, { quantity }) => sum + quantity, 0)

export function groceryStanceFacts({ price_stance, buyback_stance, buying_goods }: GroceryDetail): Fact[] {
  // Returning an empty array from `flatMap` drops a good, so one pass both filters and picks the
  // names.
  const namesOf = (isBought: boolean): string =>
    buying_goods
      .flatMap(({ name, buying }) => (buying === isBought ? name : []))
      .join(translate('phone.grocery.category_sep'))
  // With no refused goods this is an empty string, which serves below as the sign that the shop
  // buys everything on its list.
  const refused = namesOf(false)
  // If eggs are bought and milk is refused, this names eggs, and a further fact names milk. If all
  // goods are refused, the list of names is empty and the "none" text takes its place.
  const bought = refused
    ? namesOf(true) || translate('phone.grocery.buying_none')
    : translate('phone.grocery.buying_all', { n: buying_goods.length })
  return [
    fact('phone.grocery.price_stance', enumLabel('PriceStance', price_stance)),
    fact('phone.grocery.buyback_stance', enumLabel('BuybackStance', buyback_stance)),
    fact('phone.grocery.buying', bought),
    ...(refused ? [fact('phone.grocery.not_buying', refused)] : []),
  ]
}

/**
 * The caller supplies the picture lookup, which is asked by template id and not by name. It may
 * answer null for goods without a picture.
 */
export const groceryStockRows = ({ stock }: GroceryDetail, pictureOf: (templateId: string) => string | null): Row[] =>
  stock.map(({ template_id, name, category_label: category, quantity: n, sell_price, buyback_price }) => ({
    key: template_id,
    icon: 'cart',
    picture: pictureOf(template_id),
    title: name,
    lines: [
      translate('phone.grocery.stock_meta', { category: capitalized(category), n }),
      translate('phone.grocery.stock_prices', { sell: formatMoney(sell_price), buy: formatMoney(buyback_price) }),
    ],
  }))

export function tradeRows({ direction, counterparty_name, amount, current_datetime, items }: GroceryTrade): Row[] {
  // Any direction other than `sold` is shown as a purchase, with a cart, a minus sign and the
  // default tone. The sign comes from here, before the formatted amount.
  const isSale = direction === 'sold'
  const head: Row = {
    key: 'head',
    icon: isSale ? 'money' : 'cart',
    title: translate('assets.business.grocery_trade_party', {
      direction: capitalized(enumLabel('GroceryTradeDirection', direction)),
      name: counterparty_name ?? translate('assets.business.grocery_trade_gone'),
    }),
    lines: [formatGameDay(current_datetime)],
    side: translate('assets.business.grocery_trade_total', { amount: (isSale ? '+' : '-') + formatMoney(amount) }),
    sideTone: isSale ? 'good' : 'default',
  }
  // The position is the key, because one trade may list the same item twice. Being numbers, these
  // keys don't clash with `head`.
  const goods = items.map((item, key) => ({
    key,
    title: translate('assets.business.grocery_trade_title', {
      item: resolveSystemText(item.item_name),
      n: item.quantity,
    }),
    lines: [translate('assets.business.grocery_trade_price', { price: formatMoney(item.unit_price) })],
    side: formatMoney(item.amount),
  }))
  return [head, ...goods]
}
