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
const HOLD_MS = 5000 // a screen reader moves without any of these

/** Parts of a page arrive late and push the rest about, so the place is held until the reader moves. */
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

/** The recap, the almanac's index and the layers are found as they were left, until the player changes the surface. */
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

/** A dossier that the player comes back to stands where they left it, whatever they have seen meanwhile. */
export function returnToDossier(page: Readonly<Ref<SurfaceHandle | null>>, roleId: () => string | null): void {
  const ui = useUiStore()
  watch(page, (dossier) => {
    const offset = ui.roleScrollTopFor(roleId())
    if (offset) dossier?.queueScrollRestore?.(offset)
  })
}
