/*
 * Checks the job texts against a report built from the small test world with a window of seven
 * days. One job from that report serves as a template: the tests spread it and override only the
 * fields under test. The main concern is that missing data shows as a dash, while a real zero
 * stays a figure.
 */
import { expect, test } from 'vitest'
import { jobsReport } from '../../../../local-world/state/console/jobs-report'
import { smallWorld } from '../testing/small-world'
import { coverageWarning, dayNote, demandFacts, jobTiles, payFacts, windowText } from './job-figures'

const report = jobsReport(smallWorld(), 7)
const job = report.jobs[0]!

test('job figures that were not collected show a dash; unpaid wages show a warning', () => {
  // The slice keeps the income and unpaid wages tiles and drops the two whose values are plain
  // counts.
  const totals = (...jobs: (typeof job)[]) => jobTiles({ ...report, jobs }).slice(1, 3)
  const uncollected = { ...job, amounts: null }
  const owing = { ...job, amounts: { ...job.amounts!, income: 1200.25, wages_owed: 3 } }
  expect(totals(uncollected)).toMatchObject([{ value: '—' }, { value: '—', tone: undefined }])
  // The uncollected job is skipped instead of blanking the sum: 2 × 1200.25 gives 2,400.5 and 2 ×
  // 3 gives 6.
  expect(totals(uncollected, owing, owing)).toMatchObject([{ value: '2,400.5 元' }, { value: '6 元', tone: 'warn' }])
  expect(payFacts(uncollected).map(({ value }) => value)).toEqual(['—', '—', '—'])
})

// The third case has income for another posting only, so even a complete day counts as not
// collected for the cook.
test.each([
  [{ cook: 0 }, true, '第 4 日 · 0 元 · 完整游戏日'],
  [{ cook: 12 }, false, '第 4 日 · 12 元 · 部分日小计'],
  [{ other: 12 }, true, '第 4 日 · — · 尚未采集'],
  [null, true, '第 4 日 · — · 尚未采集'],
])('a day with the job income %j (complete: %s) shows "%s"', (income, complete, note) =>
  expect(dayNote({ day_number: 4, income, complete }, 'cook')).toBe(note),
)

test('a job report that covers fewer days than requested says how many', () => {
  expect(windowText(report)).toBe('第 1—1 游戏日')
  expect(coverageWarning(report)?.detail).toContain('1/7 日有记录，1 日完整。')
  expect(coverageWarning({ ...report, full_days: 7 })).toBeNull()
})

test('coaches have no demand figure; deliveries by the platform are listed only if there were any', () => {
  const values = (posting_id: string, system_fallback: number) =>
    demandFacts({ ...job, posting_id, demand: { requested: 9, system_fallback } }).map(({ value }) => value)
  // The 9 requests are dropped for the coach, and a fallback count of 0 adds no fourth entry.
  expect(values('job:fitness.coach', 0)).toEqual(['—', '0', '0'])
  expect(values('job:service.restaurant_courier', 2)).toEqual(['9', '0', '0', '2'])
})
