/*
 * Reports on the restaurants: the city's own, those of residents, and those whose owners have
 * moved away. All three take their income from the money ledger and share the same row format, but
 * they differ in what else is known. The city's restaurant has a line per meal, so its orders can
 * be counted by dish. Residents' restaurants have daily books, from which orders by dish are only
 * estimated. For the closed ones the ledger lines are all that is left. restaurantRows puts the
 * three together, and restaurantsOn gives the profit of a single day.
 */
import type { RestaurantEmployee, RestaurantMenuItem, RestaurantReportRow } from '@/app/api/admin-records'
import { FOOD_HOURS } from '../../catalogue/businesses/delivery'
import { PANTRY } from '../../catalogue/businesses/shop-fittings'
import { SHOPS } from '../../catalogue/businesses/shops'
import { placeName } from '../../catalogue/places/city-plan'
import { RESTAURANT } from '../../catalogue/places/places'
import { CREATED, CREATIONS, MENU, RECIPES, type Dish } from '../../catalogue/things/dishes'
import { itemOf, nameOf } from '../../catalogue/things/items'
import { postingOf } from '../../catalogue/work/jobs'
import type { RetiredResident } from '../../departures'
import { DAY, dayOf, HOUR } from '../../ground/game-time'
import type { World } from '../../memory'
import { shopParty } from '../money/payment-labels'
import type { MoneyLine } from '../records'
import { businessOf } from '../shops/businesses'
import { shareOut } from '../shops/own-dishes-and-drinks'
import { takingsOf } from '../shops/shop-books'
import { jobTitle } from '../work/jobs'
import { isOnShift, shiftText } from '../work/shifts'
import { COOK, cookId } from './hired-cooks'
import { mealsPaid, sellerOf } from './meals'
import { bookedDays, shopsIn, type OwnedShop } from './shop-list'
import { distinct, during, groupsOf, rounded, sum, volumeOf } from './sums'

/**
 * Fields for what never happens here: refunds, unpaid wages, purchases by anybody but the owner, or closing a
 * restaurant before its owner moves away.
 */
const UNEVENTFUL = { is_closed: false, closure_reason: '', refunds: 0, procurement_cash: 0, wages_owed: 0 }

/**
 * `stockOf` returns null for an ingredient that can't run out. Otherwise a dish is available only
 * if the stock of each ingredient is enough for one serving: with 2 needed and 1 left, it isn't.
 */
function menuItem(id: string, dish: Dish, stockOf: (item: string) => number | null, orders: number, revenue: number) {
  const ingredients = dish.needs.map(([template_id, quantity_per_serving]) => ({
    template_id,
    name: nameOf(template_id).zh,
    quantity_per_serving,
    stock: stockOf(template_id),
  }))
  return {
    template_id: id,
    name: dish.name.zh,
    available: ingredients.every(({ stock, quantity_per_serving }) => stock === null || stock >= quantity_per_serving),
    price: dish.price,
    reference_price: dish.price,
    unit_reference_cost: sum(dish.needs, ([item, quantity]) => itemOf(item).price * quantity),
    orders,
    revenue,
    ingredients,
  } satisfies RestaurantMenuItem
}

/**
 * Revenue of 1000 with 300 for ingredients, 200 for wages and 100 for rent leaves a profit of 400
 * and a margin of 0.4. Without revenue the margin is null, which avoids a division by 0.
 */
function accounts(revenue: number, reference_cogs: number, wages_paid: number, rent_paid: number) {
  const operating_profit = revenue - reference_cogs - wages_paid - rent_paid
  const operating_margin = revenue ? operating_profit / revenue : null
  return { revenue, net_revenue: revenue, reference_cogs, wages_paid, rent_paid, operating_profit, operating_margin }
}

/** The cooks and waiters of the city's own restaurant. The city pays their wages. */
function staffOfTheCity(world: World, lines: MoneyLine[]): RestaurantEmployee[] {
  return Object.values(world.residents).flatMap(({ id, name, job }) => {
    // Starts from the jobs residents hold now, so somebody who has left the job isn't listed, even
    // if paid within these days.
    if (job?.place !== RESTAURANT || !job.posting.startsWith('job:service.')) return []
    const wages = lines.filter(({ who, kind }) => who === id && kind === 'system_wage')
    // This is the last settlement on the job itself, which may lie outside the days reported,
    // unlike the wages above.
    const latest = job.settlements.at(-1)
    return {
      role_id: id,
      name,
      title: jobTitle(job.posting).zh,
      is_current_employee: true,
      on_duty: isOnShift(job, world.time),
      pay_scheme: `时薪 ${postingOf(job.posting).hourly}元 · 系统承担`,
      schedule: shiftText(job) ?? '',
      days_worked: distinct(wages, ({ at }) => dayOf(at)),
      accrued_wage: volumeOf(wages),
      accrued_owed_wage: 0,
      latest_attendance_ratio: latest ? Number(latest.performance_ratio) : null,
    }
  })
}

