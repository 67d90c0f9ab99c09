/** The ui store's state, and the few moves that every action is made of. None of them touches the history. */
import type { LogJumpTarget } from '@/app/api/recap'
import { setAnalyticsSurface, trackEvent } from '@/app/telemetry/analytics'
import { addBreadcrumb } from '@/app/telemetry/crash-reports'
import {
  type AssetDetail,
  type AssetsTab,
  detailKey,
  type DetailRequest,
  FIRST_VIEW,
  type LiveHudMode,
  NO_DRILLDOWNS,
  type Surface,
  type View,
} from './pages-and-tabs'

/** A point in the city view's frame, in its pixels. */
export interface PeekAnchor {
  x: number
  y: number
  frameWidth?: number
  frameHeight?: number
}

interface ScenePeek {
  roleId: string | null
  anchor: PeekAnchor | null
}

export type LogJump = LogJumpTarget & { day_number?: number | null }
export type LogJumpRequest = LogJump & { request_id: string } // two jumps to one place are two requests

export interface LogReaderPosition {
  scrollTop: number
  atBottom: boolean
  collapsedDayKeys: string[]
  anchor?: { key: string; offset: number } // the row at the top of the view: those above it may change their height
}

/** Held shallow: a record in it is replaced, never changed. */
export interface UiState extends View {
  isWideLayout: boolean
  assetsTab: AssetsTab
  cameFromRole: boolean // the open collection was reached from the resident's skills
  liveHudMode: LiveHudMode
  peek: ScenePeek
  pendingLogJump: LogJumpRequest | null
  logReaderPosition: LogReaderPosition | null
}

export const NO_PEEK: ScenePeek = { roleId: null, anchor: null }

const TAB_OF_DETAIL: Record<AssetDetail['kind'], AssetsTab> = {
  holdings: 'money',
  holding: 'money',
  debt: 'money',
  business: 'business',
  furniture: 'home',
  album: 'collection',
  fishing_log: 'collection',
  recipes: 'collection',
  drinks: 'collection',
  songs: 'collection',
}

export const firstState = (isWideLayout: boolean): UiState => ({
  ...FIRST_VIEW,
  isWideLayout,
  assetsTab: 'money',
  cameFromRole: false,
  liveHudMode: isWideLayout ? 'full' : 'compact',
  peek: NO_PEEK,
  pendingLogJump: null,
  logReaderPosition: null,
})

/** Callers are our own screens: a broken precondition is a fault of the client, and says so. */
export function need(condition: unknown, message: string): asserts condition {
  if (!condition) throw new Error(message)
}

/** In a wide window the city is always in view, and no surface of its own. */
const shownAs = (state: UiState, surface: Surface): Surface =>
  state.isWideLayout && surface === 'fishtank' ? 'recap' : surface

/** Shows the top level of a surface, also of the one already shown. */
export function switchSurface(state: UiState, wanted: Surface): void {
  const surface = shownAs(state, wanted)
  state.activeSurface = surface
  setAnalyticsSurface(surface)
  addBreadcrumb('navigation', `surface → ${surface}`)
  if (surface !== 'role') state.profileRoleId = null
  if (surface !== 'log') state.pendingLogJump = null
  Object.assign(state, NO_DRILLDOWNS, { cameFromRole: false, peek: NO_PEEK, detailRequest: null })
  hideMap(state)
}

export function showLayer(state: UiState, request: DetailRequest): void {
  state.profileRoleId = null
  state.detailRequest = request
  state.peek = NO_PEEK
  hideMap(state)
}

export function showMap(state: UiState): void {
  trackEvent('map.opened', { from_surface: state.activeSurface })
  hideMap(state)
  state.showMap = true
  state.detailRequest = null
  state.peek = NO_PEEK
}

export function hideMap(state: UiState): void {
  state.showMap = false
  state.mapRootId = null
  state.mapPlaceDetailId = null
}

const keptIfEqual = <Value>(held: Value, read: Value): Value =>
  JSON.stringify(held) === JSON.stringify(read) ? held : read

/** Follows the address. What it leaves as it was keeps its identity, so that nothing is redrawn for it. */
export function showView(state: UiState, { activeSurface, detailRequest, ...view }: View): void {
  if (shownAs(state, activeSurface) !== state.activeSurface) switchSurface(state, activeSurface)
  if (view.showMap && !state.showMap) showMap(state)
  Object.assign(state, view, {
    playerWalletTab: view.playerPage === 'wallet' ? view.playerWalletTab : state.playerWalletTab,
    momentsTrail: keptIfEqual(state.momentsTrail, view.momentsTrail),
    roleDetail: keptIfEqual(state.roleDetail, view.roleDetail),
    assetDetail: keptIfEqual(state.assetDetail, view.assetDetail),
    marketFilters: keptIfEqual(state.marketFilters, view.marketFilters),
  })
  if (view.assetDetail) state.assetsTab = TAB_OF_DETAIL[view.assetDetail.kind]
  if (!detailRequest) state.detailRequest = null
  else if (!state.detailRequest || detailKey(state.detailRequest) !== detailKey(detailRequest))
    showLayer(state, detailRequest)
}
