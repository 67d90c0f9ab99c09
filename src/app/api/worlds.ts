import { apiClient } from '@/app/http/api-client'
import { apiPath } from '@/app/http/api-path'
import { LOAD_TIMEOUT, type RequestOptions } from '@/app/http/request'
import { isSince } from '@/app/format/server-time'
import type { Locale } from '@/app/messages/catalogue'
import { deed } from '@/app/sending/deed'
import type { RoleSummary } from './roles'

export interface WorldSummary {
  world_id: string
  name?: string
  locale?: Locale // its residents' language
  created_at: string
  game_day: number
  is_paused: boolean
  role_count: number
  public_role_count: number // how many roles count towards `max_roles`
  max_roles: number
  online_role_count: number
  operate_role_ids?: string[] // ids of the user's own roles
  observe_role_ids?: string[] // ids of the roles that the user may only watch
  role_summaries?: { role_id: string; home_name: string | null }[]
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
  locale: Locale // language of the residents and their texts; can't be changed later
}

/** If there are no worlds yet, the backend may leave out the list. */
export const listWorlds = async (options?: RequestOptions): Promise<{ worlds: WorldSummary[] }> => ({
  worlds: [],
  ...(await apiClient.get<{ worlds?: WorldSummary[] }>('/world/list', { timeout: LOAD_TIMEOUT, ...options })),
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
    async look({ since }, { name }) {
      const { worlds } = await listWorlds()
      return worlds.filter((world) => world.name === name).find(isSince(since)) ?? null
    },
    objectName: ({ name }) => name,
  },
)
