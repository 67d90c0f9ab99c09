/**
 * The reader's place, as a thing in the story and where on the screen it stands. An offset alone would be wrong as soon
 * as anything above it changes its height, and not every browser mends that by itself.
 */

export interface Bookmark {
  key: string // an attribute and its value
  offset: number // from the top of the page's layout, which the panel above the story does not move
}

const ATTRIBUTES = ['data-record-id', 'data-group-id', 'data-day']
const MARKED = ATTRIBUTES.map((attribute) => `[${attribute}]`).join()

/** By offsets, not by boxes: in a wide window the whole column is scaled. Scrolling does not change it. */
export function layoutTop(element: HTMLElement): number {
  const parent = element.offsetParent
  return element.offsetTop + (parent instanceof HTMLElement ? parent.clientTop + layoutTop(parent) : 0)
}

/** The first thing that begins in view; the last of all, when a long one fills the view. */
export function firstInView(feed: HTMLElement): HTMLElement | undefined {
  const things = feed.querySelectorAll<HTMLElement>(MARKED)
  const viewTop = layoutTop(feed) + feed.scrollTop
  let [low, high] = [0, things.length - 1]
  while (low < high) {
    const middle = (low + high) >> 1
    const thing = things[middle]
    if (thing && layoutTop(thing) < viewTop) low = middle + 1
    else high = middle
  }
  return things[low]
}

export const thingAround = (target: EventTarget | null): HTMLElement | undefined =>
  (target instanceof Element && target.closest<HTMLElement>(MARKED)) || undefined

export function bookmarkAt(feed: HTMLElement, thing: HTMLElement): Bookmark {
  const attribute = ATTRIBUTES.find((name) => thing.hasAttribute(name)) ?? ''
  return { key: `${attribute}=${thing.getAttribute(attribute)}`, offset: layoutTop(thing) - feed.scrollTop }
}

function parts({ key }: Bookmark): [attribute: string, value: string] {
  const [attribute = '', ...value] = key.split('=')
  return [attribute, value.join('=')]
}

export function findBookmarked(feed: HTMLElement, bookmark: Bookmark): HTMLElement | undefined {
  const [attribute, value] = parts(bookmark)
  return [...feed.querySelectorAll<HTMLElement>(MARKED)].find((thing) => thing.getAttribute(attribute) === value)
}

export function bookmarkedRecords(bookmark: Bookmark | undefined): string[] {
  const [attribute, value] = bookmark ? parts(bookmark) : []
  return attribute === 'data-record-id' && value ? [value] : []
}
