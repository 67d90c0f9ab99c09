/*
 * Reports how a city eats and how its restaurants fare over a window of days. Meals come from
 * `mealsOf`, are cut to the window, and are then grouped by day, channel, dish and resident; the
 * restaurants' figures come from `restaurantRows` and `restaurantsOn`. Population is read from the
 * census pages, to turn servings into servings per resident and day. Spending and city wages are
 * summed from the daily rows, so the totals agree with the days listed.
 */
import type { FoodChannel, FoodReport, FoodTotals, RestaurantReportRow } from '@/app/api/admin-records'
import { nameOf } from '../../catalogue/things/items'
import type { RetiredResident } from '../../departures'
import { dayOf, gameTime } from '../../ground/game-time'
import type { World } from '../../memory'
import { onDay, sumOf } from '../money/ledger-lines'
import { censusPages } from './census'
import { ledgerWindow } from './ledger-window'
import { mealsOf, type Meal } from './meals'
import { restaurantRows, restaurantsOn } from './restaurants'
import { during, groupsOf, largestFirst, rounded, shareOf, sum } from './sums'

const CHANNELS: FoodChannel[] = [
  'home_cooked',
  'restaurant_personal_cooked',
  'restaurant_dine_in',
  'delivery',
  'canteen',
]

/** Groups of residents by servings a day. Keep the largest `from` first. */
const BUCKETS = [
  { key: 'high', label: '每日 2.5 份以上', from: 2.5 },
  { key: 'normal', label: '每日 1.5–2.5 份', from: 1.5 },
  { key: 'low', label: '每日不足 1.5 份', from: Number.MIN_VALUE },
  { key: 'none', label: '没有记录', from: 0 },
] as const

const NOTES = [
  '份数只算账上有的：做成的菜，和居民自己付钱的堂食、外卖、食堂。没动食材的家常饭和玩家请的外卖不在其中。',
  '角色店的客人和雇员不是城里的居民：订单只计入餐厅账本，不计入份数。',
  '角色店每晚 23:00 入账，耗材按当日进货计。',
]

const servingsOf = (meals: Meal[], channel: FoodChannel) => meals.filter((meal) => meal.channel === channel).length

/**
 * `first` and `last` must be the days that `meals` was cut to, because the delivery fees are read
 * from the ledger for those days and not from the meals.
 */
const spentOn = (world: World, meals: Meal[], first: number, last: number) =>
  sum(meals, ({ paid }) => paid) - sumOf(during(world.ledger.money, first, last), 'delivery_fee')

/**
 * Meals without a known dish are left out here, so these servings can add up to less than the
 * report's total.
 */
function dishesOf(meals: Meal[]): FoodReport['dishes'] {
  const dishes = groupsOf(meals, ({ dish }) => dish).flatMap(([template_id, own]) => {
    if (!template_id) return []
    const channels = Object.fromEntries(groupsOf(own, ({ channel }) => channel).map(([key, by]) => [key, by.length]))
    const role_spend = sum(own, ({ paid }) => paid)
    return { template_id, name: nameOf(template_id).zh, channels, servings: own.length, role_spend }
  })
  return largestFirst(dishes, ({ servings }) => servings)
}

/**
 * Only days from the arrival onwards count for a resident. Someone who came on day 18 and had 6
 * servings in a window of days 14 to 20 was present for 3 days, which makes 2 a day and the group
 * `normal`. Meals of people who have since left match nobody here.
 */
function frequencyOf(world: World, meals: Meal[], days: number[]): FoodReport['frequency'] {
  const buckets = Object.values(world.residents).map(({ id, arrivedAt }) => {
    const present = days.filter((day) => day >= dayOf(arrivedAt)).length
    const daily = shareOf(meals.filter(({ who }) => who === id).length, present)
    // Takes the first group whose limit is reached, hence the falling order of `BUCKETS`.
    // `Number.MIN_VALUE` is the smallest positive number, so even one serving leads to `low` and
    // only zero falls through to `none`.
    return BUCKETS.find(({ from }) => daily >= from)
  })
  if (!buckets.length) return []
  return BUCKETS.map((bucket) => {
    // Comparing by identity works because `frequencyOf` put the very objects of `BUCKETS` into the
    // list.
    const roles = buckets.filter((one) => one === bucket).length
    return { key: bucket.key, label: bucket.label, roles, share: roles / buckets.length }
  })
}

