const NEAR = 80 // pixels from the bottom that still count as the bottom

export const distanceToBottom = ({ scrollHeight, scrollTop, clientHeight }: HTMLElement): number =>
  scrollHeight - scrollTop - clientHeight

/** Knows whether a container should stay scrolled to its newest content: not while the reader has scrolled up. */
export function createFollowLatestScroller(container: () => HTMLElement | null | undefined) {
  let following = true
  let seenTop = container()?.scrollTop ?? 0

  function captureScrollTop(): void {
    seenTop = container()?.scrollTop ?? seenTop
  }

  function alignToBottom(): void {
    const element = container()
    if (!element) return
    element.scrollTop = element.scrollHeight
    captureScrollTop()
  }

  return {
    alignToBottom,
    captureScrollTop,
    isFollowingLatest: (): boolean => following,
    /** Stops following only if the reader has scrolled up. New content also increases the distance to the bottom. */
    handleScroll(): void {
      const element = container()
      if (!element) return
      if (distanceToBottom(element) <= NEAR) following = true
      else if (element.scrollTop < seenTop) following = false
      captureScrollTop()
    },
    setFollowingLatest(follows: boolean): void {
      following = follows
      captureScrollTop()
    },
  }
}
