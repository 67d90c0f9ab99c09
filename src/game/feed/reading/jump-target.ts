/** Where in the story a jump from another surface leads. */
import type { FeedItem } from '@/game/core/story/feed-records'
import type { LogJump } from '@/game/navigation/ui-state'
import type { StoryDay } from './story-days'

const entryIds = (ids: unknown): number[] =>
  Array.isArray(ids) ? ids.map(Number).filter((id) => Number.isSafeInteger(id) && id > 0) : []

export const jumpNames = (ids: readonly unknown[] | null | undefined): string[] =>
  (ids ?? []).filter(Boolean).map(String)

export function recordIdsOverlap(first: unknown, second: unknown): boolean {
  const ids = new Set(entryIds(first))
  return entryIds(second).some((id) => ids.has(id))
}

export const isJumpTarget = (item: FeedItem, jump: LogJump): boolean =>
  recordIdsOverlap(item.record_entry_ids, jump.record_entry_ids) ||
  (item.kind === 'event' && jumpNames(jump.aggregate_ids).includes(item.aggregate_id))

function atTime<Thing>(
  things: Thing[],
  timeOf: (thing: Thing) => string | undefined,
  time: LogJump['fallback_current_datetime'],
) {
  return time ? (things.filter((thing) => (timeOf(thing) ?? '') <= time).at(-1) ?? things[0]) : undefined
}

export function jumpTargetDay(days: StoryDay[], jump: LogJump): StoryDay | undefined {
  return (
    days.find(({ items }) => items.some((item) => isJumpTarget(item, jump))) ??
    atTime(days, ({ items }) => items[0]?.game_time.current_datetime, jump.fallback_current_datetime)
  )
}

/** Finds the element to scroll to: by entry, or else by record, by event or by time. */
export function findJumpTarget(feed: HTMLElement, items: FeedItem[], jump: LogJump): HTMLElement | undefined {
  const marked = (attribute: string) => [...feed.querySelectorAll<HTMLElement>(`[${attribute}]`)]
  const named = (attribute: string, ids: string[]) =>
    marked(attribute).find((element) => ids.includes(element.getAttribute(attribute) ?? ''))
  const groups = items.filter((item) => recordIdsOverlap(item.record_entry_ids, jump.record_entry_ids))
  return (
    named(
      'data-group-id',
      groups.map((item) => item.group_id),
    ) ??
    named('data-record-id', jumpNames(jump.record_ids)) ??
    named('data-aggregate-id', jumpNames(jump.aggregate_ids)) ??
    atTime(marked('data-step-time'), (step) => step.dataset.stepTime, jump.fallback_current_datetime)
  )
}
