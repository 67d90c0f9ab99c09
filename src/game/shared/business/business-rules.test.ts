/*
 * Checks the texts, tones and orderings that the business views derive from business records,
 * mostly through small sample shops that override just the fields a case is about. Expected values
 * are the finished English strings, so a change in a rule, in money formatting or in the message
 * catalogue can each fail a case here. Two fixtures are shared: `days` builds daily summaries
 * around the edge of the seven-day window, and `troubled` is a restaurant with several problems at
 * once, used for alerts, badges, pantry and menu filters.
 */
import { beforeEach, expect, test } from 'vitest'
import '@/app/testing/all-texts'
import type { Business, OpenableBusiness, ShopEmployee } from '@/app/api/business-records'
import { setLocale } from '@/app/messages/catalogue'
import { businessLedgerLines, dailySummaryRows, netProfitTile, rentFacts } from './business-books'
import { notOpenText, openableBusinessRow } from './opening-a-business'
import { businessKindMetric, businessSummaryLine } from './business-kinds'
import { concertTimeRange } from '../singer/concert-time'
import { sortBarDrinks } from './kinds/bar'
import { workbenchFacts } from './kinds/furniture-workshop'
import { groceryStanceFacts } from './kinds/grocery'
import { machineBuyHint, tailorMachineFacts } from './kinds/machines'
import { filterDishes, pantryRows, restaurantAlerts } from './kinds/restaurant'
import { employeeRow } from './kinds/staff'
import { restaurantTabs } from './restaurant-tabs'
import { sampleDish, sampleDrink, sampleShop } from './testing/sample-shops'

// The expected strings are English, so the locale is set before each test rather than left to
// whatever ran earlier.
beforeEach(() => setLocale('en'))

const values = (facts: { value: string }[]) => facts.map(({ value }) => value)

/** Seen on day 10: the first day of the seven-day window, the day before it, and today. */
const days = <Counters>(counters: (n: number) => Counters) =>
  [
    [4, 2, -5],
    [3, 100, 9],
    [10, 1, 20],
  ].map(([day_number = 0, n = 0, net_profit = 0]) => ({ day_number, revenue: 40, net_profit, detail: counters(n) }))

// Each row holds a shop, its key figure, the text for day 10 and the summary line. Kinds that sum
// the window show 2 + 1 = 3, leaving out the 100 of day 3. Restaurant, gym and bar show 31, 12 and
// 9 from their sample detail instead, which proves that the daily counters don't feed those
// figures.
test.each<[Business, metric: string, today: string, summary: string]>([
  [
    sampleShop('restaurant', { daily_summaries: days((n) => ({ orders_served: n })), detail: { resting: true } }),
    '31 orders',
    'Revenue $40 · 1 order',
    'Restaurant · Closed for the day · Menu 1 · staff 0',
  ],
  [
    sampleShop('gym', { daily_summaries: days((n) => ({ entries_count: n, memberships_sold: 2, lessons_taught: 3 })) }),
    '12 people',
    'Visits 1 · Cards 2 · Sessions 3',
    'Gym · Open · Members 12 · coaches 0',
  ],
  [
    sampleShop('tailor_studio', { daily_summaries: days((n) => ({ garments_made: n })) }),
    '3 made',
    'Fees $40 · Garments 1',
    'Tailoring studio · Open · 1/2 sewing machines in use',
  ],
  [
    sampleShop('barbershop', {
      daily_summaries: days((n) => ({ haircuts: n })),
      loss_status: 'warning',
      consecutive_loss_days: 3,
    }),
    '3 styling sessions',
    '1 styling session · Revenue $40',
    'Styling salon · Open · 2 waiting · 3 loss days',
  ],
  [
    sampleShop('furniture_workshop', { daily_summaries: days((n) => ({ pieces_made: n })) }),
    '3 pieces',
    '1 finished · Revenue $40',
    'Furniture workshop · Open · 1/2 benches free · 3 pending',
  ],
  [
    sampleShop('workshop', { daily_summaries: days((n) => ({ batches_done: n })) }),
    '3 done',
    'Fees $40 · 1 batch',
    'Workshop · Open · 1/2 machines in use',
  ],
  [
    sampleShop('grocery', { daily_summaries: days((n) => ({ items_sold: n, items_bought: 8 })) }),
    '3 items',
    'Sold 1 for $40 · Bought 8',
    'Grocery store · Open · 1 product · 7 items on the shelves',
  ],
  [
    sampleShop('bar', { daily_summaries: days((n) => ({ drinks_served: n })) }),
    '9 glasses',
    'Revenue $40 · 1 glass',
    'Bar · Open · 1 drink on the menu · 0 bartender(s)',
  ],
])(
  "a $kind shows its key figure, today's results and its status, and lists every recorded day",
  (shop, metric, today, summary) => {
    // The fixture lists day 10 last, so finding today's text in the first row also checks the
    // sorting.
    const rows = dailySummaryRows(shop)
    expect([businessKindMetric(shop, 10).value, rows[0]?.lines?.[0], businessSummaryLine(shop)]).toEqual([
      metric,
      today,
      summary,
    ])
    // Day 3 is outside the window of the key figure but still has a row: the list isn't cut to
    // seven days. Only day 4, with its net of -5, is marked as a loss.
    expect(rows.map(({ key, tone }) => `${key} ${tone}`)).toEqual(['10 default', '4 danger', '3 default'])
  },
)

