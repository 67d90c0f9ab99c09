import type { WorldSummary } from '@/app/api/worlds'

/** Sorts "City 2" before "City 10". Missing names come first. */
export const compareNames = (a?: string | null, b?: string | null): number =>
  (a ?? '').localeCompare(b ?? '', 'zh-CN', { numeric: true, sensitivity: 'base' })

export function compareWorlds(a: WorldSummary, b: WorldSummary): number {
  const age = Date.parse(a.created_at) - Date.parse(b.created_at)
  return compareNames(a.name, b.name) || age || a.world_id.localeCompare(b.world_id)
}
