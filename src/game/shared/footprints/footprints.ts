/** The activities of the game, and which of them a resident has tried. */
import type { EnumValue } from '@/app/labels/enum-labels'
import type { WikiEntryId } from '@/game/core/world/wiki-categories'

export interface GameplayFootprintEntry {
  kind: EnumValue<'GameplayFootprintKind'>
  icon: string
  guideKey: string | null
  wikiEntry: WikiEntryId
}

/** Activity → the game day on which the resident first tried it. */
export type Footprints = Readonly<Record<string, unknown>> | null | undefined

interface FootprintProgress {
  touched: number
  total: number
}

// prettier-ignore
export const gameplayFootprintKinds: readonly GameplayFootprintEntry[] = [
  { kind: 'singer', icon: '🎤', guideKey: 'singer', wikiEntry: 'singer' },
  { kind: 'taming', icon: '🐱', guideKey: 'pets', wikiEntry: 'pets' },
  { kind: 'haircut', icon: '✂️', guideKey: null, wikiEntry: 'barbershop' },
  { kind: 'barbershop_owner', icon: '✂️', guideKey: 'barbershop_owner', wikiEntry: 'barbershop' },
  { kind: 'employment', icon: '💼', guideKey: null, wikiEntry: 'work' },
  { kind: 'restaurant_owner', icon: '🍜', guideKey: 'restaurant_owner', wikiEntry: 'restaurant' },
  { kind: 'gym_owner', icon: '🏋', guideKey: 'gym_owner', wikiEntry: 'gym' },
  { kind: 'gym_training', icon: '💪', guideKey: null, wikiEntry: 'gym' },
  { kind: 'farming', icon: '🌾', guideKey: 'farm', wikiEntry: 'farm' },
  { kind: 'fishing', icon: '🎣', guideKey: 'fishing', wikiEntry: 'fishing' },
  { kind: 'stocks', icon: '📈', guideKey: null, wikiEntry: 'stocks' },
  { kind: 'gacha', icon: '🎴', guideKey: 'gacha', wikiEntry: 'gacha' },
  { kind: 'marketplace', icon: '🛒', guideKey: 'marketplace', wikiEntry: 'marketplace' },
  { kind: 'dish_research', icon: '🍳', guideKey: 'dish_research', wikiEntry: 'dish_effects' },
  { kind: 'furniture', icon: 'home', guideKey: 'furniture', wikiEntry: 'housing' },
  { kind: 'furniture_workshop_owner', icon: 'farm_building', guideKey: 'furniture_workshop_owner', wikiEntry: 'workshop' },
  { kind: 'appliance', icon: '🧹', guideKey: null, wikiEntry: 'housing' },
  { kind: 'martial_tournament', icon: '🏆', guideKey: 'martial_tournament', wikiEntry: 'martial' },
  { kind: 'delivery', icon: '🛵', guideKey: null, wikiEntry: 'food' },
  { kind: 'sparring', icon: '🥊', guideKey: null, wikiEntry: 'combat' },
  { kind: 'bank_loan', icon: '🏦', guideKey: null, wikiEntry: 'money' },
  { kind: 'tailoring', icon: '🧵', guideKey: 'tailoring', wikiEntry: 'tailoring' },
  { kind: 'tailor_studio_owner', icon: '🪡', guideKey: 'tailor_studio_owner', wikiEntry: 'tailoring' },
  { kind: 'milling', icon: '🌾', guideKey: 'milling', wikiEntry: 'workshop' },
  { kind: 'workshop_owner', icon: '🏭', guideKey: 'workshop_owner', wikiEntry: 'workshop' },
  { kind: 'grocery_owner', icon: '🛒', guideKey: 'grocery_owner', wikiEntry: 'grocery' },
  { kind: 'drinking', icon: '🍸', guideKey: null, wikiEntry: 'bar' },
  { kind: 'bar_owner', icon: '🍸', guideKey: 'bar_owner', wikiEntry: 'bar' },
  { kind: 'livestock', icon: '🐔', guideKey: 'farm', wikiEntry: 'farm' },
]

export function firstTouchedDay(footprints: Footprints, kind: string): number | null {
  const day = footprints?.[kind]
  return typeof day === 'number' && Number.isInteger(day) ? day : null
}

export const footprintProgress = (footprints: Footprints): FootprintProgress => ({
  touched: gameplayFootprintKinds.filter(({ kind }) => firstTouchedDay(footprints, kind) !== null).length,
  total: gameplayFootprintKinds.length,
})
