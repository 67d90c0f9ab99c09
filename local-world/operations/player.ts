/** How a player reaches a resident. */
import type { InteractionQuota, PlayerConversation, PlayerReceipt, PlayerStance } from '@/app/api/player'
import { requireUses, spendUses, TERMS, usesLeft } from '../books/allowances'
import { tally } from '../books/census'
import { newNumberIn } from '../books/ledger'
import { suggest } from '../books/suggestions'
import { tellCore } from '../books/tell'
import { garmentsOf } from '../books/wardrobe'
import { nameOf } from '../catalogue/items'
import { post, tellPhone } from '../life/letters'
import { refuse } from '../refusal'
import { runningOf } from '../town'
import { say } from '../words'
import type { Operations, SignedCall } from './operation'

/**
 * The 21st urgent message pushes the oldest out of the resident's list.
 */
const URGENT_KEPT = 20

/** The caller's own resident, as long as it is there to be reached. */
function reach({ town, body, played }: SignedCall) {
  // Messages and outfit suggestions both start here, so a resident that is moving away can get
  // neither. The stage is what posting needs, and the receipt is what the player's client gets
  // back.
  const { world, resident } = played(body.text('role_id'))
  if (resident.leaving) refuse(409, 'This resident is moving away.', '这个角色正在搬走。')
  return { resident, stage: runningOf(town, world).stage, receipt: { world_id: world.id, role_id: resident.id } }
}

/**
 * Shared by plain and urgent messages. It returns the posted message with the rest so that the
 * urgent handler can still mark it.
 */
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

  /** It wakes nobody: to a sleeper it is a plain message, and costs nothing. */
  'POST /game/player/urgent-message': (call): PlayerReceipt => {
    // Checked before anything is posted, so a player with too few uses left sends nothing. This
    // holds for a sleeper as well, although its message then costs nothing.
    requireUses(call.account, TERMS.urgent_message_cost)
    const { stage, resident, receipt, message } = send(call)
    // One number goes to two places: onto the message, where the conversation reads it as
    // urgent_action_id, and into the receipt and the list of recent urgent messages.
    const action_id = (message.urgent = newNumberIn(stage.world))
    const isAsleep = resident.vitals.strain === 'sleep'
    if (!isAsleep) spendUses(call.account, TERMS.urgent_message_cost)
    // Sleep is looked at first: asleep gives 'downgraded', awake and busy 'interrupted', awake and
    // idle 'delivered'.
    const outcome = isAsleep ? 'downgraded' : resident.doing ? 'interrupted' : 'delivered'
    const quiet = { call: null, pending: null, recent_calls: [], recent_urgent: [], transcripts_digest: '' }
    // The quiet record is stored only if the resident has no contact record yet; an existing one
    // keeps its other fields.
    const contact = (resident.details.player_contact ??= quiet)
    contact.recent_urgent = [...contact.recent_urgent, { action_id, outcome }].slice(-URGENT_KEPT)
    // Told last, when the new outcome is already in the contact record.
    tellCore(stage, resident)
    return { ...receipt, action_id }
  },

  'POST /game/player/outfit-suggestion': (call) => {
    const { stage, resident } = reach(call)
    const id = call.body.text('clothing_id', 64)
    const note = call.body.textOr('note', '', TERMS.outfit_note_max_chars).trim()
    // The garment must still be held at this moment; it may have gone since the player looked into
    // the bag.
    const garment =
      garmentsOf(resident).find((held) => held.id === id) ??
      refuse(409, 'This garment is not in the bag any more.', '这件衣服已经不在包里了。')
    // One suggestion at a time: an entry without an outcome is still open and blocks the next.
    if (resident.suggestions.some(({ outcome }) => !outcome)) {
      refuse(409, 'Your last suggestion is still waiting for an answer.', '上一条建议还在等答复。')
    }
    // Stands after the refusals above, so that a refused suggestion costs nothing.
    spendUses(call.account, TERMS.outfit_suggestion_cost)
    return { action_id: suggest(stage, resident, { garment: id, item: garment.template_id, note }) }
  },

  'GET /game/player/conversation': ({ account, query, watched }): PlayerConversation => {
    // The limit must be at least 1 because slice(-0) would return the whole thread. With limit 50
    // the last 50 messages come back in the order of the thread. read_by_role is null for messages
    // that the resident wrote itself.
    const { thread, suggestions } = watched(query.text('role_id')).resident
    return {
      messages: thread
        .slice(-query.whole('limit', 1, 200))
        .map(({ id, fromPlayer, content, createdAt, read, urgent }) => ({
          id,
          direction: fromPlayer ? 'player_to_role' : 'role_to_player',
          content,
          created_at: createdAt,
          media: null,
          gift: null,
          urgent_action_id: urgent ?? null,
          read_by_role: fromPlayer ? read : null,
        })),
      pending_gifts: [],
      declutter_requests: [],
      calls: [],
      sticky_notes: [],
      interactions: suggestions.map(({ action, createdAt, item, outcome }) => ({
        action_id: action,
        created_at: createdAt,
        kind: 'outfit_suggestion',
        label: nameOf(item)[account.locale],
        delivered: outcome !== null,
        refunded: false,
      })),
    }
  },

  'GET /game/player/interaction-quota': ({ account, query, watched }): InteractionQuota => {
    // Only checks that the caller may watch this resident. The uses left belong to the account, so
    // the answer is the same for each of its residents.
    watched(query.text('role_id'))
    return { ...TERMS, uses_left_today: usesLeft(account) }
  },

  'GET /game/player/stance': ({ query, watched }): { player_stance: PlayerStance | null } => {
    const { world, resident } = watched(query.text('role_id'))
    // Counts what the resident wrote, not what the player sent.
    const answers = resident.thread.filter(({ fromPlayer }) => !fromPlayer).length
    if (!answers) return { player_stance: null }
    // One to five answers give 'curious about you', six or more 'fond of you'. The texts are in
    // the language of the city, while the labels in the conversation follow the account.
    const feeling = answers > 5 ? say('fond of you', '很喜欢你') : say('curious about you', '对你好奇')
    const stance = say('Somebody far away who writes at just the right time.', '一个在远方、总在恰当时候写信来的人。')
    return { player_stance: { feelings: [feeling[world.locale]], stance: stance[world.locale] } }
  },
}
