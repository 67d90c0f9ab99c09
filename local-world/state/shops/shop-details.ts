/**
 * What the player sees of a resident's shop, such as its staff and its menu. Each kind of shop has its own details.
 * How much of each thing was sold is not stored, but computed from the shop's income.
 */
import type { BusinessDetails, BusinessKind, DayCounters } from '@/app/api/business-records'
import { ProficiencyLevel } from '@/app/labels/data/residents'
import { ItemType } from '@/app/labels/data/things'
import { GROCERY } from '../../catalogue/businesses/market'
import {
  CELLAR,
  FITTINGS,
  MIXER_COST,
  PANTRY,
  SEWING_MACHINES,
  SHIFTS,
  TIMBER,
} from '../../catalogue/businesses/shop-fittings'
import { SHOPS } from '../../catalogue/businesses/shops'
import { itemOf, nameOf } from '../../catalogue/things/items'
import { numberOf } from '../../ground/chance'
import { DAY, dayOf, gameTime, HOUR } from '../../ground/game-time'
import { fill, say, type Locale } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { groceryOf, warePrice } from '../market/merchants'
import type { Shop } from '../records'
import { otherLocals, tradesOn } from './grocery-trades'
import { shareOut, signatureDishes, signatureDrinks } from './own-dishes-and-drinks'

/**
 * Everything that the details of a shop are computed from. `days` comes from `shopBooks`: at most
 * seven days, oldest first, without those that have no payments.
 */
interface Visit {
  world: World
  me: Resident
  shop: Shop
  locale: Locale
  days: { day: number; served: number; supplies: number }[]
}

/**
 * `day` returns the counters for one line of the daily summaries, and `detail` describes the shop
 * as it is now. `Kind` ties both results to the same kind of shop.
 */
interface ShopDetails<Kind extends BusinessKind> {
  day(day: Visit['days'][number], visit: Visit): DayCounters[Kind]
  detail(visit: Visit): BusinessDetails[Kind]
}

const STUDENTS = 8
const WORTH = { membership: 4, lessonPack: 2 } // the price, as a multiple of a day pass

const sumOver = <Item>(list: Item[], pick: (item: Item) => number) => list.reduce((sum, item) => sum + pick(item), 0)
const servedOf = ({ days }: Visit) => sumOver(days, ({ served }) => served)
const hourOf = ({ world }: Visit) => Math.floor((world.time % DAY) / HOUR)

/** How busy a part of the shop is: a number from 0 to `most` that changes every hour, and is 0 at night. */
const bustle = (visit: Visit, what: string, most: number) =>
  hourOf(visit) < 7 ? 0 : numberOf(`${visit.me.id} ${what} ${Math.floor(visit.world.time / HOUR)}`) % (most + 1)

/**
 * Staff members take the shifts in order, so there must be at least as many `SHIFTS` as staff. One
 * shift more than that is listed, if there is one, and appears as a vacancy. Attendance follows
 * from the position alone: 100, 94, 88 and so on. The customers of the week are shared out among
 * the staff as their pieces.
 */
function staffOf(visit: Visit) {
  const { shop, locale, days } = visit
  const { staff, wage } = SHOPS[shop.kind]
  const hour = hourOf(visit)
  return {
    staff_postings: SHIFTS.slice(0, staff.length + 1).map(({ name }, index) => ({
      label: `${FITTINGS[shop.kind].post?.[locale]} · ${name[locale]}`,
      filled: index < staff.length,
    })),
    employees: staff.map((name, index) => {
      const { name: shift, from, to } = SHIFTS[index]!
      // The closing hour is excluded: on a shift from 9 to 17, somebody is on duty at 16 but not
      // at 17. A shift can't run past midnight, because `from` must be less than `to` here and in
      // the hourly wage.
      const on_duty = hour >= from && hour < to
      return {
        name: name[locale],
        on_duty,
        shift: `${shift[locale]} ${from}:00–${to}:00`,
        hourly_wage: wage / (to - from),
        hours_today: on_duty ? hour - from : 0,
        evaluated_days_7d: days.length,
        attendance_pct_7d: 100 - 6 * index,
        piece_count_7d: shareOut(servedOf(visit), staff.length, index),
      }
    }),
  }
}

/**
 * The first machines are the ones in use, and their number stays the same for a whole game hour.
 * The fields of `machine` are spread first, so the key, the number and `in_use` set here win over
 * fields of the same name.
 */
