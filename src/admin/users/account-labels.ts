import type { AdminUserRow } from '@/app/api/admin-records'
import { worldDisplayName } from '../admin-format'
import { lookUp, retirementReasonInfo, type StatusInfo } from '../state/status-tables'

const accessStateTable: Record<AdminUserRow['access_state'], StatusInfo> = {
  active: { label: '可访问', tone: 'good' },
  banned: { label: '已封禁', tone: 'danger' },
  deleted: { label: '已注销', tone: 'neutral' },
}

export const accessStateInfo = (state: string) => lookUp(accessStateTable, '账号状态', state)

export const roleHoverText = (role: AdminUserRow['roles'][number]): string =>
  worldDisplayName(role) + (role.retirement_reason ? ` · ${retirementReasonInfo(role.retirement_reason).hint}` : '')
