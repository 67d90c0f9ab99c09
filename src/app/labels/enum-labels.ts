/**
 * The labels that players see for the backend's enumerations. The tables in `data/` use neither browser nor framework,
 * so that the local city can import them. The sign-in page must stay small, so don't use these labels there.
 */
import { currentLocale, type Locale } from '@/app/messages/catalogue'
import * as events from './data/events'
import type { Labels } from './data/labels'
import { FitoutStage, Place, PlaceType } from './data/places'
import * as player from './data/player'
import * as residents from './data/residents'
import * as things from './data/things'
import type * as unshown from './data/unshown'
import * as weather from './data/weather'
import * as work from './data/work'
import { reportDisplayGap } from './display-gaps'

/**
 * Later spreads win, so an enum name exported by two of these modules would silently lose the
 * first table.
 */
const ENUMS = { ...events, ...player, ...residents, ...things, ...weather, ...work, FitoutStage, PlaceType }
/**
 * Ids of single places are kept apart from the enums, so their gaps are reported under
 * `entity_label.` instead of `enum_label.`.
 */
const ENTITIES = { Place }

/**
 * `import type` leaves nothing at runtime. `EnumValue` therefore accepts the names from `unshown`,
 * while `EnumName` and the label functions don't.
 */
type AllEnums = typeof ENUMS & typeof unshown

export type EnumName = keyof typeof ENUMS
export type EnumValue<Name extends keyof AllEnums> = Extract<keyof AllEnums[Name], string>
type EntityName = keyof typeof ENTITIES
type LabelTable = ReadonlyMap<string, string> // value → label, in the backend's order

/**
 * One cache per locale, keyed by the identity of the label object. An entry is never rebuilt, so
 * the label objects must not change after their first use.
 */
const tables = { zh: new Map<Labels, LabelTable>(), en: new Map<Labels, LabelTable>() }

function tableOf(labels: Labels, locale: Locale): LabelTable {
  const known = tables[locale].get(labels)
  if (known) return known
  // `Object.entries` keeps the order in which the keys are written, and the `Map` keeps it too.
  const table = new Map(Object.entries(labels).map(([value, [zh, en]]) => [value, locale === 'zh' ? zh : en]))
  tables[locale].set(labels, table)
  return table
}

function labelIn(table: LabelTable, scope: string, value: string): string {
  // A `Map` has no inherited keys, so a value such as `constructor` gives `undefined` and is
  // reported.
  const label = table.get(value)
  if (label === undefined) reportDisplayGap(scope, value)
  return label ?? value
}

/**
 * Reads the locale on each call. A caller that stores the returned table keeps the old language
 * after a change.
 */
export const enumLabelTable = (name: EnumName): LabelTable => tableOf(ENUMS[name], currentLocale())
export const enumKeys = (name: EnumName): string[] => Object.keys(ENUMS[name])
export const enumLabel = (name: EnumName, value: string): string =>
  labelIn(enumLabelTable(name), `enum_label.${name}`, value)

const entityLabelTable = (name: EntityName): LabelTable => tableOf(ENTITIES[name], currentLocale())
export const entityLabel = (name: EntityName, id: string): string =>
  labelIn(entityLabelTable(name), `entity_label.${name}`, id)

/**
 * The locale is read when the returned function runs, so the constants below can be created once
 * at load and still follow a change of language.
 */
const labelOf = (name: EnumName) => (value: string) => enumLabel(name, value)

export const bodyPartLabel = labelOf('BodyPart')
export const bondTypeLabel = labelOf('BondType')
export const buffKindLabel = labelOf('BuffKind')
export const cardRarityLabel = labelOf('CardRarity')
export const catchRarityLabel = labelOf('CatchRarity')
export const concernUrgencyLabel = labelOf('ConcernUrgency')
export const discomfortLevelLabel = labelOf('DiscomfortLevel')
export const dishRarityLabel = labelOf('DishRarity')
export const exerciseVenueLabel = labelOf('ExerciseVenue')
export const farmCropLabel = labelOf('FarmCrop')
export const genderLabel = labelOf('Gender')
export const hobbyTagLabel = labelOf('HobbyTag')
export const itemTypeLabel = labelOf('ItemType')
export const jobLevelLabel = labelOf('JobLevel')
export const livestockLabel = labelOf('Livestock')
export const moodLevelLabel = labelOf('MoodLevel')
export const proficiencyLevelLabel = labelOf('ProficiencyLevel')
export const roleMemoryKindLabel = labelOf('RoleMemoryKind')
export const seasonLabel = labelOf('Season')
export const skillTypeLabel = labelOf('SkillType')
export const socialTagLabel = labelOf('SocialTag')
export const spendingTagLabel = labelOf('SpendingTag')
export const temperamentTagLabel = labelOf('TemperamentTag')
export const weatherLabel = labelOf('Weather')

/**
 * No quality (null, undefined or an empty string) gives an empty text and isn't reported as a gap.
 */
export const craftQualityLabel = (quality: string | null | undefined): string =>
  quality ? enumLabel('CraftQuality', quality) : ''
