import { onBeforeUnmount, onMounted, type Ref, shallowRef } from 'vue'
import { holdsFocusable } from '../focus/focus-scope'

/**
 * The arrow keys scroll what holds the focus. So a scroller that overflows with nothing to focus in it has to be a tab
 * stop itself: this is its `tabindex`.
 */
export function useKeyboardScroll(scroller: Readonly<Ref<HTMLElement | null>>): Readonly<Ref<0 | undefined>> {
  const tabindex = shallowRef<0>()

  const sizes = new ResizeObserver(() => {
    const box = scroller.value
    if (!box || box === document.activeElement) return // it would lose the focus with its tabindex
    const scrolls = box.scrollHeight > box.clientHeight && getComputedStyle(box).overflowY !== 'hidden'
    tabindex.value = scrolls && !holdsFocusable(box) ? 0 : undefined
  })

  /** Whatever is newly observed is reported once the browser has laid it out, so nothing forces a layout. */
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
