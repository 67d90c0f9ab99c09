/** The second half of a double press is not meant for what has just appeared under the pointer. */
import { onUnmounted } from 'vue'

const DOUBLE_PRESS_MS = 300
const DOUBLE_PRESS_PX = 24

/** What the first half of a double click has pressed. */
let pressed: Element | null = null

const controlUnder = ({ target }: Event) => (target instanceof Element ? target.closest('a, button, summary') : null)

/** People double-click icons. What has appeared in the place of one is not pressed, nor is all of its text selected. */
function heed(event: MouseEvent): void {
  const control = controlUnder(event)
  if (event.type === 'mousedown') {
    if (event.detail < 2) pressed = control
    else if (pressed && !(event.target instanceof HTMLInputElement)) event.preventDefault()
  } else if (event.detail === 2 && control !== pressed) {
    event.preventDefault()
    event.stopPropagation()
  }
}
for (const half of ['mousedown', 'click'] as const) addEventListener(half, heed, true)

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
