import type { EventFeedItem } from '@/game/core/story/feed-records'
import { withDay } from '../cards/group-heading'

/** When the card began, and how far it has come. */
export function nowTimecode({ game_time: from, updated_game_time: to }: EventFeedItem): string {
  if (from.current_datetime === to.current_datetime) return from.modern_time
  return `${from.modern_time} → ${from.day_number === to.day_number ? to.modern_time : withDay(to)}`
}
