import { wikiCategories, type WikiEntryId } from '@/game/core/world/wiki-categories'

export type WikiNowTopic = 'work' | 'housing' | 'money' | 'sickness'

interface WikiEntryData {
  icon: string
  related: WikiEntryId[]
  now?: WikiNowTopic // the article also shows the resident's present situation in this topic
}

/**
 * Articles are long, so they are not in the text catalogue but load with an entry's page. They describe what the
 * screens show, without prices, hours or limits, which the backend decides. Tabs, buttons and apps have the same names
 * as on the screen. A test checks those that are written like `Assets › My Home` or 「我的家」.
 */
export interface Article {
  body: string[] // paragraphs; `{wageSupport}` is replaced by the config's `businessWageSupportText`
  you?: string // what the player can do
  facts: [label: string, value: string][]
}

export type Articles = Record<WikiEntryId, Article>

export const wikiEntries: Readonly<Record<WikiEntryId, WikiEntryData>> = {
  spectator: { icon: '👀', related: ['sms', 'gift', 'screens'] },
  sms: { icon: '💬', related: ['gift', 'bonds'] },
  gift: { icon: '💰', related: ['sms', 'food', 'health'] },
  time: { icon: '⏱', related: ['screens', 'inner_life'] },
  screens: { icon: '🗂', related: ['spectator', 'inner_life', 'bonds'] },
  work: { icon: '💼', related: ['jobs', 'money'], now: 'work' },
  jobs: { icon: '\u{1F9D1}\u{200D}\u{1F373}', related: ['work', 'restaurant', 'gym', 'library'] },
  restaurant: { icon: '🍜', related: ['jobs', 'food', 'dish_effects', 'campaigns'] },
  bar: { icon: '🍸', related: ['workshop', 'restaurant', 'combat', 'crime'] },
  singer: { icon: '🎤', related: ['work', 'bar', 'inner_life'] },
  gym: { icon: '🏋', related: ['work', 'stamina', 'combat'] },
  tailoring: { icon: '🧵', related: ['farm', 'marketplace', 'money'] },
  barbershop: { icon: '\u{2702}\u{FE0F}', related: ['sms', 'tailoring', 'money'] },
  workshop: { icon: '🏭', related: ['farm', 'food', 'marketplace'] },
  grocery: { icon: '🛒', related: ['marketplace', 'farm', 'money'] },
  farm: { icon: '🌾', related: ['food', 'money'] },
  fishing: { icon: '🎣', related: ['campaigns', 'food'] },
  stocks: { icon: '📈', related: ['money'] },
  pets: { icon: '🐱', related: ['housing', 'exchange', 'marketplace'] },
  housing: { icon: '🏠', related: ['money', 'stamina', 'health', 'bonds'], now: 'housing' },
  food: { icon: '🍚', related: ['gift', 'dish_effects', 'health', 'restaurant'] },
  dish_effects: { icon: '✨', related: ['food', 'restaurant', 'stamina', 'fishing'] },
  money: { icon: '💴', related: ['work', 'gift'], now: 'money' },
  health: { icon: '🩺', related: ['stamina', 'housing', 'gym'], now: 'sickness' },
  stamina: { icon: '😴', related: ['health', 'housing', 'gym', 'combat'] },
  inner_life: { icon: '🧠', related: ['screens', 'bonds', 'stamina'] },
  gacha: { icon: '🎴', related: ['campaigns', 'exchange'] },
  marketplace: { icon: '🛒', related: ['exchange'] },
  combat: { icon: '🥊', related: ['stamina', 'crime', 'martial', 'gym'] },
  martial: { icon: '🏆', related: ['combat', 'campaigns', 'gym'] },
  library: { icon: '📚', related: ['jobs', 'stamina', 'leisure'] },
  leisure: { icon: '🎈', related: ['bonds', 'gym', 'combat', 'library'] },
  contact: { icon: '📞', related: ['bonds', 'sms'] },
  bonds: { icon: '❤', related: ['contact', 'leisure', 'inner_life'] },
  exchange: { icon: '🤝', related: ['money', 'marketplace'] },
  crime: { icon: '🚨', related: ['jobs', 'money', 'combat'] },
  campaigns: { icon: '📣', related: ['fishing', 'gacha', 'restaurant', 'martial'] },
  news: { icon: '📰', related: ['campaigns', 'crime', 'restaurant'] },
}

export const wikiEntryIds: readonly WikiEntryId[] = wikiCategories.flatMap(({ entries }) => [...entries])

export function wikiCategoryOf(entryId: string): (typeof wikiCategories)[number]['id'] {
  const category = wikiCategories.find(({ entries }) => entries.some((id) => id === entryId))
  if (!category) throw new Error(`未知百科词条: ${entryId}`)
  return category.id
}
