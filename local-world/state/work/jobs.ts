import type { JobPosting, JobTerms } from '@/app/jobs/job-presentation'
import { JobPostingID } from '@/app/labels/data/work'
import type { JobContract } from '@/game/core/world/records'
import { hoursOf, isPosting, postingOf, POSTINGS, type PostingId, type Shift } from '../../catalogue/work/jobs'
import { fill, labelOf, say, type Locale } from '../../ground/words'
import type { World } from '../../memory'
import type { Job } from '../records'
import { hasBegun, isOnShift, shiftText } from './shifts'

function termsOf(id: PostingId, shift: Shift): JobTerms {
  const { from, to, days } = shift
  const { hourly, ownPace, side, sharesProfit } = postingOf(id)
  const tier = side ? 'side' : 'primary'
  if (ownPace) {
    return { tier, engagement: 'self_employed', window: { kind: 'flexible' }, compensation: { kind: 'sales_revenue' } }
  }
  return {
    tier,
    engagement: 'unit_work',
    window: { kind: 'fixed', days, segments: [{ start_hour: from, end_hour: to, end_day_offset: Number(to < from) }] },
    compensation: sharesProfit
      ? { kind: 'base_profit_share', base_daily_amount: hourly * hoursOf(shift) }
      : { kind: 'hourly', hourly_amount: hourly },
  }
}

export const jobTitle = (id: PostingId) => labelOf(JobPostingID[id])

export const jobPostings = (locale: Locale): JobPosting[] =>
  Object.keys(POSTINGS)
    .filter(isPosting)
    .map((id) => {
      const posting = postingOf(id)
      const { description, needs, ownPace } = posting
      return {
        id,
        title: jobTitle(id)[locale],
        description: description[locale],
        level: needs ? 'junior' : 'entry',
        required_skills: needs ? [{ skill_type: needs[0], min_level: needs[1] }] : [],
        terms: termsOf(id, posting),
        pay_text: ownPace?.[locale] ?? null,
      }
    })

/** The client gets no settlements of jobs without fixed hours. `units` doesn't include hours beyond the shift. */
export const settlementsOf = ({ posting, settlements }: Job) =>
  (postingOf(posting).ownPace ? [] : settlements).map((day) => ({
    ...day,
    units: Math.min(day.units, day.full_units ?? day.units),
    job_title: jobTitle(posting),
  }))

const FROM_TOMORROW = say('From tomorrow, {hours}', '明天起 {hours}')

export function contract({ keptUntil, ...world }: World, job: Job, locale: Locale = world.locale): JobContract {
  const hours = shiftText(job)
  const full_units = hoursOf(job)
  const today_units = Math.round(job.hoursToday * 10) / 10
  return {
    posting_id: job.posting,
    work_place_id: job.place,
    terms: termsOf(job.posting, job),
    window_text: hours && !hasBegun(job, keptUntil) ? fill(FROM_TOMORROW, { hours })[locale] : hours,
    days_worked: job.daysWorked,
    last_settlement_day: job.settlements.at(-1)?.day_number ?? null,
    today_units,
    full_units,
    can_work_now: hasBegun(job, keptUntil) && isOnShift(job, keptUntil) && today_units < full_units,
  }
}
