/** Money that a resident sends to its player. */
import type { Stage } from '../life/stage'
import type { Resident, World } from '../memory'
import { say } from '../words'
import { book, pay } from './purse'
import { lessFee } from './wallet'

const FIRST_THANKS = 20
const WAITING_KEPT = 50
const TO_PLAYER = { kind: 'player_refund', party: 'player' } as const

/** For a player who never opens the wallet, the oldest are added up. */
function remit({ remittances }: Resident, amount: number) {
  remittances.push({ on: Date.now(), amount: lessFee(amount) })
  if (remittances.length <= WAITING_KEPT) return
  const oldest = remittances.shift()!
  remittances[0]!.amount += oldest.amount
}

export function sendFirstThanks(world: World, me: Resident) {
  if (me.owner === null) return
  book(world, me, -FIRST_THANKS, TO_PLAYER)
  remit(me, FIRST_THANKS)
}

export function shareWage(stage: Stage, me: Resident, wage: number) {
  const tenth = Math.floor(wage / 10)
  if (me.owner === null || lessFee(tenth) < 1) return
  pay(stage, me, tenth, { ...TO_PLAYER, notice: say('A tenth of the pay goes to you.', '收入的十分之一转给了你。') })
  remit(me, tenth)
}
