/*
 * Chooses the accent colour of a feed item from its kind, its activity or the tone of its first
 * phase.
 */
import type { FeedItem } from '@/game/core/story/feed-records'
import { resolveSystemText } from '@/game/core/world/texts-in-two-languages'
import type { PhaseTone } from '../phases/phase-kinds'
import { displayBlocks } from './display-blocks'

/**
 * The Record type demands a colour for each tone, so a new PhaseTone does not compile until it is
 * added here.
 */
const ACCENTS: Record<PhaseTone, string> = {
  dialogue: 'var(--px-blue)',
  feast: 'var(--px-green)',
  commerce: 'var(--px-yellow)',
  social: 'var(--px-green)',
  exchange: 'var(--px-cream)',
  phone: 'var(--px-blue)',
  activity: 'var(--px-yellow)',
  combat: 'var(--px-red)',
  event: 'var(--px-text-dim)',
}

/** Returns an item's colour. The square beside a step has the colour of its first item, see StepGroup.vue. */
export function groupAccent(group: FeedItem): string {
  if (group.kind === 'standalone') return ACCENTS.event
  if (group.activity) return ACCENTS.activity
  const blocks = displayBlocks(resolveSystemText(group.title), group.timeline_blocks)
  // An item without a phase block falls back to the event colour.
  return ACCENTS[blocks.find((block) => block.kind === 'phase')?.display.tone ?? 'event']
}
