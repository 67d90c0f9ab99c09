import type { RouteLocationRaw } from 'vue-router'
import type { RoleSummary } from '@/app/api/worlds'
import { findActiveRole } from '@/app/session/landing'

/** A guest has one resident: the way to it, or to its city's list if it has retired and may come back. */
export function guestHome(roles: RoleSummary[]): RouteLocationRaw | null {
  const role = findActiveRole(roles)
  if (!role) return null
  const params = { worldId: role.world_id }
  return role.retirement_reason
    ? { name: 'worldRoles', params }
    : { name: 'game', params, query: { role_id: role.role_id } }
}