// The last sum is zero on paper, but floating-point subtraction need not land exactly on it. Such
// a remainder must read as breaking even, while a real loss of 0.1 must not.
test.each([
  [12, 'good', 'Profit'],
  [-0.1, 'danger', 'Loss'],
  [12.1 - 4.2 - 7.9, 'default', 'Break even'],
])('a net profit of %d is shown with the status "%s"', (net, status, sub) => {
  expect(netProfitTile(sampleShop('gym', { net }))).toMatchObject({ status, sub })
})

test('the bars of the weekly ledger are relative to the largest amount, whether profit or loss', () => {
  // The loss of 400 is the largest amount, so it fills its bar, and the revenue of 200 gets half.
  const lines = businessLedgerLines(sampleShop('gym', { net: -400 }))
  expect(values(lines)).toEqual(['$200', '$0', '$60', '$60', '$30', '$0', '-$400'])
  expect([lines[0]?.bar, lines.at(-1)?.bar]).toEqual([
    { value: 50, status: 'good' },
    { value: 100, status: 'danger' },
  ])
})

test('rent support and the ban on reopening a shop end on their stated day', () => {
  const gym = sampleShop('gym', { support_until_day: 8 })
  // Index 2 is the support fact, after the two rents; reordering `rentFacts` would break this
  // lookup.
  expect([7, 8].map((day) => rentFacts(gym, day)[2]?.value)).toEqual(['Ends on day 8', 'Ended'])
  // Day 8 is the first day on which reopening is allowed, so days 7 and 8 test both sides of the
  // limit.
  const closed: OpenableBusiness = {
    kind: 'gym',
    opening_cost: 900,
    standard_daily_rent: 50,
    startup_days: 7,
    reopen_available_day: 8,
  }
  expect(openableBusinessRow(closed, 7)).toMatchObject({ side: 'Can reopen on day 8', tone: 'warn' })
  expect(openableBusinessRow(closed, 8)).toMatchObject({ side: undefined, tone: 'default' })
  expect(notOpenText('gym', closed, 7)).toContain('can reopen on day 8')
  expect(notOpenText('gym', closed, 8)).toBe("This character hasn't opened a gym.")
})

/**
 * Resting, with a weekly loss, an unfilled posting and two dishes that can't be served. Pot has 0
 * servings and Pie has -1, so that a negative number is covered too.
 */
const troubled = sampleShop('restaurant', {
  net: -30,
  detail: {
    resting: true,
    staff_postings: [{ label: 'Evenings', filled: false }],
    menu: [
      sampleDish('Soup', { effects: ['mood_boost'] }),
      sampleDish('Pot', { rarity: 'refined', servable: 0, missing_ingredients: [{ name: 'Tofu', quantity: 1 }] }),
      sampleDish('Pie', { servable: -1 }),
    ],
    stock: ['Rice', 'Tofu', 'Egg'].map((name) => ({ name, quantity: 1 })),
  },
})

test("a restaurant's problems appear in its alerts, its tab badges and its pantry", () => {
  expect(restaurantAlerts(troubled).map(({ title }) => title)).toEqual([
    'The kitchen is empty',
    '$30 book loss over the last 7 days',
    '2 dishes sold out',
    '1 role still hiring',
  ])
  // The first badge equals the number of alerts above.
  expect(restaurantTabs(troubled).map(({ badge }) => badge)).toEqual([4, 2, 3, 1])
  // Tofu comes first with a warning because Pot lacks it, although one is in stock; the others
  // follow by name, not in the order of the stock.
  expect(pantryRows(troubled.detail, () => null).map(({ title, tone }) => `${title} ${tone}`)).toEqual([
    'Tofu warn',
    'Egg default',
    'Rice default',
  ])

  const smooth = sampleShop('restaurant')
  expect(restaurantAlerts(smooth).map(({ title }) => title)).toEqual(['Restaurant running smoothly'])
  // The notice that all is well takes up a row in the alerts but must not count towards the badge.
  expect(restaurantTabs(smooth)[0]?.badge).toBe(0)
})

