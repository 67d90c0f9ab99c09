import { nextTick, watch, type WatchSource } from 'vue'

/**
 * A control that is disabled during its request drops the focus. It gets it back, so a failure can be tried again. With a
 * `control`, only what has the focus within it does: others may be disabled for long, and for reasons of their own.
 */
export function useFocusAfter(busy: WatchSource<boolean>, control?: () => Element | null | undefined): void {
  let pressed: Element | null = null
  watch(busy, async (isBusy) => {
    const focused = document.activeElement
    if (isBusy) return void (pressed = !control || control()?.contains(focused) ? focused : null)
    await nextTick()
    if (document.activeElement === document.body && pressed instanceof HTMLElement)
      pressed.focus({ preventScroll: true })
  })
}
