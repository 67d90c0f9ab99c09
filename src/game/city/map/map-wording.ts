import { translate } from '@/app/messages/catalogue'
import { useGameStore } from '@/game/core/stores/game-store'
import type { MapEntry, MapGroupEntry } from './district/map-entries'
import type { RankedGroup } from './district/map-ranking'

/** A place's name. Null if the city has no such place: the id may come from the URL. */
export function knownPlaceName(id: string | null | undefined): string | null {
  const game = useGameStore()
  return id && Object.hasOwn(game.places, id) ? game.getLocationName(id) : null
}

export const placeNameOf = (id: string | null): string => knownPlaceName(id) || translate('chrome.place_fallback')

export const peopleText = (n: number): string =>
  n > 0 ? translate('chrome.map.people_n', { n }) : translate('chrome.map.no_people')

export const groupTitle = ({ container, title, total }: RankedGroup): string =>
  container ? title : translate('chrome.map.group_title', { kind: title, n: total })

export function groupMeta({ container, total, occupiedRows, peopleCount: n }: RankedGroup): string {
  const occupied = occupiedRows.length
  if (!container) {
    return n ? translate('chrome.map.group_meta_kind', { occupied, n }) : translate('chrome.map.group_meta_kind_empty')
  }
  const unit = translate(container === 'compound' ? 'chrome.map.unit_household' : 'chrome.map.unit_farm', {}, total)
  return n
    ? translate('chrome.map.group_meta', { total, unit, occupied, n })
    : translate('chrome.map.group_meta_empty', { total, unit })
}

const containerOf = (entry: MapEntry) => (entry.type === 'group' ? entry.container : null)

export function districtSummary(entries: MapEntry[]): string {
  const counted = (container: MapGroupEntry['container'], key: string) => {
    const n = entries.filter((entry) => containerOf(entry) === container).length
    return n ? [translate(key, { n })] : []
  }
  const containers = [
    ...counted('compound', 'chrome.map.summary_compounds'),
    ...counted('zone', 'chrome.map.summary_zones'),
  ]
  const names = entries
    .filter((entry) => !containerOf(entry) && entry.section !== 'street')
    .slice(0, containers.length ? 2 : 3)
    .map((entry) => (entry.type === 'place' ? entry.row.name : entry.title))
  return [...containers, ...names].join(translate('chrome.map.names_sep'))
}