function machinesOf<Machine>(visit: Visit, machines: Machine[], cost: number) {
  const inUse = bustle(visit, 'machines', machines.length)
  return {
    workstation_count: machines.length,
    max_machines: 6,
    workstations_in_use: inUse,
    machine_purchase_cost: cost,
    machines: machines.map((machine, index) => ({
      ...machine,
      workstation_key: `machine_${index}`,
      number: index + 1,
      in_use: index < inUse,
    })),
  }
}

/** What a gym sells on one day: day passes, and on a good day also a membership and a pack of lessons. */
function gymDay(served: number) {
  // The customers of a day are really its revenue in day passes. Of 10, a membership takes 4 and a
  // pack of lessons 2, which leaves 4 entries. With 6 or fewer, all are entries, so a sale never
  // uses up the whole day.
  const sold = served > WORTH.membership + WORTH.lessonPack ? 1 : 0
  const entries_count = served - sold * (WORTH.membership + WORTH.lessonPack)
  return { entries_count, memberships_sold: sold, lessons_taught: 2 * sold }
}

/**
 * The gym's list of members and the owner's `coaching` both use this function, so they show the
 * same people. The lessons left, from 1 to 9, depend only on the student's id and don't change
 * with time.
 */
export const studentsOf = (world: World, me: Resident) =>
  otherLocals(world, me)
    .slice(0, STUDENTS)
    .map(({ id, name }) => ({ name, remaining: 1 + (numberOf(`${id} lessons`) % 9) }))

/**
 * The mapped type demands an entry for each kind of shop, so a new kind doesn't compile until its
 * details are added here.
 */
