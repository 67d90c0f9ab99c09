import { apiClient } from '@/app/http/api-client'

export interface AdmissionInviteCheck {
  world_id: string
  world_name: string
  used_role_id?: string | null // the role that was created with this invite
}

export const checkAdmissionInvite = (code: string) =>
  apiClient.ask<AdmissionInviteCheck>('/admission-invites/check', { code })
