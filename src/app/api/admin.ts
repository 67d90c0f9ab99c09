/**
 * The requests of the operators' console. Some arguments are not sent to the backend. They are used in messages to the
 * operator, or by `look`, which finds out whether an unanswered request took effect.
 */
import { apiClient } from '@/app/http/api-client'
import { apiPath } from '@/app/http/api-path'
import { isSince } from '@/app/format/server-time'
import { enumLabelTable } from '@/app/labels/enum-labels'
import { forOperator } from '@/app/messages/catalogue'
import { deed } from '@/app/sending/deed'
import { storedUserId } from '@/app/session/session'
import type {
  AdminContentReport,
  AdminLogPage,
  AdminOverview,
  AdminReflectionTask,
  AdminRoleChange,
  AdminRoleMemory,
  AdminRoleProfile,
  AdminRoleState,
  AdminShopOrder,
  AdminUserDetail,
  AdminUserRow,
  AdminWorld,
  AdmissionInvite,
  AdmissionInvitePage,
  BusinessReport,
  BusinessShopDetail,
  BusinessShopPage,
  CityCensusReport,
  FailedPaymentEvent,
  FoodReport,
  ItemCensusReport,
  ItemLedgerReport,
  ItemLineage,
  JobPeoplePage,
  JobsReport,
  MoneyReport,
  SurveyGateSetting,
} from './admin-records'
import type { BusinessKind } from './business-records'
import type { ShopOrderStatus } from './shop'

type Page = {
  offset?: number
  limit?: number
}

export const adminListWorlds = () => apiClient.get<{ items: AdminWorld[] }>('/admin/worlds')

export const adminGetOverview = () => apiClient.get<AdminOverview>('/admin/overview')

/** Without `dayNumber`, loads the newest census. */
export const adminGetCity = (worldId: string, days: number, dayNumber?: number | null) =>
  apiClient.get<CityCensusReport>('/admin/city', { query: { world_id: worldId, days, day_number: dayNumber } })

const getReport = <Report>(path: string, worldId: string, days: number) =>
  apiClient.get<Report>(path, { query: { world_id: worldId, days } })

export const adminGetMoney = (worldId: string, days: number) => getReport<MoneyReport>('/admin/money', worldId, days)

export const adminGetItems = (worldId: string, days: number) =>
  getReport<ItemLedgerReport>('/admin/items', worldId, days)

export const adminGetItemsCensus = (worldId: string, days: number) =>
  getReport<ItemCensusReport>('/admin/items/census', worldId, days)

export const adminGetItemLineage = (worldId: string, batchId: string) =>
  apiClient.get<ItemLineage>('/admin/items/lineage', { query: { world_id: worldId, batch_id: batchId } })

export const adminGetBusiness = (worldId: string, days: number) =>
  getReport<BusinessReport>('/admin/business', worldId, days)

export const adminListBusinessShops = (worldId: string, kind: BusinessKind, query: string, page: Page) =>
  apiClient.get<BusinessShopPage>('/admin/business/shops', { query: { world_id: worldId, kind, query, ...page } })

export const adminGetBusinessShop = (
  worldId: string,
  shop: { owner_role_id: string; place_id: string; instance_id: string },
) => {
  const { owner_role_id, place_id, instance_id } = shop
  const query = { world_id: worldId, owner_role_id, place_id, instance_id }
  return apiClient.get<BusinessShopDetail>('/admin/business/shop', { query })
}

export const adminGetFood = (worldId: string, days: number) => getReport<FoodReport>('/admin/food', worldId, days)

export const adminGetJobsReport = (worldId: string, days: number) =>
  getReport<JobsReport>('/admin/jobs/report', worldId, days)

/** The residents who did the job in the `days` days up to `endDay`. */
export const adminGetJobPeople = (worldId: string, posting: string, days: number, endDay: number, page: Page) =>
  apiClient.get<JobPeoplePage>('/admin/jobs/report/people', {
    query: { world_id: worldId, posting, days, end_day: endDay, ...page },
  })

export const adminListUsers = (query: Page & { search?: string }) =>
  apiClient.get<{ items: AdminUserRow[]; total: number }>('/admin/users', { query })

export const adminGetUser = async (userId: string | number) =>
  apiClient.get<AdminUserDetail>(apiPath`/admin/users/${userId}`)

export const adminBanUser = deed(
  'ban',
  '封禁账号',
  async ({ post }, userId: string | number, reason: string) =>
    post<unknown>(apiPath`/admin/users/${userId}/ban`, { reason }),
  {
    look: async (_, userId) => ((await adminGetUser(userId)).access_state === 'banned' ? {} : null),
    objectName: (userId) => `#${userId}`,
  },
)

