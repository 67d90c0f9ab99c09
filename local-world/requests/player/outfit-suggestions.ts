/*
 * Passes a player's suggestion of a garment to a resident who isn't moving away, and returns the
 * id under which the answer is reported later.
 */
import { TERMS } from '../../state/account/allowances'
import { suggest } from '../../state/player/outfit-suggestions'
import type { Operations } from '../operation'
import { reachableResident } from './messages-to-resident'

export const outfitSuggestions: Operations = {
  'POST /game/player/outfit-suggestion': (call) => {
    const { stage, resident } = reachableResident(call)
    const id = call.body.text('clothing_id', 64)
    const note = call.body.textOr('note', '', TERMS.outfit_note_max_chars).trim()
    return { action_id: suggest(stage, call.account, resident, id, note) }
  },
}
