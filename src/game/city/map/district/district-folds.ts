import { reactive } from 'vue'
import type { RankedEntry, RankedGroup } from './map-ranking'

export type DistrictFolds = ReturnType<typeof createDistrictFolds>

export function createDistrictFolds() {
  const chosen = reactive(new Map<string, boolean>())
  const pages = reactive(new Map<string, number>()) // list → how many pages are shown beyond the first
  const revealed = reactive(new Set<string>())
  return {
    isOpen: (fold: string, byItself = false): boolean => chosen.get(fold) ?? byItself,
    setOpen: (fold: string, open: boolean): void => void chosen.set(fold, open),
    pagesOf: (list: string): number => pages.get(list) ?? 0,
    addPage: (list: string): void => void pages.set(list, (pages.get(list) ?? 0) + 1),
    /** Whether a group is in the collapsible list of empty groups: compounds and zones without people. */
    isInEmptyFold: (entry: RankedEntry): entry is RankedGroup =>
      entry.type === 'group' && !!entry.container && !entry.peopleCount && !entry.isViewing && !revealed.has(entry.id),

    /** Moves a group out of the list of empty groups. `from` is the id of that list. */
    reveal(group: string, from: string): void {
      revealed.add(group)
      chosen.set(group, true).set(from, false)
    },
  }
}
