import type { RelationshipMap } from '@/app/api/relationship-map'
import type { Resident, World } from '../../memory'
import { circleOf, closeness, contactsOf, talks } from './friends'

const friendsOf = (world: World, me: Resident) => contactsOf(world, me).filter(({ tier }) => tier === 'friend')

/** A newcomer belongs to the community of a local friend. Without such a friend, it is a community of its own. */
function communityOf(world: World, me: Resident): string {
  const friends = friendsOf(world, me)
  const [theirs] = friends.flatMap(({ other }) => circleOf(other) ?? [])
  return circleOf(me) ?? theirs ?? me.id
}

const CLOSEST = 5

/** Returns the community that a newcomer sees on its own map: itself and its closest friends. Empty for locals. */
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
      // Any two locals start with two talks (see `settledWorld`). These alone don't link them on the map.
      .filter((b) => talks(a, b) > (circleOf(a) && circleOf(b) ? 2 : 0))
      .map((b) => ({ role_id_a: a.id, role_id_b: b.id, closeness: closeness(talks(a, b)) }) as const),
  )
  return { roles, communities, edges }
}
