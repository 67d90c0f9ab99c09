/** The singer app on the resident's phone. Its texts may come in both languages; `localizeOnce` picks one. */
import { apiClient } from '@/app/http/api-client'
import { apiPath } from '@/app/http/api-path'
import type { EnumValue } from '@/app/labels/enum-labels'

export interface SingerAppPayload {
  skill: string
  active: boolean // false: the resident's career as a singer has ended
  fans_count: number
  following_count: number
  fans: MusicPerson[] // only the first page, like `following` and `songs`
  following: MusicPerson[]
  songs: SingerSong[]
  next_song_cursor: Cursor
  setlist: SingerSong[]
  setlist_limit: number
  concerts: SingerConcert[]
  pending_agreements: string[] // texts about concerts that are agreed, but not booked yet
}

export interface MusicPerson {
  role_id: string
  name: string
}

export interface SingerSong {
  song_id: string
  title: string
  rarity: EnumValue<'SongRarity'>
}

export interface SingerConcert {
  concert_id: string
  venue_name: string
  starts_at: string
  closes_at: string
  fee: number
  status: string // "performing" while on stage
}

export interface SongDetail {
  lyrics: string
  materials: { stage: EnumValue<'SongDraftStage'>; text: string }[]
}

export interface MusicHistoryEntry {
  event_id: string
  title: string
  description: string
}

type Cursor = string | null

export const getSingerApp = (roleId: string) =>
  apiClient.get<{ payload: SingerAppPayload }>('/game/phone/singer', { query: { role_id: roleId } })

export const listSongs = (roleId: string, before?: Cursor) =>
  apiClient.get<{ songs: SingerSong[]; next_cursor: Cursor }>('/game/music/songs', {
    query: { role_id: roleId, before: before || null },
  })

export const getSong = async (roleId: string, songId: string) =>
  apiClient.get<SongDetail>(apiPath`/game/music/songs/${songId}`, { query: { role_id: roleId } })

/** Returns the singers that the resident follows, or the resident's fans if `following` is false. */
export const listMusicPeople = (roleId: string, following: boolean, after?: Cursor) =>
  apiClient.get<{ people: MusicPerson[]; next_cursor: Cursor }>('/game/music/people', {
    query: { role_id: roleId, following, after: after || null },
  })

export const getMusicHistory = (roleId: string, before?: Cursor) =>
  apiClient.get<{ entries: MusicHistoryEntry[]; next_cursor: Cursor }>('/game/music/history', {
    query: { role_id: roleId, before: before || null },
  })
