/** What operators read about items: how they were made, moved and used up, and which batches a batch was made from. */
import type { ItemAccountFlow, ItemLedgerReport, ItemLineage, LineageBatch } from '@/app/api/admin-records'
import { nameOf } from '../../catalogue/things/items'
import type { World } from '../../memory'
import { onDay } from '../money/ledger-lines'
import { LEDGER_NOTE, ledgerWindow, RECENT_ROWS } from './ledger-window'
import { distinct, during, groupsOf, largestFirst, piecesOf } from './sums'
import { batchId, moveRow, thingMoves, type Move } from './thing-moves'

const TOP_ITEMS = 8
const TOP_OF_ACCOUNT = 4

const NOTES = [
  LEDGER_NOTE,
  '只统计进出居民背包的物品；店铺自己的库存和堂食不经过背包。',
  '做菜是转化：下锅的食材不算销毁，做出的菜不算铸造。',
  '同一种物品离开背包时，记在它最近一次进入背包的批次上。',
]

/**
 * The sign of the quantity decides between minted and destroyed, and only for moves whose other
 * side is 'outside'. Moves to or from a container count as moved, whatever their sign.
 */
const minted = (moves: Move[]) => moves.filter(({ beyond, quantity }) => beyond === 'outside' && quantity > 0)
const destroyed = (moves: Move[]) => moves.filter(({ beyond, quantity }) => beyond === 'outside' && quantity < 0)
const moved = (moves: Move[]) => moves.filter(({ beyond }) => beyond === 'container')

/**
 * Returns all items, largest quantity first, and leaves the cut to the callers: byAccount keeps 4
 * items per account, itemLedger 8 overall.
 */
function byItem(moves: Move[]): ItemLedgerReport['top_items'] {
  const items = groupsOf(moves, ({ item }) => item).map(([template_id, own]) => ({
    template_id,
    name: nameOf(template_id).zh,
    rows: own.length,
    quantity: piecesOf(own),
  }))
  return largestFirst(items, ({ quantity }) => quantity)
}

function byAccount(moves: Move[]): ItemAccountFlow[] {
  const accounts = groupsOf(moves, ({ account }) => account).map(([account, own]) => ({
    account,
    label: account,
    quantity: piecesOf(own),
    top_templates: byItem(own)
      .slice(0, TOP_OF_ACCOUNT)
      .map(({ name, quantity }) => ({ name, quantity })),
  }))
  return largestFirst(accounts, ({ quantity }) => quantity)
}

export function itemLedger(world: World, days: number): ItemLedgerReport {
  const { window, covered } = ledgerWindow(world, days)
  // The moves are built from the whole ledger and cut to the window afterwards, so a removal
  // inside the window can still belong to a batch that came in before it.
  const moves = during(thingMoves(world), window.start_day, window.end_day)
  const kinds = groupsOf(moves, ({ label }) => label).map(([label, own]) => ({
    kind: label,
    label,
    rows: own.length,
    quantity: piecesOf(own),
  }))
  return {
    window,
    data_available: moves.length > 0,
    coverage_notes: NOTES,
    totals: {
      rows: moves.length,
      distinct_templates: distinct(moves, ({ item }) => item),
      minted_quantity: piecesOf(minted(moves)),
      destroyed_quantity: piecesOf(destroyed(moves)),
      moved_quantity: piecesOf(moved(moves)),
      conversions: moves.filter(({ from }) => from).length,
      active_containers: distinct(moves, ({ who }) => who) + distinct(moved(moves), ({ account }) => account),
    },
    daily: covered.map((day_number) => {
      // Takes one of the three filters above, so the daily figures follow the same rules as the
      // totals.
      const pieces = (some: typeof minted) => piecesOf(some(onDay(moves, day_number)))
      return { day_number, minted: pieces(minted), moved: pieces(moved), destroyed: pieces(destroyed) }
    }),
    top_items: byItem(moves).slice(0, TOP_ITEMS),
    kinds: largestFirst(kinds, ({ rows }) => rows),
    sources: byAccount(minted(moves)),
    sinks: byAccount(destroyed(moves)),
    recent: moves
      .slice(-RECENT_ROWS)
      .toReversed()
      .map((move) => moveRow(world, move)),
  }
}

/**
 * Needs at least one move, all of the same batch and in ledger order. If the first one is a
 * removal, the arrival isn't in the ledger, and minted_via stays empty.
 */
function lineageBatch(world: World, moves: Move[]): LineageBatch {
  const first = moves[0]!
  const rows = moves.map((move) => moveRow(world, move))
  const { batch_id, name, quality } = rows[0]!
  return { batch_id, name, quality, minted_via: first.quantity > 0 ? first.account : '', rows }
}

/**
 * Walks back from one batch to its ingredients, one level per round: level 0 is the batch asked
 * for, level 1 the batches that its first move names in `from`, and so on until no batch names
 * another. An unknown id skips the loop and gives found: false.
 */
export function itemLineage(world: World, id: string): ItemLineage {
  const batches = new Map(groupsOf(thingMoves(world), ({ batch }) => batchId(batch)))
  const levels: ItemLineage['levels'] = []
  let truncated = false
  for (let wanted = batches.has(id) ? [id] : []; wanted.length;) {
    const kept = wanted.map((batch) => batches.get(batch)).filter((moves) => moves !== undefined)
    if (kept.length) levels.push({ depth: levels.length, batches: kept.map((moves) => lineageBatch(world, moves)) })
    // The history is cut short if a wanted batch has no moves in the ledger, or if its first move
    // is a removal. With two ingredients wanted and one found, 1 < 2 sets the flag, and the walk
    // goes on with the one found.
    truncated ||= kept.length < wanted.length || kept.some(([first]) => first!.quantity < 0)
    wanted = kept.flatMap(([first]) => first!.from ?? []).map(batchId)
  }
  return { found: levels.length > 0, truncated, levels }
}
