/**
 * Keeps unsaved moves until the player opens the editor again. The editor closes without asking when the session ends,
 * when the backend refuses access to the world, or when a phone ends the page.
 */
import type { PiecePosition } from '@/app/api/furniture'
import { keep, readKept } from '@/app/session/kept'
import type { FurnitureEditorModel } from '../layout-model'
import { validateFurnitureLayout } from '../layout-rules'
import { type Positions, samePosition } from '../pieces'

interface KeptMoves {
  resident: string
  unit: string
  moves: [id: string, from: PiecePosition | undefined, to: PiecePosition][]
}

const KEY = 'furniture'

export function keepMoves(resident: string, model: FurnitureEditorModel, positions: Positions): void {
  const moves = Object.entries(positions)
    .filter(([id, to]) => !samePosition(to, model.positions[id]))
    .map(([id, to]): KeptMoves['moves'][number] => [id, model.positions[id], to])
  const kept: KeptMoves = { resident, unit: model.unit_id, moves }
  keep(KEY, moves.length ? kept : null)
}

function readMoves(resident: string, { unit_id, positions }: FurnitureEditorModel): Positions {
  const kept: KeptMoves | null = readKept(KEY)
  if (kept?.resident !== resident || kept.unit !== unit_id) return {}
  const isStillThere = ([id, from]: KeptMoves['moves'][number]) => !!from && samePosition(from, positions[id])
  return Object.fromEntries(kept.moves.filter(isStillThere).map(([id, , to]) => [id, to]))
}

/** Returns the saved layout with the unsaved moves, except for pieces whose saved position has changed since. */
export function takeUpMoves(resident: string, model: FurnitureEditorModel): Positions {
  const moves = readMoves(resident, model)
  const together = { ...model.positions, ...moves }
  if (!validateFurnitureLayout(model, together)) return together
  // Not all moves fit any more, for example because of a new piece. Leaves out those that don't.
  return Object.entries(moves).reduce((positions, [id, to]) => {
    const more = { ...positions, [id]: to }
    return validateFurnitureLayout(model, more) ? positions : more
  }, model.positions)
}
