/** A player's residents, which the backend calls roles. */
import { apiClient } from '@/app/http/api-client'
import { apiPath } from '@/app/http/api-path'
import type { RequestOptions } from '@/app/http/request'
import { currentLocale } from '@/app/messages/catalogue'
import { deed } from '@/app/sending/deed'
import { isAdmin } from '@/app/session/session'
import type { Appearance } from '@/game/core/world/records'
import type { RoleEntryGrant } from './select-role'

export type RoleStatus = 'initializing' | 'reactivating' | 'online' | 'offline'
export type RetirementReason = 'inactive' | 'banned' | 'account_deleted' | 'player_deleted'

export interface RoleSummary {
  role_id: string
  role_name: string
  world_id: string
  world_name: string
  status?: RoleStatus
  retirement_reason?: RetirementReason | null
  pending_deletion: boolean
  can_operate: boolean
  access_level?: 'operate' | 'observe'
  is_player_owned: boolean
  home_name: string | null
  last_active_at: string | null // in UTC if it names no time zone
  month_card_expires_at: string | null
}

export interface RoleList {
  roles: RoleSummary[]
  creation_blocked_reason: string | null // shown to the player
}

/** One choice that the player makes for a new resident or a new personality, with its options. */
export interface CreationDimension {
  key: string // for a personality dimension: 'temperament', 'social', 'conduct' or 'voice'
  name: string
  hint: string
  mode: 'single' | 'multi'
  min: number // how many options must be chosen, for `multi`
  max: number
  personality: boolean
  options: CreationOption[]
}

interface CreationOption {
  value: string
  label: string
  card?: CreationOptionCard // only for options of the personality
}

interface CreationOptionCard {
  cost: string // a text about the disadvantage of this choice
  mood?: string
  gist: string
  traits: string[]
  quotes: string[]
}

export type PersonalitySelection = Record<string, string> // dimension key → option value

export interface RoleCreationRequest {
  invite_code?: string
  name: string
  gender: 'male' | 'female'
  tags: Record<string, string | string[]>
  appearance: Appearance
  world_id: string
}

export const getRoleCreationTags = (worldId: string) =>
  apiClient.get<{ dimensions: CreationDimension[] }>('/role/creation-tags', {
    query: { world_id: worldId, locale: currentLocale() },
  })

export type NewcomerGrant = RoleEntryGrant & { role_name: string }

/** A resident whose creation was requested. `beside` has the ids of the residents that the player had before. */
export interface Newcomer {
  name: string
  worldId: string
  beside: string[]
}

export const findNewcomer = ({ roles }: RoleList, { name, worldId, beside }: Newcomer): RoleSummary | undefined =>
  roles.find((role) => role.world_id === worldId && role.role_name === name && !beside.includes(role.role_id))

export async function lookForNewcomer(newcomer: Newcomer): Promise<NewcomerGrant | null> {
  const made = findNewcomer(await listRoles(), newcomer)
  const nothingMore = { community_group_qr_url: null, community_link_url: null, needs_entry_confirmation: false }
  return made ? { world_id: made.world_id, role_id: made.role_id, role_name: made.role_name, ...nothingMore } : null
}

export const submitRoleCreation = deed(
  'resident',
  'pregame.role_create.ctx_create_role',
  async ({ post, id }, request: RoleCreationRequest, _beside: string[] = []): Promise<NewcomerGrant> => ({
    ...(await post<RoleEntryGrant>('/role/create', { ...request, request_id: id })),
    role_name: request.name,
  }),
  {
    countsOnce: true,
    look: (_, { name, world_id: worldId }, beside = []) => lookForNewcomer({ name, worldId, beside }),
    objectName: ({ name }) => name,
  },
)

export const listRoles = (options?: RequestOptions) => apiClient.get<RoleList>('/role/list', options)

export const deleteRole = deed(
  'no-resident',
  'pregame.role_select.ctx_delete_role',
  async ({ post }, roleId: string, nameConfirmation: string) =>
    post<unknown>(apiPath`/role/${roleId}/delete`, { name_confirmation: nameConfirmation }),
  {
    async look(_, roleId) {
      const role = (await listRoles()).roles.find(({ role_id }) => role_id === roleId)
      if (!role && isAdmin()) throw new Error("The list has only the operator's own residents")
      return !role || role.pending_deletion || role.retirement_reason ? {} : null
    },
    objectName: (_, name) => name,
  },
)
