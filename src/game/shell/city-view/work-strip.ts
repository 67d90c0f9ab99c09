/** Summarises the resident's current job in a few words. */
import { jobWorkStatus, type JobWorkStatus } from '@/app/jobs/job-presentation'
import { formatUnits } from '@/app/jobs/job-settlements'
import type { ResolvedJob } from '@/game/core/world/records'
import { jobStatus } from '@/game/shared/jobs/job-status'

export interface WorkStrip {
  title: string
  hours: string
  status: string
  statusTone: 'muted' | 'info' | 'good' | 'warn'
  statusKind?: JobWorkStatus // only for work that is counted in units
  units?: { done: string; total: string; progress: number } // missing for other work, and for `off_window`
}

export function workStrip(jobs: readonly ResolvedJob[], day: number): WorkStrip | null {
  const job = jobs.find((held) => held.can_work_now) ?? jobs.find((held) => held.terms.tier === 'primary') ?? jobs[0]
  if (!job) return null
  const { label, tone } = jobStatus(job, day)
  const strip = { title: job.title, hours: '', status: label, statusTone: tone }
  return job.terms.engagement === 'unit_work' ? { ...strip, ...unitWork(job) } : strip
}

function unitWork(job: ResolvedJob): Partial<WorkStrip> {
  const statusKind = jobWorkStatus({ ...job, can_work_now: job.can_work_now ?? false })
  const total = job.full_units ?? 0
  const done = Math.min(total, job.today_units ?? 0)
  const units = {
    done: formatUnits(done),
    total: formatUnits(total),
    progress: total && Math.round((done / total) * 100),
  }
  return { hours: job.window_text ?? '', statusKind, units: statusKind === 'off_window' ? undefined : units }
}
