/** The tables of skills and effects, and the config with which the client explains them to the player. */
import type { Labels } from '@/app/labels/data/labels'
import { ExerciseVenue, MoodLevel, SkillType } from '@/app/labels/data/residents'
import { BuffKind } from '@/app/labels/data/things'
import { EffectKind, EffectScope } from '@/app/labels/data/unshown'
import type { EnumValue } from '@/app/labels/enum-labels'
import type { GameConfig } from '@/game/core/stores/game-config'
import { say, type Locale, type Pair } from '../ground/words'
import { CATCHES } from './things/goods'

type Effect = [kind: EnumValue<'EffectKind'>, fraction: number]
type Label = Labels[string]

export const BASE_RATES = {
  stamina_cost: 4,
  satiety_cost: 5,
  rest_recovery: 6,
  sleep_recovery: 12,
  mood_gain: 1,
  mood_loss: 1,
  experience: 1,
}

/** What each buff changes. The fraction is multiplied by the buff's tier. */
export const BUFFS: Record<string, Effect> = {
  stamina_recovery: ['stamina_recovery', 0.05],
  stamina_saver: ['stamina_cost', -0.05],
  satiety_saver: ['satiety_cost', -0.05],
  sickness_resist: ['sickness_chance', -0.1],
  recovery_boost: ['healing_speed', 0.1],
  exp_boost: ['experience', 0.05],
  cooking_speed: ['production_speed', 0.05],
  fishing_luck: ['fishing_luck', 0.05],
  dish_research_luck: ['dish_research_luck', 0.05],
  tailoring_luck: ['tailoring_luck', 0.05],
  mood_boost: ['mood_gain', 0.05],
  animal_affinity: ['animal_trust', 0.1],
} satisfies Record<EnumValue<'BuffKind'>, Effect>

/**
 * In effect_source_values a tier is found by its position in the list, so these must start at 0
 * and have no gaps. Tier 0 stands for no effect.
 */
const TIERS = [0, 1, 2, 3, 4]

/**
 * `satisfies` makes the compiler demand a number for every rarity, while the wider declared type
 * still allows a lookup by plain string.
 */
export const PERK_TIERS: Record<string, number> = { common: 1, rare: 2, epic: 3, legendary: 4 } satisfies Record<
  EnumValue<'CardRarity'>,
  number
>

/**
 * Rounds to two decimals to remove floating-point residue: 0.05 * 3 is slightly more than 0.15,
 * and this returns 0.15.
 */
export const atTier = (fraction: number, tier: number) => Math.round(fraction * tier * 100) / 100

const mapValues = <From, To>(table: Record<string, From>, change: (value: From, key: string) => To) =>
  Object.fromEntries(Object.entries(table).map(([key, value]) => [key, change(value, key)]))

/**
 * The prefix keeps rows from different tables apart once they are spread into one object, as in
 * food:exp_boost and clothing:exp_boost.
 */
const prefixed = <Value>(prefix: string, table: Record<string, Value>) =>
  Object.fromEntries(Object.entries(table).map(([key, value]) => [`${prefix}:${key}`, value]))

/** Lists a table's rows twice, for dishes and for garments: both can give the same buffs. */
const eatenOrWorn = <Value>(table: Record<string, Value>) => ({
  ...prefixed('food', table),
  ...prefixed('clothing', table),
})

/**
 * These labels put Chinese first, the reverse of say(). The skill rows go in without a prefix, so
 * their keys must not clash with the two written out below.
 */
const SOURCES: Labels = {
  ...eatenOrWorn(BuffKind),
  ...prefixed('mood', MoodLevel),
  ...SkillType,
  kitchen: ['厨房', 'Kitchen'],
  comfortable_sleep: ['睡得舒服', 'Comfortable sleep'],
}

/**
 * Names, amounts and descriptions of the buffs are all derived from BUFFS, so a changed fraction
 * reaches the amounts and the wording together.
 */
