import { watch } from 'vue'

/** A control that is disabled while its work runs loses the keyboard. It gets it back, unless the operator has moved on. */
export function useKeptFocus(control: () => Element | null | undefined, disabled: () => boolean): void {
  let held: Element | null = null
  watch(disabled, (off) => {
    if (off) held = control()?.contains(document.activeElement) ? document.activeElement : null
  })
  watch(
    disabled,
    (off) => {
      if (!off && held instanceof HTMLElement && document.activeElement === document.body)
        held.focus({ preventScroll: true })
    },
    { flush: 'post' },
  )
}
