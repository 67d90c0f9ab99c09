import { nextTick, watch, type WatchSource } from 'vue'
import type { Scroller } from '../return-place'

/** Every page is found as it was left. An offset beyond what has loaded so far is tried again when `content` changes. */
export function useScrollMemory(scroller: () => Scroller | null, pageKey: () => string, content: WatchSource) {
  const offsets = new Map<string, number>()
  let pending: { key: string; top: number } | null = null

  async function restore(): Promise<void> {
    await nextTick()
    if (pending?.key !== pageKey()) pending = null
    if (!pending) return
    scroller()?.setScrollTop(pending.top)
    if ((scroller()?.getScrollTop() ?? 0) >= pending.top) pending = null
  }

  function queueScrollRestore(top: number): void {
    pending = { key: pageKey(), top }
    void restore()
  }

  watch(pageKey, (key, left) => {
    offsets.set(left, scroller()?.getScrollTop() ?? 0)
    queueScrollRestore(offsets.get(key) ?? 0)
  })
  watch(content, restore)

  return { queueScrollRestore }
}
