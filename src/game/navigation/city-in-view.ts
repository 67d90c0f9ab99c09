/**
 * Decides whether the player sees the live city. A wide window shows the city beside the open surface, which is one of
 * the game's main views. In a narrow window, the city is a surface itself.
 */
import type { Surface } from './pages-and-tabs'
import type { UiState } from './ui-state'

export const shownAs = (state: UiState, surface: Surface): Surface =>
  state.isWideLayout && surface === 'fishtank' ? 'recap' : surface

export function isCityInView(state: UiState): boolean {
  if (state.assetDetail?.kind === 'furniture') return false // the furniture editor covers the city
  return state.isWideLayout || (state.activeSurface === 'fishtank' && !state.detailRequest && !state.showMap)
}
