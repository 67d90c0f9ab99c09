/*
 * Checks the city page's census figures: the day taken from the address, changes from day to day,
 * travel times, and the sorted lists of compounds and routes. Several cases leave out fields or
 * whole sections, because these must appear as unknown and not as zero.
 */
import { beforeEach, expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { censusFacts, censusLists, chosenDay, dayOverDayText } from './census-figures'
import { formatMinutesPerTrip, travelPairLabel } from './city-labels'

// The expected texts are Chinese, so the language is set before each test.
beforeEach(() => setLocale('zh'))

test('the city page ignores a day in its address that is not a whole number from 1', () => {
  // A parameter that occurs twice in an address arrives as an array, and is ignored like an
  // invalid one.
  expect(['12', '0', '-3', 'abc', '2.5', '', ['3', '4'], undefined].map(chosenDay)).toEqual([
    12,
    ...Array(7).fill(null),
  ])
})

test.each([
  [118, 120, '较前一日 -2'],
  [1320, 118, '较前一日 +1,202'],
  [5, 5, '较前一日 0'],
  [5, undefined, '较前一日 —'],
])('a population of %s, after %s on the day before, shows "%s"', (now, before, text) =>
  expect(dayOverDayText(now, before)).toBe(text),
)

test.each([
  [100, 3, '33.3 分钟/次'],
  [100, 0, '当日无已完成出行'],
  [null, 3, '未采集'],
  [undefined, undefined, '未采集'],
])('a travel time of %s minutes for %s trips shows "%s"', (minutes, trips, text) =>
  expect(formatMinutesPerTrip(minutes, trips)).toBe(text),
)

test('a census without its sections shows dashes, never a zero or NaN', () => {
  const values = Object.values(censusFacts({})).flatMap((facts) => facts.map(({ value }) => value))
  // Keeps the values that do not start with a dash or the "not collected" text, so a failure lists
  // exactly the wrong ones.
  expect(values.filter((value) => !/^(—|未采集)/.test(value))).toEqual([])
  expect(Object.values(censusLists({})).flat()).toEqual([])
})

test('housing compounds are sorted by residents, and overcrowded ones are marked', () => {
  const by_compound_id = {
    'place:residential.compound_001': {},
    half: { resident_count: 2, opened_bed_count: 4, display_names: { zh: '半满' } },
    bedless: { resident_count: 3, opened_bed_count: 0, display_names: { zh: '无床' } },
    over: { resident_count: 9, opened_bed_count: 4, display_names: { zh: '超员' } },
  }
  const { compounds } = censusLists({ housing: { by_compound_id } })
  // The overcrowded compound would fill 225 percent of its bar and is cut to 100. One without beds
  // has no ratio, so its bar is empty, yet three residents for zero beds count as overcrowded. The
  // entry without figures gets its name from its id.
  expect(compounds.map(({ label, value, percent, tone }) => [label, value, percent, tone])).toEqual([
    ['超员', '9 / 4', 100, 'danger'],
    ['无床', '3 / 0', 0, 'danger'],
    ['半满', '2 / 4', 50, undefined],
    ['梧桐里小区', '— / —', 0, undefined],
  ])
})

test('the six most frequent routes are listed; a route without a start or an end throws an error', () => {
  // Gives seven routes the counts 1 to 7. The park comes first, and the route with count 1 is cut
  // off.
  const ends = ['agriculture', 'commercial', 'downtown', 'office', 'outdoor', 'residential', 'outdoor.park']
  const pairs = Object.fromEntries(ends.map((end, index) => [`place:${end}>place:downtown`, index + 1]))
  const { travelPairs } = censusLists({ mobility: { completed_by_origin_destination: pairs } })
  expect(travelPairs.map(({ value }) => value).join()).toBe('7,6,5,4,3,2')
  expect(travelPairs[0]!.label).toBe('森林公园 → 市区')
  for (const id of ['a', '>a', 'a>']) expect(() => travelPairLabel(id)).toThrow(`无效的出行 OD id: ${id}`)
})
