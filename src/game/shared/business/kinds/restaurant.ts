/*
 * Derives all that a restaurant's views show from its business record: alerts, order facts, dish
 * figures, and rows for sold-out dishes and the pantry. Whether a dish is sold out is decided in
 * one place, and the alerts and the rows build on it, so their numbers agree. Alerts also draw on
 * the shared profit tone and the count of open posts. The functions leave the record unchanged.
 */
import type { BusinessOf, RestaurantDetail, SignatureDish } from '@/app/api/business-records'
import { formatMoney } from '@/app/format/money'
import { translate } from '@/app/messages/catalogue'
import type { StatusTone } from '@/ui-kit/tokens/status-tone'
import { byName, type Fact, fact, type Row } from '../../rows/rows'
import { profitTone } from '../profit-tone'
import { openPosts } from './staff'

/**
 * An empty string in either field means no restriction by it.
 */
interface DishFilter {
  rarity: string
  effect: string
}

export const isSoldOut = ({ servable }: SignatureDish): boolean => servable <= 0
export const soldOutDishes = ({ menu }: RestaurantDetail): SignatureDish[] => menu.filter(isSoldOut)

/**
 * A dish must pass both filters. One without an `effects` list fails as soon as an effect is
 * chosen, because the optional call then gives undefined.
 */
export const filterDishes = (menu: readonly SignatureDish[], { rarity, effect }: DishFilter): SignatureDish[] =>
  menu.filter((dish) => (!rarity || dish.rarity === rarity) && (!effect || dish.effects?.some((one) => one === effect)))

/**
 * Gives an empty string for a dish that lacks nothing.
 */
export const missingIngredientsText = ({ missing_ingredients }: SignatureDish): string =>
  missing_ingredients
    .map(({ name, quantity: count }) => translate('phone.restaurant.missing_item', { name, count }))
    .join(translate('phone.restaurant.list_sep'))

/**
 * The icon doubles as the row's key, so two alerts in the same list must not share an icon.
 */
const alert = (icon: string, tone: StatusTone, title: string, meta: string): Row => ({
  key: icon,
  icon,
  tone,
  title,
  lines: [meta],
})

/** What needs the owner's attention, the most pressing first. */
export function restaurantTroubles({ detail, totals_7d: { net_profit } }: BusinessOf<'restaurant'>): Row[] {
  // The sold-out count covers the whole menu, whatever filter a view applies.
  const [soldOut, hiring] = [soldOutDishes(detail).length, openPosts(detail)]
  // Each entry is either a row or `false`, and the filter at the end removes the `false` ones, so
  // the order written here is the order shown. The loss alert goes by the rounded profit: a loss
  // that rounds to zero raises none. A net profit of -120 is negated, so that the title speaks of
  // a loss of 120.
  return [
    detail.resting &&
      alert(
        'chef',
        'warn',
        translate('phone.restaurant.alert_resting_title'),
        translate('phone.restaurant.alert_resting_meta'),
      ),
    profitTone(net_profit) === 'danger' &&
      alert(
        'money',
        'danger',
        translate('phone.restaurant.alert_loss_title', { money: formatMoney(-net_profit) }),
        translate('phone.restaurant.alert_loss_meta'),
      ),
    soldOut > 0 &&
      alert(
        'plate',
        'warn',
        translate('phone.restaurant.alert_soldout_title', { n: soldOut }),
        translate('phone.restaurant.alert_soldout_meta'),
      ),
    hiring > 0 &&
      alert(
        'jobs',
        'info',
        translate('phone.restaurant.alert_hiring_title', { n: hiring }),
        translate('phone.restaurant.alert_hiring_meta'),
      ),
  ].filter((row) => row !== false)
}

/**
 * Unlike `restaurantTroubles`, this never returns an empty list: without troubles it gives a
 * single reassuring row. Code that counts problems must therefore use `restaurantTroubles`.
 */
export function restaurantAlerts(restaurant: BusinessOf<'restaurant'>): Row[] {
  const troubles = restaurantTroubles(restaurant)
  if (troubles.length) return troubles
  return [
    alert('star', 'good', translate('phone.restaurant.alert_ok_title'), translate('phone.restaurant.alert_ok_meta')),
  ]
}

export const restaurantOrderFacts = ({ totals_7d: totals }: RestaurantDetail): Fact[] => [
  fact('phone.restaurant.ledger_orders', translate('phone.restaurant.orders_n', { n: totals.orders_served })),
  fact('phone.restaurant.expense_refund', translate('phone.restaurant.refunds_n', { n: totals.refund_count })),
  fact('phone.restaurant.ledger_staff_meal_charged', formatMoney(totals.staff_meal_charged)),
  fact('phone.restaurant.ledger_staff_meal_received', formatMoney(totals.staff_meal_cash_received)),
]

const servings = (n: number): string => translate('phone.restaurant.servings_n', { n })

export const dishFigures = (dish: SignatureDish): Fact[] => [
  fact('phone.restaurant.dish_price', formatMoney(dish.price)),
  fact('phone.restaurant.dish_margin', formatMoney(dish.gross_margin)),
  fact('phone.restaurant.dish_sold_7d', servings(dish.sold_7d)),
  fact('phone.restaurant.dish_servable', servings(dish.servable)),
]

export const soldOutRows = (detail: RestaurantDetail): Row[] =>
  soldOutDishes(detail).map((dish) => ({
    key: dish.recipe_id,
    icon: 'warning',
    title: dish.dish_name,
    lines: [missingIngredientsText(dish)],
    tone: 'warn',
  }))

/** Lists the pantry's goods. If there is too little of something for a dish, it comes first. */
export function pantryRows({ menu, stock }: RestaurantDetail, pictureOf: (name: string) => string | null): Row[] {
  // Goods are matched by name, since that is what the menu's missing ingredients and the stock are
  // compared on here. The set also merges an ingredient that several dishes lack.
  const missing = new Set(menu.flatMap((dish) => dish.missing_ingredients.map(({ name }) => name)))
  // The copy is needed because `sort` works in place and would reorder the caller's record. If
  // only `a` is missing, the difference is 0 - 1 = -1 and `a` comes first; if both or neither are,
  // it is 0 and the name decides.
  return [...stock]
    .sort((a, b) => Number(missing.has(b.name)) - Number(missing.has(a.name)) || byName(a, b))
    .map(({ name, quantity }) => ({
      key: name,
      icon: 'storage',
      picture: pictureOf(name),
      title: name,
      side: servings(quantity),
      tone: missing.has(name) ? 'warn' : 'default',
    }))
}
