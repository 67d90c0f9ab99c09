/**
 * Keeps the reader's place in the story while its content changes: the newest entry, or what they are reading. Restores
 * this place when they return to the story.
 */
import { onBeforeUnmount, onMounted, type Ref } from 'vue'
import type { LogReaderPosition } from '@/game/navigation/ui-state'
import { useUiStore } from '@/game/navigation/ui-store'
import { createFollowLatestScroller, distanceToBottom } from '@/ui-kit/scrolling/follow-latest'

const LONGEST_GLIDE_MS = 3000
const EDGE_GAP = 8 // the least distance between a jump's target and the edge of the view

/**
 * The reader's place: an element of the story and its position on the screen. A scroll offset alone would be wrong as
 * soon as anything above changes its height, and not every browser corrects that (scroll anchoring).
 */
interface Bookmark {
  key: string // identifies the element by an attribute and its value, such as "data-day=3"
  offset: number // from the top of the page, not of the feed, which moves when the panel above it grows or shrinks
}

const ATTRIBUTES = ['data-record-id', 'data-group-id', 'data-day']
const MARKED = ATTRIBUTES.map((attribute) => `[${attribute}]`).join()

/**
 * Returns the distance from the page's top, ignoring scrolling. `getBoundingClientRect` would return enlarged distances
 * in a wide window, because the page is scaled up there.
 */
function layoutTop(element: HTMLElement): number {
  const parent = element.offsetParent
  return element.offsetTop + (parent instanceof HTMLElement ? parent.clientTop + layoutTop(parent) : 0)
}

