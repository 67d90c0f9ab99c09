import { nextTick, watch } from 'vue'

export interface Scroller {
  getScrollTop(): number
  setScrollTop(offset: number): void
}

interface Page {
  id: string
  depth: number // 0: a surface's own pages; above that, drill-downs
}

/** A page opens at its top; one that the player comes back to stands as it was left. */
export function useReturnPlace(shell: () => Scroller | null, page: () => Page): void {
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
