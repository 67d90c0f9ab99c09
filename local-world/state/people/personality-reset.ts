/** A player may choose its resident's personality anew, but only one time. */
import { REAL_DAY } from '../../ground/game-time'
import { refuse } from '../../ground/refusal'
import type { Resident } from '../../memory'

/**
 * Whether the client shows the button for a new personality. It appears a day after the resident's creation. After the
 * change, the client disables the button, which disappears once the resident has slept.
 */
export const mayRedefine = ({ owner, redefined, createdAt }: Resident) =>
  owner !== null && redefined !== 'slept on' && Date.parse(createdAt) < Date.now() - REAL_DAY

export function redefine(me: Resident, chosen: Resident['tags']) {
  if (me.redefined) refuse(409, 'You have used this chance already.', '这次机会已经用过了。')
  me.tags = { ...me.tags, ...chosen }
  me.redefined = 'just now'
}
