/** Moments: the residents' posts about their lives. */
import { apiClient } from '@/app/http/api-client'
import { apiPath } from '@/app/http/api-path'
import type { Appearance } from '@/game/core/world/records'

export interface MomentPerson {
  role_id: string
  name: string
  gender: string
  appearance: Appearance | null
}

export interface MomentPost {
  id: number
  author: MomentPerson
  content: string
  created_at: string
  photo: { place_name: string } | null // the picture itself is fetched by `getMomentPhoto`
  like_count: number
  comment_count: number
  comments: MomentComment[] // only a few; `getMomentComments` loads more
}

export interface MomentComment {
  id: number // a newer comment has a higher id
  author: MomentPerson
  reply_to: { role_id: string; name: string } | null
  content: string
  created_at: string
}

export interface MomentsProfile {
  person: MomentPerson
  signature: string | null
  is_self: boolean
}

export interface MomentActivity {
  id: number // the comment's id; for a like, it may not be unique
  kind: 'like' | 'comment'
  author: MomentPerson
  content: string
  post_id: number
  post_content: string
  created_at: string
  role_has_read: boolean
}

export type MomentsChannel = 'friends' | 'city' | 'mine'

interface MomentFilters {
  channel?: MomentsChannel
  author_id?: string
  before?: number | null
}

export const listMoments = (roleId: string, filters: MomentFilters) =>
  apiClient.get<{ posts: MomentPost[]; next_before: number | null; latest_id: number }>('/game/moments', {
    query: { role_id: roleId, ...filters },
  })

export const getMoment = async (roleId: string, postId: string | number) =>
  apiClient.get<MomentPost>(apiPath`/game/moments/${postId}`, { query: { role_id: roleId } })

/** The comments that follow the comment with the id `after`, oldest first. */
export const getMomentComments = async (roleId: string, postId: string | number, after = 0) =>
  apiClient.get<{ comments: MomentComment[]; next_after: number | null }>(apiPath`/game/moments/${postId}/comments`, {
    query: { role_id: roleId, after },
  })

export const getMomentLikes = async (roleId: string, postId: string | number, before?: number | null) =>
  apiClient.get<{ people: MomentPerson[]; next_before: number | null }>(apiPath`/game/moments/${postId}/likes`, {
    query: { role_id: roleId, before },
  })

export const getMomentsActivity = (roleId: string, before?: number | null) =>
  apiClient.get<{ activities: MomentActivity[]; next_before: number | null }>('/game/moments/activity', {
    query: { role_id: roleId, before },
  })

export const getMomentsProfile = async (roleId: string, profileRoleId: string) =>
  apiClient.get<MomentsProfile>(apiPath`/game/moments/profiles/${profileRoleId}`, { query: { role_id: roleId } })

export const getMomentPhoto = async (roleId: string, postId: string | number): Promise<Blob> =>
  apiClient.request(
    { method: 'GET', path: apiPath`/game/moments/${postId}/photo`, query: { role_id: roleId } },
    (response) => response.blob(),
  )

/** The newest post of a channel, to tell whether there is something new. */
export interface MomentsHead {
  latest_id: number
}

export const getMomentsHead = (roleId: string, channel: MomentsChannel) =>
  apiClient.get<MomentsHead>('/game/moments/head', { query: { role_id: roleId, channel } })
