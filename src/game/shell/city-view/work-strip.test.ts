import '@/app/testing/all-texts'
import { expect, test } from 'vitest'
import type { Engagement } from '@/app/jobs/job-presentation'
import { setLocale } from '@/app/messages/catalogue'
import type { ResolvedJob } from '@/game/core/world/records'
import { workStrip } from './work-strip'

const job = (engagement: Engagement, facts: Partial<ResolvedJob> = {}, tier?: 'primary'): ResolvedJob => ({
  title: engagement,
  posting_id: 'p',
  terms: { engagement, window: { kind: 'flexible' }, tier },
  ...facts,
})

test.each([
  [
    'shows at most the full number of work units',
    [job('unit_work', { full_units: 8, today_units: 10 })],
    { statusKind: 'capped', units: { done: '8', total: '8', progress: 100 } },
  ],
  [
    'shows no progress for a job with 0 work units',
    [job('unit_work', { full_units: 0, can_work_now: true })],
    { statusTone: 'good', units: { progress: 0 } },
  ],
  [
    'shows the working hours, but no work units, outside these hours',
    [job('unit_work', { full_units: 8, window_text: '9–17' })],
    { status: 'Off hours', hours: '9–17', units: undefined },
  ],
  [
    "shows that today's task is settled",
    [job('daily_task', { last_settlement_day: 3 })],
    { status: 'Settled', statusTone: 'muted' },
  ],
  [
    "shows that today's task is not done yet",
    [job('daily_task', { last_settlement_day: 2 })],
    { status: 'Task pending', statusTone: 'warn' },
  ],
  [
    'shows the main job if the resident cannot work now',
    [job('event_driven'), job('self_employed', {}, 'primary')],
    { status: 'Own schedule' },
  ],
  [
    'prefers a job that the resident can do now to the main job',
    [job('self_employed', {}, 'primary'), job('claimed_task', { can_work_now: true, task_in_progress: true })],
    { status: 'Delivering' },
  ],
])('the work strip %s', (_, jobs, expected) => {
  setLocale('en')
  expect(workStrip(jobs, 3)).toMatchObject(expected)
})
