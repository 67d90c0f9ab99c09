import { nextTick, type Ref, watch } from 'vue'
import { detailKey } from '@/game/navigation/pages-and-tabs'
import { useUiStore } from '@/game/navigation/ui-store'
import { whileWaiting } from '@/ui-kit/focus/page-focus'
import type { SurfaceHandle } from './surface-heading'

interface Scroller {
  $el: Element
  getScrollTop(): number
  setScrollTop(offset: number): void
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
    const wait = new AbortController()
    onCleanup(() => wait.abort())
    const left = shown()
    if (surface !== surfaceBefore) scrollMemory.clear()
    else if (keyBefore && left) scrollMemory.set(keyBefore, left.getScrollTop())
    await nextTick()
    const page = shown()
    if (!key || wait.signal.aborted || !page) return
    const offset = scrollMemory.get(key) ?? 0
    page.setScrollTop(offset)
    if (!offset) return
    whileWaiting(wait, page.$el, () => page.setScrollTop(offset)) // parts that load late would move it
    document.addEventListener('wheel', () => wait.abort(), { capture: true, passive: true, signal: wait.signal })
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
