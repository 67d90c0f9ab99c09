/*
 * Lays out the resident's final attribute rates as titled groups for display. A fixed table sets
 * the order of groups and rows, and each row finds its rate by key, then gains a short label, a
 * figure text and a flag for a positive recovery. The row keys take their type from the rates
 * themselves, so a key the rates do not have fails to compile.
 */
import { translate } from '@/app/messages/catalogue'
import { type finalAttributeRates, formatRate } from './attribute-rates'

type Rate = ReturnType<typeof finalAttributeRates>[number]
type Row = [key: Rate['key'], label: string, icon?: string]

export type AttributeGroup = ReturnType<typeof attributeGroups>[number]

const GROUPS: { id: string; title: string; icon: string; columns: 1 | 2; rows: Row[] }[] = [
  {
    id: 'body',
    title: 'dossier.attributes.groups.body',
    icon: 'health',
    columns: 2,
    rows: [
      ['stamina_cost', 'dossier.attributes.short.stamina_cost'],
      ['satiety_cost', 'dossier.attributes.short.satiety_cost'],
      ['rest_recovery', 'dossier.attributes.short.rest_recovery'],
      ['sleep_recovery', 'dossier.attributes.short.sleep_recovery'],
    ],
  },
  {
    id: 'growth',
    title: 'dossier.attributes.groups.growth',
    icon: 'mind',
    columns: 1,
    rows: [
      ['mood_gain', 'dossier.attributes.short.mood_gain'],
      ['mood_loss', 'dossier.attributes.short.mood_loss'],
      ['experience', 'dossier.attributes.short.experience'],
    ],
  },
  {
    id: 'production',
    title: 'dossier.attributes.groups.production',
    icon: 'cooking',
    columns: 1,
    rows: [
      ['cooking', 'dossier.attributes.short.cooking', 'cooking'],
      ['bartending', 'dossier.attributes.short.bartending', 'cocktail'],
      ['tailoring', 'dossier.attributes.short.tailoring', 'tailoring'],
    ],
  },
  {
    id: 'combat',
    title: 'dossier.attributes.groups.combat',
    icon: 'martial',
    columns: 2,
    rows: [
      ['attack', 'dossier.attributes.short.attack'],
      ['defense', 'dossier.attributes.short.defense'],
      ['speed', 'dossier.attributes.short.speed'],
      ['hp', 'dossier.attributes.short.hp'],
    ],
  },
]

/**
 * These are the only rows that can be flagged as gaining; a positive attack value, for example,
 * never sets the flag.
 */
const RECOVERIES: readonly Rate['key'][] = ['rest_recovery', 'sleep_recovery']

/**
 * The sign is added by hand around the absolute value, so -1.5 gets a true minus sign instead of
 * the locale's own; zero gets no sign.
 */
export const signedRate = (value: number): string =>
  (value > 0 ? '+' : value < 0 ? '−' : '') + formatRate(Math.abs(value))

/**
 * Only undefined becomes a dash, so a real 0 still prints as a number. A multiplier of 1.25 gives
 * "1.25×".
 */
const figureOf = ({ value, unit }: Rate): string =>
  value === undefined ? '—' : formatRate(value) + (unit === 'multiplier' ? '×' : '')

export const attributeGroups = (rates: readonly Rate[]) =>
  GROUPS.map(({ title, rows, ...group }) => ({
    ...group,
    title: translate(title),
    meta:
      group.id === 'body' ? translate('dossier.attributes.points_hour') : translate('dossier.attributes.tap_details'),
    rows: rows.flatMap(([key, label, icon]) => {
      // A row without a matching rate returns an empty list, which flatMap drops, so the group
      // simply gets shorter.
      const rate = rates.find((known) => known.key === key)
      if (!rate) return []
      const isGaining = RECOVERIES.includes(key) && (rate.value ?? 0) > 0
      return { ...rate, icon, shortLabel: translate(label), figure: figureOf(rate), isGaining }
    }),
  }))
