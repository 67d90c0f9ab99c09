import { jobStatusTones, jobWorkStatus, jobWorkStatusLabel } from '@/app/jobs/job-presentation'
import { uncovered } from '@/app/labels/display-gaps'
import { translate } from '@/app/messages/catalogue'
import type { ResolvedJob } from '@/game/core/world/records'

type Status = { label: string; tone: 'good' | 'info' | 'warn' | 'muted' }

const status = (label: string, tone: Status['tone']): Status => ({ label: translate(label), tone })

export function jobStatus(job: ResolvedJob, currentDay: number): Status {
  const { engagement } = job.terms
  switch (engagement) {
    case 'event_driven':
      return status('dossier.role.status_coach_flexible', 'good')
    case 'self_employed':
      return status('dossier.role.status_self_employed', 'good')
    case 'claimed_task':
      return job.task_in_progress
        ? status('dossier.role.status_delivering', 'info')
        : status('dossier.role.status_can_take_orders', 'good')
    case 'daily_task':
      return job.last_settlement_day === currentDay
        ? status('dossier.role.status_settled', 'muted')
        : status('dossier.role.status_task_pending', 'warn')
    case 'unit_work': {
      const now = jobWorkStatus({ ...job, can_work_now: job.can_work_now ?? false })
      return { label: jobWorkStatusLabel(now), tone: jobStatusTones[now] }
    }
    default:
      return uncovered('参与方式', engagement)
  }
}
