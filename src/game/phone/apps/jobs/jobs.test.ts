/*
 * Covers the job rules as plain functions first and the job board on the phone afterwards. The
 * rule tests start from one cook posting with one opening and vary a single aspect per case. The
 * board test is one long walk whose steps depend on each other: a slow failure, a retry, a missing
 * posting, then the filters.
 */
import { expect, test } from 'vitest'
import type { JobOpening, JobPosting } from '@/app/jobs/job-presentation'
import { setLocale } from '@/app/messages/catalogue'
import { refusal, wait } from '@/game/core/testing/scripted-world'
import { openPhone, slowly, versioned } from '../../testing/open-phone'
import { type Applicant, openingState, skillRequirements } from './job-standing'

const JOBS = '/game/phone/apps/jobs'

const terms = { tier: 'primary', engagement: 'daily_task', window: { kind: 'flexible' } } as const
const cook: JobPosting = { id: 'cook', title: 'Cook', terms, pay_text: 'Soup' }
/**
 * With 1 of 3 places filled, the opening is available unless a row changes something.
 */
const opening: JobOpening = { place_id: 'bowl', reapply_key: 'k', filled: 1, max_openings: 3 }
const holding = (posting_id: string, work_place_id: string) => ({
  jobs: [{ posting_id, work_place_id, terms, title: 'Held' }],
})
/**
 * The property name k equals the opening's reapply_key, which is how the cooldown is found.
 */
const barredUntil = (k: number) => ({ job_reapply_available_days: { k } })

// Columns are the condition, changes to the resident, changes to the opening, and the expected
// tone and text. The clerk row also carries a cooldown until day 6, to prove that a held main job
// is reported first.
test.each<[string, Partial<Applicant>, Partial<JobOpening>, string, string]>([
  ['the resident works there', holding('cook', 'bowl'), {}, 'info', 'Your character works here now'],
  [
    'the resident has the same job elsewhere',
    holding('cook', 'canteen'),
    {},
    'muted',
    'Already works as Held; only one job of this kind',
  ],
  [
    'the resident has another main job',
    { ...holding('clerk', 'shop'), ...barredUntil(6) },
    {},
    'muted',
    'Already holds a main job (Held); quit it first',
  ],
  ['the resident may apply again from day 6', barredUntil(6), {}, 'warn', 'Rehire cooldown—apply again from Day 6'],
  ['the resident may apply again from day 5', barredUntil(5), {}, 'good', '2 needed'],
  ['the number of workers is not limited', {}, { max_openings: null }, 'good', 'No cap, 1 working now'],
  ['all places are filled', {}, { filled: 3 }, 'default', 'Fully staffed'],
])('on day 5, a job opening shows the right status if %s', (_, role, changes, tone, meta) => {
  // The expected texts are English, and these cases call the function without opening the phone,
  // so the locale is set here.
  setLocale('en')
  expect(openingState(cook, { ...opening, ...changes }, { jobs: [], ...role }, 5)).toEqual({ tone, meta })
})

test('a skill requirement is met from the required level upward; an unknown level is rejected', () => {
  const job: JobPosting = { ...cook, required_skills: [{ skill_type: 'cooking', min_level: 'skilled' }] }
  // A level of undefined stands for a skill the resident has a record of but no level in.
  const isMet = (level?: string) =>
    skillRequirements(job, { jobs: [], life_skill_proficiency: { cooking: { level, exp: 0 } } })[0]?.isMet
  expect([undefined, 'apprentice', 'skilled', 'master'].map(isMet)).toEqual([false, false, true, true])
  expect(() => isMet('wizard')).toThrow('未知熟练度等级: wizard')
})

test('the job board can be filtered, and a linked posting shows if it is loading, failed or missing', async () => {
  // Posting a has one full opening and one without a cap or a workplace, while the only opening of
  // posting b is full. That difference is what the filters are checked with.
  const listings = [
    {
      listing_id: 'a',
      posting: cook,
      openings: [
        { ...opening, filled: 3 },
        { filled: 0, max_openings: null },
      ],
    },
    { listing_id: 'b', posting: { ...cook, title: 'Baker' }, openings: [{ ...opening, filled: 3 }] },
  ]
  // The delayed refusal leaves time to look at the app while the request is still running; the
  // later wait(1000) lets it fail.
  const { ui, phone, answers, textsOf, press } = await openPhone('jobs', { answers: { [JOBS]: slowly(refusal(400)) } })
  expect(phone.text()).not.toContain('No jobs')
  ui.openScreen('phone.jobs.detail', { listingId: 'a' })
  await wait()
  expect(textsOf('.px-state__text')).toEqual(['Loading jobs…'])
  await wait(1000)
  answers[JOBS] = versioned({ listings })
  await press('Retry')
  // The opening without a place_id is shown as citywide, and its missing cap as "open" in place of
  // a number.
  expect(phone.text()).toMatch(/LevelNone.*No requirement.*3\/3.*Citywide recruitment.*0\/open/)
  expect(phone.vm).toMatchObject({ navigationTitle: 'Cook' })

  ui.openScreen('phone.jobs.detail', { listingId: 'gone' })
  await wait()
  expect(phone.text()).toContain('does not exist')
  // One step back reaches the board, although two postings were opened in a row.
  ui.navigateBack()
  await wait()
  // The board starts on open jobs, so Baker is absent. Cook is summed up by its uncapped opening,
  // not by the full one.
  expect(textsOf('.px-list-item')).toEqual([expect.stringMatching(/Cook.*No cap/)])
  await press('All')
  expect(textsOf('.px-list-item')[1]).toMatch(/Baker.*Full/)
  await press('My job')
  expect(phone.text()).toContain('No jobs under this filter')
})
