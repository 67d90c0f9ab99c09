import type { WorldSummary } from '@/app/api/worlds'

const byName = new Intl.Collator('zh-CN', { numeric: true, sensitivity: 'base' })

/** By name, numbers by their value; of the same name the older first. */
export function compareWorlds(a: WorldSummary, b: WorldSummary): number {
  const age = Date.parse(a.created_at) - Date.parse(b.created_at)
  return byName.compare(a.name ?? '', b.name ?? '') || age || a.world_id.localeCompare(b.world_id)
}

export const isFull = ({ public_role_count, max_roles }: Pick<WorldSummary, 'public_role_count' | 'max_roles'>) =>
  public_role_count >= max_roles
