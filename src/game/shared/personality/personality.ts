/** Describes a chosen personality: one card explains each choice, and a short text sums up all of them. */
import type { CreationDimension, PersonalitySelection } from '@/app/api/roles'
import { currentLocale } from '@/app/messages/catalogue'

const personalityAccents = { temperament: 'red', social: 'blue', conduct: 'green', voice: 'yellow' } as const
const personalityLimitDimension = 'voice'

export type PersonalityAccent = (typeof personalityAccents)[keyof typeof personalityAccents]

export interface PersonalityCardData {
  key: string // the dimension of the personality, such as `voice`
  accent: PersonalityAccent
  label: string
  gist: string
  traits: string[]
  quotes: string[]
  facts: { label: string; value: string }[]
}

/**
 * A map, unlike the plain object, finds nothing for inherited names such as `constructor`.
 */
const accents = new Map<string, PersonalityAccent>(Object.entries(personalityAccents))

/**
 * Throws for an unlisted key, so a new dimension needs its entry in `personalityAccents` before a
 * card can be built for it.
 */
function personalityAccent(key: string): PersonalityAccent {
  const accent = accents.get(key)
  if (!accent) throw new Error(`未登记的性格维度：${key}`)
  return accent
}

/**
 * Gives null if nothing is chosen, if the value matches no option, or if the option has no card.
 * These cases return before the accent is looked up, so an unlisted dimension throws only when
 * there is a card to show.
 */
export function buildPersonalityCard(
  { key, options }: CreationDimension,
  value: string | undefined,
  translate: (key: string) => string,
): PersonalityCardData | null {
  const option = value ? options.find((candidate) => candidate.value === value) : undefined
  if (!option?.card) return null
  const { gist, traits, quotes, cost, mood } = option.card
  const costLabel =
    key === personalityLimitDimension ? 'pregame.personality.limit_label' : 'pregame.personality.cost_label'
  const facts = [{ label: translate(costLabel), value: cost }]
  if (mood) facts.push({ label: translate('pregame.personality.mood_label'), value: mood })
  return { key, accent: personalityAccent(key), label: option.label, gist, traits, quotes, facts }
}

/**
 * Joins the gists in the order of `dimensions`. The labels aren't used, so the translator passed
 * here just returns its key. The empty array makes `flatMap` skip a dimension without a card.
 */
export const personalityPortraitText = (dimensions: CreationDimension[], selection: PersonalitySelection): string =>
  dimensions
    .flatMap((dimension) => buildPersonalityCard(dimension, selection[dimension.key], (key) => key)?.gist ?? [])
    .join(currentLocale() === 'en' ? ' ' : '')
