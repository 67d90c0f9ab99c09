/** A district's tree of places as a short list: single places, and groups of them. */
import { reportDisplayGap } from '@/app/labels/display-gaps'
import type { WorldPlace } from '@/game/core/world/records'
import { sceneDefinitions } from '@/game/core/world/scene-registry'
import { mapKinds, newKind, type MapKind, type MapSection } from './map-kinds'

export type MapPlace = Pick<WorldPlace, 'id' | 'name' | 'parent_id' | 'place_type'>

export interface PlaceTree {
  places: ReadonlyMap<string, MapPlace>
  children(id: string): readonly MapPlace[]
}

export interface MapRow {
  id: string
  name: string
  subtree: boolean // whether the row also counts the people in the rooms of this place
}

interface EntryBase {
  id: string
  section: MapSection
  icon: string
}

export interface MapPlaceEntry extends EntryBase {
  type: 'place'
  row: MapRow
}

export interface MapGroupEntry extends EntryBase {
  type: 'group'
  title: string
  container: 'compound' | 'zone' | null // null for a group of places of one kind
  hub: MapRow | null
  rows: MapRow[]
}

export type MapEntry = MapPlaceEntry | MapGroupEntry

export function groupBy<Item, Key>(items: Iterable<Item>, keyOf: (item: Item) => Key): Map<Key, Item[]> {
  const groups = new Map<Key, Item[]>()
  for (const item of items) {
    const group = groups.get(keyOf(item))
    if (group) group.push(item)
    else groups.set(keyOf(item), [item])
  }
  return groups
}

/** Indexes the places once, by id and by parent: a large city has thousands. */
export function placeTree(all: readonly MapPlace[]): PlaceTree {
  const byParent = groupBy(all, ({ parent_id }) => parent_id)
  return { places: new Map(all.map((place) => [place.id, place])), children: (id) => byParent.get(id) ?? [] }
}

function qualifiedPlaceName(place: MapPlace, contextId: string | null, { places }: PlaceTree): string {
  const parent = place.parent_id && place.parent_id !== contextId ? places.get(place.parent_id) : undefined
  return parent ? `${parent.name} · ${place.name}` : place.name
}

function throwInvalidPlace(why: string): never {
  throw new Error(`[mapPresentation] ${why}`)
}

const ownRow = ({ id, name }: MapPlace): MapRow => ({ id, name, subtree: false })
const placeEntry = ({ section, icon }: MapKind, row: MapRow): MapPlaceEntry => ({
  type: 'place',
  id: row.id,
  section,
  icon,
  row,
})

function zoneGroup(zone: MapPlace, tree: PlaceTree): MapGroupEntry {
  const contents = { hub: ownRow(zone), rows: tree.children(zone.id).map(ownRow) }
  const filed = { id: zone.id, section: 'farm', icon: 'farm_building' } as const
  return { type: 'group', ...filed, title: zone.name, container: 'zone', ...contents }
}

/** A compound's courtyard and homes. Leaves out its venues, which the district lists separately. */
function compoundGroup({ id, name }: MapPlace, tree: PlaceTree): MapGroupEntry {
  let hub: MapRow | null = null
  const rows: MapRow[] = []
  for (const child of tree.children(id)) {
    if (child.place_type === 'courtyard') hub = hub ? throwInvalidPlace(`小区 ${id} 有两个院子`) : ownRow(child)
    else if (child.place_type === 'building') {
      for (const unit of tree.children(child.id)) {
        if (unit.place_type !== 'unit') throwInvalidPlace(`楼栋下出现非户节点 ${unit.id}`)
        rows.push({ id: unit.id, name: qualifiedPlaceName(unit, id, tree), subtree: true })
      }
    } else if (child.place_type !== 'venue') throwInvalidPlace(`小区下出现 ${child.place_type} 节点 ${child.id}`)
  }
  return { type: 'group', id, section: 'live', icon: 'housing', title: name, container: 'compound', hub, rows }
}

/** Throws if a place has a type that is not expected there, or if a compound has two courtyards. */
export function buildMapEntries(
  rootId: string,
  tree: PlaceTree,
  assetKeyOf: (id: string) => string,
): MapEntry[] | null {
  const root = tree.places.get(rootId)
  if (!root) return null
  const singles: MapPlaceEntry[] = []
  const containers: MapGroupEntry[] = []
  const kinds = new Map<string, { kind: MapKind; rows: MapRow[] }>()

  function add({ id, name, place_type }: MapPlace, title = name): void {
    const asset = assetKeyOf(id)
    const kind = mapKinds.get(asset) ?? newKind
    if (kind === newKind) reportDisplayGap('map.kind', asset)
    const row = { id, name: title, subtree: place_type === 'unit' }
    if (!kind.grouped) singles.push(placeEntry(kind, row))
    else if (kinds.has(asset)) kinds.get(asset)?.rows.push(row)
    else kinds.set(asset, { kind, rows: [row] })
  }

  function walk(parent: MapPlace): void {
    for (const place of tree.children(parent.id)) {
      const type = place.place_type
      if (type === 'compound') {
        containers.push(compoundGroup(place, tree))
        const venues = tree.children(place.id).filter(({ place_type }) => place_type === 'venue')
        for (const venue of venues) add(venue, qualifiedPlaceName(venue, place.parent_id, tree))
      } else if (type === 'street' && parent.place_type === 'street') containers.push(zoneGroup(place, tree))
      else if (type === 'street' || type === 'courtyard' || type === 'venue') {
        add(place)
        walk(place)
      } else if (type === 'building') walk(place)
      else if (type === 'unit') add(place)
      else if (type !== 'bedroom') throwInvalidPlace(`未知 place_type ${type}`)
    }
  }
  walk(root)

  const kindGroups: MapGroupEntry[] = []
  for (const [asset, { kind, rows }] of kinds) {
    const [filed, title] = [{ section: kind.section, icon: kind.icon }, sceneDefinitions[asset]?.name ?? asset]
    if (rows.length === 1) singles.push(...rows.map((row) => placeEntry(kind, row)))
    else kindGroups.push({ type: 'group', id: `${rootId}#${asset}`, ...filed, title, container: null, hub: null, rows })
  }
  return [...singles, ...containers, ...kindGroups]
}
