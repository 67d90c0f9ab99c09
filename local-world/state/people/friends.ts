/** How residents become friends by talking, and who knows whom. */
import type { EnumValue } from '@/app/labels/enum-labels'
import { belongingsOf } from '../../catalogue/belongings'
import { numberOf } from '../../ground/chance'
import { dayOf } from '../../ground/game-time'
import type { Resident, World } from '../../memory'
import { BONDS } from '../../texts/people/inner-life'

export const FRIENDS_AFTER = 5 // talks
export const CLOSE_AFTER = 12

/** Stores, for `me` only, how often the two have talked and since when they are close friends. */
export function countTalks(world: World, me: Resident, other: Resident, talks: number): number {
  if (talks >= CLOSE_AFTER) me.closeSince = { [other.id]: dayOf(world.time), ...me.closeSince }
  return (me.friends[other.id] = talks)
}

export const localsOf = ({ residents }: World) =>
  Object.values(residents).filter(({ persona }) => persona !== 'newcomer')

/**
 * Returns the local who is a newcomer's pen friend. This is never Hana: she greets many newcomers, and a greeter should
 * be a stranger.
 */
export function penFriendOf(world: World, me: Resident): Resident | undefined {
  const locals = localsOf(world).filter(({ persona }) => persona !== 'hana')
  return me.persona === 'newcomer' ? locals[(numberOf(me.id) + 2) % locals.length] : undefined
}

export const circleOf = ({ persona }: Resident) => (persona === 'newcomer' ? undefined : belongingsOf(persona).circle)

const oldBond = (a: Resident, b: Resident) =>
  BONDS.find(([one, other]) => [one, other].includes(a.persona) && [one, other].includes(b.persona) && a !== b)

/** Extra talks for locals who knew each other before the city's first day. */
const headStart = (a: Resident, b: Resident) =>
  oldBond(a, b) ? 10 : circleOf(a) && circleOf(a) === circleOf(b) ? 3 : 0

export const talks = (a: Resident, b: Resident) =>
  Math.max(a.friends[b.id] ?? 0, b.friends[a.id] ?? 0) + headStart(a, b)
export const closeness = (times: number) =>
  times >= CLOSE_AFTER ? 'close' : times >= FRIENDS_AFTER ? 'frequent' : 'known'

/** A resident's contacts, in the order in which it got to know them. */
export const contactsOf = ({ residents }: World, me: Resident) =>
  Object.keys(me.friends).flatMap((id) => {
    const other = residents[id]
    if (!other) return []
    const tier: EnumValue<'FamiliarityTier'> = talks(me, other) >= FRIENDS_AFTER ? 'friend' : 'acquainted'
    return { other, tier }
  })

/** A resident's contacts, and those whom it knows only from a text or a loan. Friends come first. */
export function acquaintancesOf(world: World, me: Resident) {
  const contacts = contactsOf(world, me)
  const dealings = new Set([
    ...me.texts.flatMap(({ from, to }) => [from, to]),
    ...me.finance.personal_debts.flatMap(({ creditor_id, debtor_id }) => [creditor_id, debtor_id]),
  ])
  const others = Object.values(world.residents).filter(
    ({ id }) => dealings.has(id) && id !== me.id && !(id in me.friends),
  )
  return [...contacts, ...others.map((other) => ({ other, tier: 'acquainted' as const }))].toSorted(
    (a, b) => Number(b.tier === 'friend') - Number(a.tier === 'friend'),
  )
}

export const knows = (world: World, me: Resident, somebody: Resident) =>
  acquaintancesOf(world, me).some(({ other }) => other === somebody)

const closeSince = (a: Resident, b: Resident): number => {
  const days = [a.closeSince?.[b.id] ?? [], b.closeSince?.[a.id] ?? []].flat()
  return days.length ? Math.min(...days) : 0
}

/** A resident's bonds. Between locals they are given by `BONDS`; newcomers become close friends by talking. */
export const bondsOf = (world: World, me: Resident) =>
  contactsOf(world, me).flatMap(({ other }) => {
    const [, , type = 'close_friend', since = closeSince(me, other)] = oldBond(me, other) ?? []
    const hasGrown = !(circleOf(me) && circleOf(other)) && closeness(talks(me, other)) === 'close'
    return oldBond(me, other) || hasGrown ? { other, type, since } : []
  })
