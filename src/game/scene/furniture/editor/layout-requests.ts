/** A home's layout, from the backend and back. */
import { watch } from 'vue'
import {
  type FurniturePiece,
  getFurnitureLayout,
  type HomeLayoutRecord,
  type LayoutChange,
  putFurnitureLayout,
} from '@/app/api/furniture'
import { abortableSleep } from '@/app/http/retry'
import { Unanswered } from '@/app/sending/unanswered'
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
    if (!homeSceneAssets.has(mapKey)) throw new Error(`${mapKey} is no home`) // it goes into addresses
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

export const loadFurnitureLayout = async (roleId: string): Promise<FurnitureEditorModel> =>
  buildFurnitureEditorModel(await getFurnitureLayout(roleId))

/** The backend has taken it up, and the world says nothing yet. */
export class StillPending extends Unanswered {}

/** The world couldn't do it. */
export class LayoutRefused extends Error {
  constructor(readonly problem: string) {
    super(`The layout was refused: ${problem}`)
  }
}

/** Done once the world says so. */
export async function saveFurnitureLayout(game: GameStore, change: LayoutChange): Promise<void> {
  const { action_id } = await putFurnitureLayout(change)
  if (action_id === null) return // it is there already
  const outcome = outcomeOf(game, change.role_id, action_id)
  const patience = new AbortController()
  const limit = abortableSleep(CONFIRMATION_MS, patience.signal).then(() => {
    throw new StillPending('No word from the world', outcome)
  })
  await Promise.race([outcome, limit]).finally(() => patience.abort())
}

/** By the action's id: the latest result is all that the stream tells. */
function outcomeOf(game: GameStore, roleId: string, actionId: number): Promise<void> {
  return new Promise((resolve, reject) => {
    const stop = watch(() => [game.currentRoleId, game.housing?.furniture_layout_result], look)
    look()

    function look(): void {
      const result = game.housing?.furniture_layout_result
      if (!game.currentRoleId)
        stop() // nothing more is heard of this world
      else if (game.currentRoleId !== roleId) decide('changed')
      else if (result && result.action_id >= actionId)
        decide(result.problem || (result.action_id > actionId ? 'changed' : null)) // a later save overtook it
    }

    function decide(problem: string | null): void {
      stop()
      if (problem) reject(new LayoutRefused(problem))
      else resolve()
    }
  })
}
