/** For tests: a profitable shop of each kind. */
import type {
  BusinessDetails,
  BusinessKind,
  BusinessOf,
  MyBusinessPayload,
  SignatureDish,
  SignatureDrink,
} from '@/app/api/business-records'

/**
 * The id is the name in lower case, so `Soup` gets `soup`, and dishes in one test need different
 * names. `changes` comes last and wins, but a `dish_name` given there doesn't alter the id.
 */
export const sampleDish = (dish_name: string, changes: Partial<SignatureDish> = {}): SignatureDish => ({
  recipe_id: dish_name.toLowerCase(),
  dish_name,
  rarity: 'common',
  listed: true,
  price: 18,
  description: 'Hot.',
  gross_margin: 9,
  sold_7d: 4,
  servable: 3,
  missing_ingredients: [],
  ...changes,
})

/**
 * Works like `sampleDish`: the id comes from the `name` argument, and `changes` override the
 * defaults.
 */
export const sampleDrink = (name: string, changes: Partial<SignatureDrink> = {}): SignatureDrink => ({
  drink_id: name.toLowerCase(),
  name,
  rarity: 'common',
  description: 'Cold.',
  price: 16,
  listed: true,
  glasses_left: 5,
  recipe: 'Gin and rain',
  effects: [],
  gross_margin: 8,
  sold_7d: 2,
  missing_spirits: [],
  ...changes,
})

/**
 * The one posting is filled, so `openPosts` gives 0 and no hiring alert appears by default.
 */
const staff = { staff_postings: [{ label: 'Mornings', filled: true }], employees: [] }
/**
 * With 2 of 4 machines there is room for more, so the purchase hint is shown. The counts are set
 * independently of the `machines` list, which is empty.
 */
const machines = {
  workstation_count: 2,
  max_machines: 4,
  workstations_in_use: 1,
  machine_purchase_cost: 90,
  machines: [],
}

/**
 * These objects are shared by all sample shops, and `sampleShop` copies only their top level. A
 * test that changed a nested list or total in place would affect later shops, so pass changes
 * instead. The restaurant is free of troubles: it isn't resting, and its one dish has 3 servings
 * left.
 */
const DETAILS: BusinessDetails = {
  restaurant: {
    ...staff,
    resting: false,
    menu: [sampleDish('Soup')],
    stock: [],
    totals_7d: { orders_served: 31, refund_count: 0, staff_meal_charged: 0, staff_meal_cash_received: 0 },
  },
  gym: {
    ...staff,
    member_count: 12,
    members: [],
    coaches: [],
    totals_7d: {
      entry_revenue: 0,
      entries_count: 0,
      membership_revenue: 0,
      memberships_sold: 0,
      lesson_revenue: 0,
      lesson_packs_sold: 0,
      lessons_taught: 0,
      commissions_paid: 0,
      lesson_fees_paid: 0,
    },
  },
  tailor_studio: machines,
  workshop: { ...machines, processing_fee: 6, batch_minutes: 30 },
  barbershop: { ...staff, serving_count: 0, waiting_count: 2 },
  grocery: {
    instance_id: 'g1',
    stock: [{ template_id: 'egg', name: 'Egg', category_label: 'food', quantity: 7, sell_price: 2, buyback_price: 1 }],
    price_stance: 'at_market',
    buyback_stance: 'eight_tenths',
    buying_goods: [],
    cash_floor: 100,
  },
  bar: {
    ...staff,
    drinks: [sampleDrink('Fizz'), sampleDrink('Sour', { listed: false })],
    stock: [],
    concerts: [],
    pending_agreements: [],
    totals_7d: { drinks_served: 9, refund_count: 0, mixer_spend: 0 },
  },
  furniture_workshop: {
    ...staff,
    free_bench_count: 1,
    bench_count: 2,
    max_benches: 2,
    bench_purchase_cost: 200,
    pending_order_count: 3,
    material_price_multiplier: 1,
    self_service_hourly_fee: 6,
    commission_hourly_fee: 15,
    stock: [],
  },
}

/**
 * `net` is a shortcut for the net profit, which otherwise lies deep in `totals_7d`. `detail` may
 * be partial here, so it is taken out of the business type and declared anew.
 */
type Changes<Kind extends BusinessKind> = Partial<Omit<BusinessOf<Kind>, 'detail'>> & {
  net?: number
  detail?: Partial<BusinessDetails[Kind]>
}

/**
 * The default net of 50 agrees with the other totals: 200 - 60 - 60 - 30. Another `net` leaves
 * those figures as they are. A `totals_7d` among the changes replaces the whole block, `net`
 * included. `detail` is merged last and one level deep, so a given list or total replaces the
 * default entirely.
 */
export const sampleShop = <Kind extends BusinessKind>(
  kind: Kind,
  { net = 50, detail, ...changes }: Changes<Kind> = {},
): BusinessOf<Kind> => ({
  kind,
  name: `Mei's ${kind}`,
  opened_day: 1,
  daily_rent: 30,
  standard_daily_rent: 30,
  support_until_day: 1,
  loss_status: 'normal',
  consecutive_loss_days: 0,
  loss_liquidation_days: 7,
  equipment_investment: 0,
  closure_refund: 0,
  totals_7d: {
    revenue: 200,
    refund_amount: 0,
    supply_cost: 60,
    payroll_paid: 60,
    rent_paid: 30,
    equipment_spend: 0,
    net_profit: net,
  },
  daily_summaries: [],
  ...changes,
  detail: { ...DETAILS[kind], ...detail },
})

export const samplePayload = (changes: Partial<MyBusinessPayload> = {}): MyBusinessPayload => ({
  businesses: [],
  signature_dish_limit: 8,
  signature_dishes: [],
  signature_drinks: [],
  tasted_drinks: [],
  ...changes,
})
