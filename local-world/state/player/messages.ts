/*
 * Adds messages to the thread between a player and a resident, and tells the phone or the core
 * about them. Both directions go through `post`, which numbers, stores and counts a message but
 * tells nobody; its callers do that. An urgent message is an ordinary one with an action number
 * and an outcome added, and may cost interactions.
 */
import type { Stage } from '../../ground/stage'
import type { Pair } from '../../ground/words'
import type { Account, Message, Resident } from '../../memory'
import { requireInteractions, spendInteractions, TERMS } from '../account/allowances'
import { isOutOfReach } from '../body/troubles'
import { tally, tallyOnce } from '../console/census'
import { newNumberIn } from '../money/ledger'
import { tellCore, tellPhone } from '../shown/tell'

const MESSAGES_KEPT = 500

export function post({ world }: Stage, me: Resident, content: string, fromPlayer: boolean): Message {
  world.nextNumber += 1
  const when = { at: Math.floor(world.time), createdAt: new Date().toISOString() }
  // Messages from the resident start as read, so only those from the player can be unread.
  const message = { id: world.nextNumber, fromPlayer, content, ...when, read: !fromPlayer }
  me.thread.push(message)
  if (fromPlayer) tallyOnce(world, 'reached', me.id)
  else tally(world, 'role_replies')
  // Removes the oldest messages beyond the limit. At 501 one goes; below 500 the count is
  // negative, and splice then removes nothing.
  me.thread.splice(0, me.thread.length - MESSAGES_KEPT)
  return message
}

export function writeTo(stage: Stage, me: Resident, content: string): Message {
  const message = post(stage, me, content, true)
  tally(stage.world, 'player_messages')
  tellPhone(stage, me)
  return message
}

const URGENT_KEPT = 20

/** If the resident is asleep or in prison, the message is not treated as urgent, and costs nothing. */
export function writeUrgently(stage: Stage, account: Account, me: Resident, content: string): number {
  // Checked before the message is posted, so that a refusal leaves nothing in the thread. The
  // payment itself waits until it is known whether the message is treated as urgent.
  requireInteractions(account, TERMS.urgent_message_cost)
  // Marks the message that is already in the thread; the same number identifies its outcome in
  // `reach.urgent`.
  const action_id = (writeTo(stage, me, content).urgent = newNumberIn(stage.world))
  const mustWait = me.vitals.strain === 'sleep' || isOutOfReach(me)
  if (!mustWait) spendInteractions(account, TERMS.urgent_message_cost)
  const outcome = mustWait ? 'downgraded' : me.doing ? 'interrupted' : 'delivered'
  me.reach.urgent = [...me.reach.urgent, { action_id, outcome } as const].slice(-URGENT_KEPT)
  tellCore(stage, me)
  return action_id
}

/** The resident writes to its player about something that the player did. */
export function reply(stage: Stage, me: Resident, words: Pair) {
  post(stage, me, words[stage.world.locale], false)
  tellPhone(stage, me)
}
