/*
 * Finds what going back should close next. `wayBack` tests the view's fields from the innermost
 * open level outwards and returns the changes that close the first one it finds, without touching
 * the state itself. The order of the tests is the rule to keep: a level and its parent are set
 * together, so testing the parent first would close both.
 */
import { isOneOf, SHOP_PAGES } from './pages-and-tabs'
import type { UiState } from './ui-state'

interface WayBack {
  closed: Partial<UiState> // the fields to set, so that the innermost level closes
  usesHistory?: boolean // the level can be opened from several places; only the browser's history knows from which
}

export function wayBack(state: UiState): WayBack | null {
  const { playerPage, roleDetail, assetDetail } = state
  if (state.detailRequest) return { closed: { detailRequest: null }, usesHistory: true }
  if (state.mapPlaceDetailId) return { closed: { mapPlaceDetailId: null } }
  if (state.mapRootId) return { closed: { mapRootId: null } }
  if (state.showMap) return { closed: { showMap: false }, usesHistory: true }

  if (state.playerFoodKey) return { closed: { playerFoodKey: null } }
  if (state.playerShopId) return { closed: { playerShopId: null } }
  if (playerPage)
    return { closed: { playerPage: isOneOf(SHOP_PAGES, playerPage) ? 'shop' : null, playerShopItemKey: null } }

  // A trail of three loses its last step and keeps two. Once it is empty, the tests below lead to
  // the home app.
  if (state.phoneApp === 'moments' && state.momentsTrail.length)
    return { closed: { momentsTrail: state.momentsTrail.slice(0, -1) } }
  if (state.phoneThreadId) return { closed: { phoneThreadId: null } }
  if (state.phoneJobId) return { closed: { phoneJobId: null } }
  if (state.phoneStockSymbol) return { closed: { phoneStockSymbol: null } }
  if (state.phoneDeliveryShopId) return { closed: { phoneDeliveryShopId: null } }
  if (state.phoneApp !== 'home') return { closed: { phoneApp: 'home' } }

  if (state.backpackItemId) return { closed: { backpackItemId: null } }
  // A single skill goes back to the skills list, and the next call closes the list.
  if (roleDetail) return { closed: { roleDetail: roleDetail.kind === 'skill' ? { kind: 'skills' } : null } }
  if (assetDetail?.kind === 'holding') return { closed: { assetDetail: { kind: 'holdings' } } }
  // A collection opened from the skills page has switched the surface to the assets, so closing
  // its detail alone would not lead back to the role.
  if (assetDetail) return { closed: { assetDetail: null, cameFromRole: false }, usesHistory: state.cameFromRole }
  if (state.profileRoleId) return { closed: { profileRoleId: null }, usesHistory: true }
  return null
}
