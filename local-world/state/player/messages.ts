/** The messages between a resident and its player, and who is told of them. */
import type { Stage } from '../../ground/stage'
import type { Pair } from '../../ground/words'
import type { Message, Resident } from '../../memory'
import { tally, tallyOnce } from '../console/census'
import { phoneState } from '../phone/phone'

export function tellPhone({ world, tell, unheard }: Stage, me: Resident) {
  me.phoneRevision += 1
  if (unheard) return
  const payload = phoneState(world, me)
  tell(
    { kind: 'state', payload: { part: 'role_phone', operation: 'replace', key: me.id, payload } },
    { resident: me.id },
  )
}

const MESSAGES_KEPT = 500

export function post({ world }: Stage, me: Resident, content: string, fromPlayer: boolean): Message {
  world.nextNumber += 1
  const when = { at: Math.floor(world.time), createdAt: new Date().toISOString() }
  const message = { id: world.nextNumber, fromPlayer, content, ...when, read: !fromPlayer }
  me.thread.push(message)
  if (fromPlayer) tallyOnce(world, 'reached', me.id)
  else tally(world, 'role_replies')
  me.thread.splice(0, me.thread.length - MESSAGES_KEPT)
  return message
}

/** A word to its player about something that the player did. */
export function reply(stage: Stage, me: Resident, words: Pair) {
  post(stage, me, words[stage.world.locale], false)
  tellPhone(stage, me)
}
