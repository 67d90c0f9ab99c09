import { nextTick, type Ref, watch } from 'vue'
import { detailKey } from '@/game/navigation/pages-and-tabs'
import { useUiStore } from '@/game/navigation/ui-store'
import type { SurfaceHandle } from './surface-heading'

interface Scroller {
  $el: Element
  getScrollTop(): number
  setScrollTop(offset: number): void
}

const READER_MOVES = ['pointerdown', 'wheel', 'keydown']
const HOLD_MS = 5000 // time limit, because players with a screen reader may cause none of these events

/** Keeps a page's scroll position while its parts load, until the player presses or scrolls. */
function holdPlace(page: Scroller, offset: number): () => void {
  const goThere = () => page.setScrollTop(offset)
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

/**
 * Restores the scroll position when the player goes back to the recap, the wiki's index, or a page such as a guide or
 * the market. Opening another surface forgets all positions.
 */
export function useReadingPlaces(shown: () => Scroller | null | undefined): void {
  const ui = useUiStore()
  const scrollMemory = new Map<string, number>()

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
    else if (keyBefore && left) scrollMemory.set(keyBefore, left.getScrollTop())
    await nextTick()
    const page = shown()
    if (!key || key !== scrollKey() || !page) return
    const offset = scrollMemory.get(key)
    if (offset !== undefined) release = holdPlace(page, offset)
    else page.setScrollTop(0)
  })
}

/** Restores a dossier's scroll position if the player had left it for another resident's dossier. */
export function returnToDossier(page: Readonly<Ref<SurfaceHandle | null>>, roleId: () => string | null): void {
  const ui = useUiStore()
  watch(page, (dossier) => {
    const offset = ui.roleScrollTopFor(roleId())
    if (offset) dossier?.queueScrollRestore?.(offset)
  })
}
