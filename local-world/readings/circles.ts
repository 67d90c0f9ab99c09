/** Who knows whom, and who belongs together. */
import type { RelationshipMap } from '@/app/api/city'
import type { EnumValue } from '@/app/labels/enum-labels'
import { CLOSE_AFTER } from '../books/friendships'
import { belongingsOf } from '../catalogue/belongings'
import type { Resident, World } from '../memory'
import { BONDS } from '../texts/inner-life'

const circleOf = ({ persona }: Resident) => (persona === 'newcomer' ? undefined : belongingsOf(persona).circle)

const oldBond = (a: Resident, b: Resident) =>
  BONDS.find(([one, other]) => [one, other].includes(a.persona) && [one, other].includes(b.persona) && a !== b)

/** Locals have a past: it counts as so many talks. */
const headStart = (a: Resident, b: Resident) =>
  oldBond(a, b) ? 10 : circleOf(a) && circleOf(a) === circleOf(b) ? 3 : 0

const talks = (a: Resident, b: Resident) => Math.max(a.friends[b.id] ?? 0, b.friends[a.id] ?? 0) + headStart(a, b)
const closeness = (times: number) => (times >= CLOSE_AFTER ? 'close' : times > 4 ? 'frequent' : 'known')

/** In the order in which it met them. */
export const contactsOf = ({ residents }: World, me: Resident) =>
  Object.keys(me.friends).flatMap((id) => {
    const other = residents[id]
    if (!other) return []
    const tier: EnumValue<'FamiliarityTier'> = talks(me, other) > 4 ? 'friend' : 'acquainted'
    return { other, tier }
  })

/** Its contacts, and whoever it knows only from a text or a loan; friends first. */
export function acquaintancesOf(world: World, me: Resident) {
  const contacts = contactsOf(world, me)
  const dealings = new Set([
    ...me.texts.flatMap(({ from, to }) => [from, to]),
    ...me.finance.personal_debts.flatMap(({ creditor_id, debtor_id }) => [creditor_id, debtor_id]),
  ])
  const others = Object.values(world.residents).filter(({ id }) => dealings.has(id) && id !== me.id && !me.friends[id])
  return [...contacts, ...others.map((other) => ({ other, tier: 'acquainted' as const }))].toSorted(
    (a, b) => Number(b.tier === 'friend') - Number(a.tier === 'friend'),
  )
}

const closeSince = (a: Resident, b: Resident): number => {
  const days = [a.closeSince?.[b.id] ?? [], b.closeSince?.[a.id] ?? []].flat()
  return days.length ? Math.min(...days) : 0
}

/** Those of the locals' past; a newcomer grows close by talking. */
export const bondsOf = (world: World, me: Resident) =>
  contactsOf(world, me).flatMap(({ other }) => {
    const [, , type = 'close_friend', since = closeSince(me, other)] = oldBond(me, other) ?? []
    const hasGrown = !(circleOf(me) && circleOf(other)) && closeness(talks(me, other)) === 'close'
    return oldBond(me, other) || hasGrown ? { other, type, since } : []
  })

/** A newcomer is a community of one, until it makes its first friend: then it is one of theirs. */
function communityOf(world: World, me: Resident): string {
  const friends = contactsOf(world, me).filter(({ tier }) => tier === 'friend')
  const [theirs] = friends.flatMap(({ other }) => circleOf(other) ?? [])
  return circleOf(me) ?? theirs ?? me.id
}

export function relationships(world: World): RelationshipMap {
  const all = Object.values(world.residents)
  const roles = all.map((me) => ({
    role_id: me.id,
    name: me.name,
    gender: me.gender,
    appearance: me.appearance,
    community_id: communityOf(world, me),
    connection_ids: contactsOf(world, me).flatMap(({ other, tier }) => (tier === 'friend' ? other.id : [])),
  }))
  const communities = [...new Set(roles.map(({ community_id }) => community_id))].map((community_id) => {
    const members = roles.filter((role) => role.community_id === community_id)
    const core = members.toSorted((a, b) => b.connection_ids.length - a.connection_ids.length).slice(0, 2)
    const [member_ids = [], core_role_ids = []] = [members, core].map((some) => some.map(({ role_id }) => role_id))
    return { community_id, member_ids, core_role_ids }
  })
  const edges = all.flatMap((a, index) =>
    all
      .slice(index + 1)
      .filter((b) => talks(a, b) > (circleOf(a) && circleOf(b) ? 2 : 0)) // all locals have met twice
      .map((b) => ({ role_id_a: a.id, role_id_b: b.id, closeness: closeness(talks(a, b)) }) as const),
  )
  return { roles, communities, edges }
}