// The last row shows that both conditions must hold: Pot is refined but has no such effect, and
// Soup has the effect but isn't refined.
test.each([
  ['common', '', ['Soup', 'Pie']],
  ['', 'mood_boost', ['Soup']],
  ['refined', 'mood_boost', []],
])('the restaurant menu can be filtered by rarity "%s" and effect "%s"', (rarity, effect, names) => {
  expect(filterDishes(troubled.detail.menu, { rarity, effect }).map(({ dish_name }) => dish_name)).toEqual(names)
})

test.each([
  [[true, true], ['all 2 kinds']],
  [
    [true, false],
    ['Egg', 'Fish'],
  ],
  [
    [false, false],
    ['nothing right now', 'Egg, Fish'],
  ],
])('a grocery whose goods have the buying flags %j lists what it buys and what it does not', (flags, told) => {
  // Each flag belongs to the good at the same index.
  const buying_goods = ['Egg', 'Fish'].map((name, index) => ({ name, buying: flags[index] === true }))
  // The first two facts aren't under test. When everything is bought, one fact with a count
  // replaces the names, and there is no second fact for goods that aren't bought.
  expect(values(groceryStanceFacts(sampleShop('grocery', { detail: { buying_goods } }).detail)).slice(2)).toEqual(told)
})

// Each drink settles one rule: Off sold the most but is last because it isn't on the menu, Top
// leads by sales, and Fizz precedes Rain by name because their sales are equal.
test('bar drinks are sorted by menu status, sales and name; a concert shows its in-game day', () => {
  const drinks = [
    sampleDrink('Off', { listed: false, sold_7d: 9 }),
    sampleDrink('Rain'),
    sampleDrink('Fizz'),
    sampleDrink('Top', { sold_7d: 5 }),
  ]
  expect(sortBarDrinks(drinks).map(({ name }) => name)).toEqual(['Top', 'Fizz', 'Rain', 'Off'])
  // The third of February is day 34, since January adds 31 days to the 3.
  const show = { starts_at: '0001-02-03T20:00:00', closes_at: '0001-02-03T22:00:00' }
  expect(concertTimeRange(show)).toBe('Day 34 20:00 – 22:00')
})

test('tailoring machines are counted by level; a full studio does not offer to buy another machine', () => {
  const machine = { workstation_key: 'a', number: 1, in_use: false, fee: 9, minutes: 60, upgrade_cost: 300 }
  const { detail } = sampleShop('tailor_studio', {
    detail: {
      machines: [
        { ...machine, level: 'basic', signature_kind: null },
        { ...machine, level: 'basic', signature_kind: 'mood_boost' },
      ],
    },
  })
  expect(values(tailorMachineFacts(detail))).toEqual(['2 · Signature "Mood Boost"', '1'])
  // The shop has two machines, so lowering the limit to 2 makes it full and the offer disappears.
  expect([machineBuyHint(detail), machineBuyHint({ ...detail, max_machines: 2 })]).toEqual([
    'Next machine $90, up to 4',
    '',
  ])
})

// In floating point, 0.285 * 100 comes out just below 28.5, so a plain `Math.round` would give 28.
// The expected 29 guards against that.
test.each([
  [0.855, '86%'],
  [0.285, '29%'],
])('materials at %d of the market price are shown with a rate of %s', (material_price_multiplier, percent) => {
  const { detail } = sampleShop('furniture_workshop', { detail: { material_price_multiplier } })
  expect(workbenchFacts(detail)[2]?.value).toContain(percent)
})

// An attendance of 0 is a real result and must be shown as 0%. Only a null attendance or a week
// without evaluated days means that there was no evaluation.
test.each<[Partial<ShopEmployee>, string]>([
  [{ attendance_pct_7d: 0 }, '7d hours 0% · 14 drinks'],
  [{ attendance_pct_7d: 200 / 3 }, '7d hours 66.7% · 14 drinks'],
  [{ attendance_pct_7d: null }, 'No evaluations in the last 7 days'],
  [{ evaluated_days_7d: 0 }, 'No evaluations in the last 7 days'],
])('the last 7 days of an employee with %j are described as "%s"', (changes, evaluation) => {
  const pia = { name: 'Pia', on_duty: true, shift: 'Days', hourly_wage: 8, hours_today: 2 }
  const week = { evaluated_days_7d: 3, attendance_pct_7d: 90, piece_count_7d: 14 }
  // `changes` is spread last so that it overrides the defaults of the week.
  expect(employeeRow({ ...pia, ...week, ...changes }, 'drinks').lines?.at(-1)).toBe(evaluation)
})