/** Returns the first element that begins at or below the top of the view, or else the last of all. */
function firstInView(feed: HTMLElement): HTMLElement | undefined {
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

const thingAround = (target: EventTarget | null): HTMLElement | undefined =>
  (target instanceof Element && target.closest<HTMLElement>(MARKED)) || undefined

function bookmarkAt(feed: HTMLElement, thing: HTMLElement): Bookmark {
  const attribute = ATTRIBUTES.find((name) => thing.hasAttribute(name)) ?? ''
  return { key: `${attribute}=${thing.getAttribute(attribute)}`, offset: layoutTop(thing) - feed.scrollTop }
}

function parts({ key }: Bookmark): [attribute: string, value: string] {
  const [attribute = '', ...value] = key.split('=')
  return [attribute, value.join('=')]
}

function findBookmarked(feed: HTMLElement, bookmark: Bookmark): HTMLElement | undefined {
  const [attribute, value] = parts(bookmark)
  return [...feed.querySelectorAll<HTMLElement>(MARKED)].find((thing) => thing.getAttribute(attribute) === value)
}

export function bookmarkedRecords(bookmark: Bookmark | undefined): string[] {
  const [attribute, value] = bookmark ? parts(bookmark) : []
  return attribute === 'data-record-id' && value ? [value] : []
}

export function rememberedPlace(): LogReaderPosition | null {
  const ui = useUiStore()
  return ui.pendingLogJump ? null : ui.logReaderPosition
}

/** Keeps the reader's place in `container`, which scrolls. Calls `onMove` after scrolling or a change of height. */
export function useReaderPlace(
  container: Readonly<Ref<HTMLElement | null>>,
  { remembered, folded }: { remembered: LogReaderPosition | null; folded: ReadonlySet<string> },
  onMove: () => void,
) {
  const ui = useUiStore()
  const scroller = createFollowLatestScroller(() => container.value)
  let held: { thing?: HTMLElement; bookmark: Bookmark; scrollTop: number } | null = null
  let glide: { goal: () => number; until: number } | null = null
  let jumpTarget: { thing: HTMLElement; fromTop: number } | null = null // where a jump led, until the reader moves on
  let settledSizes = ''
  let pressFrame = 0

  const sizesOf = (feed: HTMLElement) => `${feed.scrollHeight} ${feed.clientHeight}`

  const fromTop = (feed: HTMLElement, thing: HTMLElement) => layoutTop(thing) - layoutTop(feed) - feed.scrollTop

  function note(feed: HTMLElement, pressed?: HTMLElement): void {
    const thing = scroller.isFollowingLatest() ? undefined : (pressed ?? firstInView(feed))
    held = thing ? { thing, bookmark: bookmarkAt(feed, thing), scrollTop: feed.scrollTop } : null
    if (jumpTarget) jumpTarget.fromTop = fromTop(feed, jumpTarget.thing)
    settledSizes = sizesOf(feed)
    scroller.captureScrollTop()
    onMove()
  }

  function returnTo(feed: HTMLElement, bookmark: Bookmark): void {
    const thing = findBookmarked(feed, bookmark)
    if (thing) feed.scrollTop = layoutTop(thing) - bookmark.offset
  }

  /** Scrolls by as much as the layout has moved the held element, so that it stays in place for the reader. */
  function holdStill(feed: HTMLElement): void {
    if (!held) return
    if (!held.thing?.isConnected) return returnTo(feed, held.bookmark)
    const moved = layoutTop(held.thing) - held.scrollTop - held.bookmark.offset
    // When the story becomes shorter, the browser may scroll up by itself. `moved` is then added to the scroll position
    // from before, so that the story doesn't move twice.
    const wasPushedUp = distanceToBottom(feed) < 1 && feed.scrollTop < held.scrollTop
    if (moved !== 0) feed.scrollTop = (wasPushedUp ? held.scrollTop : feed.scrollTop) + moved
  }

  /** Keeps a jump's target at its place in the view, whatever opens above the story or is added below. */
  function keepJumpTarget(feed: HTMLElement, { thing, fromTop }: NonNullable<typeof jumpTarget>): void {
    const lowest = feed.clientHeight - thing.offsetHeight - EDGE_GAP
    feed.scrollTop = layoutTop(thing) - layoutTop(feed) - Math.max(EDGE_GAP, Math.min(fromTop, lowest))
  }

  /** Returns null while the story is hidden or reloading: an empty feed must not change the reader's place. */
  function shownFeed(): HTMLElement | null {
    const feed = container.value
    return feed?.clientHeight && feed.querySelector('[data-day]') ? feed : null
  }

  function settle(): void {
    const feed = shownFeed()
    if (!feed) return void (settledSizes = '') // a story that is back at once has the same size, but is at its top
    if (!jumpTarget?.thing.isConnected) jumpTarget = null
    if (isGliding(feed)) glideOn(feed)
    else if (jumpTarget) keepJumpTarget(feed, jumpTarget)
    else if (scroller.isFollowingLatest()) scroller.alignToBottom()
    else holdStill(feed)
    note(feed)
  }

  function onScroll(): void {
    const feed = shownFeed()
    if (!feed) return
    // The story's height may have changed in this frame. The ResizeObserver would call `settle` only after this event.
    if (sizesOf(feed) !== settledSizes) settle()
    const wasGliding = glide !== null
    if (!isGliding(feed)) {
      if (jumpTarget && !wasGliding && Math.abs(fromTop(feed, jumpTarget.thing) - jumpTarget.fromTop) >= 2)
        jumpTarget = null
      if (!jumpTarget) scroller.handleScroll()
    }
    note(feed)
  }

  function isAt(feed: HTMLElement, top: number): boolean {
    const reachable = Math.max(0, Math.min(top, feed.scrollHeight - feed.clientHeight))
    return Math.abs(reachable - feed.scrollTop) < 2
  }

  function isGliding(feed: HTMLElement): boolean {
    if (glide && (performance.now() > glide.until || isAt(feed, glide.goal()))) glide = null
    return glide !== null
  }

  function glideOn(feed: HTMLElement): void {
    const behavior = matchMedia('(prefers-reduced-motion: reduce)').matches ? 'auto' : 'smooth'
    if (glide) feed.scrollTo({ top: glide.goal(), behavior })
  }

  /** Scrolls smoothly, or at once with reduced motion. `goal` is called again whenever the story changes on the way. */
  function glideTo(goal: (feed: HTMLElement) => number, follows: boolean, target?: HTMLElement): void {
    const feed = container.value
    if (!feed) return
    scroller.setFollowingLatest(follows)
    jumpTarget = target ? { thing: target, fromTop: 0 } : null
    glide = { goal: () => goal(feed), until: performance.now() + LONGEST_GLIDE_MS }
    if (isGliding(feed)) glideOn(feed) // otherwise, the feed is already at the goal
    note(feed)
  }

  /** Holds the pressed element in place: what it unfolds must open below it, and not push it up. */
  function onPress({ target }: Event): void {
    const feed = shownFeed()
    if (!feed) return
    scroller.setFollowingLatest(false)
    note(feed, thingAround(target))
    cancelAnimationFrame(pressFrame)
    pressFrame = requestAnimationFrame(onScroll) // follows new entries again if the end is still in view
  }

  const sizes = new ResizeObserver(settle)
  onMounted(() => {
    const feed = container.value
    for (const element of feed ? [feed, ...feed.children] : []) sizes.observe(element)
    if (feed && remembered) restore(feed, remembered)
  })
  onBeforeUnmount(() => {
    sizes.disconnect()
    cancelAnimationFrame(pressFrame)
    if (container.value) remember(container.value)
  })

  function remember(feed: HTMLElement): void {
    const thing = firstInView(feed)
    const anchor = thing ? bookmarkAt(feed, thing) : held?.bookmark
    if (anchor) ui.rememberLogReaderPosition(feed.scrollTop, scroller.isFollowingLatest(), [...folded], anchor)
  }

  function restore(feed: HTMLElement, { scrollTop, atBottom, anchor }: LogReaderPosition): void {
    if (atBottom) return
    scroller.setFollowingLatest(false)
    feed.scrollTop = scrollTop
    if (anchor) returnTo(feed, anchor)
    if (shownFeed()) note(feed)
    else if (anchor) held = { bookmark: anchor, scrollTop }
  }

  const takeOver = () => void (glide = jumpTarget = null)

  return {
    /** Event listeners for the feed's scrolling element, to be added with `v-on`. */
    listeners: {
      scrollPassive: onScroll,
      clickCapture: onPress,
      pointerupCapture: onPress, // no click follows when a finger has scratched a lottery ticket open
      wheelPassive: takeOver,
      pointerdown: takeOver,
      keydown: takeOver,
    },
    isFollowing: scroller.isFollowingLatest,
    toTop: () => glideTo(() => 0, false),
    toLatest: () => glideTo((feed) => feed.scrollHeight, true),

    toMiddle(thing: HTMLElement): void {
      const margin = (feed: HTMLElement) => Math.max(EDGE_GAP, (feed.clientHeight - thing.offsetHeight) / 2)
      glideTo((feed) => layoutTop(thing) - layoutTop(feed) - margin(feed), false, thing)
    },
  }
}
