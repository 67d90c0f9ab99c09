/** Notices when the player uses the screen: presses a control, types, scrolls or drags. Other taps don't count. */
import { onFingerDrag } from '@/app/start/finger-drag'

const CONTROLS = 'a, button, input, select, textarea, label, summary, tr, [role=option], [role=combobox], [role=button]'

let touches = 0
let touchedAt = 0

function touch({ type, target, buttons = 0, pointerType }: Event & Partial<PointerEvent>): void {
  if (type === 'click' && !(target instanceof Element && target.closest(CONTROLS))) return
  if (type === 'pointermove' && (!buttons || pointerType === 'touch')) return // `onFingerDrag` reports fingers
  touches += 1
  touchedAt = Date.now()
}

for (const type of ['click', 'keydown', 'input', 'wheel', 'pointermove'])
  window.addEventListener(type, touch, { capture: true, passive: true })
onFingerDrag(touch)

/** Returns a function that tells whether there was no input and no change of page since this call. */
export function watchScreen(): () => boolean {
  const [before, address] = [touches, location.href]
  return () => touches === before && location.href === address
}

const PAUSE_MS = 3000 // without input for this long, nobody is typing

/** Resolves once the player has stopped using the screen for a moment. */
export async function untilResting(): Promise<void> {
  for (let left = 1; left > 0; left = touchedAt + PAUSE_MS - Date.now())
    await new Promise((rest) => setTimeout(rest, left))
}
