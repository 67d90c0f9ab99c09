import { nextTick, onBeforeUnmount, type Ref } from 'vue'
import { focusables } from './focus-scope'

interface Place {
  parent: HTMLElement
  before: Element | null
}

/** Where an element stands, and where each one around it does: more than itself may go with it. */
function placesOf(element: Element): Place[] {
  const parent = element.parentElement
  return parent ? [{ parent, before: element.previousElementSibling }, ...placesOf(parent)] : []
}

function successorIn({ parent, before }: Place): Element {
  return (before?.parentElement === parent ? before.nextElementSibling : parent.firstElementChild) ?? parent
}

/**
 * "Retry" goes when it is pressed, and "Loading" when the content has come. To be called right before: a keyboard's
 * focus inside goes on to the first control of what then stands in the same place, else to that itself.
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
