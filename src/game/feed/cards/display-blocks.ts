import type { PhaseBlock, TimelineBlock, EmbeddedCardBlock } from '@/game/core/story/feed-records'
import type { FeedDecision, FeedRecord, LogPhase } from '@/game/core/story/log-records'
import { localizeOnce } from '@/game/core/world/texts-in-two-languages'
import { type PhaseDisplay, phaseDisplay } from '../phases/phase-display'

type FeedDisplayBlock = { key: string } & (
  | { kind: 'decision'; decision: FeedDecision }
  | { kind: 'notice'; item: FeedRecord }
  | { kind: 'embedded_card'; block: EmbeddedCardBlock }
  | { kind: 'phase'; display: PhaseDisplay }
)

export const unknownBlock = ({ kind }: { kind: string }) => new Error(`Unknown feed timeline block kind: ${kind}`)

/**
 * Returns what an event's card shows, block by block. Keys contain entry ids, not positions. Otherwise a new notice
 * would remount the blocks below it, and a half-scratched lottery ticket would be covered again.
 */
export function displayBlocks(title: string, blocks: TimelineBlock[]): FeedDisplayBlock[] {
  return mergeStorePhases(blocks).flatMap((block): FeedDisplayBlock | [] => {
    switch (block.kind) {
      case 'decision': {
        const decision = localizeOnce(block.decision)
        return decision.reason ? { kind: 'decision', key: `decision:${block.record_entry_id}`, decision } : []
      }
      case 'notice':
        return { kind: 'notice', key: `notice:${block.record_entry_id}`, item: block.item }
      case 'embedded_card':
        return { kind: 'embedded_card', key: `embedded:${block.card_id}:${block.first_record_entry_id}`, block }
      case 'phase': {
        const display = phaseDisplay(title, localizeOnce(block.phase))
        return display ? { kind: 'phase', key: `phase:${block.first_record_entry_id}:${block.phase_id}`, display } : []
      }
      default:
        throw unknownBlock(block)
    }
  })
}

const isInStore = (block: TimelineBlock): block is PhaseBlock =>
  block.kind === 'phase' && block.phase.kind === 'interaction' && block.phase.interaction_type === 'store'

/** Merges the phases of a store visit into one receipt at its end, even if thoughts or talk lie between them. */
function mergeStorePhases(blocks: TimelineBlock[]): TimelineBlock[] {
  const inStores = blocks.filter(isInStore)
  return blocks.flatMap((block) => {
    if (!isInStore(block)) return block
    const visit = inStores.filter(({ phase_id: id }) => id === block.phase_id)
    const lines = visit.flatMap(({ phase }) => phase.commerce_lines ?? [])
    if (visit.length === 1 || lines.length === 0) return block
    if (block !== visit.at(-1)) return []
    const whole: LogPhase = { ...block.phase, items: visit.flatMap(({ phase }) => phase.items), commerce_lines: lines }
    return { ...block, phase: whole }
  })
}
