/** What the ledgers' keys are called. */
import type { Labels } from '@/app/labels/data/labels'
import { SystemAccount, TransactionKind } from '@/app/labels/data/unshown'
import type { MoneyLine } from '../books/records'
import { placeName } from '../catalogue/city-plan'
import { SHOPS } from '../catalogue/shops'
import { fill, say, type Pair } from '../ground/words'
import type { World } from '../memory'

/**
 * Labels are stored with Chinese first, whereas `say` takes English first.
 */
export const labelOf = ([zh, en]: Labels[string]): Pair => say(en, zh)

const asHeading = (label: Labels[string]) => fill(labelOf(label), {})

export const kindName = (kind: MoneyLine['kind']): Pair => asHeading(TransactionKind[kind])

/**
 * The prefix keeps a shop's kind apart from the account names that share `PARTIES` with it.
 */
export const shopParty = (kind: string) => `shop:${kind}`

const PARTIES = new Map<string, Pair>([
  ...Object.entries(SystemAccount).map(([account, label]) => [account, asHeading(label)] as const),
  ...Object.entries(SHOPS).map(([kind, { name }]) => [shopParty(kind), name] as const),
  ['player', say('You', '你')],
])

/**
 * Places are told by their prefix, then residents by their id, then the fixed parties. An id found
 * in none of them still gets a name, so old ledger lines stay readable.
 */
export function partyName({ residents }: World, party: string): Pair {
  if (party.startsWith('place:')) return placeName(party)
  const name = residents[party]?.name
  return name ? say(name, name) : (PARTIES.get(party) ?? say('A former neighbour', '搬走的邻居'))
}
