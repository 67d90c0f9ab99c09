import type { WorldSummary } from '@/app/api/worlds'

let names: Intl.Collator | undefined // created when it is needed, because that is slow

/** Sorts "City 2" before "City 10". Missing names come first. */
export function compareNames(a?: string | null, b?: string | null): number {
  names ??= new Intl.Collator('zh-CN', { numeric: true, sensitivity: 'base' })
  return names.compare(a ?? '', b ?? '')
}

export function compareWorlds(a: WorldSummary, b: WorldSummary): number {
  const age = Date.parse(a.created_at) - Date.parse(b.created_at)
  return compareNames(a.name, b.name) || age || a.world_id.localeCompare(b.world_id)
}
