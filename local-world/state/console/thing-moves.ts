/** Turns the ledger of things into rows for operators. Each row says what entered or left a resident's bag. */
import type { ItemLedgerRow } from '@/app/api/admin-records'
import { itemOf, nameOf } from '../../catalogue/things/items'
import type { World } from '../../memory'
import type { ThingLine, Why } from '../records'
import { residentName, timeOf } from './ledger-window'

/** The other end of a move: `outside` creates or destroys things, a `container` holds them, `conversion` is cooking. */
type Beyond = 'outside' | 'container' | 'conversion'
type Way = [label: string, account: string, beyond: Beyond]

const WAYS: Record<Why, Way> = {
  brought: ['随身带来', '城外', 'outside'],
  bought: ['商店购买', '系统商店', 'outside'],
  made: ['制作', '手工制作', 'outside'],
  caught: ['钓获', '大海', 'outside'],
  drawn: ['抽卡', '卡牌俱乐部', 'outside'],
  received: ['收获与受赠', '农场与馈赠', 'outside'],
  changed: ['换装', '身上', 'container'],
  used: ['使用', '日常消耗', 'outside'],
  eaten: ['吃掉', '进食', 'outside'],
  given: ['送出', '捐赠', 'outside'],
  discarded: ['丢弃', '垃圾桶', 'outside'],
}

/** Overrides `WAYS` for ingredients: the supermarket has a stock of them, and cooking turns them into dishes. */
const WAYS_OF_INGREDIENTS: Partial<Record<Why, Way>> = {
  bought: ['超市购买', '超市库存', 'container'],
  used: ['下锅', '灶台', 'conversion'],
}

const COOKED: Way = ['做菜', '灶台', 'conversion']

export interface Move extends ThingLine {
  batch: number // id of the line that added these things to the bag; once it is deleted, of their oldest line
  label: string
  account: string // where the things came from, or went
  beyond: Beyond
}

function wayOf({ item, why, from }: ThingLine): Way {
  if (from) return COOKED
  return (itemOf(item).type === 'ingredient' && WAYS_OF_INGREDIENTS[why]) || WAYS[why]
}

/** All moves in the ledger. For things that leave a bag, the ledger stores no batch, so this assumes the latest one. */
export function thingMoves({ ledger }: World): Move[] {
  const batches = new Map<string, number>()
  return ledger.things.map((line) => {
    const heap = `${line.who} ${line.item}`
    if (line.quantity > 0 || !batches.has(heap)) batches.set(heap, line.id)
    const [label, account, beyond] = wayOf(line)
    return { ...line, batch: batches.get(heap)!, label, account, beyond }
  })
}

export const batchId = (batch: number) => `batch_${batch}`

/** Returns the real time of the last payment before the move, because the ledger stores no real time for moves. */
const realTimeOf = ({ ledger, createdAt }: World, { id }: Move) =>
  ledger.money.findLast((line) => line.id < id)?.on ?? Date.parse(createdAt)

export function moveRow(world: World, move: Move): ItemLedgerRow {
  const bag = `${residentName(world, move.who)}的背包`
  const isIn = move.quantity > 0
  return {
    id: move.id,
    batch_id: batchId(move.batch),
    ...timeOf(move.at, realTimeOf(world, move)),
    kind_label: move.label,
    name: nameOf(move.item).zh,
    quality: move.from ? 'normal' : null,
    quantity: Math.abs(move.quantity),
    src_label: isIn ? move.account : bag,
    dst_label: isIn ? bag : move.account,
    summary: move.from?.length ? `用了 ${move.from.length} 批食材` : '',
  }
}
