/** Who knows whom, and who belongs together. */
import type { RelationshipMap } from '@/app/api/city'
import type { EnumValue } from '@/app/labels/enum-labels'
import { belongingsOf } from '../catalogue/belongings'
import type { Resident, World } from '../memory'

const talks = (a: Resident, b: Resident) => Math.max(a.friends[b.id] ?? 0, b.friends[a.id] ?? 0)
const closeness = (times: number) => (times > 11 ? 'close' : times > 4 ? 'frequent' : 'known')

/** In the order in which it met them. */
export const contactsOf = ({ residents }: World, me: Resident) =>
  Object.keys(me.friends).flatMap((id) => {
    const other = residents[id]
    if (!other) return []
    const tier: EnumValue<'FamiliarityTier'> = talks(me, other) > 4 ? 'friend' : 'acquainted'
    return { other, tier }
  })

const circleOf = ({ persona }: Resident) => (persona === 'newcomer' ? undefined : belongingsOf(persona).circle)

/** A newcomer is a community of one, until it joins that of the first local it talks to. */
export const communityOf = (world: World, me: Resident): string =>
  [me, ...contactsOf(world, me).map(({ other }) => other)].map(circleOf).find(Boolean) ?? me.id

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
      .filter((b) => talks(a, b) > 0)
      .map((b) => ({ role_id_a: a.id, role_id_b: b.id, closeness: closeness(talks(a, b)) }) as const),
  )
  return { roles, communities, edges }
}
