/** How far a finger may slide, in pixels, while it presses. */
const SLIDE_PX = 10

/**
 * Calls `act` when one finger scrolls or drags, or when several fingers move. Chrome reports only such movements as
 * `touchmove`, but iPhones also report how a finger slides while it presses.
 */
export function onFingerDrag(act: (event: TouchEvent) => void): void {
  let [startX, startY] = [0, 0]
  const options = { capture: true, passive: true }
  addEventListener(
    'touchstart',
    ({ changedTouches: [finger] }) => {
      if (finger) [startX, startY] = [finger.clientX, finger.clientY]
    },
    options,
  )
  addEventListener(
    'touchmove',
    (event) => {
      const [finger] = event.changedTouches
      const slide = finger ? Math.hypot(finger.clientX - startX, finger.clientY - startY) : 0
      if (event.touches.length > 1 || slide > SLIDE_PX) act(event)
    },
    options,
  )
}
