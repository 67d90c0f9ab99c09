import { apiClient } from '@/app/http/api-client'
import type { Appearance } from '@/game/core/world/records'

export interface RelationshipMap {
  roles: RelationshipMapRole[]
  communities: { community_id: string; member_ids: string[]; core_role_ids: string[] }[]
  edges: { role_id_a: string; role_id_b: string; closeness: 'close' | 'frequent' | 'known' }[]
}

export interface RelationshipMapRole {
  role_id: string
  name: string
  gender: string
  appearance: Appearance | null
  community_id: string | null
  connection_ids: string[] // ids of the residents whom this one often meets
}

export const getRelationshipMap = (worldId: string, viewerRoleId: string) =>
  apiClient.get<RelationshipMap>('/game/relationship-map', {
    query: { world_id: worldId, viewer_role_id: viewerRoleId },
  })
