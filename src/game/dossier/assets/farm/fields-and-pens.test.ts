/*
 * Checks the descriptions of plots and pens, and that a farm with the wrong shape is rejected. The
 * two builders make valid records, and each case changes only what it is about. The functions are
 * pure, so the day and the soil moisture are passed in directly.
 */
import { beforeEach, expect, test } from 'vitest'
import '@/app/testing/all-texts'
import { setLocale } from '@/app/messages/catalogue'
import type { OwnFarmPen } from '@/game/core/world/role-details'
import { describeFarmPen, describeFarmPlot, summarizeOwnFarm } from './fields-and-pens'

beforeEach(() => setLocale('en'))

const plot = (visual_stage: string, crop: string | null, plot_id = '1') => ({ plot_id, visual_stage, crop })
/**
 * On day 10 the animal stocked on day 7 is exactly 3 days old and thus adult, while the one from
 * day 8 is still young.
 */
const pen = (changes: Partial<OwnFarmPen> = {}): OwnFarmPen => ({
  pen_id: '1',
  livestock: 'chicken',
  heads: 2,
  capacity: 6,
  eggs: 0,
  animals: [{ stocked_day: 7 }, { stocked_day: 8 }],
  growth_days: 3,
  trough_days_left: 2,
  trough_feed: 9,
  unfed_days: 0,
  ...changes,
})

// Every case gets the band "critical" for plot 1. So the null moisture of the fallow and dead
// plots comes from their stage, not from missing data. "flooded" is an unknown stage, shown under
// its raw name.
test.each([
  ['fallow', null, { state: 'Fallow', tone: 'default', moisture: null }],
  ['tilled', null, { moisture: { text: 'Parched', tone: 'warn' } }],
  ['mature', 'tomato', { state: 'tomatoes · Ripe', tone: 'good', hint: 'Ready to harvest' }],
  ['dead', 'tomato', { tone: 'warn', hint: 'Clear and replant', moisture: null }],
  ['flooded', null, { state: 'flooded', tone: 'default', hint: '' }],
])('a %s farm plot is described with the right state, colour and hint', (stage, crop, told) => {
  expect(describeFarmPlot(plot(stage, crop), { 1: 'critical' })).toMatchObject(told)
})

// The cases also fix the order of the facts: maturity, feed, eggs. Raising growth_days to 4 makes
// both animals young, and one unfed day outranks an adult animal in the colour. An empty pen gives
// no facts, even with unfed days on record.
test.each<[string, Partial<OwnFarmPen>, string, string[]]>([
  ['one adult animal', {}, 'good', ['1 ready · 1 growing', 'Feed for 2 days']],
  [
    'only young animals',
    { growth_days: 4, trough_days_left: 0 },
    'default',
    ['0 ready · 2 growing', 'Less than one day of feed'],
  ],
  [
    'unfed animals',
    { unfed_days: 1, trough_days_left: 0, trough_feed: 0 },
    'warn',
    ['1 ready · 1 growing', 'Trough empty'],
  ],
  ['eggs but no hens', { heads: 0, animals: [], eggs: 2 }, 'default', ['Feed for 2 days', '2 eggs waiting']],
  ['neither animals nor eggs', { heads: 0, animals: [], unfed_days: 2 }, 'default', []],
])('an animal pen with %s is described with the right colour and facts', (_, changes, tone, facts) => {
  expect(describeFarmPen(pen(changes), 10)).toMatchObject({ tone, facts })
})

// The last two farms have the right plots and pens, because the ids are checked before any plot is
// described.
test.each([
  ['without its second plot', [plot('fallow', null)], '123', '1、2号田: 1'],
  ['without its third pen', [plot('fallow', null), plot('fallow', null, '2')], '12', '1、2、3号栏: 1,2'],
  [
    'with a crop on a plot that is only tilled',
    [plot('tilled', 'tomato'), plot('fallow', null, '2')],
    '123',
    'tilled 地块不应携带作物',
  ],
  [
    'with a growing plot without a crop',
    [plot('growing', null), plot('fallow', null, '2')],
    '123',
    'growing 地块缺少作物',
  ],
])('a farm %s is rejected', (_, plots, penIds, message) => {
  // Each character of the string becomes the id of one pen.
  const pens = [...penIds].map((pen_id) => pen({ pen_id }))
  expect(() => summarizeOwnFarm({ farm_place_id: 'f', plots, pens }, { name: 'Farm' }, { currentDay: 1 })).toThrow(
    message,
  )
})
