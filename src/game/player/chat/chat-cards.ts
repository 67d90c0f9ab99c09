/** Builds the chat's cards for gifts, gestures, sticky notes and so on. Each has a title and the outcome so far. */
import type { DeclutterRequest, PlayerConversation, PlayerInteraction } from '@/app/api/player'
import { formatMoney } from '@/app/format/money'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { enumLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { ItemTemplate } from '@/game/core/stores/game-config'
import type { DeclutterAnswer, PlayerContact, RoleDetails } from '@/game/core/world/role-details'
import { itemArtworkUrl } from '@/game/shared/items/item-artwork'
import type { CallLine } from './call/call-state'

export interface ChatCard {
  icon: string
  artwork?: string | null // shown instead of the icon
  title: string
  note: string
  state: 'pending' | 'current' | 'done'
  lines?: CallLine[]
}

type CardStatus = Pick<ChatCard, 'note' | 'state'>
const pending = (note: string): CardStatus => ({ note, state: 'pending' })
const done = (note: string): CardStatus => ({ note, state: 'done' })

export function describeGiftCard(
  { item_template_id: id, quantity }: { item_template_id: string; quantity: number },
  items: Record<string, ItemTemplate>,
  hasLanded: boolean,
): ChatCard {
  const item = Object.hasOwn(items, id) ? items[id] : undefined
  if (!item) reportDisplayGap('player.gift_item', id)
  const name = item?.name ?? translate('chrome.player.chat.gift_unknown')
  return {
    icon: 'gift',
    artwork: item && itemArtworkUrl({ ...item, template_id: id }),
    title: translate('chrome.player.chat.gift_title', { name, n: quantity }),
    ...(hasLanded
      ? done(translate('chrome.player.chat.gift_landed'))
      : pending(translate('chrome.player.chat.gift_pending'))),
  }
}

const OUTCOMES = new Map([
  ['accepted', { gesture: 'chrome.interactions.accepted', outfit: 'chrome.interactions.outfit_accepted' }],
  ['declined', { gesture: 'chrome.interactions.declined', outfit: 'chrome.interactions.outfit_declined' }],
  ['unavailable', { gesture: 'chrome.interactions.unavailable', outfit: 'chrome.interactions.outfit_unavailable' }],
  ['expired', { gesture: 'chrome.interactions.expired', outfit: 'chrome.interactions.outfit_expired' }],
  [
    'already_wearing',
    { gesture: 'chrome.interactions.already_wearing', outfit: 'chrome.interactions.outfit_already_wearing' },
  ],
])

export function describeInteractionCard(
  { action_id, kind, label, delivered, refunded }: PlayerInteraction,
  state: RoleDetails['player_interactions'],
): ChatCard {
  const isOutfit = kind === 'outfit_suggestion'
  function status(): CardStatus {
    const outcome = state?.recent.find((answer) => answer.action_id === action_id)?.outcome
    const key = outcome && OUTCOMES.get(outcome)?.[isOutfit ? 'outfit' : 'gesture']
    if (outcome) return done(key ? translate(key) : enumLabel('PlayerInteractionOutcome', outcome))
    if (refunded) return done(translate('chrome.interactions.unavailable'))
    if (delivered && action_id !== state?.gesture_action_id && action_id !== state?.outfit_action_id)
      return done(translate('chrome.interactions.handled'))
    return pending(translate(isOutfit ? 'chrome.interactions.outfit_waiting' : 'chrome.interactions.waiting'))
  }
  return {
    icon: isOutfit ? 'clothing' : 'heart',
    title: isOutfit ? translate('chrome.interactions.outfit_card', { name: label }) : label,
    ...status(),
  }
}

const DECLUTTER_TITLES: Record<DeclutterRequest['kind'], string> = {
  clothing: 'chrome.player.declutter.card_clothing',
  recipe: 'chrome.player.declutter.card_recipe',
  drink: 'chrome.player.declutter.card_drink',
  song: 'chrome.player.declutter.card_song',
}

function declutterOutcome({ outcome, removed_count: removed, skipped_count: skipped, cash_refund }: DeclutterAnswer) {
  if (outcome !== 'accepted') return enumLabel('DeclutterOutcome', outcome)
  const key = skipped > 0 ? 'chrome.player.declutter.accepted_with_skipped' : 'chrome.player.declutter.accepted'
  const refund =
    cash_refund > 0 && translate('chrome.player.declutter.cash_refund', { amount: formatMoney(cash_refund) })
  return translate(key, { removed, skipped }) + (refund || '')
}

export function describeDeclutterCard(
  { request_id, kind, requested_count, delivered }: DeclutterRequest,
  state: RoleDetails['player_declutter'],
  name: string,
): ChatCard {
  function status(): CardStatus {
    const answer = state?.recent?.find((recent) => recent.request_id === request_id)
    if (answer) return done(declutterOutcome(answer))
    if (state?.pending?.request_id === request_id)
      return pending(translate('chrome.player.declutter.status_waiting', { name }))
    return delivered
      ? done(translate('chrome.player.declutter.status_delivered'))
      : pending(translate('chrome.player.declutter.status_sending'))
  }
  return { icon: 'gift', title: translate(DECLUTTER_TITLES[kind], { name, n: requested_count }), ...status() }
}

export function describeStickyNoteCard(
  { action_id, kind, content, delivered }: PlayerConversation['sticky_notes'][number],
  noteUp: RoleDetails['player_note'],
): ChatCard {
  const isTakeDown = kind === 'clear'
  function status(): CardStatus {
    if (!delivered) return pending(translate('chrome.player.chat.sticky_note_pending'))
    if (isTakeDown) return done(translate('chrome.player.chat.sticky_note_cleared'))
    if (noteUp?.action_id !== action_id) return done(translate('chrome.player.chat.sticky_note_landed'))
    const note = translate('chrome.player.chat.sticky_note_current', { day: noteUp.valid_through_day })
    return { note, state: 'current' }
  }
  const title = isTakeDown ? 'chrome.player.chat.sticky_note_card_clear' : 'chrome.player.chat.sticky_note_card_post'
  return { icon: 'pin', title: translate(title, { content }), ...status() }
}

export function urgentTagText(actionId: number, { recent_urgent }: PlayerContact): string {
  const tag = translate('chrome.player.chat.urgent_tag')
  const outcome = recent_urgent.find(({ action_id }) => action_id === actionId)?.outcome
  return outcome ? `${tag} · ${enumLabel('UrgentSmsOutcome', outcome)}` : tag
}
