/** Panels that lie over whom the player watches fade, and are back as soon as a pointer or the keyboard wants them. */
import { onBeforeUnmount, onMounted } from 'vue'

const PANELS = '.hud .px-frame, .stream__lines, .map-zoom > button'
const FADED = 'data-faded'
const LOOK_MS = 200
const NEAR = 20 // px: whoever walks is under the panel at the next look
const CLEAR_MS = 3000 // a panel doesn't come back between two sentences
const IDLE_MS = 30_000 // a mouse that was left lying there wants nothing

export function usePanelsGivingWay(hud: () => HTMLElement, watched: () => DOMRect[]): void {
  const lastCovering = new WeakMap<Element, number>()
  let lastUse = 0
  let isBlindPress = false // of a finger, on a panel that could not be read

  function look(): void {
    const panels = hud().querySelectorAll(PANELS)
    const boxes = panels.length ? watched() : []
    const now = performance.now()
    const isInUse = now - lastUse < IDLE_MS
    for (const panel of panels) {
      const place = panel.getBoundingClientRect()
      if (boxes.some((box) => isNear(box, place))) lastCovering.set(panel, now)
      const isInTheWay = now - (lastCovering.get(panel) ?? -Infinity) < CLEAR_MS
      panel.toggleAttribute(FADED, isInTheWay && !(isInUse && isWanted(panel)))
    }
  }

  function onUse(): void {
    lastUse = performance.now()
    look()
  }

  function onPress({ target }: Event): void {
    isBlindPress = target instanceof Element && target.closest(`[${FADED}]`) !== null
  }

  function onClick(event: Event): void {
    if (isBlindPress) event.stopPropagation()
    isBlindPress = false
  }

  let timer: ReturnType<typeof setInterval> | undefined
  onMounted(() => {
    timer = setInterval(look, LOOK_MS)
    for (const event of ['pointerover', 'pointermove', 'focusin', 'keydown'])
      hud().addEventListener(event, onUse, { capture: true })
    hud().addEventListener('pointerdown', onPress)
    hud().addEventListener('click', onClick, { capture: true })
  })
  onBeforeUnmount(() => clearInterval(timer))
}

function isWanted(panel: Element): boolean {
  const place = panel.closest('.stream') ?? panel // whoever writes wants to read what was said
  return place.matches(':hover, :focus-visible') || place.querySelector(':focus-visible') !== null
}

const isNear = (a: DOMRect, b: DOMRect): boolean =>
  a.left < b.right + NEAR && b.left < a.right + NEAR && a.top < b.bottom + NEAR && b.top < a.bottom + NEAR
