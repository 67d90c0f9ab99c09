/** A player's messages to a resident, and all that the two have had to do with each other. */
import type { InteractionQuota, PlayerConversation, PlayerReceipt, PlayerStance } from '@/app/api/player'
import { refuse } from '../../ground/refusal'
import { dailyLimitOf, requireUses, spendUses, TERMS, usesLeft } from '../../state/account/allowances'
import { tally } from '../../state/console/census'
import { stanceOf } from '../../state/friends/inner-life'
import { newNumberIn } from '../../state/money/ledger'
import { conversationOf } from '../../state/player/chat-page'
import { isOutOfReach } from '../../state/player/gestures-notes-calls'
import { post, tellPhone } from '../../state/player/messages'
import { tellCore } from '../../state/shown/tell'
import { runningOf } from '../../town'
import type { Operations, SignedCall } from '../operation'

const URGENT_KEPT = 20

/** The caller's own resident, as long as it is there to be reached. */
export function reach({ town, body, played }: SignedCall) {
  const { world, resident } = played(body.text('role_id'))
  if (resident.leaving) refuse(409, 'This resident is moving away.', '这个角色正在搬走。')
  return { resident, stage: runningOf(town, world).stage, receipt: { world_id: world.id, role_id: resident.id } }
}

function send(call: SignedCall) {
  const reached = reach(call)
  const { stage, resident } = reached
  const message = post(stage, resident, call.body.text('content', 500).trim(), true)
  tally(stage.world, 'player_messages')
  tellPhone(stage, resident)
  return { ...reached, message }
}

export const player: Operations = {
  'POST /game/player/message': (call): PlayerReceipt => send(call).receipt,

  /** It wakes nobody: to a sleeper or a prisoner it is a plain message, and costs nothing. */
  'POST /game/player/urgent-message': (call): PlayerReceipt => {
    requireUses(call.account, TERMS.urgent_message_cost)
    const { stage, resident, receipt, message } = send(call)
    const action_id = (message.urgent = newNumberIn(stage.world))
    const mustWait = resident.vitals.strain === 'sleep' || isOutOfReach(resident)
    if (!mustWait) spendUses(call.account, TERMS.urgent_message_cost)
    const outcome = mustWait ? 'downgraded' : resident.doing ? 'interrupted' : 'delivered'
    resident.reach.urgent.push({ action_id, outcome })
    resident.reach.urgent.splice(0, resident.reach.urgent.length - URGENT_KEPT)
    tellCore(stage, resident)
    return { ...receipt, action_id }
  },

  'GET /game/player/conversation': ({ town, account, query, watched }): PlayerConversation =>
    conversationOf(town.memory, watched(query.text('role_id')), account.locale, query.whole('limit', 1, 200)),

  'GET /game/player/interaction-quota': ({ account, query, watched }): InteractionQuota => {
    watched(query.text('role_id'))
    return { ...TERMS, interaction_daily_limit: dailyLimitOf(account), uses_left_today: usesLeft(account) }
  },

  'GET /game/player/stance': ({ query, watched }): { player_stance: PlayerStance | null } => {
    const { world, resident } = watched(query.text('role_id'))
    return { player_stance: stanceOf(resident, world.locale) }
  },
}
