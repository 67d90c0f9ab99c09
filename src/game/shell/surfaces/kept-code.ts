import { watch } from 'vue'
import { loadCode } from '@/app/waiting/code-files'
import type { GameStore } from '@/game/core/stores/game-store'
import type { UiStore } from '@/game/navigation/ui-store'
import { fetchAhead } from './lazy-surface'
import { RecapSurface, SceneCanvas, StoryFeed } from './surface-table'

/** Code that had to be downloaded would only hold up the world; where this came from the browser's cache, so will that. */
const isReturning = (): boolean => {
  const [ownCode] = performance.getEntriesByName(import.meta.url)
  return ownCode instanceof PerformanceResourceTiming && ownCode.transferSize === 0
}

/** Makes ready what the address opens, while the world is still on its way; and then the place that it names. */
export function fetchKeptCode({ activeSurface, shouldShowFishtank }: UiStore, game: GameStore): void {
  if (!isReturning()) return
  if (shouldShowFishtank) {
    fetchAhead(SceneCanvas) // first: the scene lets others pass, and it takes longest
    fetchPlaceOf(game)
  }
  if (activeSurface === 'recap') fetchAhead(RecapSurface)
  if (activeSurface === 'log') fetchAhead(StoryFeed)
}

function fetchPlaceOf(game: GameStore): void {
  const code = loadCode(() => import('@/game/scene/runtime/first-place')).catch(() => null) // the scene asks again, and tells
  watch(
    () => game.gameState?.scene,
    (scene) => {
      if (scene) code.then((place) => place?.fetchPlaceAhead(scene, game.allRolePresences)).catch(() => {})
    },
    { once: true },
  )
}