function cityRestaurant(world: World, first: number, last: number): RestaurantReportRow {
  const lines = during(world.ledger.money, first, last)
  // Selects by seller, not by payee: a delivery is paid to the platform but still belongs to the
  // kitchen that cooked it.
  const meals = mealsPaid(lines.filter((line) => sellerOf(line) === RESTAURANT))
  const paidFor = (some: typeof meals) => sum(some, ({ paid }) => paid)
  // Ingredients are unlimited here, hence the null stock. A meal whose dish is missing or not on
  // MENU counts in the restaurant's orders and revenue, but in no menu row and so not in the
  // supplies either.
  const menu = MENU.map((id) => {
    const ordered = meals.filter(({ dish }) => dish === id)
    return menuItem(id, RECIPES[id]!, () => null, ordered.length, paidFor(ordered))
  })
  const supplies = sum(menu, ({ orders, unit_reference_cost }) => orders * unit_reference_cost)
  const delivered = meals.filter(({ channel }) => channel === 'delivery').length
  // These are the orders open now, whatever days are reported. They cover all kitchens, and the
  // row below keeps those of this restaurant.
  const underWay = Object.values(world.residents).flatMap(({ orders }) => orders.food.filter((one) => !one.delivered))
  // The hour has a fraction, so half past ten is 10.5. The closing hour itself already counts as
  // closed.
  const hour = (world.time % DAY) / HOUR
  return {
    ...UNEVENTFUL,
    ...accounts(paidFor(meals), supplies, 0, 0),
    restaurant_instance_id: RESTAURANT,
    restaurant_name: placeName(RESTAURANT).zh,
    owner_kind: 'npc',
    owner_role_id: null,
    owner_name: null,
    opened_day: null,
    is_open_now: hour >= FOOD_HOURS.from && hour < FOOD_HOURS.to,
    is_resting_now: false,
    inventory_mode: 'unlimited',
    minimum_days_cover: null,
    inventory_value: 0,
    stockout_menu_items: 0,
    pending_orders: underWay.filter(({ place }) => place === RESTAURANT).length,
    orders: meals.length,
    dine_in_orders: meals.length - delivered,
    delivery_orders: delivered,
    cashflow: paidFor(meals), // the whole revenue: the restaurant pays for neither ingredients nor staff
    employees: staffOfTheCity(world, lines),
    menu,
    inventory_items: [],
  }
}

/**
 * Usage is worked out from the orders and the recipes, while the quantity is the fixed one in
 * PANTRY. With 60 in stock and 42 used in 7 days, the average is 6 a day, and the stock lasts 60 *
 * 7 / 42 = 10 days. An ingredient in stock that nobody used gets null, as no end can be foreseen.
 */
function pantryOf(menu: RestaurantMenuItem[], days: number): RestaurantReportRow['inventory_items'] {
  return Object.entries(PANTRY).map(([template_id, quantity]) => {
    const used = sum(menu, ({ orders, ingredients }) =>
      sum(ingredients, (one) => (one.template_id === template_id ? orders * one.quantity_per_serving : 0)),
    )
    // An ingredient that has run out isn't used, but must show 0 days: operators look for that.
    const days_cover = !quantity ? 0 : used ? rounded((quantity * days) / used) : null
    return { template_id, name: nameOf(template_id).zh, quantity, average_daily_usage: used && used / days, days_cover }
  })
}

/**
 * Returns a list so that shops of other kinds can give an empty one and drop out of the caller's
 * flatMap.
 */
