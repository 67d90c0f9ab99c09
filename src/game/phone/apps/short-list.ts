import { watch, type WatchSource } from 'vue'
import { useProgressiveList } from '@/ui-kit/scrolling/progressive-list'

/** Shows the first rows of a list, and more on request. Shortens it again when one of `resetBy` changes. */
export function useShortList<Item>(source: () => readonly Item[], resetBy: WatchSource[]) {
  const list = useProgressiveList(source, { initialCount: 6, batchSize: 10 })
  watch(resetBy, list.reset)
  return list
}
