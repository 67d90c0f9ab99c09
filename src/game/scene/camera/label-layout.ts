/** Whose names are shown, and how those that would cover one another are stacked. */
import type { MapPoint } from '../map/map-data'

const maxNameLabels = 6

/** The viewer's own, then those it cares for. */
export function pickLabelled(
  viewerId: string | null,
  priorityIds: readonly string[],
  hasLabel: (actorId: string) => boolean,
): Set<string> {
  const wanted = new Set(viewerId ? [viewerId, ...priorityIds] : priorityIds)
  return new Set([...wanted].filter(hasLabel).slice(0, maxNameLabels))
}

/** An actor's point, with the room that its name and title take. All in map pixels. */
interface LabelBox extends MapPoint {
  width: number
  titleHeight: number // 0 without a title
}

// What an emote takes up, in map pixels from where the name of whoever has it would be.
const emote = { above: 28, below: 9, width: 30 }

/**
 * By how much each label is lifted. Among neighbours, that of the actor in front stays in its place. `emotes` are the
 * points of the actors who have one: no label covers it.
 */
export function stackLabels(
  labels: readonly LabelBox[],
  gap: number,
  step: number,
  emotes: readonly MapPoint[] = [],
): number[] {
  const half = step / 3 // of the height of letters
  const lowestFirst = [...emotes].sort((a, b) => b.y - a.y)
  function clearOfEmotes({ x, width, titleHeight }: LabelBox, y: number): number {
    for (const other of lowestFirst) {
      const isBeside = Math.abs(other.x - x) >= (emote.width + width) / 2
      const isAbove = y + half <= other.y - emote.above
      const isBelow = y - titleHeight - half >= other.y + emote.below
      if (!isBeside && !isAbove && !isBelow) y = other.y - emote.above - half
    }
    return y
  }
  const groups: LabelBox[][] = []
  let last: LabelBox | undefined
  for (const label of [...labels].sort((a, b) => a.x - b.x)) {
    if (!last || label.x - last.x > (label.width + last.width) / 2 + gap) groups.push([])
    groups.at(-1)!.push(label)
    last = label
  }
  const lifts = new Map<LabelBox, number>()
  for (const group of groups) {
    let lowest = Infinity // the lowest line still free
    for (const label of group.sort((a, b) => b.y - a.y)) {
      const placed = clearOfEmotes(label, Math.min(label.y, lowest))
      lifts.set(label, label.y - placed)
      lowest = placed - label.titleHeight - step
    }
  }
  return labels.map((label) => lifts.get(label) ?? 0)
}
