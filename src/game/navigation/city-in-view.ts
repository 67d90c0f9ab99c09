/** In a wide window the live city is always in view beside the surfaces; in a narrow one it is a surface of its own. */
import type { Surface } from './pages-and-tabs'
import type { UiState } from './ui-state'

export const shownAs = (state: UiState, surface: Surface): Surface =>
  state.isWideLayout && surface === 'fishtank' ? 'recap' : surface

export function isCityInView(state: UiState): boolean {
  if (state.assetDetail?.kind === 'furniture') return false // the furniture editor covers the city
  return state.isWideLayout || (state.activeSurface === 'fishtank' && !state.detailRequest && !state.showMap)
}
