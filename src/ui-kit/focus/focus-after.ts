import { nextTick, watch, type WatchSource } from 'vue'

/**
 * Gives the focus back to the control that was disabled while `busy`. So a failed request can be retried from the
 * keyboard. With `control`, this happens only if the focus was inside that element.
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
