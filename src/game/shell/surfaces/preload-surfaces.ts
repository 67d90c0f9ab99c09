import { watch } from 'vue'
import { loadCode } from '@/app/waiting/code-files'
import type { GameStore } from '@/game/core/stores/game-store'
import type { UiStore } from '@/game/navigation/ui-store'
import { fetchAhead, fetchSurface, othersFirst } from './lazy-surface'
import { IN_BARS, IN_DOCK, RecapSurface, SceneCanvas, StoryFeed } from './surface-table'

/** Whether this file came from the browser's cache. If so, other code is probably cached too, and quick to load. */
export const isReturning = (): boolean => {
  const ownCode = performance.getEntriesByName(import.meta.url).at(-1) // the first one may be a download ahead
  return ownCode instanceof PerformanceResourceTiming && ownCode.transferSize === 0
}

/** Loads early what the player sees first: the scene where the resident is, and the recap or the story. */
export function preloadSurfaces({ activeSurface, shouldShowFishtank }: UiStore, game: GameStore): void {
  function fetchScene() {
    if (!shouldShowFishtank) return
    fetchAhead(SceneCanvas)
    fetchPlaceOf(game)
  }
  function fetchText() {
    if (activeSurface === 'recap') fetchAhead(RecapSurface)
    if (activeSurface === 'log') fetchAhead(StoryFeed)
  }
  // The scene waits for surfaces that are already loading. From the cache, it takes longest, so it comes first. On a
  // first visit, the text comes first, because it would otherwise arrive much later.
  const loads = isReturning() ? [fetchScene, fetchText] : [fetchText, fetchScene]
  for (const load of loads) load()
}

function fetchPlaceOf(game: GameStore): void {
  // Errors are ignored here: the scene later loads the same files itself, and reports any error.
  const code = loadCode(() => import('@/game/scene/runtime/first-place'))
  const prepared = code.then(({ prepareFirstPlace }) => prepareFirstPlace()).catch(() => null)
  watch(
    () => game.gameState?.scene,
    (scene) => {
      if (scene) prepared.then((fetchPlace) => fetchPlace?.(scene, game.allRolePresences)).catch(() => {})
    },
    { once: true },
  )
}

/** Loads the main surfaces one by one, so that they open at once. After a failure, the rest loads when it is shown. */
export async function preloadMainSurfaces(): Promise<void> {
  if (navigator.connection?.saveData) return
  try {
    for (const surface of [...IN_BARS, ...IN_DOCK]) {
      await othersFirst()
      await fetchSurface(surface)
    }
  } catch {} // the surface that is shown reports it
}
