/** The operators' requests. */
import { apiClient } from '@/app/http/api-client'
import { apiPath } from '@/app/http/api-path'
import { deed } from '@/app/sending/deed'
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

/** A page of a list; absent parts are left to the backend. */
type Page = {
  offset?: number
  limit?: number
}

// --- worlds and their reports

export const adminListWorlds = () => apiClient.get<{ items: AdminWorld[] }>('/admin/worlds')

export const adminGetOverview = () => apiClient.get<AdminOverview>('/admin/overview')

/** The census of one day, or the newest without a day. */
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

/** Who held the posting within the days up to `endDay`. */
export const adminGetJobPeople = (worldId: string, posting: string, days: number, endDay: number, page: Page) =>
  apiClient.get<JobPeoplePage>('/admin/jobs/report/people', {
    query: { world_id: worldId, posting, days, end_day: endDay, ...page },
  })

// --- players and their roles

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
    isSo: async (userId) => ((await adminGetUser(userId)).access_state === 'banned' ? {} : null),
    naming: (userId) => `#${userId}`,
  },
)

export const adminListReports = (query: Page & { status?: AdminContentReport['status'] }) =>
  apiClient.get<{ items: AdminContentReport[]; total: number }>('/admin/reports', { query })

export const adminResolveReport = deed(
  'verdict',
  '处理举报',
  async ({ post }, reportId: number, status: 'reviewed' | 'dismissed', note: string) =>
    post<unknown>(apiPath`/admin/reports/${reportId}/resolve`, { status, note }),
  {
    naming: (reportId) => `#${reportId}`,
    async isSo(reportId, status) {
      const limit = 50
      for (let offset = 0; ; offset += limit) {
        const { items, total } = await adminListReports({ status, offset, limit })
        if (items.some(({ report_id }) => report_id === reportId)) return {}
        if (offset + limit >= total) return null
      }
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

/** Older pages follow the last memory held. */
export const adminGetRoleMemories = async (
  roleId: string,
  last?: Pick<AdminRoleMemory, 'window_end_day_number' | 'id'> | null,
) =>
  apiClient.get<{ items: AdminRoleMemory[]; total: number }>(apiPath`/admin/roles/${roleId}/memories`, {
    query: { before_day: last?.window_end_day_number, before_id: last?.id },
  })

interface LogPosition {
  current_datetime: string
  id: number
}

const getLogPage = (path: string, last?: LogPosition | null) =>
  apiClient.get<AdminLogPage>(path, { query: { before_datetime: last?.current_datetime, before_id: last?.id } })

/** The story as its player reads it; older pages follow the last entry held. */
export const adminGetRoleFeedLogs = async (roleId: string, last?: LogPosition | null) =>
  getLogPage(apiPath`/admin/roles/${roleId}/feed-logs`, last)

export const adminGetRoleDecisionLogs = async (roleId: string, last?: LogPosition | null) =>
  getLogPage(apiPath`/admin/roles/${roleId}/decision-logs`, last)

export const adminGetRoleChanges = async (roleId: string) =>
  apiClient.get<{ items: AdminRoleChange[] }>(apiPath`/admin/roles/${roleId}/changes`)

// --- a world's community entry

type CommunityQr = Pick<AdminWorld, 'community_group_qr_url'>
type CommunityLink = Pick<AdminWorld, 'community_link_url'>

const UPLOAD_TIMEOUT = 60_000 // 5 MB, from a phone

async function worldNow(worldId: string): Promise<AdminWorld | undefined> {
  return (await adminListWorlds()).items.find(({ world_id }) => world_id === worldId)
}

export const adminUploadCommunityQr = deed(
  'community-picture',
  '上传二维码',
  async ({ put }, worldId: string, file: File): Promise<CommunityQr> => {
    const form = new FormData()
    form.set('file', file)
    return put(apiPath`/admin/worlds/${worldId}/community-group-qr`, form, { timeout: UPLOAD_TIMEOUT })
  },
  {
    staysInPage: true,
    about: (worldId) => worldId,
    // Every upload gets an address of its own.
    async traces(worldId) {
      const address = (await worldNow(worldId))?.community_group_qr_url
      return address ? [{ id: address, receipt: { community_group_qr_url: address } }] : []
    },
  },
)

export const adminDeleteCommunityQr = deed(
  'no-community-picture',
  '清除二维码',
  async (hands, worldId: string) => hands.delete<CommunityQr>(apiPath`/admin/worlds/${worldId}/community-group-qr`),
  {
    async isSo(worldId) {
      const world = await worldNow(worldId)
      return world && !world.community_group_qr_url ? world : null
    },
  },
)

export const adminSetCommunityLink = deed(
  'community-link',
  '保存社区链接',
  async ({ put }, worldId: string, url: string) =>
    put<CommunityLink>(apiPath`/admin/worlds/${worldId}/community-link`, { url }),
  {
    about: (worldId) => worldId,
    async isSo(worldId, url) {
      const world = await worldNow(worldId)
      return world?.community_link_url === url ? world : null
    },
  },
)

export const adminDeleteCommunityLink = deed(
  'no-community-link',
  '清除社区链接',
  async (hands, worldId: string) => hands.delete<CommunityLink>(apiPath`/admin/worlds/${worldId}/community-link`),
  {
    async isSo(worldId) {
      const world = await worldNow(worldId)
      return world && !world.community_link_url ? world : null
    },
  },
)

// --- shop, invites and survey

export const adminListShopOrders = (query: Page & { user_id?: number; status?: ShopOrderStatus }) =>
  apiClient.get<{ orders: AdminShopOrder[]; failed_events: FailedPaymentEvent[] }>('/admin/shop/orders', { query })

/** Answers the user's balance. One id grants once. */
export const adminGrantEnergy = deed(
  'grant',
  '发放能量',
  ({ post, id }, grant: { user_id: number; energy: number }) =>
    post<{ energy: number }>('/admin/shop/grant-energy', { ...grant, request_id: id }),
  { naming: ({ user_id, energy }) => `#${user_id} +${energy}` },
)

export const adminCreateInvite = deed(
  'invite',
  '生成邀请',
  ({ post }, worldId: string, note: string) => post<unknown>('/admin/admission-invites', { world_id: worldId, note }),
  {
    async traces(worldId, note) {
      const { items } = await adminListInvites(worldId)
      return items.filter((invite) => invite.note === note).map(({ id }) => ({ id, receipt: {} }))
    },
  },
)

export const adminListInvites = (worldId: string, beforeId?: number | null) =>
  apiClient.get<AdmissionInvitePage>('/admin/admission-invites', { query: { world_id: worldId, before_id: beforeId } })

export const adminRevokeInvite = deed(
  'no-invite',
  '作废邀请',
  async ({ post }, _worldId: string, inviteId: number) =>
    post<unknown>(apiPath`/admin/admission-invites/${inviteId}/revoke`),
  {
    async isSo(worldId, inviteId) {
      const { items } = await adminListInvites(worldId, inviteId + 1) // begins with it
      return items.some(({ id, status }) => id === inviteId && status === 'revoked') ? {} : null
    },
  },
)

export const getSurveyGate = () => apiClient.get<SurveyGateSetting>('/admin/survey-gate')

export const setSurveyGate = deed(
  'survey-gate',
  '更新问卷开关',
  ({ put }, enabled: boolean) => put<SurveyGateSetting>('/admin/survey-gate', { enabled }),
  {
    about: () => '',
    async isSo(enabled) {
      const gate = await getSurveyGate()
      return gate.enabled === enabled ? gate : null
    },
  },
)
