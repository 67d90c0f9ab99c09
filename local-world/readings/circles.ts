/** Who knows whom, and who belongs together. */
import type { RelationshipMap } from '@/app/api/city'
import type { EnumValue } from '@/app/labels/enum-labels'
import { belongingsOf } from '../catalogue/belongings'
import { numberOf } from '../ground/chance'
import type { Resident, World } from '../memory'
import { BONDS } from '../texts/inner-life'

export const localsOf = ({ residents }: World) =>
  Object.values(residents).filter(({ persona }) => persona !== 'newcomer')

/** Who has been writing to a newcomer for years; not Hana, who introduces herself over the first tea. */
export function penFriendOf(world: World, me: Resident): Resident | undefined {
  const locals = localsOf(world).filter(({ persona }) => persona !== 'hana')
  return me.persona === 'newcomer' ? locals[(numberOf(me.id) + 2) % locals.length] : undefined
}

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

const friendsOf = (world: World, me: Resident) => contactsOf(world, me).filter(({ tier }) => tier === 'friend')

/** A newcomer is a community of one, until it makes its first friend: then it is one of theirs. */
function communityOf(world: World, me: Resident): string {
  const friends = friendsOf(world, me)
  const [theirs] = friends.flatMap(({ other }) => circleOf(other) ?? [])
  return circleOf(me) ?? theirs ?? me.id
}

const CLOSEST = 5

/** A newcomer who looks at the map finds itself among its own friends, not among all of theirs. */
function ownCircle(world: World, viewer: Resident): Resident[] {
  if (circleOf(viewer)) return []
  const friends = friendsOf(world, viewer).map(({ other }) => other)
  return [viewer, ...friends.toSorted((a, b) => talks(viewer, b) - talks(viewer, a)).slice(0, CLOSEST)]
}

export function relationships(world: World, viewer: Resident): RelationshipMap {
  const all = Object.values(world.residents)
  const own = ownCircle(world, viewer)
  const roles = all.map((me) => ({
    role_id: me.id,
    name: me.name,
    gender: me.gender,
    appearance: me.appearance,
    community_id: own.includes(me) ? viewer.id : communityOf(world, me),
    connection_ids: friendsOf(world, me).map(({ other }) => other.id),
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

export const CLOSE_AFTER = 12 // talks
