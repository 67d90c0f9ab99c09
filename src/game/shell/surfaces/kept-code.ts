import type { UiStore } from '@/game/navigation/ui-store'
import { fetchAhead } from './lazy-surface'
import { RecapSurface, SceneCanvas, StoryFeed } from './surface-table'

/** Code that had to be downloaded would only hold up the world; where this came from the browser's cache, so will that. */
const isReturning = (): boolean => {
  const [ownCode] = performance.getEntriesByName(import.meta.url)
  return ownCode instanceof PerformanceResourceTiming && ownCode.transferSize === 0
}

/** Makes ready what the address opens, while the world is still on its way. */
export function fetchKeptCode({ activeSurface, shouldShowFishtank }: UiStore): void {
  if (!isReturning()) return
  if (activeSurface === 'recap') fetchAhead(RecapSurface)
  if (activeSurface === 'log') fetchAhead(StoryFeed)
  if (shouldShowFishtank) fetchAhead(SceneCanvas)
}
