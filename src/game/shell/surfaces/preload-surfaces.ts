import { watch } from 'vue'
import { loadCode } from '@/app/waiting/code-files'
import type { GameStore } from '@/game/core/stores/game-store'
import type { UiStore } from '@/game/navigation/ui-store'
import { fetchAhead } from './lazy-surface'
import { RecapSurface, SceneCanvas, StoryFeed } from './surface-table'

/** Whether this file came from the browser's cache. If so, other code does, too: loading it early delays nothing. */
const isReturning = (): boolean => {
  const [ownCode] = performance.getEntriesByName(import.meta.url)
  return ownCode instanceof PerformanceResourceTiming && ownCode.transferSize === 0
}

/** Loads the recap, the story or the city early if the address opens it, and with the city the resident's place. */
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
  // A failure is ignored: the scene repeats the request and reports it.
  const code = loadCode(() => import('@/game/scene/runtime/first-place')).catch(() => null)
  watch(
    () => game.gameState?.scene,
    (scene) => {
      if (scene) code.then((place) => place?.fetchPlaceAhead(scene, game.allRolePresences)).catch(() => {})
    },
    { once: true },
  )
}
