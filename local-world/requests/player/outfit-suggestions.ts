/** A player suggests what to wear. */
import { refuse } from '../../ground/refusal'
import { spendUses, TERMS } from '../../state/account/allowances'
import { suggest } from '../../state/player/outfit-suggestions'
import { garmentsOf } from '../../state/things/wardrobe'
import type { Operations } from '../operation'
import { reach } from './messages-to-resident'

export const outfitSuggestions: Operations = {
  'POST /game/player/outfit-suggestion': (call) => {
    const { stage, resident } = reach(call)
    const id = call.body.text('clothing_id', 64)
    const note = call.body.textOr('note', '', TERMS.outfit_note_max_chars).trim()
    const garment =
      garmentsOf(resident).find((held) => held.id === id) ??
      refuse(409, 'This garment is not in the bag any more.', '这件衣服已经不在包里了。')
    if (resident.suggestions.some(({ outcome }) => !outcome)) {
      refuse(409, 'Your last suggestion is still waiting for an answer.', '上一条建议还在等答复。')
    }
    spendUses(call.account, TERMS.outfit_suggestion_cost)
    return { action_id: suggest(stage, resident, { garment: id, item: garment.template_id, note }) }
  },
}
