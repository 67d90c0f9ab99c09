/** Money that a resident sends to its player. */
import type { Stage } from '../../ground/stage'
import { say } from '../../ground/words'
import type { Resident } from '../../memory'
import { lessFee } from '../account/wallet'
import { pay } from '../money/purse'

const WAITING_KEPT = 50
const TO_PLAYER = { kind: 'player_refund', party: 'player' } as const

/** Stores money for the player until the wallet is opened. If too many payments wait, the two oldest are combined. */
function remit({ remittances }: Resident, amount: number) {
  remittances.push({ on: Date.now(), amount: lessFee(amount) })
  if (remittances.length <= WAITING_KEPT) return
  const oldest = remittances.shift()!
  remittances[0]!.amount += oldest.amount
}

export function shareWage(stage: Stage, me: Resident, wage: number) {
  const tenth = Math.floor(wage / 10)
  if (me.owner === null || lessFee(tenth) < 1) return
  const notice = say('A tenth of the pay goes to the player.', '收入的十分之一转给了玩家。')
  pay(stage, me, tenth, { ...TO_PLAYER, notice })
  remit(me, tenth)
}
