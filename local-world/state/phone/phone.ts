import type { RolePhoneState } from '@/game/core/world/records'
import type { Message, Resident, World } from '../../memory'
import { deliveryState } from './food-orders'
import { groupState } from './group-chats'
import { unreadIn } from './threads'

export const unread = ({ thread }: Resident): Message[] => thread.filter(({ fromPlayer, read }) => fromPlayer && !read)

export function phoneState(world: World, me: Resident): RolePhoneState {
  const newest = me.thread.at(-1)?.id ?? 0
  const waiting = unread(me).length
  const [housemates, neighbours] = [groupState(world, me, 'unit'), groupState(world, me, 'compound')]
  return {
    revision: me.phoneRevision,
    sms: {
      total_unread_count: waiting + unreadIn(me.texts, me),
      latest_message_row_id: Math.max(newest, me.texts.at(-1)?.id ?? 0),
      player_thread_message_row_id: newest || null,
      ...(waiting > 0 && { player_thread_unread_count: waiting }),
    },
    ...(housemates && { group_chat: housemates }),
    ...(neighbours && { compound_group_chat: neighbours }),
    delivery: deliveryState(me),
  }
}
