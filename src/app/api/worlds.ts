/** Choosing a world and a role in it, and making new ones. */
import { apiClient } from '@/app/http/api-client'
import { apiPath } from '@/app/http/api-path'
import { LOAD_TIMEOUT } from '@/app/http/request'
import { currentLocale, type Locale } from '@/app/messages/catalogue'
import { deed } from '@/app/sending/deed'
import type { Appearance } from '@/game/core/world/records'
import type { RoleEntryGrant } from './select-role'

export interface WorldSummary {
  world_id: string
  name?: string
  locale?: Locale // that its residents speak, where the backend tells
  created_at: string
  game_day: number
  is_paused: boolean
  role_count: number
  public_role_count: number // of those that count against `max_roles`
  max_roles: number
  online_role_count: number
  operate_role_ids?: string[] // the user's own
  observe_role_ids?: string[] // those the user may only watch
  role_summaries?: { role_id: string; home_name: string | null }[]
}

export type RoleStatus = 'initializing' | 'reactivating' | 'online' | 'offline'
export type RetirementReason = 'inactive' | 'banned' | 'account_deleted' | 'player_deleted'

export interface RoleSummary {
  role_id: string
  role_name: string
  world_id: string
  world_name: string
  status: RoleStatus
  retirement_reason: RetirementReason | null
  pending_deletion: boolean
  can_operate: boolean
  access_level?: 'operate' | 'observe'
  is_player_owned: boolean
  home_name: string | null
  last_active_at: string | null // UTC; the zone may be missing
  month_card_expires_at: string | null
}

export interface RoleList {
  roles: RoleSummary[]
  creation_blocked_reason: string | null // shown in place of the way to a new role
}

export interface WorldInfo {
  name: string
  roles: (Partial<RoleSummary> & Pick<RoleSummary, 'role_id' | 'role_name'>)[]
}

export interface WorldCharacterCounts {
  role_count: number
  public_role_count: number
  max_roles: number
}

interface WorldCreateRequest {
  name: string
  locale: Locale // of the residents and their texts, for good
}

/** What a new resident's player chooses between. */
export interface CreationDimension {
  key: string // temperament, social, conduct or voice for the personality
  name: string
  hint: string
  mode: 'single' | 'multi'
  min: number // of the values chosen, for `multi`
  max: number
  personality: boolean
  options: CreationOption[]
}

interface CreationOption {
  value: string
  label: string
  card?: CreationOptionCard // with the options of the personality
}

interface CreationOptionCard {
  cost: string // what the choice costs the resident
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

/** Where there is none yet, the list may be missing. */
export const listWorlds = async (): Promise<{ worlds: WorldSummary[] }> => ({
  worlds: [],
  ...(await apiClient.get<{ worlds?: WorldSummary[] }>('/world/list', { timeout: LOAD_TIMEOUT })),
})

export const getWorldInfo = async (worldId: string) =>
  apiClient.get<WorldInfo>(apiPath`/world/${worldId}/info`, { timeout: LOAD_TIMEOUT })

export const listWorldCharacters = async (worldId: string) =>
  apiClient.get<WorldCharacterCounts>(apiPath`/role/world/${worldId}/characters`, { timeout: LOAD_TIMEOUT })

export const submitWorldCreation = deed(
  'world',
  'pregame.world_create.ctx_create_world',
  ({ post }, request: WorldCreateRequest) => post<unknown>('/world/create', request),
  {
    async traces({ name }) {
      const { worlds } = await listWorlds()
      return worlds.filter((world) => world.name === name).map(({ world_id: id }) => ({ id, receipt: {} }))
    },
  },
)

export const getRoleCreationTags = (worldId: string) =>
  apiClient.get<{ dimensions: CreationDimension[] }>('/role/creation-tags', {
    query: { world_id: worldId, locale: currentLocale() },
  })

/** One id makes one resident. */
export const submitRoleCreation = deed(
  'resident',
  'pregame.role_create.ctx_create_role',
  ({ post, id }, request: RoleCreationRequest) => post<RoleEntryGrant>('/role/create', { ...request, request_id: id }),
  {
    about: ({ world_id }) => world_id,
    naming: ({ name }) => name,
    isAlone: true,
  },
)

export const listRoles = () => apiClient.get<RoleList>('/role/list')

export const deleteRole = deed(
  'no-resident',
  'pregame.role_select.ctx_delete_role',
  async ({ post }, roleId: string, nameConfirmation: string) =>
    post<unknown>(apiPath`/role/${roleId}/delete`, { name_confirmation: nameConfirmation }),
  {
    async isSo(roleId) {
      const role = (await listRoles()).roles.find(({ role_id }) => role_id === roleId)
      return !role || role.pending_deletion || role.retirement_reason !== null ? {} : null
    },
  },
)
