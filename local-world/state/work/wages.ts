/** Pays wages, and records the hours and the income of each working day. */
import { hoursOf, postingOf } from '../../catalogue/work/jobs'
import { dayOf } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import { say } from '../../ground/words'
import type { Resident } from '../../memory'
import { earn, type Deal } from '../money/purse'
import { shareWage } from '../player/remittances'
import type { Job } from '../records'
import { payProfitShare } from './profit-share'

const SETTLEMENTS_KEPT = 7

const WAGES = say('Wages', '工钱')

function payOf({ job, place }: Resident): Deal {
  if (!job) return { kind: 'business_wage', party: place, what: WAGES }
  const { paidAs } = postingOf(job.posting)
  return paidAs ? { kind: paidAs, party: job.place } : { kind: 'system_wage', party: 'payroll', what: WAGES }
}

/** Pays for a shift. `hourly` is the pay of residents without a job, who work for themselves or help out. */
export function payShift(stage: Stage, me: Resident, hours: number, shift: { card?: string; hourly: number }): number {
  const { job } = me
  const today = dayOf(stage.world.time)
  const wage = Math.round(hours * (job ? postingOf(job.posting).hourly : shift.hourly))
  if (job) noteWork(job, today, hours, wage)
  me.footprints.employment ??= today
  earn(stage, me, wage, { ...payOf(me), card: shift.card })
  shareWage(stage, me, wage)
  return wage + payProfitShare(stage, me, hours, shift.card)
}

function noteWork(job: Job, day_number: number, hours: number, wage: number) {
  const { settlements, posting: posting_id } = job
  if (settlements.at(-1)?.day_number !== day_number) {
    settlements.push({ kind: 'performance', day_number, posting_id, income: 0, units: 0, full_units: hoursOf(job) })
    settlements.splice(0, settlements.length - SETTLEMENTS_KEPT)
    job.daysWorked += 1
  }
  const today = settlements.at(-1)!
  today.income += wage
  today.units = Math.round((today.units + hours) * 10) / 10
  today.performance_ratio = Math.min(1, Math.round((today.units / hoursOf(job)) * 100) / 100)
}
