/**
 * The chat between a player and its resident: the latest messages, gifts, calls, notes, gestures and requests. The
 * messages are always oldest first. Clients must sort the other lists themselves.
 */
import type { PlayerConversation, PlayerInteraction } from '@/app/api/player'
import type { Citizen } from '../../backend'
import { nameOf } from '../../catalogue/things/items'
import type { Locale } from '../../ground/words'
import type { Memory } from '../../memory'
import { GESTURES } from '../../texts/answers/to-gestures-and-notes'
import { mediaOf } from '../phone/picture-address'
import { declutterRequests, isRefunded } from './contact-state'
import { pendingGiftsOf } from './gifts'
import type { Action } from './reach-records'

const stamp = ({ action, createdAt }: Action) => ({ action_id: action, created_at: createdAt })

/**
 * Both flags follow from the outcome. While it is null, the entry is neither delivered nor
 * refunded; 'expired' and 'unavailable' make it both; any other outcome makes it delivered and not
 * refunded.
 */
const interaction = (
  entry: Action & { outcome: string | null },
  kind: PlayerInteraction['kind'],
  label: string,
): PlayerInteraction => ({
  ...stamp(entry),
  kind,
  label,
  delivered: entry.outcome !== null,
  refunded: isRefunded(entry.outcome),
})

/**
 * Expects a limit of 1 or more, because slice(-0) would return a whole list. The limit applies to
 * each list separately, and pending gifts are not cut at all.
 */
export function conversationOf(
  memory: Memory,
  { world, resident: me }: Citizen,
  locale: Locale,
  limit: number,
): PlayerConversation {
  // The stored lists are oldest first, so slice(-limit) has to come before toReversed(): the other
  // order would keep the oldest entries. Interactions are merged from two lists, so they are
  // sorted by falling action number first and then cut from the front. With gestures 4 and 9,
  // suggestion 6 and a limit of 2, the result is 9, 6. A note whose content is null is shown as
  // 'clear' with an empty text.
  const { gestures, notes, calls } = me.reach
  return {
    messages: me.thread.slice(-limit).map(({ id, fromPlayer, content, createdAt, read, urgent, gift, picture }) => ({
      id,
      direction: fromPlayer ? 'player_to_role' : 'role_to_player',
      content,
      created_at: createdAt,
      media: mediaOf(memory, world, id, picture),
      gift: gift ?? null,
      urgent_action_id: urgent ?? null,
      read_by_role: fromPlayer ? read : null,
    })),
    pending_gifts: pendingGiftsOf(me),
    declutter_requests: declutterRequests(me).slice(-limit).toReversed(),
    calls: calls
      .slice(-limit)
      .map((call) => ({ ...stamp(call), delivered: call.phase !== 'pending' }))
      .toReversed(),
    sticky_notes: notes
      .slice(-limit)
      .map((note) => ({
        ...stamp(note),
        kind: note.content === null ? 'clear' : 'post',
        content: note.content ?? '',
        delivered: note.delivered,
      }))
      .toReversed(),
    interactions: [
      ...gestures.map((touch) => interaction(touch, 'gesture', GESTURES[touch.gesture].label[locale])),
      ...me.suggestions.map((entry) => interaction(entry, 'outfit_suggestion', nameOf(entry.item)[locale])),
    ]
      .toSorted((a, b) => b.action_id - a.action_id)
      .slice(0, limit),
  }
}
