/** The game's fixed content, which is the same in every city. */
import { ItemType } from '@/app/labels/data/things'
import type { EnumValue } from '@/app/labels/enum-labels'
import type { GameConfig } from '@/game/core/stores/game-config'
import { GUIDES } from '../../catalogue/guides'
import { sceneByPlace } from '../../catalogue/places/city-plan'
import { effectRules, skillRules } from '../../catalogue/skills-and-effects'
import { CREATIONS } from '../../catalogue/things/dishes'
import { DRINKS } from '../../catalogue/things/drinks'
import { fill, LOCALES, say, type Locale, type Pair } from '../../ground/words'
import { LOAN_TERMS } from '../../state/money/debts'
import { customDish, customDrink, itemTemplates, recipeTemplates } from '../../state/shown/items-and-recipes'
import { drawRules } from '../../state/things/card-draw'
import { jobPostings } from '../../state/work/jobs'
import { unlessHeld, type Operations, type SignedCall } from '../operation'
import { appsOnPhone } from '../phone/phone-apps'

/**
 * The icon is a plain string for every language, while the short text is a pair from which display
 * picks one.
 */
type Display = [icon: string, short: Pair]

/**
 * Typed by the values of the enum, so a season without a row here doesn't compile. The same holds
 * for the weathers and item icons below.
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

/**
 * Unlike the seasons and weathers, these icons are emoji and have no short text, so config turns
 * them into objects itself instead of calling display.
 */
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
 * Reduces each row to one language: in English, rainy becomes { icon: 'rain', short: 'Rain' }.
 */
const display = (rows: Record<string, Display>, locale: Locale) =>
  Object.fromEntries(Object.entries(rows).map(([value, [icon, short]]) => [value, { icon, short: short[locale] }]))

/**
 * Builds the whole content anew for one language at each call. ItemType lists Chinese before
 * English, so its labels are first put into a pair with named languages. The rules for skills and
 * effects are spread into the top level, so a key of theirs that equals an earlier one would
 * replace it.
 */
const config = (locale: Locale): GameConfig => ({
  scene_by_place: sceneByPlace,
  phone_apps: appsOnPhone(locale),
  season_display: display(SEASONS, locale),
  weather_display: display(WEATHERS, locale),
  item_type_display: Object.fromEntries(Object.entries(ITEM_ICONS).map(([type, icon]) => [type, { icon }])),
  item_categories: Object.entries(ItemType).map(([value, [zh, en]]) => ({
    value,
    label: fill({ en, zh }, {})[locale],
  })),
  job_postings: jobPostings(locale),
  phone_bank: LOAN_TERMS,
  phone_gacha: drawRules(locale),
  ...skillRules(locale),
  ...effectRules(locale),
  gameplay_guides: Object.entries(GUIDES).map(([key, [title, text]]) => ({
    key,
    title: title[locale],
    content_md: text[locale],
  })),
  business_wage_support_text: say(
    'The wages come out of the till, in old shops as in new ones.',
    '不论新店老店，工资都由店里自己出。',
  )[locale],
})

/** Returns the invented dishes or drinks whose ids are in the query. */
function madeUp<Row, Entry>(
  { account, query, watched }: SignedCall,
  field: string,
  table: Record<string, Row>,
  entry: (row: Row, locale: Locale) => Entry,
) {
  // Called for its check of the role alone; the result isn't used.
  watched(query.text('role_id'))
  // The ids arrive as one text, separated by commas without spaces.
  const ids = query.text(field).split(',')
  // Goes through the table and not through the ids. Unknown ids are therefore left out without an
  // error, a repeated id gives one entry, and the order is that of the table.
  const rows = Object.entries(table).filter(([id]) => ids.includes(id))
  return Object.fromEntries(rows.map(([id, row]) => [id, entry(row, account.locale)]))
}

/**
 * The first three take the language from the query and read no account. The last two use the
 * language of the account, through madeUp. Dishes are wrapped in a payload and drinks are not, and
 * clients depend on this difference.
 */
export const configuration: Operations = {
  'GET /config': ({ query }) => unlessHeld(config(query.oneOf('locale', LOCALES))),
  'GET /registry/items': ({ query }) => unlessHeld({ entries: itemTemplates(query.oneOf('locale', LOCALES)) }),
  'GET /registry/recipes': ({ query }) => unlessHeld({ entries: recipeTemplates(query.oneOf('locale', LOCALES)) }),
  'GET /game/custom-dishes': (call) => ({ payload: { dishes: madeUp(call, 'recipe_ids', CREATIONS, customDish) } }),
  'GET /game/custom-drinks': (call) => ({ drinks: madeUp(call, 'drink_ids', DRINKS, customDrink) }),
}
