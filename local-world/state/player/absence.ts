import type { Resident } from '../../memory'

const SHORT_ABSENCE = 5 // minutes; nobody calls that having been away

const VISITED = 'visited'

/** Whether its player has ever looked in. */
export const isMet = ({ marks }: Resident): boolean => VISITED in marks

/** Settled once, when the player comes back. A reload is no absence, and leaves the last one as it was. */
export function noteReturn(me: Resident, now: number) {
  const { left } = me
  me.marks[VISITED] = 1
  me.left = null
  if (!left) return
  const minutes = Math.floor((Date.now() - Date.parse(left.on)) / 60_000)
  if (minutes >= SHORT_ABSENCE) me.absence = { since: left.at, until: Math.floor(now), minutes }
}
