/** Texts of the NowPanel: an event's latest words, its time, and the text of a notice. */
import { stripMarkdown } from '@/app/format/strip-markdown'
import { translate } from '@/app/messages/catalogue'
import type { EventFeedItem, StandaloneFeedItem, TimelineBlock } from '@/game/core/story/feed-records'
import type { LogPhase } from '@/game/core/story/log-records'
import { resolveSystemText } from '@/game/core/world/texts-in-two-languages'
import { withDay } from '../cards/card-heading'
import { unknownBlock } from '../cards/display-blocks'
import { isShownActivity } from '../phases/activity-pictures'

function lastText<Part>(parts: Part[], textOf: (part: Part) => string): string {
  return parts.reduceRight((text, part) => text || textOf(part), '')
}

function phasePreviewText({ kind, activity_type: type, items }: LogPhase): string {
  if (kind === 'activity' && !isShownActivity(type)) return ''
  return lastText(items, (item) => resolveSystemText(item.speech_content || item.content || ''))
}

function blockPreviewText(block: TimelineBlock): string {
  switch (block.kind) {
    case 'decision':
      return resolveSystemText(block.decision.reason ?? '')
    case 'phase':
      return phasePreviewText(block.phase)
    case 'notice':
      return resolveSystemText(block.item.content ?? '')
    case 'embedded_card':
      return lastText(block.blocks, blockPreviewText) || resolveSystemText(block.title)
    default:
      throw unknownBlock(block)
  }
}

export function groupPreviewText(card: EventFeedItem): string {
  const text = stripMarkdown(lastText(card.timeline_blocks, blockPreviewText))
  return text === resolveSystemText(card.title) ? '' : text
}

export function nowTimecode({ game_time: from, updated_game_time: to }: EventFeedItem): string {
  if (from.current_datetime === to.current_datetime) return from.modern_time
  return `${from.modern_time} → ${from.day_number === to.day_number ? to.modern_time : withDay(to)}`
}

export function noticeText({ item }: StandaloneFeedItem): string {
  const title = resolveSystemText(item.title ?? '')
  const content = stripMarkdown(resolveSystemText(item.content ?? ''))
  return content.startsWith(title) ? content : translate('feed.notice_title_content', { title, content })
}
