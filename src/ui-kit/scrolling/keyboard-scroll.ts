import { onBeforeUnmount, onMounted, type Ref, shallowRef } from 'vue'
import { holdsFocusable } from '../focus/focus-scope'

/**
 * Returns the `tabindex` for a scroller: 0 if it overflows and contains nothing to focus. Without it, the arrow keys
 * could not scroll there, since they only scroll the element that contains the focus.
 */
export function useKeyboardScroll(scroller: Readonly<Ref<HTMLElement | null>>): Readonly<Ref<0 | undefined>> {
  const tabindex = shallowRef<0>()

  const sizes = new ResizeObserver(() => {
    const box = scroller.value
    if (!box || box === document.activeElement) return // a focused box keeps its tabindex, or it would lose the focus
    const scrolls = box.scrollHeight > box.clientHeight && getComputedStyle(box).overflowY !== 'hidden'
    tabindex.value = scrolls && !holdsFocusable(box) ? 0 : undefined
  })

  /** Makes `sizes` call its callback again. Measuring is fast there, because the browser has just done the layout. */
  function measureAnew(): void {
    sizes.disconnect()
    if (scroller.value) for (const element of [scroller.value, ...scroller.value.children]) sizes.observe(element)
  }
  const changes = new MutationObserver(measureAnew)

  onMounted(() => {
    measureAnew()
    if (scroller.value)
      changes.observe(scroller.value, { childList: true, subtree: true, attributeFilter: ['disabled'] })
  })
  onBeforeUnmount(() => {
    sizes.disconnect()
    changes.disconnect()
  })

  return tabindex
}
