import { inject, nextTick, onBeforeUnmount, onMounted, provide, type InjectionKey, type Ref } from 'vue'

const FOCUSABLE =
  'a[href], button:enabled, input:enabled, select:enabled, textarea:enabled, summary, [tabindex]:not([tabindex="-1"])'
const insideScope: InjectionKey<boolean> = Symbol('focus-scope')

const isTabStop = (element: HTMLElement): boolean =>
  element.tabIndex >= 0 && !element.closest('[inert]') && element.getClientRects().length > 0
export const focusables = (scope: HTMLElement): HTMLElement[] =>
  [...scope.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(isTabStop)

/** Whether Tab can reach anything in `scope`. Stops at the first match, because a long list has thousands. */
export function holdsFocusable(scope: HTMLElement): boolean {
  const walker = document.createTreeWalker(scope, NodeFilter.SHOW_ELEMENT)
  for (let node = walker.nextNode(); node; node = walker.nextNode())
    if (node instanceof HTMLElement && node.matches(FOCUSABLE) && isTabStop(node)) return true
  return false
}

interface FocusScope {
  onEscape?: () => void
}

/**
 * Handles the keyboard's focus for a sheet, a menu or a confirmation. The element takes the focus when it appears,
 * keeps Tab within itself, and returns the focus when it closes. A confirmation inside a sheet leaves Tab to the sheet.
 * Give the element tabindex="-1", in case it contains nothing to focus.
 */
export function useFocusScope(element: Readonly<Ref<HTMLElement | null>>, { onEscape }: FocusScope = {}): void {
  const nested = inject(insideScope, false)
  provide(insideScope, true)
  const opener = document.activeElement

  function onKey(event: KeyboardEvent): void {
    const scope = element.value
    if (!scope || event.defaultPrevented || event.isComposing) return
    if (event.key === 'Escape' && onEscape) {
      event.preventDefault()
      event.stopPropagation()
      onEscape()
    }
    if (event.key !== 'Tab' || nested) return
    const stops = focusables(scope)
    const [first = scope, last = scope] = [stops[0], stops.at(-1)]
    const [edge, otherEnd] = event.shiftKey ? [first, last] : [last, first]
    if (document.activeElement !== edge && document.activeElement !== scope) return
    event.preventDefault()
    otherEnd.focus()
  }

  onMounted(() => {
    const scope = element.value
    if (!scope) return
    scope.addEventListener('keydown', onKey)
    if (scope.contains(document.activeElement)) return
    // A player who still types must not press the first button with a space. So the element itself takes the focus.
    const isTyping = opener?.matches('input, textarea')
    const goal = isTyping ? scope : (focusables(scope)[0] ?? scope)
    goal.focus({ preventScroll: true })
  })

  onBeforeUnmount(async () => {
    const scope = element.value
    scope?.removeEventListener('keydown', onKey)
    if (!scope || (document.activeElement !== document.body && !scope.contains(document.activeElement))) return
    // The focus returns to the control that had it. If that is gone, or if nothing but the page had the focus, it goes
    // to the element that replaces the scope. Safari focuses the page when a button is pressed.
    const { parentElement: parent, previousElementSibling: previous } = scope
    await nextTick()
    const successor = previous ? previous.nextElementSibling : parent?.firstElementChild
    const goal = opener?.isConnected && opener.matches(FOCUSABLE) ? opener : successor
    if (!(goal instanceof HTMLElement)) return
    const target = goal.matches(FOCUSABLE) ? goal : focusables(goal)[0]
    target?.focus({ preventScroll: true })
  })
}