export const adminListReports = (query: Page & { status?: AdminContentReport['status'] }) =>
  apiClient.get<{ items: AdminContentReport[]; total: number }>('/admin/reports', { query })

async function findReport(reportId: AdminContentReport['report_id']): Promise<AdminContentReport | undefined> {
  const limit = 50
  for (let offset = 0; ; offset += limit) {
    const { items, total } = await adminListReports({ offset, limit })
    const found = items.find(({ report_id }) => report_id === reportId)
    if (found || offset + limit >= total) return found
  }
}

const OURS = { text: '已结案', isOurs: true }

/** Closes a report. If another operator has closed it first, returns that operator's verdict. */
export const adminResolveReport = deed(
  'verdict',
  '处理举报',
  async ({ post }, reportId: AdminContentReport['report_id'], status: 'reviewed' | 'dismissed', note: string) => {
    await post(apiPath`/admin/reports/${reportId}/resolve`, { status, note })
    return OURS
  },
  {
    objectName: (reportId) => `#${reportId}`,
    lateSuccessText: ({ text }) => text,
    async look(_, reportId, status) {
      const report = await findReport(reportId)
      if (report?.status === 'open') return null
      if (!report || (report.status === status && String(report.resolved_by_user_id) === storedUserId())) return OURS
      const verdict = forOperator(() => enumLabelTable('ReportStatus').get(report.status) ?? report.status)
      const note = report.resolution_note ? `，备注：${report.resolution_note}` : ''
      return { text: `已由 #${report.resolved_by_user_id} 结案：${verdict}${note}`, isOurs: false }
    },
  },
)

export const adminGetRoleState = async (roleId: string) =>
  apiClient.get<AdminRoleState>(apiPath`/admin/roles/${roleId}/state`)

export const adminGetRoleProfile = async (roleId: string) =>
  apiClient.get<{ profile: AdminRoleProfile | null; updated_at: string | null }>(
    apiPath`/admin/roles/${roleId}/profile`,
  )

export const adminGetRoleReflections = async (roleId: string) =>
  apiClient.get<{ items: AdminReflectionTask[] }>(apiPath`/admin/roles/${roleId}/reflections`)

/** Pass the `last` memory of the list to get the next older page. */
export const adminGetRoleMemories = async (
  roleId: string,
  last?: Pick<AdminRoleMemory, 'window_end_day_number' | 'id'> | null,
) =>
  apiClient.get<{ items: AdminRoleMemory[]; total: number }>(apiPath`/admin/roles/${roleId}/memories`, {
    query: { before_day: last?.window_end_day_number, before_id: last?.id },
  })

interface LogPosition {
  current_datetime: string
  id: string | number
}

const getLogPage = (path: string, last?: LogPosition | null) =>
  apiClient.get<AdminLogPage>(path, { query: { before_datetime: last?.current_datetime, before_id: last?.id } })

/** The resident's story as the player reads it. Pass the `last` entry of the list to get the next older page. */
export const adminGetRoleFeedLogs = async (roleId: string, last?: LogPosition | null) =>
  getLogPage(apiPath`/admin/roles/${roleId}/feed-logs`, last)

export const adminGetRoleDecisionLogs = async (roleId: string, last?: LogPosition | null) =>
  getLogPage(apiPath`/admin/roles/${roleId}/decision-logs`, last)

export const adminGetRoleChanges = async (roleId: string) =>
  apiClient.get<{ items: AdminRoleChange[] }>(apiPath`/admin/roles/${roleId}/changes`)

type CommunityQr = Pick<AdminWorld, 'community_group_qr_url'>
type CommunityLink = Pick<AdminWorld, 'community_link_url'>

/** The world that a request is about. Its name is for messages only, and isn't sent. */
export interface NamedWorld {
  worldId: string
  name: string
}

const UPLOAD_TIMEOUT = 60_000 // enough for 5 MB from a phone

async function worldNow(worldId: string): Promise<AdminWorld | undefined> {
  return (await adminListWorlds()).items.find(({ world_id }) => world_id === worldId)
}

/** Each uploaded QR code gets a new URL, so `look` compares the current one with `oldUrl`. */
export const adminUploadCommunityQr = deed(
  'community-qr',
  '上传二维码',
  async ({ put }, { worldId, file }: NamedWorld & { file: File; oldUrl: string | null }): Promise<CommunityQr> => {
    const form = new FormData()
    form.set('file', file)
    return put(apiPath`/admin/worlds/${worldId}/community-group-qr`, form, { timeout: UPLOAD_TIMEOUT })
  },
  {
    async look(_, { worldId, oldUrl }) {
      const world = await worldNow(worldId)
      return world?.community_group_qr_url && world.community_group_qr_url !== oldUrl ? world : null
    },
    objectName: ({ name }) => name,
  },
)

