import { nextTick, watch, type WatchSource } from 'vue'

/** A control that is disabled during its request drops the focus. It gets it back, so a failure can be tried again. */
export function useFocusAfter(busy: WatchSource<boolean>): void {
  let pressed: Element | null = null
  watch(busy, async (isBusy) => {
    if (isBusy) return void (pressed = document.activeElement)
    await nextTick()
    if (document.activeElement === document.body && pressed instanceof HTMLElement)
      pressed.focus({ preventScroll: true })
  })
}
