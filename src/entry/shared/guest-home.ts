import type { RouteLocationRaw } from 'vue-router'
import { listRoles, type RoleSummary } from '@/app/api/roles'
import { listWorlds } from '@/app/api/worlds'
import { findActiveRole, gameOf } from '@/app/session/landing'
import { isFull } from '../worlds/full-world'

/**
 * Returns the screen on which a guest can go on playing, or null if no resident can be played. For a resident that was
 * retired for inactivity, returns the list of residents. The list shows that the resident is inactive, and entering the
 * game from there makes the resident active again.
 */
export function guestHome(roles: RoleSummary[]): RouteLocationRaw | null {
  const role = findActiveRole(roles)
  if (!role) return null
  return role.retirement_reason ? { name: 'worldRoles', params: { worldId: role.world_id } } : gameOf(role)
}

export async function findGuestHome(): Promise<RouteLocationRaw | null> {
  const cities = listWorlds() // requested at the same time, because new guests need both lists
  cities.catch(() => {}) // avoids an unhandled rejection: the promise is awaited only later, or not at all
  const home = guestHome((await listRoles()).roles)
  if (home) return home
  const { worlds } = await cities
  const world = worlds.find((open) => !open.is_paused && !isFull(open))
  return world ? { name: 'createRoleInWorld', params: { worldId: world.world_id } } : null
}
