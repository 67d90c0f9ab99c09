/** Who is who on the relationship map. */
import type { RelationshipMap, RelationshipMapRole } from '@/app/api/relationship-map'

export type Closeness = RelationshipMap['edges'][number]['closeness']

interface RoleConnection extends RelationshipMapRole {
  closeness: Closeness
}

interface RelationshipFocus {
  selectedRoleId: string | null
  focusedCommunityId: string | null
}

const MOST_FOUND = 5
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

export function relationshipFocusForRole(
  map: Pick<RelationshipMap, 'roles'>,
  roleId: string | null,
): RelationshipFocus {
  const role = map.roles.find(({ role_id }) => role_id === roleId)
  return { selectedRoleId: role?.role_id ?? null, focusedCommunityId: role?.community_id ?? null }
}

/** Names that contain the query, whatever their case; the very name comes first. */
export function searchRolesByName<Role extends { name: string }>(roles: readonly Role[], query: string): Role[] {
  const wanted = query.trim().toLocaleLowerCase()
  if (!wanted) return []
  const isExact = ({ name }: Role) => Number(name.toLocaleLowerCase() === wanted)
  return roles
    .filter(({ name }) => name.toLocaleLowerCase().includes(wanted))
    .sort((a, b) => isExact(b) - isExact(a) || a.name.localeCompare(b.name))
    .slice(0, MOST_FOUND)
}
