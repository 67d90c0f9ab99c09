/** What the live copy of a world is loaded from. Answers that one store alone reads are typed there. */
import type { RecentLogsPage, RecentLogsQuery, LogCatchUpPage, LogCatchUpQuery } from '@/game/core/story/log-records'
import type { SceneSnapshot, ViewerPackage, WorldSnapshot } from '@/game/core/world/records'
import type { EnumValue } from '@/app/labels/enum-labels'
import type { Locale } from '@/app/messages/catalogue'
import { deed } from '@/app/sending/deed'
import { apiClient } from './api-client'
import { apiPath } from './api-path'
import { LOAD_TIMEOUT } from './http'

export const getStreamTicket = (worldId: string, roleId: string, signal?: AbortSignal) =>
  apiClient.ask<{ ticket?: string }>('/game/stream-ticket', undefined, {
    query: { world_id: worldId, role_id: roleId },
    signal,
  })

export const getWorldState = (worldId: string, roleId: string) =>
  apiClient.get<WorldSnapshot>('/game/state/world', {
    query: { world_id: worldId, role_id: roleId },
    timeout: LOAD_TIMEOUT,
  })

/** The scene as it was at the cursor or later. */
export const getSceneState = (
  worldId: string,
  roleId: string,
  scene: string,
  cursor: { epoch: string; seq: number },
  signal?: AbortSignal,
) =>
  apiClient.get<SceneSnapshot>('/game/state/scene', {
    query: { world_id: worldId, role_id: roleId, scene, epoch: cursor.epoch, after_seq: cursor.seq },
    signal,
  })

export const getRecentLogs = (query: RecentLogsQuery) =>
  apiClient.get<RecentLogsPage>('/game/logs/recent', { query: { ...query }, timeout: LOAD_TIMEOUT })

export const getCatchUpLogs = (query: LogCatchUpQuery) =>
  apiClient.get<LogCatchUpPage>('/game/logs/catch-up', { query: { ...query }, timeout: LOAD_TIMEOUT })

/** Null when the package held under that digest is current. */
export const getPackage = (roleId: string, heldDigest?: string | null) =>
  apiClient.get<ViewerPackage | null>('/game/package', {
    query: { role_id: roleId, known_digest: heldDigest || null },
    acceptNotModified: true,
  })

export const getConfig = <Config>(locale: Locale) => apiClient.get<Config>('/config', { query: { locale } })

export const getRegistry = async <Entry>(name: 'items' | 'recipes', query: { locale: Locale }) =>
  apiClient.get<{ entries: Entry[] }>(apiPath`/registry/${name}`, { query })

export const getCustomDishes = <Dish>(roleId: string, recipeIds: string[]) =>
  apiClient.get<{ payload: { dishes: Record<string, Dish> } }>('/game/custom-dishes', {
    query: { role_id: roleId, recipe_ids: recipeIds.join(',') },
  })

export const getCustomDrinks = <Drink>(roleId: string, drinkIds: string[]) =>
  apiClient.get<{ drinks: Record<string, Drink> }>('/game/custom-drinks', {
    query: { role_id: roleId, drink_ids: drinkIds.join(',') },
  })

export const getWorldBulletins = async <Bulletins>(worldId: string) =>
  apiClient.get<Bulletins>(apiPath`/world/${worldId}/bulletins`)

/** The residents that the viewer does not want to hear of; every change answers the whole list. */
export interface BlockList {
  roles: { role_id: string }[]
}

export const listBlocks = (viewerRoleId: string) =>
  apiClient.get<BlockList>('/game/blocks', { query: { viewer_role_id: viewerRoleId } })

async function blocksWhere(viewerRoleId: string, roleId: string, isBlocked: boolean): Promise<BlockList | null> {
  const list = await listBlocks(viewerRoleId)
  return list.roles.some(({ role_id }) => role_id === roleId) === isBlocked ? list : null
}

export const blockRole = deed(
  'block',
  'chrome.api.block',
  ({ post }, viewerRoleId: string, roleId: string) =>
    post<BlockList>('/game/blocks', { viewer_role_id: viewerRoleId, role_id: roleId }),
  { isSo: (viewerRoleId, roleId) => blocksWhere(viewerRoleId, roleId, true) },
)

export const unblockRole = deed(
  'no-block',
  'chrome.api.unblock',
  async (hands, viewerRoleId: string, roleId: string) =>
    hands.delete<BlockList>(apiPath`/game/blocks/${roleId}`, { query: { viewer_role_id: viewerRoleId } }),
  { isSo: (viewerRoleId, roleId) => blocksWhere(viewerRoleId, roleId, false) },
)

export interface ContentReport {
  reporter_role_id: string
  target_kind: EnumValue<'ReportTargetKind'>
  target_id: string
  reason: EnumValue<'ReportReason'>
  note: string
}

/** A second one of the same is known as such. */
export const reportContent = deed('report', 'chrome.api.report', ({ post }, report: ContentReport) =>
  post<{ already_reported: boolean }>('/game/report', report),
)
