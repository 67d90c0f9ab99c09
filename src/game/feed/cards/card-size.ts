import type { EventFeedItem } from '@/game/core/story/feed-records'
import type { PhaseDisplay } from '../phases/phase-display'

type GroupLayout = 'full' | 'compact-body' | 'compact-title'

/**
 * Returns a compact layout for an event that has nothing but one line ('compact-body', shown without the title) or
 * nothing but its title ('compact-title').
 */
export function groupLayout({ activity, timeline_blocks: blocks }: EventFeedItem, phases: PhaseDisplay[]): GroupLayout {
  if (activity || phases.length > 1 || blocks.some(({ kind }) => kind !== 'phase')) return 'full'
  const [only] = phases
  if (!only) return 'compact-title'
  return only.items.length > 1 || only.phase.commerce_lines?.length ? 'full' : 'compact-body'
}