function residentsRestaurant(world: World, owned: OwnedShop, first: number, last: number): RestaurantReportRow[] {
  const { id, me, shop } = owned
  const { kind, name, detail } = businessOf(world, me, shop, 'zh')
  if (kind !== 'restaurant') return []
  const days = bookedDays(world, owned, first, last)
  const total = (key: keyof (typeof days)[number]) => sum(days, (day) => day[key])
  const onSale = detail.menu.filter(({ servable }) => servable > 0)
  const menu = detail.menu.map((dish) => {
    // The books give only the number served, not the dishes. The total is therefore shared out
    // among the dishes that can be served now, and the others get 0. The revenue by dish is an
    // estimate too, and needn't add up to the booked revenue.
    const orders = onSale.includes(dish) ? shareOut(total('served'), onSale.length, onSale.indexOf(dish)) : 0
    const key = dish.recipe_id
    // An ingredient that PANTRY doesn't list has a stock of 0 here, not null, so it makes the dish
    // unavailable.
    return menuItem(CREATED + key, CREATIONS[key]!, (item) => PANTRY[item] ?? 0, orders, orders * dish.price)
  })
  const pantry = pantryOf(menu, days.length)
  // Drops the nulls but keeps a 0, so an ingredient that has run out sets the minimum. If nothing
  // is left, the row gives null, because Math.min without arguments is Infinity.
  const covers = pantry.flatMap(({ days_cover }) => days_cover ?? [])
  // The books have one sum for wages, so each cook is shown an equal part of it: 600 for two cooks
  // is 300 each. Attendance changes from a percentage to a fraction, 95 to 0.95. A cook's id
  // depends on the position in the list of employees, so that order matters.
  const row: RestaurantReportRow = {
    ...UNEVENTFUL,
    ...accounts(total('revenue'), total('supplies'), total('wages'), total('rent')),
    restaurant_instance_id: id,
    restaurant_name: name,
    owner_kind: 'player',
    owner_role_id: me.id,
    owner_name: me.name,
    opened_day: shop.openedDay,
    is_open_now: !detail.resting,
    is_resting_now: detail.resting,
    inventory_mode: 'realistic',
    minimum_days_cover: covers.length ? Math.min(...covers) : null,
    inventory_value: sum(pantry, ({ template_id, quantity }) => itemOf(template_id).price * quantity),
    stockout_menu_items: menu.length - onSale.length,
    pending_orders: 0,
    orders: total('served'),
    dine_in_orders: total('served'),
    delivery_orders: 0,
    cashflow: total('profit'),
    employees: detail.employees.map((one, index) => ({
      role_id: cookId(owned, index),
      name: one.name,
      title: COOK,
      is_current_employee: true,
      on_duty: one.on_duty,
      pay_scheme: `时薪 ${one.hourly_wage}元`,
      schedule: one.shift,
      days_worked: days.length,
      accrued_wage: total('wages') / detail.employees.length,
      accrued_owed_wage: 0,
      latest_attendance_ratio: one.attendance_pct_7d === null ? null : one.attendance_pct_7d / 100,
    })),
    menu,
    inventory_items: pantry,
  }
  return [row]
}

/** The ledger lines of all residents' restaurants, including those that have closed since. */
const booksDuring = ({ ledger }: World, first: number, last: number) =>
  during(ledger.money, first, last).filter(({ party }) => party === shopParty('restaurant'))

/** A restaurant whose owner has moved away. Its earlier income and expenses still count. */
function closedRestaurant(who: string, owner: string | null, lines: MoneyLine[]): RestaurantReportRow {
  // The shop itself is gone with its owner, so stock, menu and staff are left empty, and only the
  // sums from the ledger are filled in.
  const { revenue, supplies, wages, rent, profit, served } = takingsOf('restaurant', lines)
  return {
    ...UNEVENTFUL,
    ...accounts(revenue, supplies, wages, rent),
    is_closed: true,
    closure_reason: '店主已离城',
    restaurant_instance_id: `restaurant_${who}`,
    restaurant_name: SHOPS.restaurant.name.zh,
    owner_kind: 'player',
    owner_role_id: who,
    owner_name: owner,
    opened_day: null,
    is_open_now: false,
    is_resting_now: false,
    inventory_mode: 'realistic',
    minimum_days_cover: null,
    inventory_value: 0,
    stockout_menu_items: 0,
    pending_orders: 0,
    orders: served,
    dine_in_orders: served,
    delivery_orders: 0,
    cashflow: profit,
    employees: [],
    menu: [],
    inventory_items: [],
  }
}

export function restaurantRows(world: World, first: number, last: number, gone: RetiredResident[]) {
  const nameOfGone = (id: string) => gone.find(({ last: { role_id } }) => role_id === id)?.last.name ?? null
  // Keeps the lines of people who no longer live in the city. Present owners already get their
  // rows from shopsIn, so no restaurant appears twice. A closed one without any lines in these
  // days gets no row.
  const leftBehind = booksDuring(world, first, last).filter(({ who }) => !world.residents[who])
  return [
    cityRestaurant(world, first, last),
    ...shopsIn(world).flatMap((owned) => residentsRestaurant(world, owned, first, last)),
    ...groupsOf(leftBehind, ({ who }) => who).map(([who, lines]) => closedRestaurant(who, nameOfGone(who), lines)),
  ]
}

/** The profit of all restaurants on one day, and the wages that the city paid to the staff of its own restaurant. */
export function restaurantsOn(world: World, day: number) {
  // The profit of the city's restaurant is computed without wages, which is why they are returned
  // separately. For residents' restaurants, adding up the signed amounts gives the profit
  // directly, closed ones included.
  const { operating_profit, employees } = cityRestaurant(world, day, day)
  return {
    profit: operating_profit + sum(booksDuring(world, day, day), ({ amount }) => amount),
    cityWages: sum(employees, ({ accrued_wage }) => accrued_wage),
  }
}
