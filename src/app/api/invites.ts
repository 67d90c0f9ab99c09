import { apiClient } from '@/app/http/api-client'

export interface AdmissionInviteCheck {
  world_id: string
  world_name: string
  used_role_id?: string | null
}

export const checkAdmissionInvite = (code: string) =>
  apiClient.readByPost<AdmissionInviteCheck>('/admission-invites/check', { code })
