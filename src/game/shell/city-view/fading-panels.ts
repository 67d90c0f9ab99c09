/** Fades out panels that cover the player's resident or its company, unless the player points at or focuses them. */
import { onBeforeUnmount, onMounted, watch } from 'vue'
import { useUiStore } from '@/game/navigation/ui-store'

const PANELS = '.hud .px-frame, .stream__lines, .map-zoom > button'
const FADED = 'data-faded'
const LOOK_MS = 200
const NEAR = 20 // px: a resident this close may have walked under the panel by the next check
const CLEAR_MS = 3000 // a panel stays faded for this long after the last overlap, as another speech bubble may follow
const IDLE_MS = 30_000 // after this long without input, pointing at a panel or focusing it no longer keeps it visible

export function usePanelsGivingWay(hud: () => HTMLElement, watched: () => DOMRect[]): void {
  const lastCovering = new WeakMap<Element, number>()
  let lastUse = 0
  let isBlindPress = false // the current press began on a faded panel, which the player could not see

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
  const ui = useUiStore()
  watch(() => ui.isCityAwaited, look, { flush: 'post' }) // panels that appear over the resident are faded at once
  onBeforeUnmount(() => clearInterval(timer))
}

function isWanted(panel: Element): boolean {
  const place = panel.closest('.stream') ?? panel // the lines stay visible while the player writes below them
  return place.matches(':hover, :focus-visible') || place.querySelector(':focus-visible') !== null
}

const isNear = (a: DOMRect, b: DOMRect): boolean =>
  a.left < b.right + NEAR && b.left < a.right + NEAR && a.top < b.bottom + NEAR && b.top < a.bottom + NEAR
