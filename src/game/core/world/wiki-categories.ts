/** The chapters of the wiki, in reading order. Players know it as the almanac. */
export const wikiCategories = [
  { id: 'player', entries: ['spectator', 'sms', 'gift', 'time', 'screens'] },
  {
    id: 'work_life',
    entries: [
      'work',
      'jobs',
      'restaurant',
      'bar',
      'singer',
      'gym',
      'tailoring',
      'barbershop',
      'workshop',
      'grocery',
      'farm',
      'fishing',
      'stocks',
    ],
  },
  { id: 'life', entries: ['pets', 'housing', 'food', 'dish_effects', 'money', 'health', 'stamina', 'inner_life'] },
  { id: 'leisure', entries: ['gacha', 'marketplace', 'combat', 'martial', 'library', 'leisure'] },
  { id: 'people', entries: ['contact', 'bonds', 'exchange', 'crime'] },
  { id: 'city', entries: ['campaigns', 'news'] },
] as const

export type WikiEntryId = (typeof wikiCategories)[number]['entries'][number]

const entryIds: ReadonlySet<unknown> = new Set(wikiCategories.flatMap(({ entries }) => [...entries]))

export const isWikiEntryId = (value: unknown): value is WikiEntryId => entryIds.has(value)
