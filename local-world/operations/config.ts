/** The fixed content of the game, in the asked language. */
import { ItemType } from '@/app/labels/data/things'
import type { EnumValue } from '@/app/labels/enum-labels'
import type { GameConfig } from '@/game/core/stores/game-config'
import { sceneByPlace } from '../life/places'
import { cardSets } from '../texts/cards'
import { effectRules, skillRules } from '../texts/rules'
import { LOCALES, say, type Locale, type Pair } from '../words'
import type { Operations } from './operation'

const PHONE_APPS: [id: string, icon: string, title: Pair][] = [
  ['jobs', '💼', say('Jobs', '求职')],
  ['bank', '🏦', say('Bank', '银行')],
  ['housing', '🏠', say('Housing', '找房')],
  ['delivery', '🛵', say('Delivery', '外卖')],
  ['shopping', '🛒', say('Shopping', '购物')],
  ['stocks', '📈', say('Stocks', '股票')],
  ['gacha', '🎴', say('Cards', '抽卡')],
  ['my_business', '🏪', say('My business', '我的店')],
  ['singer', '🎤', say('Singer', '歌手')],
  ['martial', '🥊', say('Martial arts', '武术')],
  ['news', '📰', say('News', '新闻')],
  ['moments', '👥', say('Moments', '动态')],
]

/**
 * The first part is an icon's name, the second its label in both languages.
 */
type Display = [icon: string, short: Pair]

/**
 * The `Record` over the enum makes the type check fail if a season has no row; the weather and
 * item tables work alike.
 */
const SEASONS: Record<EnumValue<'Season'>, Display> = {
  spring: ['spring', say('Spring', '春')],
  summer: ['sun', say('Summer', '夏')],
  autumn: ['autumn', say('Autumn', '秋')],
  winter: ['winter', say('Winter', '冬')],
}

const WEATHERS: Record<EnumValue<'Weather'>, Display> = {
  sunny: ['sun', say('Sunny', '晴')],
  cloudy: ['cloud', say('Cloudy', '多云')],
  rainy: ['rain', say('Rain', '雨')],
  stormy: ['storm', say('Storm', '暴雨')],
  snowy: ['snow', say('Snow', '雪')],
}

const ITEM_ICONS: Record<keyof typeof ItemType, string> = {
  ingredient: '🥬',
  food: '🍚',
  alcohol: '🍸',
  medicine: '💊',
  clothing: '👕',
  furniture: '🛏',
  appliance: '🔌',
  card: '🎴',
  collectible: '✨',
  daily_supply: '🧴',
  misc: '📦',
  pet_tag: '🏷',
}

/**
 * Keeps the keys and picks one language: for 'zh', the row of spring becomes the icon 'spring'
 * with the short label '春'.
 */
const display = (rows: Record<string, Display>, locale: Locale) =>
  Object.fromEntries(Object.entries(rows).map(([value, [icon, short]]) => [value, { icon, short: short[locale] }]))

/**
 * Builds the whole configuration for one language at each request. `ItemType` lists Chinese before
 * English, the reverse of `say`, hence the order in `item_categories`. Weekdays count from Monday
 * as 0, so 5 is Saturday. The happy hour runs from minute 1170 to 1260, which is 19:30 to 21:00,
 * and its fraction of 4/5 turns the price of 20 into 16 and that of 180 into 144. Whatever
 * `skillRules` and `effectRules` return is spread in late, so a key they share with a field above
 * would replace it.
 */
const config = (locale: Locale): GameConfig => ({
  scene_by_place: sceneByPlace,
  phone_apps: PHONE_APPS.map(([id, icon, title]) => ({ id, icon, title: title[locale], required_footprint: null })),
  season_display: display(SEASONS, locale),
  weather_display: display(WEATHERS, locale),
  item_type_display: Object.fromEntries(Object.entries(ITEM_ICONS).map(([type, icon]) => [type, { icon }])),
  item_categories: Object.entries(ItemType).map(([value, [zh, en]]) => ({ value, label: locale === 'zh' ? zh : en })),
  job_postings: [],
  phone_bank: { loan_salary_multiplier: 3, loan_min_credit: 60, max_active_loans: 2 },
  phone_gacha: {
    card_sets: cardSets(locale),
    base_price_by_count: { 1: 20, 10: 180 },
    daily_draw_limit: 20,
    daily_spend_limit: 400,
    happy_hour: {
      title: say('Lantern hour', '灯笼时刻')[locale],
      active_weekdays: [5], // Saturdays, when the lanterns are lit
      start_minute: 19 * 60 + 30,
      end_minute: 21 * 60,
      price_numerator: 4,
      price_denominator: 5,
    },
  },
  ...skillRules(locale),
  ...effectRules(locale),
  gameplay_guides: [],
  business_wage_support_text: say(
    'The city pays part of the wages in the first days of a business.',
    '开业头几天，城市会补贴一部分工资。',
  )[locale],
})

/**
 * Only the configuration depends on the request, and its locale must be one of `LOCALES`. The
 * other four answer with fixed empty collections, each in its own shape: a list of entries, dishes
 * inside a payload, or drinks at the top level.
 */
export const configuration: Operations = {
  'GET /config': ({ query }) => config(query.oneOf('locale', LOCALES)),
  'GET /registry/items': () => ({ entries: [] }),
  'GET /registry/recipes': () => ({ entries: [] }),
  'GET /game/custom-dishes': () => ({ payload: { dishes: {} } }),
  'GET /game/custom-drinks': () => ({ drinks: {} }),
}
