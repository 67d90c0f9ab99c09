import { nextTick, watch, type WatchSource } from 'vue'

interface Scroller {
  getScrollTop(): number
  setScrollTop(offset: number): void
}

interface Page {
  id: string
  depth: number // 0 for a surface's own pages, more for drill-downs
}

/** Opens each page at its top. When a drill-down closes, the page below it gets its former scroll position back. */
export function useDrilldownScroll(shell: () => Scroller | null, page: () => Page): void {
  const left = new Map<string, number>()

  watch([() => page().id, () => page().depth], async ([id, depth], [idBefore, depthBefore]) => {
    const scroller = shell()
    if (!scroller) return
    if (depth > depthBefore) left.set(idBefore, scroller.getScrollTop())
    const offset = depth < depthBefore ? left.get(id) : undefined
    if (depth === 0) left.clear()
    await nextTick()
    if (id !== page().id) return
    scroller.setScrollTop(offset ?? 0)
  })
}

/** Restores every page's scroll position. While the page is too short for it, tries again when `content` changes. */
export function usePageScroll(scroller: () => Scroller | null, pageKey: () => string, content: WatchSource) {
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
