import { nextTick, onBeforeUnmount, type Ref } from 'vue'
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
 * is inside, it moves to the replacement: to its first control, else to its first element with a `tabindex`, else to
 * the replacement itself.
 */
export async function passFocusOn(leaving: HTMLElement | null): Promise<void> {
  const focused = document.activeElement
  if (!leaving || !focused?.matches(':focus-visible') || !leaving.contains(focused)) return
  const places = placesOf(leaving)
  await nextTick()
  const place = places.find(({ parent }) => parent.isConnected)
  if (!place || document.activeElement !== document.body) return
  const heir = successorIn(place)
  const goal = focusables(place.parent).find((stop) => heir.contains(stop)) ?? waitingPlaceIn(heir)
  goal?.focus({ preventScroll: true })
}

export function useFocusHeir(element: Readonly<Ref<HTMLElement | null>>): void {
  onBeforeUnmount(() => passFocusOn(element.value))
}

function waitingPlaceIn(heir: Element): HTMLElement | null {
  const waiting = heir.matches('[tabindex]') ? heir : (heir.querySelector('[tabindex]') ?? heir)
  if (!(waiting instanceof HTMLElement)) return null
  if (!waiting.hasAttribute('tabindex')) waiting.tabIndex = -1
  return waiting
}
