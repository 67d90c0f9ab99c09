/** Messages to a resident, and the data that the client loads for a player's chat with it. */
import type { InteractionQuota, PlayerConversation, PlayerReceipt, PlayerStance } from '@/app/api/player'
import { runningOf } from '../../backend'
import { refuse } from '../../ground/refusal'
import { dailyLimitOf, interactionsLeft, TERMS } from '../../state/account/allowances'
import { stanceOf } from '../../state/people/inner-life'
import { conversationOf } from '../../state/player/chat-page'
import { writeTo, writeUrgently } from '../../state/player/messages'
import type { Operations, SignedCall } from '../operation'

/**
 * Shared gate for operations that act on a resident. `refuse` throws, so callers never get a stage
 * for a resident who is leaving. `receipt` holds only the two ids, and callers spread it and add
 * an `action_id` where there is one.
 */
export function reachableResident({ backend, body, played }: SignedCall) {
  const { world, resident } = played(body.text('role_id'))
  if (resident.leaving) refuse(409, 'This resident is moving away.', '这个角色正在搬走。')
  return { resident, stage: runningOf(backend, world).stage, receipt: { world_id: world.id, role_id: resident.id } }
}

/**
 * The limit goes to `body.text`, before the trim, so spaces at either end count towards it
 * although they are dropped afterwards.
 */
export const wordsIn = ({ body }: SignedCall, longest: number) => body.text('content', longest).trim()

export const player: Operations = {
  'POST /game/player/message': (call): PlayerReceipt => {
    const { stage, resident, receipt } = reachableResident(call)
    writeTo(stage, resident, wordsIn(call, 500))
    return receipt
  },

  'POST /game/player/urgent-message': (call): PlayerReceipt => {
    const { stage, resident, receipt } = reachableResident(call)
    return { ...receipt, action_id: writeUrgently(stage, call.account, resident, wordsIn(call, 500)) }
  },

  'GET /game/player/conversation': ({ backend, account, query, watched }): PlayerConversation =>
    conversationOf(backend.memory, watched(query.text('role_id')), account.locale, query.whole('limit', 1, 200)),

  'GET /game/player/interaction-quota': ({ account, query, watched }): InteractionQuota => {
    // Called only for its check of `role_id`; the result is dropped because the limit and the uses
    // left belong to the account and not to one resident.
    watched(query.text('role_id'))
    return { ...TERMS, interaction_daily_limit: dailyLimitOf(account), uses_left_today: interactionsLeft(account) }
  },

  'GET /game/player/stance': ({ query, watched }): { player_stance: PlayerStance | null } => {
    // The stance is worded in the locale of the resident's world, whereas the conversation above
    // uses the account's.
    const { world, resident } = watched(query.text('role_id'))
    return { player_stance: stanceOf(resident, world.locale) }
  },
}
