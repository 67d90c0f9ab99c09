/** Every change of a resident's money is made here. */
import type { CommerceLine, LedgerEntryDetail } from '@/game/core/story/receipt-records'
import type { Stage } from '../../ground/stage'
import { fill, inMoney, say, type Pair } from '../../ground/words'
import type { Resident, World } from '../../memory'
import type { MoneyLine } from '../records'
import { tellCore } from '../shown/tell'
import { newId, remember, write } from '../story/story'
import { helpOut } from './empty-purse'
import { newLine } from './ledger'
import { kindName, partyName } from './payment-labels'

/** What a payment is for. The resident's story mentions it only if `card` or `notice` is given. */
export interface Deal extends Pick<MoneyLine, 'kind' | 'party' | 'meal'> {
  card?: string // id of the story card that gets a receipt
  what?: Pair // what the receipt says; by default, the name of `kind`
  notice?: Pair // the text of a separate notice in the story
}

/** Changes a resident's money. Unlike `pay` and `earn`, it sends no update to the client. */
export function book(world: World, me: Resident, amount: number, { kind, party, meal }: Deal): MoneyLine {
  if (!Number.isSafeInteger(amount)) throw new Error(`${amount} is not a whole amount of money (${kind})`)
  const line = { ...newLine(world, me.id), amount, kind, party, on: Date.now(), ...(meal && { meal }) }
  me.money += amount
  if (amount) world.ledger.money.push(line)
  return line
}

export const pay = (stage: Stage, me: Resident, amount: number, deal: Deal) => bookPayment(stage, me, -amount, deal)
export const earn = (stage: Stage, me: Resident, amount: number, deal: Deal) => bookPayment(stage, me, amount, deal)

const LARGE_PURCHASE = 60 // from this sum on, a purchase with a receipt gets a line in the recap

export function bookPayment(
  stage: Stage,
  me: Resident,
  amount: number,
  deal: Deal,
  receipt?: CommerceLine[],
): MoneyLine {
  const other = stage.world.residents[deal.party]
  if (other) move(stage, other, -amount, { kind: deal.kind, party: me.id })
  const line = move(stage, me, amount, deal)
  const name = deal.what ?? kindName(deal.kind)
  const whole = { name, quantity: 1, subtotal: Math.abs(amount), direction: directionOf(line) }
  if (deal.card) writeReceipt(stage, me, deal.card, line, receipt ?? [whole])
  if (deal.card && -amount >= LARGE_PURCHASE) {
    const what = receipt?.length === 1 ? receipt[0]!.name : name
    const text = fill(say('Spent {sum}: {what}', '花了 {sum}：{what}'), { sum: inMoney(-amount), what })
    remember(stage, me, { group: 'money', text })
  }
  return line
}

function move(stage: Stage, me: Resident, amount: number, deal: Deal): MoneyLine {
  if (me.money + amount < 0) helpOut(stage, me, -amount - me.money, (sum, aid) => move(stage, me, sum, aid))
  const line = book(stage.world, me, amount, deal)
  if (deal.notice) writeNotice(stage, me, line, deal.notice)
  tellCore(stage, me)
  return line
}

const directionOf = ({ amount }: MoneyLine): CommerceLine['direction'] => (amount < 0 ? 'expense' : 'income')

function writeReceipt(stage: Stage, me: Resident, cardId: string, line: MoneyLine, commerce_lines: CommerceLine[]) {
  const card = me.story.cards[cardId]
  if (!card || !line.amount) return
  const name = line.amount < 0 ? say('Paid', '花费') : say('Earned', '收入')
  write(stage, me, card, {
    phaseId: newId(stage.world, 'phase'),
    phase: { kind: 'interaction', interaction_type: 'store', name, commerce_lines },
    items: [],
  })
}

/** Call it right after booking `line`: `balance_after` is the current balance. */
const ledgerDetail = (world: World, line: MoneyLine): LedgerEntryDetail => ({
  kind: 'ledger_entry',
  direction: directionOf(line),
  amount: Math.abs(line.amount),
  counterparty: partyName(world, line.party),
  reason: kindName(line.kind),
  balance_after: world.residents[line.who]?.money ?? null,
})

function writeNotice(stage: Stage, me: Resident, line: MoneyLine, content: Pair) {
  const [title, detail] = [kindName(line.kind), ledgerDetail(stage.world, line)]
  write(stage, me, null, { notice: { record_type: 'system_notice', category: 'ledger', title, content, detail } })
}
