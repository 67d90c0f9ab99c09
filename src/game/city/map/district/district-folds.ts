import { reactive } from 'vue'
import type { RankedEntry, RankedGroup } from './map-ranking'

export type DistrictFolds = ReturnType<typeof createDistrictFolds>

/** What the player has opened, shut and paged through in one district. It outlasts the folds that it hides. */
export function createDistrictFolds() {
  const chosen = reactive(new Map<string, boolean>())
  const pages = reactive(new Map<string, number>()) // beyond the first of each list
  const revealed = reactive(new Set<string>())
  return {
    isOpen: (fold: string, byItself = false): boolean => chosen.get(fold) ?? byItself,
    setOpen: (fold: string, open: boolean): void => void chosen.set(fold, open),
    pagesOf: (list: string): number => pages.get(list) ?? 0,
    addPage: (list: string): void => void pages.set(list, (pages.get(list) ?? 0) + 1),
    /** Empty compounds and zones are gathered in one fold. */
    isGathered: (entry: RankedEntry): entry is RankedGroup =>
      entry.type === 'group' && !!entry.container && !entry.peopleCount && !entry.isViewing && !revealed.has(entry.id),

    /** Takes one of them out, and opens it. */
    reveal(group: string, from: string): void {
      revealed.add(group)
      chosen.set(group, true).set(from, false)
    },
  }
}
