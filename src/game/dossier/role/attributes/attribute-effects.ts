/** Lists the effects on a resident's attributes, and their causes. A missing label or value in the config throws. */
import { enumKeys } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { GameConfig } from '@/game/core/stores/game-config'
import type { ViewerRole } from '@/game/core/world/viewer-state'

export type AffectedRole = Pick<ViewerRole, 'attribute_effects' | 'combat_loadout'>
type Config = Partial<GameConfig>
type Row = AffectedRole['attribute_effects']['rows'][number]
export type EffectRow = ReturnType<typeof attributeEffectRows>[number]

interface BuffGroup {
  kind: string
  label: string
  detail?: string
  sources: { key: string; name?: string | null; expiresAt?: string | null }[]
  effects: { key: string; label: string; value: number; valueText: string }[] // filled only for a mood
}

const ORDER =
  'production_speed stamina_recovery stamina_cost satiety_cost experience mood_gain mood_loss attack defense combat_speed'.split(
    ' ',
  )
const COSTS = ['stamina_cost', 'satiety_cost', 'mood_loss'] // less is better
const OWN_LABELS: Record<string, string> = {
  'production_speed:cooking': 'dossier.attributes.production.cooking',
  'production_speed:bartending': 'dossier.attributes.production.bartending',
  'production_speed:tailoring': 'dossier.attributes.production.tailoring',
  'stamina_cost:all': 'dossier.attributes.stamina_cost.all',
  'stamina_cost:activity': 'dossier.attributes.stamina_cost.activity',
}

const inPercent = (fraction: number): number => Math.round(fraction * 1000) / 10

export function effectPercent(value: unknown): string {
  if (typeof value !== 'number' || !Number.isFinite(value)) throw new Error('Invalid effect percentage')
  return `${value < 0 ? '−' : '+'}${inPercent(Math.abs(value))}%`
}

function effectRowLabel({ kind, scope }: Pick<Row, 'kind' | 'scope'>, config: Config): string {
  const own = OWN_LABELS[`${kind}:${scope}`]
  if (own) return translate(own)
  const [label, scopeLabel] = [config.effect_labels?.[kind], config.effect_scope_labels?.[scope]]
  if (!label || !scopeLabel) throw new Error(`Unknown effect ${kind}/${scope}`)
  return scope === 'all' ? label : `${scopeLabel} · ${label}`
}

function sourceAt(role: AffectedRole, position: number, config: Config) {
  const source = role.attribute_effects.sources[position]
  if (!source) throw new Error(`Unknown effect source ${position}`)
  const label = config.effect_source_labels?.[source.key]
  if (!label) throw new Error(`Unknown effect source ${source.key}`)
  const values = source.values ?? config.effect_source_values?.[source.key]?.[source.definition_tier ?? 0] ?? {}
  return { ...source, label, values }
}

function totalText({ kind, value }: Row): string {
  if (!COSTS.includes(kind)) return effectPercent(value)
  const n = inPercent(Math.abs(value))
  return value < 0 ? translate('dossier.attributes.reduced', { n }) : translate('dossier.attributes.increased', { n })
}

const limitText = ({ kind, value }: Row, name: string): string =>
  COSTS.includes(kind)
    ? translate('dossier.attributes.reduction_limit', { name, n: inPercent(-value) })
    : translate('dossier.attributes.recovery_limit', { name, n: inPercent(1 + value) })

/** Each effect with its causes and their total, which may be limited. */
export function attributeEffectRows(role: AffectedRole, config: Config) {
  return role.attribute_effects.rows
    .filter(({ kind, value }) => kind !== 'disease_penalty' && value !== 0)
    .map((row) => {
      const label = effectRowLabel(row, config)
      const isGood = COSTS.includes(row.kind) ? row.value <= 0 : row.value >= 0
      const sources = row.sources.map((position) => {
        const { key, label, name, permanent, expires_at, values } = sourceAt(role, position, config)
        return {
          id: `${key}:${position}`,
          key,
          name: permanent ? translate('dossier.attributes.skill_source', { name: label }) : label,
          originName: name,
          expiresAt: expires_at,
          contribution: effectPercent(values[row.kind]),
        }
      })
      return {
        kind: `${row.kind}:${row.scope}`,
        label,
        total: row.value,
        tone: isGood ? ('good' as const) : ('warn' as const),
        totalText: totalText(row),
        limitText: row.limited ? limitText(row, label) : '',
        order: ORDER.indexOf(row.kind),
        sources,
      }
    })
    .sort((a, b) => a.order - b.order)
}

/** A dish and a garment with the same effect are in one group. */
const groupOf = (key: string): string =>
  enumKeys('BuffKind').find((kind) => key === `food:${kind}` || key === `clothing:${kind}`) ?? key

const isMood = (key: string): boolean => enumKeys('MoodLevel').some((level) => key === `mood:${level}`)

/** Groups the temporary causes of effects, such as moods, food and clothes. Keeps the backend's order. */
export function buffSourceGroups(role: AffectedRole, config: Config) {
  const groups = new Map<string, BuffGroup>()
  role.attribute_effects.sources.forEach(({ key, name, permanent, expires_at }, position) => {
    if (permanent || key === 'kitchen') return
    const { label } = sourceAt(role, position, config)
    const kind = groupOf(key)
    const group = groups.get(kind) ?? {
      kind,
      label,
      detail: config.effect_source_meanings?.[key],
      sources: [],
      effects: [],
    }
    groups.set(kind, group)
    if (!group.sources.some((known) => known.key === key)) group.sources.push({ key, name, expiresAt: expires_at })
  })

  for (const row of role.attribute_effects.rows)
    for (const position of row.sources) {
      if (!isMood(role.attribute_effects.sources[position]?.key ?? '')) continue
      const { key, values } = sourceAt(role, position, config)
      const value = values[row.kind] ?? NaN
      groups.get(key)?.effects.push({
        key: `${row.kind}:${row.scope}:${position}`,
        label: effectRowLabel(row, config),
        value,
        valueText: effectPercent(value),
      })
    }

  return [...groups.values()].map((group) => {
    const { label, detail = label, sources, effects } = group
    const [expiry, ...otherExpiries] = new Set(sources.map(({ expiresAt }) => expiresAt ?? null))
    return {
      ...group,
      expandable: effects.length > 0 || detail !== label || sources.some(({ name, expiresAt }) => name || expiresAt),
      expiresAt: otherExpiries.length ? null : (expiry ?? null),
      summary: sources.length > 1 ? translate('dossier.attributes.food_and_clothing') : '',
    }
  })
}
