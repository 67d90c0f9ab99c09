/** Sums up in one number or a few words how today is going in the resident's job. */
import {
  compactMoneyText,
  dailyWorkState,
  formatUnits,
  moneyText,
  type WorkSettlement,
} from '@/app/jobs/job-settlements'
import type { WorkMode } from '@/app/jobs/work-modes'
import { translate } from '@/app/messages/catalogue'
import type { ResolvedJob } from '@/game/core/world/records'
import type { TradingAccount } from '@/game/core/world/role-details'

interface Focus {
  label: string
  value: string
  detail: string
  percent?: number // how much of a full day's work is done; only some jobs show it
}

/**
 * What a focus is worked out from. While the current day has no settlement, today is null, so the
 * builders below must cope with that. The status is a finished label, used as the detail where a
 * job has nothing more telling to say.
 */
interface Day {
  job: ResolvedJob
  today: WorkSettlement | null
  account?: TradingAccount | null
  status: string
}

/**
 * These are texts for display. Calculations such as percentOf must use the raw figures of the job.
 */
const unitsOf = ({ today_units, full_units }: ResolvedJob) => ({
  done: formatUnits(today_units),
  full: formatUnits(full_units),
})
/**
 * Gives undefined if full_units is missing or 0, which avoids a division by zero and leaves the
 * percentage out. Missing today_units count as 0. The result is not capped: 6 of 8 units give 75,
 * but 12 of 8 give 150.
 */
const percentOf = ({ today_units = 0, full_units }: ResolvedJob) =>
  full_units ? Math.round((today_units / full_units) * 100) : undefined

/**
 * The attendance text depends only on whether today has a settlement. State and payment text both
 * come from dailyWorkState, which also accepts null.
 */
function dailyTask({ today }: Day): Focus {
  const { state, paymentText } = dailyWorkState(today)
  const attendance = today
    ? translate('dossier.role.attendance_settled_today')
    : translate('dossier.role.attendance_daily_task_in_progress')
  return { label: translate('dossier.role.focus_daily_task'), value: state, detail: `${attendance} · ${paymentText}` }
}

const performance = ({ job, status }: Day): Focus => ({
  label: translate('dossier.role.focus_units'),
  value: translate('dossier.role.focus_units_value', unitsOf(job)),
  detail: status,
  percent: percentOf(job),
})

/**
 * A mode without an entry here falls back to performance in todaysFocus, so a new mode works
 * before it gets its own texts.
 */
const BY_MODE: Partial<Record<WorkMode, (day: Day) => Focus>> = {
  coach: () => ({
    label: translate('dossier.role.focus_coach'),
    value: translate('dossier.role.focus_coach_value'),
    detail: translate('dossier.role.focus_coach_detail'),
  }),
  renovator: ({ today }) => ({
    label: translate('dossier.role.focus_renovation'),
    value: translate('dossier.role.focus_renovation_value', { hours: formatUnits(today?.worked_hours) }),
    detail: translate('dossier.role.focus_renovation_detail', { income: moneyText(today?.income ?? 0) }),
  }),
  farmer: () => ({
    label: translate('dossier.role.focus_farmer'),
    value: translate('dossier.role.focus_farmer_value'),
    detail: translate('dossier.role.focus_farmer_detail'),
  }),
  courier: ({ today }) => ({
    label: translate('dossier.role.focus_orders'),
    value: translate('dossier.role.focus_orders_value', { n: today?.completed_orders ?? 0 }),
    detail: translate('dossier.role.focus_courier_detail', { income: moneyText(today?.income ?? 0) }),
  }),
  // The value shows the units done as arrests. Wrongful arrests come from today's settlement and,
  // if there are any, push the status out of the detail. Number() makes the count comparable even
  // if it arrives as text.
  police({ job, today, status }) {
    const [{ done, full }, wrongful] = [unitsOf(job), Number(today?.wrongful_arrest_count ?? 0)]
    return {
      label: translate('dossier.role.focus_arrests'),
      value: translate('dossier.role.focus_arrests_value', { n: done, full }),
      detail: wrongful > 0 ? translate('dossier.role.focus_wrongful_arrests', { n: wrongful }) : status,
      percent: percentOf(job),
    }
  },
  // Without an account, cash and the number of positions are both shown as 0. Positions are
  // counted by their keys, whatever each one holds.
  trader: ({ job, account }) => ({
    label: translate('dossier.role.focus_cash'),
    value: compactMoneyText(account?.cash ?? 0),
    detail: [
      translate('dossier.role.focus_units_done', unitsOf(job)),
      translate('dossier.role.focus_positions', { n: Object.keys(account?.portfolio?.positions ?? {}).length }),
    ].join(' · '),
  }),
  staff({ job, today, status }) {
    // This text is used only if today has a settlement. Before that it would say "owed" for a day
    // not yet settled, so the detail shows the status instead.
    const wages = today?.wage_paid ? translate('dossier.job.wage_paid') : translate('dossier.job.wage_owed')
    return {
      label: translate('dossier.role.focus_hours'),
      value: translate('dossier.role.focus_hours_value', unitsOf(job)),
      detail: translate('dossier.role.focus_staff_detail', {
        n: today?.piece_count ?? 0,
        state: today ? wages : status,
      }),
      percent: percentOf(job),
    }
  },
}

/**
 * The engagement is checked before the mode, so a daily task gets the daily task focus even if its
 * mode has an entry in BY_MODE.
 */
export const todaysFocus = (mode: WorkMode, day: Day): Focus =>
  (day.job.terms.engagement === 'daily_task' ? dailyTask : (BY_MODE[mode] ?? performance))(day)
