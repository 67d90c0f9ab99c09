/** Loads and saves a home's layout. The event stream brings the result of a save. */
import { watch } from 'vue'
import {
  type FurniturePiece,
  getFurnitureLayout,
  type HomeLayoutRecord,
  type LayoutChange,
  putFurnitureLayout,
} from '@/app/api/furniture'
import type { GameStore } from '@/game/core/stores/game-store'
import { localizeDisplayTree } from '@/game/core/world/texts-in-two-languages'
import { sharedLoad } from '@/game/sprites/shared-load'
import { fetchMapJson, loadMapAssets, mapFileAddress } from '../../map/load-map'
import type { FurnitureMap } from '../../map/map-data'
import { homeSceneAssets, isKnownKind } from '../catalogue'
import { type FurnitureEditorModel, homeLayout, type HomeMapBundle } from '../layout-model'

const CONFIRMATION_MS = 15_000

const bundles = new Map<string, Promise<HomeMapBundle>>()

const loadHomeMapBundle = (mapKey: string): Promise<HomeMapBundle> =>
  sharedLoad(bundles, mapKey, async () => {
    // The backend sends the key, and the client builds URLs with it. So only the keys of known homes are allowed.
    if (!homeSceneAssets.has(mapKey)) throw new Error(`${mapKey} is no home`)
    const [map, furniture] = await Promise.all([
      loadMapAssets(mapKey),
      fetchMapJson<FurnitureMap>(mapFileAddress(mapKey, 'furniture.json')),
    ])
    return { ...map, furniture }
  })

async function buildFurnitureEditorModel(record: HomeLayoutRecord): Promise<FurnitureEditorModel> {
  const layout = record.furniture_layout
  if (!layout) throw new Error('No home furniture layout')
  const installed = record.furniture ?? []
  const unknown = new Set(installed.filter((piece) => !isKnownKind(piece)).map(({ id }) => id))
  const isUntouched = ({ id, position }: FurniturePiece) => unknown.has(id) || unknown.has(position.supportId ?? '')
  const pieces = installed.filter((piece) => !isUntouched(piece))
  return {
    ...homeLayout(layout, pieces, await loadHomeMapBundle(layout.map_key)),
    untouched: installed.filter(isUntouched),
    unit_id: layout.unit_id,
    revision: layout.revision,
    address: localizeDisplayTree(record.address_label ?? ''),
    warmth: record.warmth ?? 0,
  }
}

export const fetchFurnitureLayout = async (roleId: string): Promise<FurnitureEditorModel> =>
  buildFurnitureEditorModel(await getFurnitureLayout(roleId))

/** The backend has accepted the save, but the live world hasn't confirmed it yet. */
export class StillPending extends Error {}

/** The live world has refused the layout, a later save has replaced it, or the player's resident has changed. */
export class LayoutRefused extends Error {
  constructor(readonly problem: string) {
    super(`The layout was refused: ${problem}`)
  }
}

export async function saveFurnitureLayout(game: GameStore, change: LayoutChange): Promise<void> {
  const { action_id } = await putFurnitureLayout(change)
  // If the request gets no answer, `putFurnitureLayout` loads the layout. If it was saved, `action_id` is null.
  if (action_id !== null) await waitForResult(game, change.role_id, action_id)
}

/** The backend sends only the result of the latest action. So the result of a later action also ends the wait. */
function waitForResult(game: GameStore, roleId: string, actionId: number): Promise<void> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => end(new StillPending('The layout was not confirmed in time')), CONFIRMATION_MS)
    const stop = watch(() => [game.currentRoleId, game.housing?.furniture_layout_result], look)
    look()

    function look(): void {
      const result = game.housing?.furniture_layout_result
      if (game.currentRoleId !== roleId) end(new LayoutRefused('changed'))
      else if (result && result.action_id >= actionId) {
        const problem = result.problem || (result.action_id > actionId && 'changed') // a later save took its place
        end(problem ? new LayoutRefused(problem) : null)
      }
    }

    function end(failure: Error | null): void {
      clearTimeout(timer)
      stop()
      if (failure) reject(failure)
      else resolve()
    }
  })
}
