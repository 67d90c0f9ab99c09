import { HOUR } from '../../ground/game-time'
import type { Resident } from '../../memory'

const SHORT_ABSENCE = HOUR // of game time; shorter absences, such as a page reload, are ignored

const VISITED = 'visited'

/** Whether the player has watched this resident at least once. */
export const isMet = ({ marks }: Resident): boolean => VISITED in marks

export function noteReturn(me: Resident, now: number) {
  const { playerLeft } = me
  me.marks[VISITED] = 1
  me.playerLeft = null
  if (!playerLeft) return
  const minutes = Math.floor((Date.now() - Date.parse(playerLeft.on)) / 60_000)
  if (now - playerLeft.at >= SHORT_ABSENCE) me.absence = { since: playerLeft.at, until: Math.floor(now), minutes }
}
