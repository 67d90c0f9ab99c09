/** Keeps the reader where they are, at the newest entry or at what they read, whatever changes around them. */
import { onBeforeUnmount, onMounted, type Ref } from 'vue'
import type { LogReaderPosition } from '@/game/navigation/ui-state'
import { createFollowLatestScroller, distanceToBottom } from '@/ui-kit/scrolling/follow-latest'
import { type Bookmark, bookmarkAt, findBookmarked, firstInView, layoutTop, thingAround } from './bookmark'

const LONGEST_GLIDE_MS = 3000
const AIR = 8 // above something that is too tall to be centred

/** `onMove` is called whenever the story or the reader has moved. */
export function useReaderPlace(container: Readonly<Ref<HTMLElement | null>>, onMove: () => void) {
  const scroller = createFollowLatestScroller(() => container.value)
  let held: { thing: HTMLElement; bookmark: Bookmark; scrollTop: number } | null = null
  let glide: { goal: () => number; until: number } | null = null
  let settledSizes = ''
  let pressFrame = 0

  const sizesOf = (feed: HTMLElement) => `${feed.scrollHeight} ${feed.clientHeight}`

  function note(feed: HTMLElement, pressed?: HTMLElement): void {
    const thing = scroller.isFollowingLatest() ? undefined : (pressed ?? firstInView(feed))
    held = thing ? { thing, bookmark: bookmarkAt(feed, thing), scrollTop: feed.scrollTop } : null
    settledSizes = sizesOf(feed)
    scroller.captureScrollTop()
    onMove()
  }

  /** Scrolls by as much as the held thing has moved, on top of whatever the reader has scrolled meanwhile. */
  function holdStill(feed: HTMLElement): void {
    const thing = held && (held.thing.isConnected ? held.thing : findBookmarked(feed, held.bookmark))
    if (!held || !thing) return
    const moved = layoutTop(thing) - held.scrollTop - held.bookmark.offset
    const wasPushedUp = distanceToBottom(feed) < 1 && feed.scrollTop < held.scrollTop // by a story that got shorter
    if (moved !== 0) feed.scrollTop = (wasPushedUp ? held.scrollTop : feed.scrollTop) + moved
  }

  function settle(): void {
    const feed = container.value
    if (!feed?.clientHeight) return
    if (isGliding(feed)) glideOn(feed)
    else if (scroller.isFollowingLatest()) scroller.alignToBottom()
    else holdStill(feed)
    note(feed)
  }

  function onScroll(): void {
    const feed = container.value
    if (!feed?.clientHeight) return
    // The story may have changed in this very frame, and the browser tells of sizes only after scrolling.
    if (sizesOf(feed) !== settledSizes) settle()
    if (!isGliding(feed)) scroller.handleScroll()
    note(feed)
  }

  const within = (feed: HTMLElement, top: number) => Math.max(0, Math.min(top, feed.scrollHeight - feed.clientHeight))

  function isGliding(feed: HTMLElement): boolean {
    if (glide && (performance.now() > glide.until || Math.abs(within(feed, glide.goal()) - feed.scrollTop) < 2))
      glide = null
    return glide !== null
  }

  function glideOn(feed: HTMLElement): void {
    const behavior = matchMedia('(prefers-reduced-motion: reduce)').matches ? 'auto' : 'smooth'
    if (glide) feed.scrollTo({ top: glide.goal(), behavior })
  }

  /** The goal is asked for again when the story changes on the way. */
  function glideTo(goal: (feed: HTMLElement) => number, follows: boolean): void {
    const feed = container.value
    if (!feed) return
    scroller.setFollowingLatest(follows)
    glide = { goal: () => goal(feed), until: performance.now() + LONGEST_GLIDE_MS }
    glideOn(feed)
    note(feed)
  }

  /** What the reader unfolds must open under their finger, not be pushed up to keep what follows in its place. */
  function onPress({ target }: Event): void {
    if (!container.value) return
    scroller.setFollowingLatest(false)
    note(container.value, thingAround(target))
    cancelAnimationFrame(pressFrame)
    pressFrame = requestAnimationFrame(onScroll) // follows again if the end is still in view
  }

  const sizes = new ResizeObserver(settle)
  onMounted(() => {
    const feed = container.value
    for (const element of feed ? [feed, ...feed.children] : []) sizes.observe(element)
  })
  onBeforeUnmount(() => {
    sizes.disconnect()
    cancelAnimationFrame(pressFrame)
  })

  const takeOver = () => void (glide = null)

  return {
    /** For the container. */
    listeners: {
      scrollPassive: onScroll,
      clickCapture: onPress,
      pointerupCapture: onPress, // a scratch ends without a click
      wheelPassive: takeOver,
      pointerdown: takeOver,
      keydown: takeOver,
    },
    isFollowing: scroller.isFollowingLatest,
    follow: scroller.setFollowingLatest,
    toTop: () => glideTo(() => 0, false),
    toLatest: () => glideTo((feed) => feed.scrollHeight, true),

    toMiddle(thing: HTMLElement): void {
      const margin = (feed: HTMLElement) => Math.max(AIR, (feed.clientHeight - thing.offsetHeight) / 2)
      glideTo((feed) => layoutTop(thing) - layoutTop(feed) - margin(feed), false)
    },

    position(): Omit<LogReaderPosition, 'collapsedDayKeys'> | null {
      const feed = container.value
      const thing = feed && firstInView(feed)
      if (!feed || !thing) return null
      return { scrollTop: feed.scrollTop, atBottom: scroller.isFollowingLatest(), anchor: bookmarkAt(feed, thing) }
    },

    restore({ scrollTop, atBottom, anchor }: LogReaderPosition): void {
      const feed = container.value
      if (!feed || atBottom) return
      const thing = anchor && findBookmarked(feed, anchor)
      feed.scrollTop = thing ? layoutTop(thing) - anchor.offset : scrollTop
      scroller.setFollowingLatest(false)
      note(feed)
    },
  }
}
