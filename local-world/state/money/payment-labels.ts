/** Names for the keys in the ledger: the kinds of payment, and those who paid or were paid. */
import type { Labels } from '@/app/labels/data/labels'
import { SystemAccount, TransactionKind } from '@/app/labels/data/unshown'
import { SHOPS } from '../../catalogue/businesses/shops'
import { placeName } from '../../catalogue/places/city-plan'
import { fill, labelOf, say, type Pair } from '../../ground/words'
import type { World } from '../../memory'
import type { MoneyLine } from '../records'

const asHeading = (label: Labels[string]) => fill(labelOf(label), {})

export const kindName = (kind: MoneyLine['kind']): Pair => asHeading(TransactionKind[kind])

/**
 * The prefix keeps shop keys apart from the account names and resident ids that also serve as
 * parties.
 */
export const shopParty = (kind: string) => `shop:${kind}`

/**
 * Parties with a fixed name. Residents and places are missing here because partyName looks them up
 * itself.
 */
const PARTIES = new Map<string, Pair>([
  ...Object.entries(SystemAccount).map(([account, label]) => [account, asHeading(label)] as const),
  ...Object.entries(SHOPS).map(([kind, { name }]) => [shopParty(kind), name] as const),
  ['player', say('The player', '玩家')],
])

/**
 * Residents are looked up before the fixed names. An id found in neither belongs to somebody who
 * has left, since old ledger lines can outlast a resident.
 */
export function partyName({ residents }: World, party: string): Pair {
  if (party.startsWith('place:')) return placeName(party)
  const name = residents[party]?.name
  return name ? say(name, name) : (PARTIES.get(party) ?? say('A former neighbour', '搬走的邻居'))
}
