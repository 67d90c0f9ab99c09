/**
 * Requests for the apps on the resident's phone, and for the marketplace. If a function takes `heldVersion`, its answer
 * is null if the client's copy is still current.
 */
import { apiClient } from '@/app/http/api-client'
import { apiPath } from '@/app/http/api-path'
import type { MyBusinessPayload } from './business-records'
import type {
  DeliveryOrder,
  FurnitureOrder,
  GroupChatMessage,
  MessagePage,
  PhoneAppPayloads,
  PhoneAppResponse,
  PhoneContact,
  SmsMessage,
  SmsThreadSummary,
  StallListing,
} from './phone-records'

type Version = PhoneAppResponse<unknown>['version']

const getVersioned = <Payload>(path: string, roleId: string, heldVersion?: Version | null) =>
  apiClient.get<PhoneAppResponse<Payload> | null>(path, {
    query: { role_id: roleId, known_version: heldVersion === '' ? null : heldVersion },
    acceptNotModified: true,
  })

export const getPhoneApp = async <App extends keyof PhoneAppPayloads>(
  roleId: string,
  app: App,
  heldVersion?: Version | null,
) => getVersioned<PhoneAppPayloads[App]>(apiPath`/game/phone/apps/${app}`, roleId, heldVersion)

export const getContacts = (roleId: string, heldVersion?: Version | null) =>
  getVersioned<{ contacts: PhoneContact[] }>('/game/phone/contacts', roleId, heldVersion)

export const getDeliveryOrders = (roleId: string, heldVersion?: Version | null) =>
  getVersioned<{ orders: DeliveryOrder[] }>('/game/phone/delivery/orders', roleId, heldVersion)

export const getShoppingOrders = (roleId: string, heldVersion?: Version | null) =>
  getVersioned<{ furniture_orders: FurnitureOrder[] }>('/game/phone/shopping/orders', roleId, heldVersion)

export const getMyBusiness = (roleId: string, heldVersion?: Version | null) =>
  getVersioned<MyBusinessPayload>('/game/phone/my-business', roleId, heldVersion)

export const listSmsThreads = (roleId: string) =>
  apiClient.get<{ threads: SmsThreadSummary[] }>('/game/phone/sms/threads', { query: { role_id: roleId } })

interface PageOptions {
  limit: number
  beforeMessageId?: string | number | null
}

export const getSmsThread = (roleId: string, threadId: string, { limit, beforeMessageId }: PageOptions) =>
  apiClient.get<MessagePage<SmsMessage>>('/game/phone/sms/thread', {
    query: { role_id: roleId, thread_id: threadId, limit, before_message_id: beforeMessageId },
  })

export const getGroupMessages = (roleId: string, scope: 'unit' | 'compound', { limit, beforeMessageId }: PageOptions) =>
  apiClient.get<MessagePage<GroupChatMessage>>('/game/phone/group/messages', {
    query: { role_id: roleId, scope, limit, before_message_id: beforeMessageId },
  })

interface MarketplaceFilter {
  category?: string | null
  mine?: boolean
  stallId?: string | null
  sort?: string
  cursor?: string | null
  limit?: number
}

export const listMarketplace = (
  roleId: string,
  { category, mine, stallId, sort = 'price', cursor, limit = 30 }: MarketplaceFilter = {},
) =>
  apiClient.get<{ listings: StallListing[]; next_cursor: string | null }>('/game/phone/apps/marketplace/listings', {
    query: {
      role_id: roleId,
      category: category || null,
      mine: mine || null,
      stall_id: stallId,
      sort,
      cursor: cursor || null,
      limit,
    },
  })
