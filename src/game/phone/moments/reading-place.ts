/** Reads and restores how far a page of Moments is scrolled, and which of its buttons has the focus. */
import { returnFocus } from '@/ui-kit/focus/page-focus'
import type { Place } from './moments-store'

/** Leaves out photos' buttons: they appear when a photo has loaded, and would change the other buttons' indexes. */
const buttonsOf = (body: Element) =>
  [...body.querySelectorAll('button')].filter((button) => button.tabIndex >= 0 && !button.closest('.moment-photo'))

export function placeIn(body: Element): Place {
  const focused = document.activeElement
  if (!focused || !body.contains(focused)) return { top: body.scrollTop, button: -1 }
  const isPassed = (button: Element) => !(focused.compareDocumentPosition(button) & Node.DOCUMENT_POSITION_FOLLOWING)
  return { top: body.scrollTop, button: buttonsOf(body).filter(isPassed).length - 1 }
}

export function returnTo(body: Element, { top, button }: Place): void {
  body.scrollTop = top
  returnFocus(buttonsOf(body)[button])
}
