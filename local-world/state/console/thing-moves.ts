/** The things' ledger, read as moves between a bag and somewhere else, each of a batch. */
import type { ItemLedgerRow } from '@/app/api/admin-records'
import { itemOf, nameOf } from '../../catalogue/things/items'
import type { World } from '../../memory'
import type { ThingLine, Why } from '../records'
import { residentName, timeOf } from './ledger-window'

/** `outside` makes things out of nothing or swallows them; a `container` holds them like a bag. */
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

/** The supermarket keeps a real stock of them, and the stove turns them into something else. */
const WAYS_OF_INGREDIENTS: Partial<Record<Why, Way>> = {
  bought: ['超市购买', '超市库存', 'container'],
  used: ['下锅', '灶台', 'conversion'],
}

const COOKED: Way = ['做菜', '灶台', 'conversion']

export interface Move extends ThingLine {
  batch: number // the line that brought these things into the bag
  label: string
  account: string // its other end
  beyond: Beyond
}

function wayOf({ item, why, from }: ThingLine): Way {
  if (from) return COOKED
  return (itemOf(item).type === 'ingredient' && WAYS_OF_INGREDIENTS[why]) || WAYS[why]
}

/** What leaves a bag is taken from the latest batch, as the kitchen has it. */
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

/** A thing's line has no real time; the money that moved last before it has. */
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
