/*
 * Runs the martial app through its event and bracket tabs. Small builders produce matches and
 * whole editions, so a test states only what differs from a scheduled tournament of two rounds.
 * The later tests swap the reply between presses to follow failed reloads, unchanged data and the
 * automatic refresh, counting requests and expanded rounds to see what the app did.
 */
import { expect, test } from 'vitest'
import { useBulletinStore } from '@/game/core/stores/bulletin-store'
import { refusal, wait } from '@/game/core/testing/scripted-world'
import { openPhone, unchanged, versioned } from '../../testing/open-phone'

const MARTIAL = '/game/phone/apps/martial'

const match = (first_name: string, second_name: string, status: string, winner_side = '') => ({
  match_id: first_name + status,
  first_name,
  second_name,
  status,
  winner_side,
  scheduled_at: '0001-01-01T19:00:00',
})
/**
 * Round Eight has ended, so Four is the current one unless the payload names another. The status
 * "postponed" is not among the known ones and checks the fallback.
 */
const rounds = [
  {
    size: 8,
    label: 'Eight',
    concluded: true,
    matches: [match('Bo', '', 'bye', 'first'), match('Ada', 'Jun', 'fought', 'second')],
  },
  { size: 4, label: 'Four', concluded: false, matches: [match('', '', 'postponed')] },
]
const edition = (changes: object, version?: string) =>
  versioned(
    { phase: 'scheduled', entrant_count: 3, entrant_names: [], rounds, default_round_size: null, ...changes },
    version,
  )

// Each row gives the changes, the event tab's text and the bracket's text. Size 16 matches no
// round, so the app falls back to Four and leaves Eight collapsed. The name Bo is entered twice to
// show that duplicates are kept and numbered. "frozen" is an unknown phase and must look like no
// tournament.
test.each([
  [
    { default_round_size: 8 },
    /Fight week.*Current roundEight/,
    /3 entrants across 2 rounds.*Bo × Bye.*Ada × Jun.*Jun advances/,
  ],
  [{ default_round_size: 16 }, /Current roundFour/, /Eight2 bouts▸.*TBD × TBD/],
  [
    { phase: 'signup', entrant_names: ['Bo', 'Bo'], rounds: [] },
    /Current roundPending.*sign up/,
    /3 registered.*1Bo2Bo$/,
  ],
  [{ phase: 'cancelled', rounds: [] }, /Not held.*Tournament cancelled · Not enough/, /no bracket was drawn$/],
  [{ phase: 'frozen', rounds: [] }, /Waiting for the next edition.*No tournament scheduled/, /No bracket is available/],
])('the overview and the bracket show the state of a tournament with %o', async (changes, overview, bracket) => {
  const { phone, press } = await openPhone('martial', { answers: { [MARTIAL]: edition(changes) } })
  expect(phone.text()).toMatch(overview)
  await press('Bracket')
  expect(phone.text()).toMatch(bracket)
})

test('a tournament schedule that failed to load shows the error and can be retried', async () => {
  // Only the bulletins fail here; the tournament itself loads. Retry therefore has to repeat the
  // bulletin request too.
  const { phone, answers, press } = await openPhone('martial', {
    answers: { [MARTIAL]: edition({}), '/world/w1/bulletins': refusal(400, 'No board') },
  })
  await useBulletinStore().load('w1') // as the game screen does
  await wait()
  expect(phone.text()).toContain('No board')
  const campaign = { campaign_id: 'martial_tournament', weekday_text: 'Mondays', window_text: '19:00' }
  answers['/world/w1/bulletins'] = () => ({ bulletins: [], campaigns: [campaign] })
  await press('Retry')
  expect(phone.text()).toContain('Mondays · 19:00')
})

test('the tournament app shows no empty state before its data has loaded; opening the bracket reloads the data', async () => {
  const { phone, answers, askedFor, textsOf, press } = await openPhone('martial', {
    answers: { [MARTIAL]: refusal(400) },
  })
  // A failure must not pass for an answer that says there is no tournament.
  expect(phone.text()).not.toMatch(/Waiting for|Regular schedule/)
  await press('Bracket')
  expect(phone.text()).not.toContain('No bracket')

  answers[MARTIAL] = edition({})
  await press('Retry')
  answers[MARTIAL] = refusal(400)
  await press('Event')
  await press('Bracket')
  // The four requests are the first load, the first visit to the bracket, the retry and the second
  // visit. The last one fails, which adds an alert.
  expect([textsOf('[role=alert]').length, askedFor(MARTIAL).length]).toEqual([1, 4])

  // Pressing a round still works, so the failed reload has left the earlier bracket in place. Four
  // was expanded already, and Eight makes two.
  await press('Eight')
  answers[MARTIAL] = unchanged
  await press('Retry')
  expect(textsOf('[aria-expanded=true]')).toHaveLength(2)
  // Leaving the tab and returning must not collapse what was opened by hand.
  await press('Event')
  await press('Bracket')
  expect(textsOf('[aria-expanded=true]')).toHaveLength(2)
})

test('an open tournament bracket refreshes itself, and expands the next round once a round has ended', async () => {
  // Builds round Eight with a single bout, before or after its end, while round Four stays the
  // same.
  const evening = (concluded: boolean, winner = '') => [
    { ...rounds[0], concluded, matches: [match('Bo', 'Jun', winner ? 'fought' : 'scheduled', winner)] },
    rounds[1],
  ]
  const { phone, answers, askedFor, textsOf, press } = await openPhone('martial', {
    answers: { [MARTIAL]: edition({ rounds: evening(false) }) },
  })
  await press('Bracket')
  expect(textsOf('[aria-expanded=true]')).toHaveLength(1)
  // Once Eight has ended, Four becomes the current round. It is expanded in addition to Eight, so
  // the round being read does not close.
  answers[MARTIAL] = edition({ rounds: evening(true, 'first') }, 'v2')
  await wait(15_000)
  expect(phone.text()).toContain('Bo advances')
  expect(textsOf('[aria-expanded=true]')).toHaveLength(2)

  await press('Event')
  // Counted after leaving the bracket, so that a minute without a new request proves the
  // refreshing has stopped.
  const asked = askedFor(MARTIAL).length
  await wait(60_000)
  expect(askedFor(MARTIAL)).toHaveLength(asked)
})
