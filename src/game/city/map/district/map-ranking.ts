/**
 * A district's entries with the people in them, section by section. In each section, the entry with the viewer's
 * resident comes first, then the busiest.
 */
import type { MapEntry, MapGroupEntry, MapPlaceEntry, MapRow, PlaceTree } from './map-entries'
import { mapSections } from './map-kinds'

interface Presence {
  peopleCount: number
  isViewing: boolean // the player's resident is there, or in a place within it
}

export interface RankedMapRow extends Presence {
  id: string
  name: string
  names: string[] // who is there; empty until the roster has loaded
}

export interface RankedPlace extends Omit<MapPlaceEntry, 'row'>, Presence {
  row: RankedMapRow
}

export interface RankedGroup extends Omit<MapGroupEntry, 'hub' | 'rows'>, Presence {
  hub: RankedMapRow | null
  occupiedRows: RankedMapRow[]
  emptyRows: RankedMapRow[]
  total: number // number of rows, without the hub
}

export type RankedEntry = RankedPlace | RankedGroup

interface Whereabouts {
  counts: Readonly<Record<string, number>>
  subtreeCounts: Readonly<Record<string, number>>
  namesByPlace: ReadonlyMap<string, string[]> | null
  viewerPlaceId: string | null
}

const byPresence = (a: Presence, b: Presence) =>
  Number(b.isViewing) - Number(a.isViewing) || b.peopleCount - a.peopleCount

// Sorts "Flat 2" before "Flat 10".
const names = new Intl.Collator(undefined, { numeric: true })

const sortMapRows = (rows: RankedMapRow[]) => rows.sort((a, b) => byPresence(a, b) || names.compare(a.name, b.name))

const sectionIndex = ({ section }: RankedEntry) => mapSections.findIndex(({ id }) => id === section)

export function rankMapEntries(entries: MapEntry[], tree: PlaceTree, people: Whereabouts): RankedEntry[] {
  const viewing = new Set<string>()
  for (let id = people.viewerPlaceId; id && !viewing.has(id); id = tree.places.get(id)?.parent_id ?? null)
    viewing.add(id)

  function rank({ id, name, subtree }: MapRow): RankedMapRow {
    const rooms = subtree ? [id, ...tree.children(id).map((child) => child.id)] : [id]
    return {
      id,
      name,
      peopleCount: (subtree ? people.subtreeCounts : people.counts)[id] ?? 0,
      isViewing: viewing.has(id),
      names: rooms.flatMap((room) => people.namesByPlace?.get(room) ?? []),
    }
  }

  function rankGroup({ rows, hub, ...group }: MapGroupEntry): RankedGroup {
    const [ranked, rankedHub] = [sortMapRows(rows.map(rank)), hub && rank(hub)]
    const all = rankedHub ? [rankedHub, ...ranked] : ranked
    return {
      ...group,
      hub: rankedHub,
      occupiedRows: ranked.filter(({ peopleCount }) => peopleCount > 0),
      emptyRows: ranked.filter(({ peopleCount }) => peopleCount === 0),
      total: ranked.length,
      peopleCount: all.reduce((sum, { peopleCount }) => sum + peopleCount, 0),
      isViewing: all.some(({ isViewing }) => isViewing),
    }
  }

  return entries
    .map((entry): RankedEntry => {
      if (entry.type === 'group') return rankGroup(entry)
      const row = rank(entry.row)
      return { ...entry, row, peopleCount: row.peopleCount, isViewing: row.isViewing }
    })
    .sort((a, b) => sectionIndex(a) - sectionIndex(b) || byPresence(a, b))
}

const linesIn = (entry: RankedEntry) =>
  entry.type === 'place' ? 1 : entry.occupiedRows.length + entry.emptyRows.length + (entry.hub ? 1 : 0)

export const countMapRows = (entries: RankedEntry[]): number => entries.reduce((sum, entry) => sum + linesIn(entry), 0)
