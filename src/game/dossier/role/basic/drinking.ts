/*
 * Prepares a resident's drunkenness, drinking offense and alcohol tolerance for display. Each
 * function accepts absent data and answers with null, an empty string or an empty list, whichever
 * its caller can leave out.
 */
import { formatNumber } from '@/app/format/money'
import { enumLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { ViewerRole } from '@/game/core/world/viewer-state'
import type { FactItem } from '@/ui-kit/components/PxFactList.vue'

type Tone = 'default' | 'info' | 'warn' | 'danger'

const TONES = new Map<string, Tone>([
  ['sober', 'default'],
  ['tipsy', 'info'],
  ['drunk', 'warn'],
  ['wasted', 'danger'],
])

function drunkLevelTone(level: string): Tone {
  const tone = TONES.get(level)
  // An unknown level throws instead of falling back to a default tone, so a level added elsewhere
  // must be added to TONES too.
  if (!tone) throw new Error(`Unknown drunk level: ${level}`)
  return tone
}

export function drinkingState(drinking: ViewerRole['drinking']) {
  if (!drinking) return null
  // The default turns undefined into null, leaving one value for "no hangover"; 0 hours would
  // still produce a text.
  const { level, hangover_min_sleep_hours: hours = null } = drinking
  const tone = drunkLevelTone(level)
  const hangover = hours === null ? '' : translate('dossier.drinking.hangover', { hours: formatNumber(hours) })
  // A sober resident is hidden unless a hangover remains; any other level is shown even without
  // one.
  return level === 'sober' && !hangover ? null : { label: enumLabel('DrunkLevel', level), tone, hangover }
}

export function drinkingOffenseText(offense: ViewerRole['offense']): string {
  if (!offense) return ''
  const { place_name: place, victim_name: victim, until_text: until } = offense
  return translate('dossier.drinking.offense', { place, victim, until })
}

export const drinkToleranceFact = (drinking: ViewerRole['drinking']): FactItem[] =>
  drinking?.tolerance
    ? [{ label: translate('dossier.drinking.tolerance'), value: enumLabel('DrinkTolerance', drinking.tolerance) }]
    : []
