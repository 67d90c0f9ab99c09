/**
 * Groups the feed's items into days, and a day's items into steps. A day or step with unchanged items stays the same
 * object, so that a new entry re-renders one step only, however long the story is.
 */
import type { FeedItem } from '@/game/core/story/feed-records'

export interface Run {
  key: string
  items: FeedItem[]
}

export interface StoryDay extends Run {
  number: number
}

function runsOf<Key>(items: FeedItem[], keyOf: (item: FeedItem) => Key): [key: Key, items: FeedItem[]][] {
  const runs: [Key, FeedItem[]][] = []
  for (const item of items) {
    const [key, last] = [keyOf(item), runs.at(-1)]
    if (last?.[0] === key) last[1].push(item)
    else runs.push([key, [item]])
  }
  return runs
}

function keepUnchanged<Kept extends Run>(runs: Kept[], before: Kept[]): Kept[] {
  const known = new Map(before.map((run) => [run.key, run]))
  return runs.map((run) => {
    const old = known.get(run.key)
    return old?.items.length === run.items.length && old.items.every((item, at) => item === run.items[at]) ? old : run
  })
}

/** Groups items by day. An event that began before the oldest loaded day is listed under the oldest loaded day. */
export function storyDays(items: FeedItem[], oldestDay: number | null, before: StoryDay[] = []): StoryDay[] {
  const days = runsOf(items, (item) => Math.max(item.game_time.day_number, oldestDay ?? 1))
  return keepUnchanged(
    days.map(([number, ofDay]) => ({ key: `day-${number}`, number, items: ofDay })),
    before,
  )
}

/** Groups items that began at the same time into a step. */
export function storySteps(items: FeedItem[], before: Run[] = []): Run[] {
  const steps = runsOf(items, (item) => item.game_time.current_datetime)
  return keepUnchanged(
    steps.map(([key, ofStep]) => ({ key, items: ofStep })),
    before,
  )
}
