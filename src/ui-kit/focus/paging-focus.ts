import { nextTick, onBeforeUnmount, watch } from 'vue'
import { focusables } from './focus-scope'

/**
 * Returns a click handler for a "load more" button. The button loses the keyboard's focus, because it is disabled while
 * rows load, and removed after the last ones. After the load, the handler focuses the first control in the new rows if
 * they are below the old ones. Otherwise, or if they have no controls, it focuses the button, or the control before it
 * if the button is gone. After a tap or a mouse click, the handler does nothing.
 */
export function usePagingFocus(isLoading: () => boolean) {
  let carryOn: (() => void) | null = null

  async function settle(): Promise<void> {
    const pending = carryOn
    carryOn = null
    await nextTick()
    pending?.()
  }
  watch(isLoading, (loading) => loading || settle())
  onBeforeUnmount(settle)

  return ({ currentTarget: button, detail: clicks }: MouseEvent, rowsComeBelow: boolean): void => {
    if (clicks || !(button instanceof HTMLElement) || button !== document.activeElement) return
    const page = button.closest<HTMLElement>('[data-shell-region="body"]')
    if (!page) return
    const stops = focusables(page)
    const [known, before] = [new Set(stops), stops[stops.indexOf(button) - 1]]

    carryOn = () => {
      if (document.activeElement !== document.body && document.activeElement !== button) return
      const now = focusables(page)
      const next = before && now.includes(before) ? now[now.indexOf(before) + 1] : undefined
      const firstNew = rowsComeBelow && next && !known.has(next) ? next : undefined
      const goal = firstNew ?? (button.isConnected ? button : before)
      goal?.focus({ preventScroll: true })
    }
    // If the press has started no load, `isLoading` doesn't change, so the focus is moved here.
    void nextTick(() => (isLoading() ? undefined : settle()))
  }
}
