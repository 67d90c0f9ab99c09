/*
 * Starts a list at six entries, grows it by ten, and resets it when a resetBy source changes.
 */
import { watch, type WatchSource } from 'vue'
import { useProgressiveList } from '@/ui-kit/scrolling/progressive-list'

export function useShortList<Item>(source: () => readonly Item[], resetBy: WatchSource[] = []) {
  const list = useProgressiveList(source, { initialCount: 6, batchSize: 10 })
  watch(resetBy, list.reset)
  return list
}
