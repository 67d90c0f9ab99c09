/** What residents have at first: money, things, skills, a job, shops and debts. */
import type { BusinessKind } from '@/app/api/business-records'
import type { PackageItem } from '@/game/core/world/records'
import { say, type Pair } from '../ground/words'
import type { Household, Title } from '../state/records'
import type { Skill } from './activity-effects'
import { FARM, GYM, ICE_CREAM, MARKET, RESTAURANT } from './places/places'
import { garment } from './things/garments'
import type { PostingId, Shift } from './work/jobs'

/**
 * One shape serves the newcomer and the locals. Only money and things are required, so readers
 * must cope with a resident who has no job, skills, titles or shops.
 */
export interface Belongings {
  money: number
  /**
   * The third element carries the fields of a package item that differ for this one entry, such as
   * cleanliness, quality or a perk. Entries without it are plain items.
   */
  things: [item: string, quantity: number, extra?: Partial<PackageItem>][]
  /**
   * Hours can pass midnight: felix works from 22 to 6, so `from` may be larger than `to`, and the
   * length of a shift isn't simply `to - from`.
   */
  job?: [PostingId, place: string, hours?: Shift] // the place "home" stands for the resident's own home
  skills?: Partial<Record<Skill, number>>
  /**
   * Titles are granted as listed, with no check against the bag: jun starts with three `gacha`
   * titles while his things are only the pantry.
   */
  titles?: Title[]
  shops?: BusinessKind[]
  losing?: true // most customers of these shops stay away
  circle?: string // the group of locals to which the resident belongs
}

/**
 * The short names get the `tpl:ingredient.` prefix here, so each must be an ingredient's id
 * without it. `local` hands this very array to each local, so a change made in place would reach
 * them all; copy it before changing one resident's things.
 */
const PANTRY: Belongings['things'] = Object.entries({
  rice: 3,
  flour: 3,
  egg: 4,
  vegetable: 2,
  green_onion: 2,
  sugar: 1,
}).map(([item, quantity]) => [`tpl:ingredient.${item}`, quantity])

/**
 * Gives the third element of a `things` entry, so that a garment carries its bonus under
 * `attribute`. `NEWCOMER_EXTRAS.worn` uses the same shape without an item.
 */
const perk = (kind: string, tier: string) => ({ attribute: { kind, tier } })

/**
 * `satisfies` checks the object against `Belongings` but keeps its narrower type, so readers can
 * use `skills` without testing for undefined, as they would have to after a plain annotation. The
 * cards include four different cats, with ginger twice: a duplicate to begin with, but fewer than
 * the six cards that the guide to collecting gives a set, so that set is still to be completed.
 */
export const NEWCOMER = {
  money: 208,
  things: [
    ...PANTRY,
    [garment(11, 1), 1, perk('stamina_saver', 'common')],
    [garment(22, 2), 1, perk('sickness_resist', 'rare')],
    [garment(19, 1), 1, perk('fishing_luck', 'epic')],
    [garment(18, 2), 1, { cleanliness: 35, durability: 62 }],
    [garment(28, 1), 1, perk('mood_boost', 'legendary')],
    ['tpl:food.biscuits', 2],
    ['tpl:food.coffee', 1],
    ['tpl:food.custom.sunday_noodles', 1, { quality: 'fine', dish_effects: ['mood_boost'], dish_effect_tier: 2 }],
    ['tpl:drink.plum_rain', 1],
    ['tpl:medicine.cold_remedy', 1],
    ['tpl:daily_supply.cat_food', 3],
    ['card.cats.ginger', 2],
    ['card.cats.parcel', 1],
    ['card.cats.calico', 1],
    ['card.cats.night_watch', 1],
    ['card.dogs.pug', 1],
    ['card.birds.crane', 1],
    ['card.beasts.dragon', 1],
  ],
  skills: { cooking: 96, fitness: 40, fishing: 25, singing: 120 },
} satisfies Belongings

/** Each newcomer inherits one of these shops from its aunt. `works` says what the shop's staff do. */
export const AUNTS_SHOPS: { kind: BusinessKind; works: Pair }[] = [
  { kind: 'restaurant', works: say('cooks', '掌勺') },
  { kind: 'bar', works: say('pours', '调酒') },
  { kind: 'barbershop', works: say('snips', '理发') },
  { kind: 'furniture_workshop', works: say('saws', '刨木头') },
]

/** What newcomers get in addition to `NEWCOMER`: things for which `Belongings` has no fields. */
export const NEWCOMER_EXTRAS = {
  worn: perk('exp_boost', 'rare'),
  catches: [
    ['tpl:ingredient.fish', 0.9],
    ['tpl:ingredient.sea_bass', 2.3],
    ['tpl:misc.broken_boot', 0.6],
  ] as const,
  dishes: ['sunday_noodles', 'golden_rice', 'harbour_pot'],
  drinks: { own: 'plum_rain', tasted: 'willow_fizz' },
  harvestHours: 8, // a new farmer sells this many hours' harvest on arrival
  lent: { amount: 40, days: 5 },
  borrowed: { amount: 25, days: 3 },
  cats: [
    { name: say('Dumpling', '汤圆'), appearance: 'angel' },
    { name: say('Pepper', '胡椒'), appearance: 'hugo' },
    { name: say('Biscuit', '饼干'), appearance: 'summer' },
    { name: say('Socks', '袜子'), appearance: 'kira' },
  ],
  furniture: [
    { template_id: 'tpl:furniture.bedroom_rug', room: 'bedroom' },
    { template_id: 'tpl:furniture.wall_picture', room: 'bedroom' },
    { template_id: 'tpl:furniture.potted_plant', room: 'shared' },
    { template_id: 'tpl:furniture.side_table', room: 'shared' },
    { template_id: 'tpl:furniture.table_lamp', room: 'shared' },
  ] satisfies Omit<Household['furniture'][number], 'id'>[],
  task: {
    task_id: 'unpack',
    title: say('Unpack', '拆箱子'),
    description: say('Find the kettle; the rest can wait.', '先找到水壶，其他的不急。'),
    issuer_name: say('Willow Court', '柳苑'),
    remaining_days: 1,
    progress_lines: [say('Boxes opened: 0 of 3', '已拆箱子：0/3')],
  },
  text: say('Welcome to Willow Court! Knock if you need sugar, or a ladder.', '欢迎搬来柳苑！缺糖缺梯子，敲门就行。'),
}

