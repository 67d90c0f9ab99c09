import type { EventFeedItem } from '@/game/core/story/feed-records'
import type { PhaseDisplay } from '../phases/phase-display'

type GroupLayout = 'full' | 'compact-body' | 'compact-title'

/**
 * Returns how much of an event to show: 'compact-body' is its only line, without the title; 'compact-title' is the
 * title of an event without lines. An event with more than that is shown in full.
 */
export function groupLayout({ activity, timeline_blocks: blocks }: EventFeedItem, phases: PhaseDisplay[]): GroupLayout {
  if (activity || phases.length > 1 || blocks.some(({ kind }) => kind !== 'phase')) return 'full'
  const [only] = phases
  if (!only) return 'compact-title'
  return only.items.length > 1 || only.phase.commerce_lines?.length ? 'full' : 'compact-body'
}
