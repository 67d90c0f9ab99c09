import type { LogJumpTarget } from '@/app/api/recap'
import { type AssetsTab, FIRST_VIEW, type LiveHudMode, type View } from './pages-and-tabs'

/** Where the tapped resident stands, in pixels of the city view's frame. */
export interface PeekAnchor {
  x: number
  y: number
  height?: number // height of the resident's figure
  frameWidth?: number
  frameHeight?: number
}

interface ScenePeek {
  roleId: string | null
  anchor: PeekAnchor | null
}

export type LogJump = LogJumpTarget & { day_number?: number | null }
export type LogJumpRequest = LogJump & { request_id: string } // a new id for every jump, even to the same place

export interface LogReaderPosition {
  scrollTop: number
  atBottom: boolean
  collapsedDayKeys: string[]
  /** The first element in view. `scrollTop` alone would lead elsewhere if anything above has changed its height. */
  anchor?: { key: string; offset: number }
}

/** Only its top level is reactive: replace the objects in it, never change them. */
export interface UiState extends View {
  isWideLayout: boolean
  assetsTab: AssetsTab
  cameFromRole: boolean // true if the player came to a collection, such as the songs, from the resident's skills page
  liveHudMode: LiveHudMode
  peek: ScenePeek
  pendingLogJump: LogJumpRequest | null
  logReaderPosition: LogReaderPosition | null
}

export const NO_PEEK: ScenePeek = { roleId: null, anchor: null }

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

/** Checks a precondition of a UI store action. If it doesn't hold, the client has a bug. */
export function need(condition: unknown, message: string): asserts condition {
  if (!condition) throw new Error(message)
}
