import { watch } from 'vue'
import { loadCode } from '@/app/waiting/code-files'
import type { GameStore } from '@/game/core/stores/game-store'
import type { UiStore } from '@/game/navigation/ui-store'
import { fetchAhead, fetchSurface, othersFirst } from './lazy-surface'
import { IN_BARS, IN_DOCK, RecapSurface, SceneCanvas, StoryFeed } from './surface-table'

/** Whether this file came from the browser's cache. If so, other code is probably cached too, and quick to load. */
const isReturning = (): boolean => {
  const [ownCode] = performance.getEntriesByName(import.meta.url)
  return ownCode instanceof PerformanceResourceTiming && ownCode.transferSize === 0
}

/** For returning players, loads early what they see first: the recap, the story, or the scene where the resident is. */
export function preloadSurfaces({ activeSurface, shouldShowFishtank }: UiStore, game: GameStore): void {
  if (!isReturning()) return
  if (shouldShowFishtank) {
    fetchAhead(SceneCanvas) // first, since it takes longest and would wait for surfaces that are already loading
    fetchPlaceOf(game)
  }
  if (activeSurface === 'recap') fetchAhead(RecapSurface)
  if (activeSurface === 'log') fetchAhead(StoryFeed)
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