export function effectRules(locale: Locale): Partial<GameConfig> {
  // Swaps the two languages, because say() takes English first.
  const text = ([zh, en]: Label) => say(en, zh)[locale]
  // The sign is written separately from the size. For sickness_resist at tier 3, 0.1 * 3 * 100
  // rounds to 30 and the negative fraction puts a minus in front of it.
  const describe = ([kind, fraction]: Effect, tier: number) =>
    `${text(EffectKind[kind])} ${fraction < 0 ? '−' : '+'}${Math.round(Math.abs(fraction) * tier * 100)}%`
  // In the meanings, the later spread overrides the food and clothing rows: they say what a buff
  // changes, while moods and skills keep their plain label. The values are lists by tier, but the
  // descriptions are objects with the tier as key.
  return {
    attribute_base_rates: { ...BASE_RATES, cooking: 1, bartending: 1, tailoring: 1 },
    effect_labels: mapValues(EffectKind, text),
    effect_scope_labels: mapValues(EffectScope, text),
    effect_source_labels: mapValues(SOURCES, text),
    effect_source_meanings: {
      ...mapValues(SOURCES, text),
      ...eatenOrWorn(mapValues(BUFFS, ([kind]) => text(EffectKind[kind]))),
    },
    effect_source_values: eatenOrWorn(
      mapValues(BUFFS, ([kind, fraction]) => TIERS.map((tier) => ({ [kind]: atTier(fraction, tier) }))),
    ),
    buff_descriptions: mapValues(BUFFS, (effect) =>
      Object.fromEntries(TIERS.map((tier) => [tier, describe(effect, tier)])),
    ),
    clothing_buff_tier_by_rarity: PERK_TIERS,
    dish_effect_duration_hours: mapValues(BUFFS, () => 6),
  }
}

/**
 * The odds of a level are chances that add up to 1, so raising one means lowering another.
 */
interface Level {
  odds: Record<EnumValue<'CraftQuality'>, number> // for the quality of a dish
  combat: { attack: number; defense: number; hp: number; speed: number }
  move: Pair // learnt at this level
}

/**
 * The combat figures are totals for the level, not additions to the level before. An apprentice
 * has no chance of a superior dish.
 */
const LEVELS: Record<EnumValue<'ProficiencyLevel'>, Level> = {
  apprentice: {
    odds: { normal: 0.9, fine: 0.1, superior: 0 },
    combat: { attack: 8, defense: 5, hp: 80, speed: 4 },
    move: say('Punch', '直拳'),
  },
  skilled: {
    odds: { normal: 0.7, fine: 0.25, superior: 0.05 },
    combat: { attack: 12, defense: 8, hp: 100, speed: 5 },
    move: say('Block', '格挡'),
  },
  proficient: {
    odds: { normal: 0.45, fine: 0.4, superior: 0.15 },
    combat: { attack: 16, defense: 11, hp: 120, speed: 6 },
    move: say('Sweep', '扫腿'),
  },
  master: {
    odds: { normal: 0.2, fine: 0.45, superior: 0.35 },
    combat: { attack: 20, defense: 14, hp: 140, speed: 7 },
    move: say('Counter', '反击'),
  },
}

/** The total experience at which each level ends. */
const THRESHOLDS = { apprentice: 100, skilled: 400, proficient: 1000 }

/**
 * Must run from lowest to highest and hold one name more than THRESHOLDS, since the last level has
 * no end.
 */
const LEVEL_NAMES = ['apprentice', 'skilled', 'proficient', 'master'] as const
/**
 * Counts the thresholds reached, and reaching one exactly is enough: 99 gives 0, 100 gives 1 and
 * 400 gives 2.
 */
export const rankOf = (exp: number) => Object.values(THRESHOLDS).filter((least) => exp >= least).length
/**
 * The rank is the index of the name, so 400 points make someone proficient and 1000 a master.
 */
export const levelOf = (exp: number) => LEVEL_NAMES[rankOf(exp)]!

/**
 * Moves add up over the levels while the figures don't: someone proficient knows Punch, Block and
 * Sweep but has just that level's attack of 16.
 */
export function combatAt(level: EnumValue<'ProficiencyLevel'>, locale: Locale) {
  const learnt = LEVEL_NAMES.slice(0, LEVEL_NAMES.indexOf(level) + 1)
  return { ...LEVELS[level].combat, skills: learnt.map((name) => LEVELS[name].move[locale]) }
}

/**
 * Every skill shares the same thresholds. The locale affects nothing here but the names of the
 * combat moves. The odds are turned from an object into a list of quality and probability pairs
 * for the client.
 */
export function skillRules(locale: Locale): Partial<GameConfig> {
  return {
    proficiency_exp_thresholds: mapValues(SkillType, () => THRESHOLDS),
    craft_quality_rates: mapValues(LEVELS, ({ odds }) =>
      Object.entries(odds).map(([quality, probability]) => ({ quality, probability })),
    ),
    craft_quality_multipliers: { normal: 1, fine: 1.15, superior: 1.3 },
    recipe_exp_rewards: { 0: 3, 1: 5, 2: 8, 3: 12, 4: 18 },
    fitness_venues: Object.keys(ExerciseVenue).map((venue) => ({
      venue,
      exp_per_session: venue === 'gym' ? 12 : 8,
      stamina_per_hour: 14,
      satiety_per_hour: 10,
    })),
    fitness_combat_stats: Object.fromEntries(LEVEL_NAMES.map((level) => [level, combatAt(level, locale)])),
    fishing_catalog: CATCHES.map(({ item, rarity }) => ({ template_id: item, rarity })),
  }
}
