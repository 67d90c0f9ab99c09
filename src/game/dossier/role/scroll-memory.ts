import { nextTick, watch, type WatchSource } from 'vue'

interface Scroller {
  getScrollTop(): number
  setScrollTop(offset: number): void
}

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

  function queue(top: number): void {
    pending = { key: pageKey(), top }
    void restore()
  }

  watch(pageKey, (key, left) => {
    offsets.set(left, scroller()?.getScrollTop() ?? 0)
    queue(offsets.get(key) ?? 0)
  })
  watch(content, restore)

  return {
    queueScrollRestore(top: number): void {
      if (top > 0) queue(top)
    },
  }
}
