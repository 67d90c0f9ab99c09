import { nextTick, onBeforeUnmount, type Ref, watch, type WatchSource } from 'vue'
import { focusables } from './focus-scope'

interface Place {
  parent: HTMLElement
  before: Element | null
}

/** The places of an element and of its ancestors. An ancestor may be removed together with the element. */
function placesOf(element: Element): Place[] {
  const parent = element.parentElement
  return parent ? [{ parent, before: element.previousElementSibling }, ...placesOf(parent)] : []
}

function successorIn({ parent, before }: Place): Element {
  return (before?.parentElement === parent ? before.nextElementSibling : parent.firstElementChild) ?? parent
}

/**
 * Call this right before an element is removed, such as a "Retry" button or a loading message. If the keyboard's focus
 * is inside, it moves to the replacement: to its first control, else to its first element with `tabindex="-1"`, else
 * to the replacement itself. From a text field, it doesn't move to a control.
 */
export async function passFocusOn(leaving: HTMLElement | null): Promise<void> {
  const focused = document.activeElement
  if (!leaving || !focused?.matches(':focus-visible') || !leaving.contains(focused)) return
  const places = placesOf(leaving)
  await nextTick()
  const place = places.find(({ parent }) => parent.isConnected)
  if (!place || document.activeElement !== document.body) return
  const heir = successorIn(place)
  const isTyping = focused.matches('input, textarea') // the next space or Enter would press the control
  const control = isTyping ? undefined : focusables(place.parent).find((stop) => heir.contains(stop))
  const goal = control ?? waitingPlaceIn(heir)
  goal?.focus({ preventScroll: true })
}

export function useFocusHeir(element: Readonly<Ref<HTMLElement | null>>): void {
  onBeforeUnmount(() => passFocusOn(element.value))
}

/**
 * The pressed button is disabled while `busy`, and loses the keyboard's focus. Afterwards, gives the focus back to it, or
 * to the gap that it has left. After a tap or a mouse click, this does nothing.
 */
export function useFocusHeirAfter(busy: WatchSource<boolean>): void {
  let pressed: Element | null = null
  let places: Place[] = []
  watch(busy, async (isBusy) => {
    if (isBusy) {
      pressed = document.querySelector('button:focus-visible')
      places = pressed ? placesOf(pressed) : []
      await nextTick()
      if (pressed instanceof HTMLElement && pressed.matches(':disabled')) pressed.blur() // Firefox leaves the focus there
      return
    }
    await nextTick()
    const place = places.find(({ parent }) => parent.isConnected)
    if (!place || document.activeElement !== document.body) return
    if (pressed instanceof HTMLElement) pressed.focus({ preventScroll: true })
    if (document.activeElement === document.body) focusGap(place) // the button is gone, or still disabled
  })
}

/**
 * Focuses an invisible element at `place`. A neighbouring control must not get the focus: a quick second press of Enter
 * would hit it, and Tab would lead one control too far.
 */
function focusGap({ parent, before }: Place): void {
  const gap = document.createElement('span')
  gap.tabIndex = -1
  gap.style.cssText = 'position: absolute; outline: none'
  gap.addEventListener('blur', () => setTimeout(() => document.activeElement === gap || gap.remove()))
  parent.insertBefore(gap, before?.parentElement === parent ? before.nextSibling : parent.firstChild)
  gap.focus({ preventScroll: true })
}

function waitingPlaceIn(heir: Element): HTMLElement | null {
  const waiting = heir.matches('[tabindex]') ? heir : (heir.querySelector('[tabindex="-1"]') ?? heir)
  if (!(waiting instanceof HTMLElement)) return null
  if (!waiting.hasAttribute('tabindex')) waiting.tabIndex = -1
  return waiting
}
