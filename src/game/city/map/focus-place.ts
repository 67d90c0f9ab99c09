import type { MapEntry } from './district/map-entries'

const holds = (entry: MapEntry, placeId: string): boolean =>
  entry.type === 'group' && [entry.hub, ...entry.rows].some((row) => row?.id === placeId)

/** Focuses the row of a place or group. If the place's group is collapsed, focuses the row of that group instead. */
export function focusPlace(list: Element | null | undefined, id: string, entries: MapEntry[] = []): void {
  const rows = [...(list?.querySelectorAll<HTMLElement>('[data-place-id]') ?? [])]
  const wanted = [id, entries.find((entry) => holds(entry, id))?.id]
  const [row] = wanted.flatMap((one) => rows.filter(({ dataset }) => dataset.placeId === one))
  const control = row?.querySelector('button') ?? row
  control?.focus()
}
