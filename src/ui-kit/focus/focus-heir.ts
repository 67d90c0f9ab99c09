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

/** Returns a function that focuses what has replaced `leaving`, unless something else has the focus. */
function prepareHeir(leaving: Element): () => HTMLElement | null {
  const places = placesOf(leaving)
  return () => {
    const place = places.find(({ parent }) => parent.isConnected)
    if (!place || document.activeElement !== document.body) return null
    const successor = successorIn(place)
    const heir = successor.matches(':disabled') ? place.parent : successor
    const goal = focusables(place.parent).find((stop) => heir.contains(stop)) ?? waitingPlaceIn(heir)
    goal?.focus({ preventScroll: true })
    return goal
  }
}

/**
 * Call this right before an element is removed, such as a "Retry" button or a loading message. If the keyboard's focus
 * is inside, it moves to the replacement: to its first control, else to its first element with a `tabindex`, else to
 * the replacement itself.
 */
export async function passFocusOn(leaving: HTMLElement | null): Promise<void> {
  const focused = document.activeElement
  if (!leaving || !focused?.matches(':focus-visible') || !leaving.contains(focused)) return
  const focusHeir = prepareHeir(leaving)
  await nextTick(() => nextTick()) // the first tick may come before Vue has queued the update
  focusHeir()
}

export function useFocusHeir(element: Readonly<Ref<HTMLElement | null>>): void {
  onBeforeUnmount(() => passFocusOn(element.value))
}

/**
 * The pressed button is disabled while `busy`, and loses the keyboard's focus. Afterwards, gives the focus back to it,
 * or to its replacement if the request has removed the button. After a tap or a mouse click, this does nothing.
 */
export function useFocusHeirAfter(busy: WatchSource<boolean>): void {
  let focusHeir: (() => HTMLElement | null) | null = null
  watch(busy, async (isBusy) => {
    const pressed = document.activeElement
    if (isBusy) return void (focusHeir = pressed?.matches('button:focus-visible') ? prepareHeir(pressed) : null)
    await nextTick()
    const heir = focusHeir?.()
    if (heir?.matches('button, a')) ignoreSecondPress(heir)
  })
}

const GUARDED_MS = 500

/** Ignores a quick second press by keyboard, and a key that is still held down: they were meant for the last control. */
function ignoreSecondPress(control: HTMLElement): void {
  const [focusedAt, guard] = [performance.now(), new AbortController()]
  const isEarly = () => performance.now() - focusedAt < GUARDED_MS
  const { signal } = guard
  control.addEventListener(
    'keydown',
    (event) => ['Enter', ' '].includes(event.key) && (event.repeat || isEarly()) && event.preventDefault(),
    { signal },
  )
  document.addEventListener('keyup', () => isEarly() || guard.abort(), { signal, capture: true })
}

function waitingPlaceIn(heir: Element): HTMLElement | null {
  const waiting = heir.matches('[tabindex]') ? heir : (heir.querySelector('[tabindex]') ?? heir)
  if (!(waiting instanceof HTMLElement)) return null
  if (!waiting.hasAttribute('tabindex')) waiting.tabIndex = -1
  return waiting
}
