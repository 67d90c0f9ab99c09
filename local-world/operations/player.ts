/** How a player reaches a resident. */
import type { InteractionQuota, PlayerConversation, PlayerStance } from '@/app/api/player'
import { post, tellPhone } from '../life/letters'
import { refuse } from '../refusal'
import { runningOf } from '../town'
import { say } from '../words'
import type { Operations } from './operation'

const QUOTA: InteractionQuota = {
  uses_left_today: 20,
  interaction_daily_limit: 20,
  gesture_cost: 1,
  urgent_message_cost: 3,
  call_cost: 4,
  sticky_note_cost: 2,
  sticky_note_max_chars: 60,
  sticky_note_valid_days: 3,
  outfit_suggestion_cost: 2,
  outfit_note_max_chars: 60,
}

export const player: Operations = {
  'POST /game/player/message': ({ town, body, played }) => {
    const { world, resident } = played(body.text('role_id'))
    if (resident.leaving) refuse(409, 'This resident is moving away.', '这个角色正在搬走。')
    const { stage } = runningOf(town, world)
    post(stage, resident, body.text('content', 500).trim(), true)
    tellPhone(stage, resident)
    return { world_id: world.id, role_id: resident.id }
  },

  'GET /game/player/conversation': ({ query, watched }): PlayerConversation => {
    const { thread } = watched(query.text('role_id')).resident
    return {
      messages: thread.slice(-query.whole('limit', 1, 200)).map(({ id, fromPlayer, content, createdAt, read }) => ({
        id,
        direction: fromPlayer ? 'player_to_role' : 'role_to_player',
        content,
        created_at: createdAt,
        media: null,
        gift: null,
        urgent_action_id: null,
        read_by_role: fromPlayer ? read : null,
      })),
      pending_gifts: [],
      declutter_requests: [],
      calls: [],
      sticky_notes: [],
      interactions: [],
    }
  },

  'GET /game/player/interaction-quota': ({ query, watched }) => {
    watched(query.text('role_id'))
    return QUOTA
  },

  'GET /game/player/stance': ({ query, watched }): { player_stance: PlayerStance | null } => {
    const { world, resident } = watched(query.text('role_id'))
    const answers = resident.thread.filter(({ fromPlayer }) => !fromPlayer).length
    if (!answers) return { player_stance: null }
    const feeling = answers > 5 ? say('fond of you', '很喜欢你') : say('curious about you', '对你好奇')
    const stance = say('Somebody far away who writes at just the right time.', '一个在远方、总在恰当时候写信来的人。')
    return { player_stance: { feelings: [feeling[world.locale]], stance: stance[world.locale] } }
  },

  'GET /shop/month-card': ({ query, watched }) => {
    watched(query.text('role_id'))
    return { month_card_expires_at: null, unused_month_cards: 0 }
  },
}
