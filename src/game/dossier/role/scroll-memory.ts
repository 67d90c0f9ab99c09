import { nextTick, watch, type WatchSource } from 'vue'
import { buttonsOf, type Scroller } from '../return-place'

interface Place {
  top: number
  pressed?: number // which of the page's buttons led away
}

/** Every page is found as it was left. An offset beyond what has loaded so far is tried again when `content` changes. */
export function useScrollMemory(scroller: () => Scroller | null, pageKey: () => string, content: WatchSource) {
  const places = new Map<string, Place>()
  let pending: (Place & { key: string }) | null = null

  async function restore(): Promise<void> {
    await nextTick()
    if (pending?.key !== pageKey()) pending = null
    if (!pending) return
    scroller()?.setScrollTop(pending.top)
    buttonsOf(scroller())[pending.pressed ?? -1]?.focus({ preventScroll: true })
    if ((scroller()?.getScrollTop() ?? 0) >= pending.top) pending = null
  }

  function queue(place: Place): void {
    pending = { key: pageKey(), ...place }
    void restore()
  }

  watch(pageKey, (key, left) => {
    const pressed = buttonsOf(scroller()).findIndex((button) => button === document.activeElement)
    places.set(left, { top: scroller()?.getScrollTop() ?? 0, pressed })
    queue(places.get(key) ?? { top: 0 })
  })
  watch(content, restore)

  return {
    queueScrollRestore(top: number): void {
      if (top > 0) queue({ top })
    },
  }
}
