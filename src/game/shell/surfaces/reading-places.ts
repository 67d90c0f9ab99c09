import { nextTick, watch } from 'vue'
import { useUiStore } from '@/game/navigation/ui-store'
import { detailKey } from '@/game/navigation/view'

interface Scroller {
  getScrollTop(): number
  setScrollTop(offset: number): void
}

/** Layers and the almanac's index are found as they were left, until the player changes the surface. */
export function useReadingPlaces(shown: () => Scroller | null | undefined): void {
  const ui = useUiStore()
  const scrollMemory = new Map<string, number>()

  function scrollKey(): string | null {
    const { detailRequest: layer, activeSurface: surface } = ui
    if (ui.showMap) return null
    if (layer) return `${surface}:${detailKey(layer)}${layer.kind === 'market' ? `:${ui.marketFilters.view}` : ''}`
    return surface === 'wiki' ? 'wiki:index' : null
  }

  watch([() => ui.activeSurface, scrollKey], async ([surface, key], [surfaceBefore, keyBefore]) => {
    if (surface !== surfaceBefore) scrollMemory.clear()
    else if (keyBefore) scrollMemory.set(keyBefore, shown()?.getScrollTop() ?? 0)
    await nextTick()
    if (key && key === scrollKey()) shown()?.setScrollTop(scrollMemory.get(key) ?? 0)
  })
}
