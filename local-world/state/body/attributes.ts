import type { AttributeEffects } from '@/game/core/world/role-details'
import { STRAINS } from '../../catalogue/activity-effects'
import { atTier, BASE_RATES, BUFFS, PERK_TIERS } from '../../catalogue/skills-and-effects'
import { nameOf } from '../../catalogue/things/items'
import type { Resident } from '../../memory'

/**
 * A resident's attributes, such as how fast it tires or learns. `rates.current` depends on its activity. Only the
 * garment that it wears changes the others.
 */
export function attributes({ wearing, vitals }: Resident): AttributeEffects {
  const { kind: perk = '', tier: rarity = '' } = wearing.attribute ?? {}
  const [kind, fraction = 0] = BUFFS[perk] ?? []
  const tier = PERK_TIERS[rarity] ?? 0
  const value = atTier(fraction, tier)
  const times = (changed: typeof kind) => 1 + (changed === kind ? value : 0)
  const scope = kind === 'production_speed' ? 'cooking' : 'all'
  return {
    sources: kind ? [{ key: `clothing:${perk}`, name: nameOf(wearing.template_id), definition_tier: tier }] : [],
    rows: kind ? [{ kind, scope, value, limited: false, sources: [0] }] : [],
    rates: {
      stamina_cost: BASE_RATES.stamina_cost * times('stamina_cost'),
      satiety_cost: BASE_RATES.satiety_cost * times('satiety_cost'),
      rest_recovery: BASE_RATES.rest_recovery * times('stamina_recovery'),
      sleep_recovery: BASE_RATES.sleep_recovery * times('stamina_recovery'),
      mood_gain: times('mood_gain'),
      mood_loss: BASE_RATES.mood_loss,
      experience: times('experience'),
      production: { cooking: times('production_speed'), bartending: 1, tailoring: 1 },
      current: STRAINS[vitals.strain],
    },
  }
}
