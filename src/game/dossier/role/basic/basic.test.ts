/*
 * Checks the texts and states shown for a resident's health, confinement, daily care, drinking,
 * gym membership and titles. Most cases are tables that pair a small piece of resident data with
 * the expected English output, so they fix both the wording and the precedence between states.
 */
import { beforeEach, expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/testing/all-texts'
import type { BodyState } from '@/game/core/world/role-details'
import { roleCondition } from '../role-condition'
import { bodyWarnings, upkeepOf } from './body'
import { drinkingState } from './drinking'
import { ownIdentityFacts } from './home-job-and-gym'
import { titleTags } from './titles'

// The expected strings are English, so the locale is set anew before each test.
beforeEach(() => setLocale('en'))

const body = (days_without_bath: number): BodyState => ({
  full_degree: 50,
  stamina: 50,
  mood_score: 50,
  mood_level: 'normal',
  days_without_bath,
  bathed_today: false,
  days_without_exercise: 4,
  exercised_today: true,
  went_outdoors_today: false,
})
/**
 * More days served than the sentence has: the text must show 0 days to go, not -1.
 */
const prison_state = { days_served: 4, sentence_days: 3, reason: 'Theft' }
/**
 * The date stands for a game day: 5 January of year 1 is shown as Day 5.
 */
const hospital_state = { discharge_at: '0001-01-05T08:00:00', reason: 'Flu' }

// Two days without a bath give no warning and three do. With both a prison and a hospital state,
// only the prison sentence is reported.
test.each([
  [{ body_state: body(2) }, []],
  [{ body_state: body(3) }, ['3 days without bathing; feeling grimy and wanting a wash']],
  [{ prison_state, hospital_state }, ['Serving time: 3-day sentence, 4 served, 0 to go (Theft)']],
  [{ hospital_state }, ['In hospital: discharge expected Day 5 08:00 (Flu)']],
])(
  'the body warnings fit the days without a bath ($body_state.days_without_bath), the prison sentence ($prison_state.reason) and the hospital stay ($hospital_state.reason)',
  (role, warnings) => {
    expect(bodyWarnings(role)).toEqual(warnings)
  },
)

test('the daily care facts show whether a resident bathed, exercised and went out today', () => {
  expect(upkeepOf(body(1)).map(({ text }) => text)).toEqual([
    '1 day without a bath',
    'Exercised today',
    'Stayed in today',
  ])
})

// The rows run in order of precedence: prison beats hospital, and being at one's own farm beats a
// fishing session. Fishing counts once the resident has no own farm there.
test.each([
  [{ prison_state, hospital_state }, 'farm', 'imprisoned'],
  [{ hospital_state }, 'farm', 'hospitalized'],
  [{ fishing_session: {} }, 'farm', 'farming'],
  [{ fishing_session: {} }, null, 'fishing'],
  [{}, 'another farm', 'free'],
])('at the place "farm", a resident with the data $0 and the own farm $1 counts as $2', (role, ownFarm, condition) => {
  expect(roleCondition({ ...role, location: { place_id: 'farm' } }, ownFarm)).toBe(condition)
})

test('the drinking state of a sober resident is shown only with a hangover', () => {
  // Null hours mean no hangover, so there is nothing to show for a sober resident.
  expect(drinkingState({ level: 'sober', hangover_min_sleep_hours: null })).toBeNull()
  expect(drinkingState({ level: 'sober', hangover_min_sleep_hours: 9 })?.hangover).toContain('at least 9 hours')
  // Here the hours are absent instead of null, which must also give an empty hangover text.
  expect(drinkingState({ level: 'wasted' })).toMatchObject({ tone: 'danger', hangover: '' })
  expect(() => drinkingState({ level: 'merry' })).toThrow('Unknown drunk level: merry')
})

// The last day counts as a full day: 10 - 9 + 1 = 2 days left, 1 on day 10 itself, and 0, shown as
// expired, on day 11.
test.each([
  [9, 'Iron Crane · 2 days left'],
  [10, 'Iron Crane · 1 day left'],
  [11, 'Iron Crane · Expired'],
])('on day %i, a gym membership that ends with day 10 is shown as "%s"', (day, text) => {
  const home = { address_label: '', kind_display: 'Hostel', daily_rent: 0 }
  // The role has no drinking data or lesson packs, so those rows are left out, and the zero rent
  // adds no suffix to the housing text.
  const facts = ownIdentityFacts({ gym_membership: { gym_name: 'Iron Crane', expires_day: 10 } }, home, day)
  expect(facts.map(({ value }) => value)).toEqual(['Hostel', 'Hostel', text])
})

test('up to three honorary titles are shown by name; the rest are counted', () => {
  const titles = ['gacha.cats', 'gacha.dogs', 'gacha.birds', 'gacha.beasts', 'martial.champion']
  // Five titles give three names and then 5 - 3 = 2 as the counter.
  expect(titleTags(titles).slice(3)).toEqual(['+2'])
  expect(titleTags(titles.slice(0, 3))).toHaveLength(3)
})
