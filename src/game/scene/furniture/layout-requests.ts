/** A home's layout, from the backend and back. */
import { watch } from 'vue'
import { type FurniturePiece, getFurnitureLayout, type HomeLayoutRecord } from '@/app/api/home'
import { translate } from '@/app/messages/catalogue'
import type { GameStore } from '@/game/core/stores/game-store'
import { localizeDisplayTree } from '@/game/core/world/localize-display-tree'
import { sharedLoad } from '@/game/sprites/shared-load'
import { fetchMapJson, loadMapAssets, mapFileAddress } from '../map/load-map'
import type { FurnitureMap } from '../map/map-data'
import { homeSceneAssets, isKnownKind } from './catalogue'
import { type FurnitureEditorModel, homeLayout, type HomeMapBundle } from './layout-model'
import { layoutErrorText } from './layout-words'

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

/**
 * Splits the installed pieces in two: `pieces` for the rules and the moves, `untouched` for the
 * rest, which a save sends back as they were. Throws if the record has no layout.
 */
async function buildFurnitureEditorModel(record: HomeLayoutRecord): Promise<FurnitureEditorModel> {
  const layout = record.furniture_layout
  if (!layout) throw new Error('No home furniture layout')
  const installed = record.furniture ?? []
  const unknown = new Set(installed.filter((piece) => !isKnownKind(piece)).map(({ id }) => id))
  // A piece that stands directly on one of an unknown kind stays out, too: its position is
  // relative to a support that isn't among `pieces`.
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

/** Waits for the world's word on a save: null when it is done, else what to tell the player. */
export function awaitLayoutResult(game: GameStore, roleId: string, actionId: number, signal: AbortSignal) {
  return new Promise<string | null>((resolve) => {
    // A timeout and an abort resolve with a text as well, instead of rejecting. After an abort,
    // `save` drops the text.
    const giveUp = () => decide(translate('dossier.layout.save_pending'))
    const timer = setTimeout(giveUp, CONFIRMATION_MS)
    // Not an immediate watch: `decide` calls `stop`, which has no value until `watch` returns. The
    // result may be there already, so `look` is also called by hand below.
    const stop = watch(() => [game.currentRoleId, game.housing?.furniture_layout_result], look)
    signal.addEventListener('abort', giveUp)
    // A signal that is already aborted fires no further event, so the listener alone would miss
    // it.
    if (signal.aborted) giveUp()
    else look()

    function look(): void {
      const result = game.housing?.furniture_layout_result
      if (game.currentRoleId !== roleId) return decide(layoutErrorText('changed'))
      // Example for action 7: result 6 is passed over and the wait goes on, 7 without a problem
      // gives null, and 9 without one counts as 'changed'.
      if (!result || result.action_id < actionId) return
      const problem = result.problem || (result.action_id > actionId ? 'changed' : null) // a later save overtook it
      decide(problem && layoutErrorText(problem))
    }

    // Ends the watch, the timer and the listener together, whichever of them came first.
    function decide(complaint: string | null): void {
      stop()
      clearTimeout(timer)
      signal.removeEventListener('abort', giveUp)
      resolve(complaint)
    }
  })
}
