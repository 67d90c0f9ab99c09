/*
 * Turns a resident's attribute effects into labelled, formatted rates in the current language. The
 * final rates follow the order of one constant table, which also names the effect kinds that
 * explain each value, and carry those effect rows along. The current rates of change go through
 * the same number and unit formatting, so both lists read alike.
 */
import { currentLocale, translate } from '@/app/messages/catalogue'
import type { GameConfig } from '@/game/core/stores/game-config'
import { type AffectedRole, attributeEffectRows, type EffectRow } from './attribute-effects'

/**
 * Stamina cost stands beside the recovery effects here, so effects on cost are also listed as
 * explanations of both recovery rates.
 */
const RECOVERY = ['stamina_recovery:all', 'stamina_recovery:sleep', 'stamina_cost:all']

/** Columns: key, unit, the effects that explain the value, label, note. */
// prettier-ignore
const ATTRIBUTES = [
  ['stamina_cost', 'hour', ['stamina_cost:all'], 'dossier.attributes.final.stamina_cost', 'dossier.attributes.notes.daily'],
  ['satiety_cost', 'hour', ['satiety_cost:all'], 'dossier.attributes.final.satiety_cost', 'dossier.attributes.notes.daily'],
  ['rest_recovery', 'hour', RECOVERY, 'dossier.attributes.final.rest_recovery', 'dossier.attributes.notes.recovery'],
  ['sleep_recovery', 'hour', RECOVERY, 'dossier.attributes.final.sleep_recovery', 'dossier.attributes.notes.sleep'],
  ['mood_gain', 'multiplier', ['mood_gain:all'], 'dossier.attributes.final.mood_gain', 'dossier.attributes.notes.mood'],
  ['mood_loss', 'multiplier', ['mood_loss:all'], 'dossier.attributes.final.mood_loss', 'dossier.attributes.notes.mood'],
  ['experience', 'multiplier', ['experience:all'], 'dossier.attributes.final.experience', 'dossier.attributes.notes.experience'],
  ['cooking', 'multiplier', ['production_speed:cooking'], 'dossier.attributes.final.cooking', 'dossier.attributes.notes.production'],
  ['bartending', 'multiplier', ['production_speed:bartending'], 'dossier.attributes.final.bartending', 'dossier.attributes.notes.production'],
  ['tailoring', 'multiplier', ['production_speed:tailoring'], 'dossier.attributes.final.tailoring', 'dossier.attributes.notes.production'],
  ['attack', 'points', ['attack:all'], 'dossier.attributes.final.attack', 'dossier.attributes.notes.combat'],
  ['defense', 'points', ['defense:all'], 'dossier.attributes.final.defense', 'dossier.attributes.notes.combat'],
  ['speed', 'points', ['combat_speed:all'], 'dossier.attributes.final.speed', 'dossier.attributes.notes.combat'],
  ['hp', 'points', ['hp:all'], 'dossier.attributes.final.hp', 'dossier.attributes.notes.combat'],
] as const

/**
 * A resource without an entry here has its raw key passed to translate instead.
 */
const RESOURCES: Record<string, string> = {
  stamina: 'dossier.attributes.current_resource.stamina',
  satiety: 'dossier.attributes.current_resource.satiety',
  mood: 'dossier.attributes.current_resource.mood',
}

/**
 * Rounds to at most two decimals without padding: in English 1.256 becomes "1.26" and 2 stays "2".
 */
export const formatRate = (value: number): string => value.toLocaleString(currentLocale(), { maximumFractionDigits: 2 })

/**
 * Keyed by the units of the table above, so a new unit there needs an entry here. Each function
 * takes a number that is already formatted as text.
 */
const IN_UNIT = {
  hour: (n: string) => translate('dossier.attributes.per_hour', { n }),
  multiplier: (n: string) => translate('dossier.attributes.multiplier', { n }),
  points: String,
}

/** Leaves out the comfortable bed: only the rates in `currentResourceRates` include its bonus. */
const withoutBedBonus = (row: EffectRow): EffectRow =>
  row.kind.startsWith('stamina_recovery:')
    ? { ...row, sources: row.sources.filter(({ key }) => key !== 'comfortable_sleep') }
    : row

/**
 * Each result keeps the raw value, which may be undefined, next to its display text. The config
 * may be partial: without base rates the note is simply translated with an undefined base.
 */
export function finalAttributeRates(role: AffectedRole, config: Partial<GameConfig>) {
  const { rates } = role.attribute_effects
  // Flattens production and combat values to one level so that each table key can be looked up
  // directly. On equal names the later spread wins, so combat values come last and take
  // precedence. A missing combat loadout adds nothing and leaves those values undefined.
  const values = { ...rates, ...rates.production, ...role.combat_loadout }
  // A row whose only source was the bed stays in the list with no sources, because only the
  // sources are filtered.
  const rows = attributeEffectRows(role, config).map(withoutBedBonus)
  return ATTRIBUTES.map(([key, unit, effects, label, note]) => {
    const value = values[key]
    return {
      key,
      value,
      unit,
      label: translate(label),
      valueText: value === undefined ? '—' : IN_UNIT[unit](formatRate(value)),
      groups: rows.filter(({ kind }) => effects.some((effect) => effect === kind)),
      note: translate(note, { base: config.attribute_base_rates?.[key], cost: formatRate(rates.stamina_cost) }),
    }
  })
}

/** How stamina, satiety and mood change per hour while the resident goes on with its current activity. */
export const currentResourceRates = ({ attribute_effects }: AffectedRole) =>
  Object.entries(attribute_effects.rates.current).map(([key, value]) => ({
    key,
    label: translate(RESOURCES[key] ?? key),
    value,
    text: IN_UNIT.hour((value > 0 ? '+' : '') + formatRate(value)),
  }))
