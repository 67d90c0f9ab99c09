export interface FollowOptions {
  threshold?: number // so near the bottom counts as at the bottom
  scheduleFrame?(draw: () => void): number
  cancelFrame?(frame: number): void
  onAligned?(): void
}

export type FollowLatestScroller = ReturnType<typeof createFollowLatestScroller>

export const distanceToBottom = ({ scrollHeight, scrollTop, clientHeight }: HTMLElement): number =>
  scrollHeight - scrollTop - clientHeight

/** Keeps a container at its newest content, until the reader scrolls up, and again once they are back down. */
export function createFollowLatestScroller(
  container: () => HTMLElement | null | undefined,
  options: FollowOptions = {},
) {
  const { threshold = 80, scheduleFrame = requestAnimationFrame, cancelFrame = cancelAnimationFrame } = options
  let following = true
  let seenTop = container()?.scrollTop ?? 0
  let frame: number | null = null

  const isNearBottom = (element = container()): boolean => !!element && distanceToBottom(element) <= threshold

  function captureScrollTop(): void {
    seenTop = container()?.scrollTop ?? seenTop
  }

  function dropFrame(): void {
    if (frame !== null) cancelFrame(frame)
    frame = null
  }

  function alignToBottom(): void {
    const element = container()
    if (!element) return
    element.scrollTop = element.scrollHeight
    captureScrollTop()
    options.onAligned?.()
  }

  return {
    alignToBottom,
    captureScrollTop,
    isNearBottom,
    isFollowingLatest: (): boolean => following,
    dispose: dropFrame,
    /** Growing content moves the bottom away too: only going up means that the reader has left it. */
    handleScroll(): void {
      const element = container()
      if (!element) return
      if (isNearBottom(element)) following = true
      else if (element.scrollTop < seenTop) following = false
      captureScrollTop()
    },
    handleResize(): void {
      if (!following) return
      dropFrame()
      frame = scheduleFrame(() => {
        frame = null
        if (following) alignToBottom()
      })
    },
    setFollowingLatest(follows: boolean): void {
      following = follows
      captureScrollTop()
      if (!follows) dropFrame()
    },
  }
}
