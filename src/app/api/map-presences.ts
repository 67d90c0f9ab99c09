import { apiClient } from '@/app/http/api-client'

export interface MapPresence {
  place_id: string
  name: string
  gender: string
}

export const getMapPresences = (roleId: string) =>
  apiClient.get<{ presences: Record<string, MapPresence> }>('/game/map/presences', { query: { role_id: roleId } })
