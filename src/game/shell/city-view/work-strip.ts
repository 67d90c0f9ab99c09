/** The resident's job of the moment, in a few words. */
import { jobStatusTones, jobWorkStatus, jobWorkStatusLabel, type JobWorkStatus } from '@/app/jobs/job-presentation'
import { formatUnits } from '@/app/jobs/job-settlements'
import { uncovered } from '@/app/labels/display-gaps'
import { translate } from '@/app/messages/catalogue'
import type { ResolvedJob } from '@/game/core/world/records'

export interface WorkStrip {
  title: string
  hours: string
  status: string
  statusTone: 'muted' | 'info' | 'good' | 'warn'
  statusKind?: JobWorkStatus // of work that is counted in units
  units?: { done: string; total: string; progress: number } // while they matter
}

export function workStrip(jobs: readonly ResolvedJob[], day: number): WorkStrip | null {
  const job = jobs.find((held) => held.can_work_now) ?? jobs.find((held) => held.terms.tier === 'primary') ?? jobs[0]
  if (!job) return null
  const strip = (status: string, statusTone: WorkStrip['statusTone']) => ({
    title: job.title,
    hours: '',
    status,
    statusTone,
  })
  switch (job.terms.engagement) {
    case 'daily_task':
      return job.last_settlement_day === day
        ? strip(translate('dossier.role.status_settled'), 'muted')
        : strip(translate('dossier.role.status_task_pending'), 'warn')
    case 'claimed_task':
      return job.task_in_progress
        ? strip(translate('dossier.role.status_delivering'), 'info')
        : strip(translate('dossier.role.status_can_take_orders'), 'good')
    case 'event_driven':
      return strip(translate('dossier.role.status_coach_flexible'), 'good')
    case 'self_employed':
      return strip(translate('dossier.role.status_self_employed'), 'good')
    case 'unit_work':
      return unitWork(job)
    default:
      return uncovered('参与方式', job.terms.engagement)
  }
}

function unitWork(job: ResolvedJob): WorkStrip {
  const statusKind = jobWorkStatus({ ...job, can_work_now: job.can_work_now ?? false })
  const total = job.full_units ?? 0
  const done = Math.min(total, job.today_units ?? 0)
  const units = {
    done: formatUnits(done),
    total: formatUnits(total),
    progress: total && Math.round((done / total) * 100),
  }
  return {
    title: job.title,
    hours: job.window_text ?? '',
    status: jobWorkStatusLabel(statusKind),
    statusTone: jobStatusTones[statusKind],
    statusKind,
    units: statusKind === 'off_window' ? undefined : units,
  }
}
