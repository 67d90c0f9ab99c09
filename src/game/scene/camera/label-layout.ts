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

/** Where a name would be, and what it takes up with its title. All in map pixels. */
interface LabelBox extends MapPoint {
  width: number
  titleHeight: number // 0 without a title
  lift: number // of the moment before
}

/** What no label may cover. */
export interface KeptFree {
  x: number // its middle
  width: number
  top: number
  bottom: number
}

// In map pixels. Two who walk side by side are in front by turns, and their labels would keep changing places.
const clearlyInFront = 12

/** By how much each label is lifted. Among neighbours, that of the actor in front stays in its place. */
export function stackLabels(
  labels: readonly LabelBox[],
  gap: number,
  step: number,
  keptFree: readonly KeptFree[] = [],
): number[] {
  const half = step / 3 // of the height of letters
  const lowestFirst = [...keptFree].sort((a, b) => b.bottom - a.bottom)
  function clearOf({ x, width, titleHeight }: LabelBox, y: number): number {
    for (const place of lowestFirst) {
      const isBeside = Math.abs(place.x - x) >= (place.width + width) / 2
      const isAbove = y + half <= place.top
      const isBelow = y - titleHeight - half >= place.bottom
      if (!isBeside && !isAbove && !isBelow) y = place.top - half
    }
    return y
  }
  const standing = ({ y, lift }: LabelBox) => y - Math.min(lift, clearlyInFront)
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
    for (const label of group.sort((a, b) => standing(b) - standing(a))) {
      const placed = clearOf(label, Math.min(label.y, lowest))
      lifts.set(label, label.y - placed)
      lowest = placed - label.titleHeight - step
    }
  }
  return labels.map((label) => lifts.get(label) ?? 0)
}
