import { ref, watch } from 'vue'
import { useGameStore } from '@/game/core/stores/game-store'

/** Counts the entries that were added at the end of the story since the reader was last there. */
export function useNewItems(isAtEnd: () => boolean) {
  const game = useGameStore()
  const count = ref(0)

  /** Counts the story's entries, without those that are still in the NowPanel. */
  function countStory(): number {
    const { nowCard, pendingNotices } = game.feedStream
    const present = [nowCard ?? [], pendingNotices].flat()
    return present.reduce((entries, item) => entries - item.record_entry_ids.length, game.feedEntryCount)
  }

  let counted = countStory()
  watch(
    () => game.feedEntryCount,
    () => {
      const before = counted
      counted = countStory()
      if (counted > before && (isAtEnd() || game.logsLoading)) return
      count.value = Math.max(0, count.value + counted - before)
    },
    { flush: 'sync' },
  )
  return count
}
