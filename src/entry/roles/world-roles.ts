/** Selects and sorts the residents for a city's list. Decides which of them the user may operate or delete. */
import type { WorldInfo, WorldSummary } from '@/app/api/worlds'
import type { Appearance } from '@/game/core/world/records'
import { compareNames } from '../worlds/world-order'

/** Some answers of the backend lack the appearance: the list then shows icons. */
export type RoleRecord = WorldInfo['roles'][number] & { appearance?: Appearance }
export type ListedRole = RoleRecord & { can_operate: boolean }

interface Visitor {
  worldId: string
  admin: boolean
}

function roleAccessLevel(role: RoleRecord, world: WorldSummary | undefined, { worldId, admin }: Visitor) {
  if (role.access_level) return role.access_level
  if (role.can_operate || world?.operate_role_ids?.includes(role.role_id)) return 'operate'
  if (world?.observe_role_ids?.includes(role.role_id)) return 'observe'
  return !admin && role.world_id === worldId ? 'operate' : null
}

const compareRoles = (a: ListedRole, b: ListedRole): number =>
  Number(b.can_operate) - Number(a.can_operate) ||
  compareNames(a.role_name, b.role_name) ||
  a.role_id.localeCompare(b.role_id)

export function listedRoles(roles: RoleRecord[], world: WorldSummary | undefined, visitor: Visitor): ListedRole[] {
  const homes = new Map(world?.role_summaries?.map(({ role_id, home_name }) => [role_id, home_name]))
  return roles
    .flatMap((role): ListedRole[] => {
      const access = roleAccessLevel(role, world, visitor)
      const home_name = role.home_name ?? homes.get(role.role_id) ?? null
      return access ? [{ ...role, home_name, can_operate: access === 'operate' }] : []
    })
    .sort(compareRoles)
}

export const canDeleteRole = (role: ListedRole): boolean =>
  role.can_operate && role.is_player_owned !== false && !role.retirement_reason && !role.pending_deletion
