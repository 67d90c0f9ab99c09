import { nextTick, watch } from 'vue'
import { useUiStore } from '@/game/navigation/ui-store'
import { detailKey } from '@/game/navigation/view'

interface Scroller {
  $el: Element
  getScrollTop(): number
  setScrollTop(offset: number): void
}

interface ReadingPlace {
  offset: number
  pressed?: string | null // the words of the control that led away
}

const READER_MOVES = ['pointerdown', 'wheel', 'keydown']
const HOLD_MS = 5000 // a screen reader moves without any of these

const controlsOf = ({ $el }: Scroller) => [...$el.querySelectorAll<HTMLElement>('[data-shell-region="body"] button')]

const placeIn = (page: Scroller): ReadingPlace => ({
  offset: page.getScrollTop(),
  pressed: controlsOf(page).find((control) => control === document.activeElement)?.textContent,
})

/** Parts of a page arrive late and push the rest about, so the place is held until the reader moves. */
function holdPlace(page: Scroller, { offset, pressed }: ReadingPlace): () => void {
  function goThere(): void {
    page.setScrollTop(offset)
    const control = controlsOf(page).find(({ textContent }) => textContent === pressed)
    if (control && document.activeElement?.contains(control)) control.focus({ preventScroll: true })
  }
  const until = Date.now() + HOLD_MS
  const changes = new MutationObserver(() => (Date.now() < until ? goThere() : release()))
  function release(): void {
    changes.disconnect()
    for (const move of READER_MOVES) document.removeEventListener(move, release, true)
  }
  goThere()
  changes.observe(page.$el, { childList: true, subtree: true })
  for (const move of READER_MOVES) document.addEventListener(move, release, { capture: true, passive: true })
  return release
}

/** The recap, the almanac's index and the layers are found as they were left, until the player changes the surface. */
export function useReadingPlaces(shown: () => Scroller | null | undefined): void {
  const ui = useUiStore()
  const scrollMemory = new Map<string, ReadingPlace>()

  function scrollKey(): string | null {
    const { detailRequest: layer, activeSurface: surface } = ui
    if (ui.showMap) return null
    if (layer) return `${surface}:${detailKey(layer)}${layer.kind === 'market' ? `:${ui.marketFilters.view}` : ''}`
    return surface === 'wiki' || surface === 'recap' ? `${surface}:index` : null
  }

  watch([() => ui.activeSurface, scrollKey], async ([surface, key], [surfaceBefore, keyBefore], onCleanup) => {
    let release: (() => void) | undefined
    onCleanup(() => release?.())
    const left = shown()
    if (surface !== surfaceBefore) scrollMemory.clear()
    else if (keyBefore && left) scrollMemory.set(keyBefore, placeIn(left))
    await nextTick()
    const page = shown()
    if (!key || key !== scrollKey() || !page) return
    const place = scrollMemory.get(key)
    if (place) release = holdPlace(page, place)
    else page.setScrollTop(0)
  })
}
