import type { RelationshipMap, RelationshipMapRole } from '@/app/api/relationship-map'
import type { LaidOutRole } from '@/game/shared/relations/layout'

export type Closeness = RelationshipMap['edges'][number]['closeness']

interface RoleConnection extends RelationshipMapRole {
  closeness: Closeness
}

interface RelationshipFocus {
  selectedRoleId: string | null
  focusedCommunityId: string | null
}

const closenessOrder: Record<Closeness, number> = { close: 0, frequent: 1, known: 2 }

/** Whom a resident sees often, the closest first. */
export function roleConnections(map: RelationshipMap, roleId: string | null): RoleConnection[] {
  const roles = new Map(map.roles.map((role) => [role.role_id, role]))
  const closenessTo = new Map<string, Closeness>()
  for (const { role_id_a, role_id_b, closeness } of map.edges) {
    if (role_id_a === roleId) closenessTo.set(role_id_b, closeness)
    if (role_id_b === roleId) closenessTo.set(role_id_a, closeness)
  }
  return (roles.get(roleId ?? '')?.connection_ids ?? [])
    .map((id) => {
      const [other, closeness] = [roles.get(id), closenessTo.get(id)]
      if (!other || !closeness) throw new Error(`角色 ${roleId} 的常来往对象缺少图节点或连线: ${id}`)
      return { ...other, closeness }
    })
    .sort((a, b) => closenessOrder[a.closeness] - closenessOrder[b.closeness] || a.name.localeCompare(b.name))
}

export const communityMembers = (nodes: readonly LaidOutRole[], communityId: string | null): LaidOutRole[] =>
  nodes
    .filter(({ community_id }) => community_id === communityId)
    .sort((a, b) => Number(b.isCore) - Number(a.isCore) || a.name.localeCompare(b.name))

export function relationshipFocusForRole(
  map: Pick<RelationshipMap, 'roles'>,
  roleId: string | null,
): RelationshipFocus {
  const role = map.roles.find(({ role_id }) => role_id === roleId)
  return { selectedRoleId: role?.role_id ?? null, focusedCommunityId: role?.community_id ?? null }
}