/** A newcomer's loan and the shares that it has bought, by the spending habits that its player chose. */
export const MEANS: Record<string, { loan: number; shares: Record<string, number> }> = {
  frugal: { loan: 100, shares: { TRAM: 4 } },
  balanced: { loan: 200, shares: { TRAM: 5, SNOW: 6 } },
  indulgent: { loan: 300, shares: { LAMP: 4, SNOW: 6 } },
  impulsive: { loan: 300, shares: { MOON: 12, KELP: 15 } },
}
/**
 * The term is the same for each of the `MEANS` above, which differ only in the size of the loan
 * and in the shares.
 */
export const LOAN_DAYS = 14

/**
 * Must cover `TRADING_SHARES` at whatever price they have on arrival. At the middle prices in
 * stocks.ts they cost 60 * 24 + 25 * 38 + 40 * 12 = 2870, which leaves 2130. With each price at
 * the top of its swing they cost about 3175, so the capital still suffices.
 */
export const TRADING_CAPITAL = 5000 // the firm's money that a trader starts with
/**
 * The keys must be symbols in `STOCKS`. Raising a quantity here eats into the cash left over from
 * the capital above.
 */
export const TRADING_SHARES = { WQB: 60, PIXL: 25, TRAM: 40 } // bought with `TRADING_CAPITAL`

/**
 * Builds a local from the two values that each one must have. `more` is spread last, so an entry
 * may replace the pantry, or even the money, by naming the field.
 */
const local = (money: number, circle: string, more: Partial<Belongings> = {}): Belongings => ({
  money,
  circle,
  things: PANTRY,
  ...more,
})

/**
 * A single object shared by all personas without an entry in `LOCALS`: 500 in money, the pantry,
 * and neither job nor shop. Treat it as read-only, since a change for one would show up in the
 * others.
 */
const ANY_LOCAL = local(500, 'lantern_row')

/**
 * The keys are personas, and other tables refer to them: `KITCHENS` names mei and rosa as cooks,
 * and `STALLS` has entries for tomas and ines. Renaming a key here without changing those would
 * quietly turn that local into `ANY_LOCAL`, because the lookup below doesn't fail.
 */
const LOCALS: Record<string, Belongings> = {
  mei: local(620, 'blue_bowl', {
    job: ['job:service.chef_morning', RESTAURANT],
    skills: { cooking: 640 },
    shops: ['restaurant'],
  }),
  jun: local(380, 'blue_bowl', {
    skills: { singing: 180 },
    titles: ['gacha.dogs', 'gacha.birds', 'gacha.midnight_bites', 'scratch.fortune'],
  }),
  lena: local(540, 'blue_bowl', { job: ['job:media.reporter', RESTAURANT] }),
  bo: local(700, 'corner_market', {
    job: ['job:service.cashier', MARKET],
    skills: { service: 520, fitness: 450 },
    titles: ['martial.champion'],
    shops: ['grocery'],
  }),
  felix: local(460, 'corner_market', {
    job: ['job:service.cashier', MARKET, { from: 22, to: 6, days: 'weekdays' }],
    skills: { service: 150 },
  }),
  ada: local(900, 'corner_market', { job: ['job:office.programmer', 'home'], skills: { programming: 800 } }),
  tomas: local(1200, 'lantern_row', { skills: { farming: 1100, fishing: 420 }, shops: ['workshop'], losing: true }),
  rosa: local(420, 'lantern_row', {
    job: ['job:service.waiter', ICE_CREAM, { from: 10, to: 18, days: 'weekdays' }],
    skills: { service: 210 },
    shops: ['barbershop'],
  }),
  hana: local(480, 'corner_market', { titles: ['gacha.dogs'] }),
  greta: local(560, 'corner_market', {
    job: ['job:agriculture.farmer', FARM, { from: 8, to: 17, days: 'weekdays' }],
    skills: { farming: 900 },
    shops: ['furniture_workshop'],
  }),
  kofi: local(510, 'blue_bowl', {
    job: ['job:fitness.coach', GYM, { from: 9, to: 18, days: 'weekdays' }],
    skills: { fitness: 950 },
    titles: ['martial.runner_up'],
    shops: ['gym'],
  }),
  otto: local(640, 'lantern_row', { skills: { singing: 300 }, shops: ['bar'] }),
  ines: local(760, 'lantern_row', { skills: { tailoring: 1050 }, shops: ['tailor_studio'] }),
}

/**
 * An unknown persona is no error: it gets the common set. A misspelt name therefore shows only as
 * a local with 500 in money and no job.
 */
export const belongingsOf = (persona: string): Belongings => LOCALS[persona] ?? ANY_LOCAL
