import { nextTick, watch } from 'vue'

export interface Scroller {
  $el: Element
  getScrollTop(): number
  setScrollTop(offset: number): void
}

interface Page {
  id: string
  depth: number // 0: a surface's own pages; above that, drill-downs
}

export const buttonsOf = (scroller: Scroller | null) => [
  ...(scroller?.$el.querySelectorAll<HTMLElement>('[data-shell-region="body"] button') ?? []),
]

/** A page opens at its top; one that the player comes back to stands as it was left, the pressed row in focus. */
export function useReturnPlace(shell: () => Scroller | null, page: () => Page): void {
  const left = new Map<string, { offset: number; button: number }>()

  watch([() => page().id, () => page().depth], async ([id, depth], [idBefore, depthBefore]) => {
    const scroller = shell()
    if (!scroller) return
    if (depth > depthBefore) {
      const button = buttonsOf(scroller).findIndex((one) => one === document.activeElement)
      left.set(idBefore, { offset: scroller.getScrollTop(), button })
    }
    const place = depth < depthBefore ? left.get(id) : undefined
    if (depth === 0) left.clear()
    await nextTick()
    if (id !== page().id) return
    scroller.setScrollTop(place?.offset ?? 0)
    if (place) buttonsOf(scroller)[place.button]?.focus({ preventScroll: true })
  })
}
