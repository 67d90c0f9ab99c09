/** What the investigation page says of a role's body, job and records. */
import type { AdminLogEntry, AdminReflectionTask, AdminRoleJob, AdminRoleState } from '@/app/api/admin-records'
import { formatMoney } from '@/app/format/money'
import { uncovered } from '@/app/jobs/job-presentation'
import { bodyPartLabel, discomfortLevelLabel, enumLabel } from '@/app/labels/enum-labels'
import { lookUp, type StatusInfo } from '../state/status-tables'

export const roleTabLabels = {
  decisions: '决策日志',
  feed: '玩家看到的经历',
  profile: '档案',
  memories: '长期记忆',
  reflections: '反思任务',
  changes: '每日变化',
}

export type RoleTab = keyof typeof roleTabLabels

const dataSourceTable: Record<AdminRoleState['data_source'], StatusInfo & { hint: string }> = {
  delivery: { label: '实时交付', tone: 'good', hint: '读的是世界当前交付的角色状态' },
  recovery_snapshot: { label: '恢复快照', tone: 'warn', hint: '世界交付不可用，读的是最近一次存档，可能落后于世界' },
}

const logTypeTable: Record<AdminLogEntry['record_type'], StatusInfo> = {
  decision: { label: '决策', tone: 'accent' },
  narrative: { label: '经历', tone: 'neutral' },
  system_notice: { label: '通知', tone: 'neutral' },
}

const reflectionStatusTable: Record<AdminReflectionTask['status'], StatusInfo> = {
  pending: { label: '排队中', tone: 'neutral' },
  running: { label: '进行中', tone: 'accent' },
  completed: { label: '已完成', tone: 'good' },
  failed: { label: '失败', tone: 'danger' },
  skipped: { label: '已跳过', tone: 'warn' },
}

const memoryWriteTable = { completed: '已写入', skipped: '未写入' }

export const dataSourceInfo = (source: string) => lookUp(dataSourceTable, '数据来源', source)
export const logTypeInfo = (type: string) => lookUp(logTypeTable, '日志类型', type)
export const reflectionStatusInfo = (status: string) => lookUp(reflectionStatusTable, '反思任务状态', status)
export const memoryWriteText = (status: string | null): string =>
  status === null ? '等待中' : lookUp(memoryWriteTable, '记忆写入状态', status)

export function compensationText({ terms: { compensation: pay } }: Pick<AdminRoleJob, 'terms'>): string {
  const { kind } = pay
  switch (kind) {
    case 'order_hourly':
      return '按订单时薪结算'
    case 'fixed_per_task':
      return `每单 ${formatMoney(pay.task_amount)}`
    case 'performance_daily':
      return `每日 ${formatMoney(pay.daily_amount)}`
    case 'hourly':
      return `每小时 ${formatMoney(pay.hourly_amount)}`
    case 'base_profit_share':
      return `每日保底 ${formatMoney(pay.base_daily_amount)} + 利润分成`
    case 'commission':
      return '业务提成'
    case 'sales_revenue':
      return '无工资，卖产出'
    case 'audience_support':
      return '听众自愿打赏'
    default:
      return uncovered('薪酬方式', kind)
  }
}

export function bodySummary({ body_state, data_source }: Pick<AdminRoleState, 'body_state' | 'data_source'>): string {
  if (!body_state) return ''
  const { sick_state: sick, injury, days_without_bath: unwashed } = body_state
  const parts = [
    sick &&
      (data_source === 'delivery'
        ? bodyPartLabel(sick.body_part) + discomfortLevelLabel(sick.discomfort)
        : sick.symptom),
    injury && enumLabel('InjuryKind', injury.kind),
    !sick && !injury && '无伤病',
    (unwashed ?? 0) >= 3 && '久未洗澡，卫生不适',
  ]
  return parts.filter(Boolean).join('；')
}

export const meterTone = (value: number) => (value < 30 ? 'danger' : value < 70 ? 'warn' : 'good')

export function bodyMeter({ body_state }: AdminRoleState, key: 'stamina' | 'full_degree'): number {
  const value = body_state?.[key]
  if (typeof value !== 'number') throw new Error(`角色身体状态缺少 ${key}`)
  return value
}

export function placeOf({ location }: AdminRoleState): string {
  if (typeof location?.place_id !== 'string') throw new Error('角色位置缺少 place_id')
  return location.place_id
}

export const shortenId = (id: string): string => (id.length > 8 ? `${id.slice(0, 8)}…` : id)

const monthDayClock = (time: string) => time.slice(5, 16).replace('T', ' ')

export const reflectionWindow = (task: AdminReflectionTask): string =>
  `${monthDayClock(task.window_start_current_datetime ?? '') || '开始'} → ${monthDayClock(task.window_end_current_datetime)}`

export function groupLogsByDay<Entry extends { day_number: number }>(entries: Entry[]) {
  const groups: { day: number; entries: Entry[] }[] = []
  for (const entry of entries) {
    const last = groups.at(-1)
    if (last?.day === entry.day_number) last.entries.push(entry)
    else groups.push({ day: entry.day_number, entries: [entry] })
  }
  return groups
}

export function describeChanges(changes: Record<string, unknown>): string {
  const written = Object.entries(changes).map(
    ([key, value]) => `${key}: ${typeof value === 'object' ? JSON.stringify(value) : String(value)}`,
  )
  return written.join(' · ') || '无结构化变化'
}