export const adminDeleteCommunityQr = deed(
  'no-community-qr',
  '清除二维码',
  async (client, { worldId }: NamedWorld) =>
    client.delete<CommunityQr>(apiPath`/admin/worlds/${worldId}/community-group-qr`),
  {
    async look(_, { worldId }) {
      const world = await worldNow(worldId)
      return world && !world.community_group_qr_url ? world : null
    },
    objectName: ({ name }) => name,
  },
)

export const adminSetCommunityLink = deed(
  'community-url',
  '保存社区链接',
  async ({ put }, { worldId, url }: NamedWorld & { url: string }) =>
    put<CommunityLink>(apiPath`/admin/worlds/${worldId}/community-link`, { url }),
  {
    async look(_, { worldId, url }) {
      const world = await worldNow(worldId)
      return world?.community_link_url === url ? world : null
    },
    objectName: ({ name }) => name,
  },
)

export const adminDeleteCommunityLink = deed(
  'no-community-url',
  '清除社区链接',
  async (client, { worldId }: NamedWorld) =>
    client.delete<CommunityLink>(apiPath`/admin/worlds/${worldId}/community-link`),
  {
    async look(_, { worldId }) {
      const world = await worldNow(worldId)
      return world && !world.community_link_url ? world : null
    },
    objectName: ({ name }) => name,
  },
)

export const adminListShopOrders = (query: Page & { user_id?: number; status?: ShopOrderStatus }) =>
  apiClient.get<{ orders: AdminShopOrder[]; failed_events: FailedPaymentEvent[] }>('/admin/shop/orders', { query })

/**
 * Returns the user's new balance. The backend applies each `request_id` only once, so a repeated request may add
 * nothing.
 */
export const adminGrantEnergy = deed(
  'grant',
  '给用户',
  async ({ post, id, isRepeat }, grant: { user_id: number; energy: number }) => {
    const { energy } = await post<{ energy: number }>('/admin/shop/grant-energy', { ...grant, request_id: id })
    return { energy, isRepeat }
  },
  { countsOnce: true, objectName: ({ user_id, energy }) => `#${user_id} 发放 ${energy} 能量` },
)

export const adminCreateInvite = deed(
  'world-invite',
  '生成邀请',
  ({ post }, { worldId, note }: NamedWorld & { note: string }) =>
    post<unknown>('/admin/admission-invites', { world_id: worldId, note }),
  {
    /** Finds the new invitation by its note. The backend may have removed the spaces around the note. */
    async look({ since }, { worldId, note }) {
      const { items } = await adminListInvites(worldId)
      return items.filter((invite) => invite.note.trim() === note.trim()).find(isSince(since)) ?? null
    },
    objectName: ({ name }) => name,
  },
)

export const adminListInvites = (worldId: string, beforeId?: AdmissionInvitePage['next_before_id']) =>
  apiClient.get<AdmissionInvitePage>('/admin/admission-invites', { query: { world_id: worldId, before_id: beforeId } })

export async function adminFindInvite(
  worldId: string,
  inviteId: AdmissionInvite['id'],
  beforeId?: AdmissionInvitePage['next_before_id'],
): Promise<AdmissionInvite | null> {
  const { items, next_before_id } = await adminListInvites(worldId, beforeId)
  const found = items.find(({ id }) => id === inviteId)
  return found ?? (next_before_id === null ? null : adminFindInvite(worldId, inviteId, next_before_id))
}

export const adminRevokeInvite = deed(
  'no-world-invite',
  '作废邀请',
  async ({ post }, { inviteId }: { worldId: string; inviteId: AdmissionInvite['id']; code: string }) =>
    post<unknown>(apiPath`/admin/admission-invites/${inviteId}/revoke`),
  {
    async look(_, { worldId, inviteId }) {
      const invite = await adminFindInvite(worldId, inviteId)
      return invite?.status === 'revoked' ? {} : null
    },
    objectName: ({ code }) => code,
  },
)

export const getSurveyGate = () => apiClient.get<SurveyGateSetting>('/admin/survey-gate')

export const setSurveyGate = deed(
  'survey-gate',
  '更新问卷开关',
  ({ put }, enabled: boolean) => put<SurveyGateSetting>('/admin/survey-gate', { enabled }),
  {
    async look(_, enabled) {
      const gate = await getSurveyGate()
      return gate.enabled === enabled ? gate : null
    },
    objectName: (enabled) => (enabled ? '开启' : '关闭'),
  },
)
