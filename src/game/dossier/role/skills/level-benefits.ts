import { craftQualityLabel, exerciseVenueLabel, proficiencyLevelLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { GameConfig } from '@/game/core/stores/game-config'
import type { ViewerRole } from '@/game/core/world/viewer-state'
import type { FactItem } from '@/ui-kit/components/PxFactList.vue'

export type CombatStats = NonNullable<ViewerRole['combat_loadout']>
type Config = Partial<GameConfig>

interface FactTable {
  icon: string
  title: string
  facts: FactItem[]
  note?: string
}

const byLevel = <Row>(table: Record<string, Row> | undefined, current: string, text: (row: Row) => string) =>
  Object.entries(table ?? {}).map(([level, row]) => ({
    label: proficiencyLevelLabel(level),
    value: text(row),
    strong: level === current,
  }))

function qualityTable(level: string, config: Config): FactTable {
  const facts = byLevel(config.craft_quality_rates, level, (odds) =>
    odds
      .filter(({ probability }) => probability > 0)
      .map(({ quality, probability }) => `${craftQualityLabel(quality)} ${Math.round(probability * 100)}%`)
      .join(' · '),
  )
  const text = Object.entries(config.craft_quality_multipliers ?? {})
    .filter(([, multiplier]) => multiplier !== 1)
    .map(([quality, multiplier]) => `${craftQualityLabel(quality)}×${multiplier}`)
    .join(translate('dossier.list_sep'))
  const note = text && translate('dossier.skill.quality_bonus', { text })
  return { icon: 'cooking', title: translate('dossier.skill.quality_rates_title'), facts, note }
}

const statsText = ({ attack, defense, hp, speed }: CombatStats): string =>
  [
    translate('dossier.skill.bonus_attack') + attack,
    translate('dossier.skill.bonus_defense') + defense,
    translate('dossier.skill.bonus_hp') + hp,
    translate('dossier.skill.bonus_speed') + speed,
  ].join(' ')

const movesText = ({ skills }: CombatStats): string => skills?.join(translate('dossier.skill.combat_skill_sep')) || '—'

const loadoutTable = (loadout: CombatStats): FactTable => ({
  icon: 'martial',
  title: translate('dossier.skill.combat_current_title'),
  facts: [
    { label: translate('dossier.skill.combat_current_stats'), value: statsText(loadout) },
    { label: translate('dossier.skill.combat_current_skills'), value: movesText(loadout) },
  ],
})

const venueTable = ({ fitness_venues: venues = [] }: Config): FactTable => ({
  icon: 'gym',
  title: translate('dossier.skill.venues_title'),
  facts: venues.map(({ venue, exp_per_session: exp, stamina_per_hour: stamina, satiety_per_hour: satiety }) => ({
    label: exerciseVenueLabel(venue),
    value: translate('dossier.skill.venue_stats', { exp, stamina, satiety }),
  })),
})

const combatTable = (level: string, config: Config): FactTable => ({
  icon: 'star',
  title: translate('dossier.skill.bonus_title'),
  facts: byLevel(config.fitness_combat_stats, level, (row) =>
    translate('dossier.skill.combat_stats_line', { stats: statsText(row), skills: movesText(row) }),
  ),
})

export function factTables(skill: string, level: string, config: Config, loadout: CombatStats | null): FactTable[] {
  if (skill === 'cooking') return [qualityTable(level, config)]
  if (skill !== 'fitness') return []
  return [...(loadout ? [loadoutTable(loadout)] : []), venueTable(config), combatTable(level, config)]
}
