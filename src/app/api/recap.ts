import { apiClient } from '@/app/http/api-client'
import type { EnumValue } from '@/app/labels/enum-labels'
import type { SystemText } from '@/game/core/world/texts-in-two-languages'

/** What happened since the player left or, without a recent absence, since the resident arrived. But see `clamped`. */
export interface RecapData {
  anchor_kind: string // "since_leave": since the player left; any other value: since the resident's arrival
  anchor_game_time: { current_datetime: string; day_number?: number }
  now_game_time: { current_datetime: string }
  clamped: boolean // true: the recap begins later than `anchor_kind` says, because that was too long ago
  away_real_minutes: number | null
  timeline: RecapEvent[]
  money_delta?: number
  player_replies: { count: number; latest_content: string; latest_game_time: { current_datetime: string } } | null
}

export interface RecapEvent {
  group: EnumValue<'RoleEventGroup'>
  day_number: number
  time_label: string
  text: SystemText
  log_jump: LogJumpTarget | null
}

export interface LogJumpTarget {
  record_entry_ids?: number[]
  record_ids?: string[]
  aggregate_ids?: string[]
  fallback_current_datetime?: string | null
}

export const getRecap = (roleId: string) => apiClient.get<RecapData>('/game/recap', { query: { role_id: roleId } })
