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
    [job('unit_work', { full_units: 8, today_units: 10 })],
    { statusKind: 'capped', units: { done: '8', total: '8', progress: 100 } },
  ],
  [[job('unit_work', { full_units: 0, can_work_now: true })], { statusTone: 'good', units: { progress: 0 } }],
  [
    [job('unit_work', { full_units: 8, window_text: '9–17' })],
    { status: 'Off hours', hours: '9–17', units: undefined },
  ],
  [[job('daily_task', { last_settlement_day: 3 })], { status: 'Settled', statusTone: 'muted' }],
  [[job('daily_task', { last_settlement_day: 2 })], { status: 'Task pending', statusTone: 'warn' }],
  [[job('event_driven'), job('self_employed', {}, 'primary')], { status: 'Own schedule' }],
  [
    [job('self_employed', {}, 'primary'), job('claimed_task', { can_work_now: true, task_in_progress: true })],
    { status: 'Delivering' },
  ],
])('the work strip shows the current job and its status (%#)', (jobs, expected) => {
  setLocale('en')
  expect(workStrip(jobs, 3)).toMatchObject(expected)
})
