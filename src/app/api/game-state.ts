/**
 * Requests for the client's copy of a world, and for the game's content, such as items and recipes. Where a function
 * has a type parameter, `game/core/stores/` declares the answer's type.
 */
import { apiClient } from '@/app/http/api-client'
import { apiPath } from '@/app/http/api-path'
import { LOAD_TIMEOUT } from '@/app/http/request'
import type { Locale } from '@/app/messages/catalogue'
import type { RecentLogsPage, RecentLogsQuery, LogCatchUpPage, LogCatchUpQuery } from '@/game/core/story/log-records'
import type { SceneSnapshot, ViewerPackage, WorldSnapshot } from '@/game/core/world/records'

export const getStreamTicket = (worldId: string, roleId: string, signal?: AbortSignal) =>
  apiClient.readByPost<{ ticket?: string }>('/game/stream-ticket', undefined, {
    query: { world_id: worldId, role_id: roleId },
    signal,
  })

export const getWorldState = (worldId: string, roleId: string) =>
  apiClient.get<WorldSnapshot>('/game/state/world', {
    query: { world_id: worldId, role_id: roleId },
    timeout: LOAD_TIMEOUT,
  })

/** The scene's state at the stream position `cursor`, or a later one. */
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

/** Loads the items that a resident owns. Returns null if the client's copy, with `heldDigest`, is still current. */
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
