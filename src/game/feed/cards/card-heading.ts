/*
 * Produces the category and time texts for the heading of an event card. An event's activity takes
 * part in both: it settles the category before phases are examined, and its status decides how a
 * time range is worded.
 */
import { translate } from '@/app/messages/catalogue'
import type { EventFeedItem } from '@/game/core/story/feed-records'
import type { GameTime } from '@/game/core/world/records'

export function groupCategoryLabel({ activity, timeline_blocks: blocks }: EventFeedItem): string {
  if (activity) return translate('feed.category_activity')
  const phase = blocks.find((block) => block.kind === 'phase')?.phase
  if (!phase) return translate('feed.category_moment')
  switch (phase.kind) {
    case 'activity':
      return translate('feed.category_activity')
    case 'event':
      return translate('feed.category_moment')
    case 'shared_context':
      return translate('feed.category_shared')
    case 'interaction':
      return translate(phase.interaction_type === 'phone' ? 'feed.category_phone' : 'feed.category_interaction')
    default:
      throw new Error(`Unknown feed phase kind: ${String(phase.kind)}`)
  }
}

export const withDay = (time: GameTime) => `${translate('common.day_n', { n: time.day_number })} ${time.modern_time}`

/**
 * A paused activity counts as going on; an event without an activity does not.
 */
const goesOn = ({ activity }: EventFeedItem): boolean => activity?.status === 'active' || activity?.status === 'paused'

export function groupTimeText(group: EventFeedItem): string {
  const { game_time: from, updated_game_time: to } = group
  if (from.current_datetime === to.current_datetime) return from.modern_time
  // Days are named when the two ends differ in day: "Day 1 08:00—Day 2 01:00", but "08:00—09:30"
  // within one day. Ongoing activities read "08:00 · updated to 09:30" instead.
  const [start, end] = [from, to].map((time) => (from.day_number === to.day_number ? time.modern_time : withDay(time)))
  return goesOn(group) ? translate('feed.time_updated_to', { start, end }) : `${start}—${end}`
}
