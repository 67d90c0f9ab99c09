/** The second half of a double press is not meant for what has just appeared under the pointer. */
import { onUnmounted } from 'vue'

const DOUBLE_PRESS_MS = 300
const DOUBLE_PRESS_PX = 24

/** For a button: tells whether a press was meant for it. Both halves are, when the first one was. */
export function createPressCheck(): (press: MouseEvent) => boolean {
  let wasPressed = false
  return ({ detail }) => (wasPressed ||= detail !== 2)
}

/** For a screen that closes on a press: tell it which one. What lies beneath may be shown late. */
export function useClosingPress(): (press: MouseEvent) => void {
  let closing: MouseEvent | null = null
  onUnmounted(() => closing && dropSecondHalf(closing))
  return (press) => void (closing = press)
}

function dropSecondHalf({ clientX, clientY }: MouseEvent): void {
  const drop = (press: MouseEvent): void => {
    if (Math.hypot(press.clientX - clientX, press.clientY - clientY) < DOUBLE_PRESS_PX) press.stopPropagation()
  }
  addEventListener('click', drop, { capture: true })
  requestAnimationFrame(() => setTimeout(() => removeEventListener('click', drop, { capture: true }), DOUBLE_PRESS_MS))
}
