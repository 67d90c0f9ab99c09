/** Texts for the side column of a role's page: the role's health, pay and place, and where the data comes from. */
import type { AdminRoleJob, AdminRoleState } from '@/app/api/admin-records'
import { formatMoney } from '@/app/format/money'
import { uncovered } from '@/app/labels/display-gaps'
import { bodyPartLabel, discomfortLevelLabel, enumLabel } from '@/app/labels/enum-labels'
import { lookUp, type StatusInfo } from '../state/status-tables'

const dataSourceTable: Record<AdminRoleState['data_source'], StatusInfo & { hint: string }> = {
  delivery: { label: '实时交付', tone: 'good', hint: '读的是世界当前交付的角色状态' },
  recovery_snapshot: { label: '恢复快照', tone: 'warn', hint: '世界交付不可用，读的是最近一次存档，可能落后于世界' },
}

export const dataSourceInfo = (source: string) => lookUp(dataSourceTable, '数据来源', source)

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

export function bodyMeter({ body_state }: AdminRoleState, key: 'stamina' | 'full_degree'): number {
  const value = body_state?.[key]
  if (typeof value !== 'number') throw new Error(`角色身体状态缺少 ${key}`)
  return value
}

export function placeOf({ location }: AdminRoleState): string {
  if (typeof location?.place_id !== 'string') throw new Error('角色位置缺少 place_id')
  return location.place_id
}