/**
 * Adds up the restaurant rows of the window. A restaurant whose profit is exactly 0 is neither
 * profitable nor losing, so those two counts may not add up to the number of rows.
 */
function industryOf(restaurants: RestaurantReportRow[], cityWages: number) {
  const total = (value: (row: RestaurantReportRow) => number) => sum(restaurants, value)
  return {
    restaurant_net_revenue: total((row) => row.net_revenue),
    reference_cogs: total((row) => row.reference_cogs),
    wages_paid: total((row) => row.wages_paid),
    wages_owed: total((row) => row.wages_owed),
    rent_paid: total((row) => row.rent_paid),
    operating_profit: total((row) => row.operating_profit),
    procurement_cash: total((row) => row.procurement_cash),
    cashflow: total((row) => row.cashflow),
    profitable_restaurants: total((row) => Number(row.operating_profit > 0)),
    losing_restaurants: total((row) => Number(row.operating_profit < 0)),
    system_net_injection: cityWages,
    system_restaurant_wages: cityWages,
    dish_subsidy: 0,
    courier_subsidy: 0,
    delivery_compensation: 0,
  } satisfies Partial<FoodTotals>
}

export function foodReport(world: World, length: number, gone: RetiredResident[] = []): FoodReport {
  const { window, covered } = ledgerWindow(world, length)
  const { start_day: first, end_day: today } = window
  const meals = during(mealsOf(world), first, today)
  // Residents by day. A day without a census page has no entry and is read as 0 people below.
  const people = new Map(censusPages(world).map((page) => [page.day, page.people]))
  const daily = covered.map((day_number): FoodReport['daily'][number] => {
    const eaten = onDay(meals, day_number)
    const of = (channel: FoodChannel) => servingsOf(eaten, channel)
    // Asked day by day, while `restaurantRows` below takes the whole window at once.
    const { profit, cityWages } = restaurantsOn(world, day_number)
    return {
      day_number,
      is_closed: day_number < today,
      channels: {
        home_cooked: of('home_cooked'),
        restaurant_personal_cooked: of('restaurant_personal_cooked'),
        restaurant_dine_in: of('restaurant_dine_in'),
        delivery: of('delivery'),
        canteen: of('canteen'),
      },
      servings: eaten.length,
      servings_per_role_day: rounded(shareOf(eaten.length, people.get(day_number) ?? 0), 2),
      role_net_spend: spentOn(world, eaten, day_number, day_number),
      system_subsidy: cityWages,
      restaurant_operating_profit: profit,
    }
  })
  const restaurants = restaurantRows(world, first, today, gone)
  // One resident present for one day is one role day: pages with 10, 10 and 12 people make 32.
  const role_days = sum(covered, (day) => people.get(day) ?? 0)
  // Serves as both gross and net spending, because the refunds between them are reported as 0.
  const spent = sum(daily, (day) => day.role_net_spend)
  const cityWages = sum(daily, (day) => day.system_subsidy)
  return {
    data_available: people.size > 0,
    coverage_start_day: world.ledger.firstDay,
    current_game_day: today,
    game_datetime: gameTime(world.time).current_datetime,
    latest_snapshot_at: new Date().toISOString(),
    coverage_notes: NOTES,
    totals: {
      servings: meals.length,
      transactions: meals.length,
      servings_per_role_day: rounded(shareOf(meals.length, role_days), 2),
      role_days,
      role_gross_spend: spent,
      role_refunds_and_compensation: 0,
      role_net_spend: spent,
      ...industryOf(restaurants, cityWages),
    },
    daily,
    channels: CHANNELS.map((key) => {
      // The shares are parts of all meals in the window, not of one day.
      const servings = servingsOf(meals, key)
      return { key, servings, share: shareOf(servings, meals.length) }
    }),
    dishes: dishesOf(meals),
    frequency: frequencyOf(world, meals, covered),
    restaurants,
  }
}