export const SHOP_DETAILS: { [Kind in BusinessKind]: ShopDetails<Kind> } = {
  restaurant: {
    day: ({ served }) => ({ orders_served: served }),
    detail(visit) {
      const { world, me, locale } = visit
      const staff = staffOf(visit)
      // `orders_served` covers the same days that `signatureDishes` splits among the dishes, so
      // the dishes' sales add up to it as long as at least one listed dish can be served.
      return {
        ...staff,
        resting: !staff.employees.some(({ on_duty }) => on_duty),
        menu: signatureDishes(world, me, locale).filter(({ listed }) => listed),
        stock: Object.entries(PANTRY).map(([item, quantity]) => ({ name: nameOf(item)[locale], quantity })),
        totals_7d: {
          orders_served: servedOf(visit),
          refund_count: 0,
          staff_meal_charged: 0,
          staff_meal_cash_received: 0,
        },
      }
    },
  },
  gym: {
    day: ({ served }) => gymDay(served),
    detail(visit) {
      const { world, me, locale, days } = visit
      const { ticket, staff, wage } = SHOPS.gym
      // Each day must go through `gymDay` separately. Seven days with 10 customers each give 7
      // memberships, but their sum of 70 would give only 1.
      const total = (counter: keyof DayCounters['gym']) => sumOver(days, ({ served }) => gymDay(served)[counter])
      const sold = total('memberships_sold')
      // Every third member has no membership, only lessons. The other dates are counted from
      // today, so they move along and never pass: the first member's is 2 days ahead, the second's
      // 7.
      const members = studentsOf(world, me).map(({ name, remaining }, index) => ({
        name,
        membership_expires_day: index % 3 === 2 ? null : dayOf(world.time) + 2 + ((5 * index) % 28),
        lesson_packs: [{ coach_name: me.name, remaining }],
      }))
      // The label is a pair with the Chinese text first.
      const level_label = ProficiencyLevel.skilled[locale === 'zh' ? 0 : 1]
      // The three revenues add up to the shop's income: 10 customers on a day give 4 tickets for
      // entries, 4 for a membership and 2 for lessons.
      return {
        staff_postings: staffOf(visit).staff_postings,
        member_count: members.length,
        members,
        coaches: [me.name, ...staff.map((name) => name[locale])].map((name) => ({
          name,
          level_label,
          can_serve: true,
        })),
        totals_7d: {
          entries_count: total('entries_count'),
          entry_revenue: total('entries_count') * ticket,
          memberships_sold: sold,
          membership_revenue: sold * WORTH.membership * ticket,
          lesson_packs_sold: sold,
          lesson_revenue: sold * WORTH.lessonPack * ticket,
          lessons_taught: total('lessons_taught'),
          commissions_paid: 0,
          lesson_fees_paid: days.length * wage * staff.length,
        },
      }
    },
  },
  tailor_studio: {
    day: ({ served }) => ({ garments_made: served }),
    detail: (visit) => machinesOf(visit, SEWING_MACHINES, 200),
  },
  workshop: {
    day: ({ served }) => ({ batches_done: served }),
    // The empty objects only set the number of machines, as these have no details of their own.
    detail: (visit) => ({
      ...machinesOf(visit, [{}, {}, {}], 150),
      processing_fee: SHOPS.workshop.ticket,
      batch_minutes: 30,
    }),
  },
  barbershop: {
    day: ({ served }) => ({ haircuts: served }),
    detail(visit) {
      const staff = staffOf(visit)
      // While somebody is on duty there are 1 to 3 customers. One is served and the others wait,
      // so 3 customers mean 2 waiting.
      const customers = staff.employees.some(({ on_duty }) => on_duty) ? 1 + bustle(visit, 'chairs', 2) : 0
      return { ...staff, serving_count: Math.min(1, customers), waiting_count: Math.max(0, customers - 1) }
    },
  },
  furniture_workshop: {
    day: ({ served }) => ({ pieces_made: served }),
    // Benches and orders use different words in `bustle`, so they vary independently. Between 0
    // and 2 benches are free, and 1 to 3 orders are pending.
    detail: (visit) => ({
      ...staffOf(visit),
      bench_count: 2,
      free_bench_count: 2 - bustle(visit, 'benches', 2),
      max_benches: 4,
      bench_purchase_cost: 200,
      pending_order_count: 1 + bustle(visit, 'orders', 2),
      material_price_multiplier: 1.1,
      self_service_hourly_fee: 6,
      commission_hourly_fee: 15,
      stock: TIMBER.map(([name, quantity]) => ({ name: name[visit.locale], quantity })),
    }),
  },
  grocery: {
    // A grocery counts goods instead of customers. The numbers come from the invented trades, so
    // they match the list that `tradesOn` gives for the same day.
    day({ day }, { world, me }) {
      const trades = tradesOn(world, me, day)
      const count = (way: string) =>
        sumOver(
          trades.flatMap(({ direction, items }) => (direction === way ? items : [])),
          ({ quantity }) => quantity,
        )
      return { items_sold: count('sold'), items_bought: count('bought') }
    },
    // The stock is empty if `groceryOf` finds no grocery. In `buying_goods`, the set keeps a ware
    // that is both bought and sold from being listed twice.
    detail: ({ world, me, shop, locale }) => ({
      instance_id: `grocery_${me.id}_${shop.openedDay}`,
      stock: (groceryOf(world, me)?.lots ?? []).map(({ ware, quantity, price }) => ({
        template_id: ware.item,
        name: nameOf(ware.item)[locale],
        category_label: ItemType[itemOf(ware.item).type][locale === 'zh' ? 0 : 1],
        quantity,
        sell_price: price,
        buyback_price: warePrice(world, ware) * GROCERY.buybackShare,
      })),
      price_stance: GROCERY.stance,
      buyback_stance: GROCERY.buyback,
      buying_goods: [...new Set([...GROCERY.buys, ...GROCERY.sells])].map((ware) => ({
        name: nameOf(ware.item)[locale],
        buying: GROCERY.buys.includes(ware),
      })),
      cash_floor: 100,
    }),
  },
  bar: {
    day: ({ served }) => ({ drinks_served: served }),
    detail(visit) {
      const { world, me, locale } = visit
      // The first local with singing experience gets the concert and the second one asks for an
      // evening. With fewer singers, the lists below stay empty. The concert's id contains its
      // start time, so it changes only with the day.
      const [booked, asking] = otherLocals(world, me).filter(({ skills }) => skills.singing)
      const evening = dayOf(world.time) * DAY + 20 * HOUR // tomorrow evening: `dayOf` counts from 1
      const [starts_at, closes_at] = [gameTime(evening).current_datetime, gameTime(evening + 2 * HOUR).current_datetime]
      const ASKING = say('{name} asks for an evening at the weekend.', '{name}想约周末的一场演出。')
      const drinks_served = servedOf(visit)
      return {
        ...staffOf(visit),
        drinks: signatureDrinks(world, me, locale),
        stock: CELLAR.map(({ name, portions }) => ({ name: name[locale], quantity: portions })),
        concerts: booked ? [{ concert_id: `concert_${evening}`, singer_name: booked.name, starts_at, closes_at }] : [],
        pending_agreements: asking ? [fill(ASKING, { name: asking.name })[locale]] : [],
        totals_7d: { drinks_served, refund_count: 0, mixer_spend: drinks_served * MIXER_COST },
      }
    },
  },
}
