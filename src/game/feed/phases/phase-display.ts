/**
 * Decides which records of a phase the feed shows, and with which icon and colour. A phase is one part of an event in
 * the story, such as a conversation. All texts are already in the player's language.
 */
import type { FeedRecord, LogPhase } from '@/game/core/story/log-records'
import type { Localized } from '@/game/core/world/texts-in-two-languages'
import { activitySprite, isShownActivity } from './activity-pictures'
import { createLook, GENERAL, interactionMeta, type PhaseLook, sharedContextMeta } from './phase-kinds'
import { phoneVisibleItems } from './phone-steps'

export type ShownRecord = Localized<FeedRecord>
export type ShownPhase = Localized<LogPhase>

export interface PhaseDisplay extends PhaseLook {
  phase: ShownPhase
  items: ShownRecord[]
}

export function phaseDisplay(title: string, phase: ShownPhase): PhaseDisplay | null {
  const items = visiblePhaseItems(title, phase)
  return items.length || phase.commerce_lines?.length ? { phase, items, ...phaseLook(phase) } : null
}

function visiblePhaseItems(title: string, { kind, items, activity_type, interaction_type }: ShownPhase): ShownRecord[] {
  if (kind === 'activity' && !isShownActivity(activity_type)) return []
  if (kind === 'interaction' && interaction_type === 'phone') return phoneVisibleItems(items)
  if (kind === 'event') return items.filter(({ content }) => (content ?? '').trim() !== title.trim())
  return items
}

function phaseLook(phase: ShownPhase): PhaseLook {
  switch (phase.kind) {
    case 'shared_context':
      return sharedContextMeta(phase.context_type)
    case 'interaction':
      return phase.interaction_type !== 'phone' && phase.commerce_lines?.length
        ? createLook('shop', '--px-cream', 'commerce', 'commerce')
        : interactionMeta(phase.interaction_type)
    case 'activity':
      return createLook(activitySprite(phase.activity_type), '--px-yellow', 'activity', 'activity')
    case 'event':
      return GENERAL
    default:
      return { ...GENERAL, rendererKind: 'fallback' }
  }
}
