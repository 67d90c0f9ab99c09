/**
 * Labels and colours for the backend's states. An unknown state throws, because the backend's API must have changed.
 */
import type { AdminWorld } from '@/app/api/admin-records'
import type { RetirementReason, RoleStatus } from '@/app/api/roles'

export type Tone = 'neutral' | 'accent' | 'good' | 'warn' | 'danger'

export interface StatusInfo {
  label: string
  tone: Tone
}

export function lookUp<Row>(table: Readonly<Record<string, Row>>, subject: string, value: string): Row {
  const row = Object.hasOwn(table, value) ? table[value] : undefined
  if (row === undefined) throw new Error(`未覆盖的${subject}: ${value}`)
  return row
}

const WORLD_HEALTH: Record<AdminWorld['health'], StatusInfo> = {
  running: { label: '运行中', tone: 'good' },
  paused: { label: '已暂停', tone: 'danger' },
  delivery_stale: { label: '交付过旧', tone: 'warn' },
}

const RETIREMENT_REASONS: Record<RetirementReason, StatusInfo & { hint: string }> = {
  inactive: { label: '离线退场', tone: 'warn', hint: '长期离线退场，玩家再次选角可回归' },
  banned: { label: '封禁退场', tone: 'danger', hint: '账号封禁退场，不可回归' },
  account_deleted: { label: '注销退场', tone: 'neutral', hint: '账号注销退场，不可回归' },
  player_deleted: { label: '玩家删除', tone: 'neutral', hint: '玩家删除了这个角色' },
}

const ROLE_STATUSES: Record<RoleStatus, StatusInfo> = {
  initializing: { label: '未登场', tone: 'neutral' },
  reactivating: { label: '回归中', tone: 'accent' },
  online: { label: '在线', tone: 'good' },
  offline: { label: '下线', tone: 'neutral' },
}

export const worldHealthInfo = (health: string) => lookUp(WORLD_HEALTH, '世界状态', health)
export const retirementReasonInfo = (reason: string) => lookUp(RETIREMENT_REASONS, '退场原因', reason)
export const roleStatusInfo = (status: string) => lookUp(ROLE_STATUSES, '角色状态', status)
