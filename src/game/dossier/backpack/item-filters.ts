/** The filters for clothes and food. A filter's empty value accepts everything. */
import { type EnumName, enumLabelTable } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { ItemPresentation } from '@/game/core/stores/item-presentation'

export type ItemFilter = Readonly<Record<string, string>>

interface FilterGroup {
  key: string
  label: string
  options: { value: string; label: string }[] // the first accepts everything
}

interface Facet {
  key: string
  label: string // the text key of the filter's name; `all` and `none` are text keys, too
  all: string
  none?: string // the option for items that lack this property
  table: EnumName
  valuesOf(item: ItemPresentation): readonly string[]
}

const NONE = 'none'
const CLOTHES = { all: 'dossier.clothing.filter_all', none: 'dossier.clothing.no_attribute' }

const FACETS: Partial<Record<string, Facet[]>> = {
  clothing: [
    {
      ...CLOTHES,
      key: 'kind',
      label: 'dossier.clothing.filter_kind',
      table: 'BuffKind',
      valuesOf: ({ attribute }) => [attribute?.kind ?? NONE],
    },
    {
      ...CLOTHES,
      key: 'tier',
      label: 'dossier.clothing.filter_tier',
      table: 'CardRarity',
      valuesOf: ({ attribute }) => [attribute?.tier ?? NONE],
    },
  ],
  food: [
    {
      key: 'kind',
      label: 'dossier.food.filter_kind',
      all: 'dossier.food.filter_all',
      none: 'dossier.food.no_effect',
      table: 'BuffKind',
      valuesOf: ({ dish_effects }) => (dish_effects?.length ? dish_effects : [NONE]),
    },
    {
      key: 'quality',
      label: 'dossier.food.filter_quality',
      all: 'dossier.food.filter_all',
      table: 'CraftQuality',
      valuesOf: ({ quality }) => [quality ?? NONE],
    },
  ],
}

export const matchesFilter = (item: ItemPresentation, filter: ItemFilter): boolean =>
  FACETS[item.item_type]?.every(({ key, valuesOf }) => !filter[key] || valuesOf(item).includes(filter[key])) ?? true

/** A category's filters, with only those options that occur among the items. Most categories have no filters. */
export const filterGroups = (category: string, items: readonly ItemPresentation[]): FilterGroup[] =>
  (FACETS[category] ?? []).map(({ key, label, all, none, table, valuesOf }) => {
    const found = new Set(items.flatMap(valuesOf))
    const labels = [...(none ? [[NONE, translate(none)] as const] : []), ...enumLabelTable(table)]
    const options = labels.flatMap(([value, text]) => (found.has(value) ? { value, label: text } : []))
    return { key, label: translate(label), options: [{ value: '', label: translate(all) }, ...options] }
  })

/** Resets each filter whose chosen value matches no item any more. */
export const prunedFilter = (filter: ItemFilter, groups: readonly FilterGroup[]): ItemFilter =>
  Object.fromEntries(
    groups.map(({ key, options }) => [key, options.find(({ value }) => value === filter[key])?.value ?? '']),
  )
