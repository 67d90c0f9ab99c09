/** Messages between a resident and its player. */
import type { RolePhoneState } from '@/game/core/world/records'
import { tally, tallyOnce } from '../books/census'
import type { Message, Resident, World } from '../memory'
import { groupState } from '../readings/group-chats'
import { deliveryState } from '../readings/phone-orders'
import { isOutOfReach } from '../readings/reach'
import { unreadIn } from '../readings/threads'
import { callName, fill, say, type Pair } from '../words'
import { replyTo } from './answers'
import { between } from './chance'
import { usePhone } from './moves'
import { pause } from './pauses'
import { confide } from './signs'
import { PACE, type Life, type Stage } from './stage'
import { newId, openCard, remember, write } from './story'
import { tellStatus } from './visible'

const unread = ({ thread }: Resident): Message[] => thread.filter(({ fromPlayer, read }) => fromPlayer && !read)

/**
 * Out of reach, a resident has nothing to answer for now, but the messages stay unread and count
 * again later.
 */
export const toAnswer = (me: Resident): Message[] => (isOutOfReach(me) ? [] : unread(me))

/**
 * An empty thread gives 0 for the newest row, which becomes null for the player's thread. With 12
 * as the last id in the thread and 15 in the other texts, the latest row is 15 and the player's is
 * 12.
 */
export function phoneState(world: World, me: Resident): RolePhoneState {
  const newest = me.thread.at(-1)?.id ?? 0
  const waiting = unread(me).length
  return {
    revision: me.phoneRevision,
    sms: {
      total_unread_count: waiting + unreadIn(me.texts, me),
      latest_message_row_id: Math.max(newest, me.texts.at(-1)?.id ?? 0),
      player_thread_message_row_id: newest || null,
      player_thread_unread_count: waiting,
    },
    group_chat: groupState(world, me, 'unit'),
    compound_group_chat: groupState(world, me, 'compound'),
    delivery: deliveryState(me),
  }
}

export function tellPhone({ world, tell, unheard }: Stage, me: Resident) {
  // Raised even when nobody listens, and before the state is built, so that the state carries the
  // new number.
  me.phoneRevision += 1
  if (unheard) return
  const payload = phoneState(world, me)
  tell(
    { kind: 'state', payload: { part: 'role_phone', operation: 'replace', key: me.id, payload } },
    { resident: me.id },
  )
}

const MESSAGES_KEPT = 500

/**
 * Stores the message without telling anyone; reply and answerUnread call tellPhone afterwards. The
 * resident's own words are stored as read, so they don't count as waiting.
 */
export function post({ world }: Stage, me: Resident, content: string, fromPlayer: boolean): Message {
  world.nextNumber += 1
  const when = { at: Math.floor(world.time), createdAt: new Date().toISOString() }
  const message = { id: world.nextNumber, fromPlayer, content, ...when, read: !fromPlayer }
  me.thread.push(message)
  // A player's message counts once for each resident reached, an answer counts each time.
  if (fromPlayer) tallyOnce(world, 'reached', me.id)
  else tally(world, 'role_replies')
  // Drops the oldest: with 501 messages one goes. Below 500 the count is negative, which splice
  // takes as zero.
  me.thread.splice(0, me.thread.length - MESSAGES_KEPT)
  return message
}

/** A word to its player about something that the player did. */
export function reply(stage: Stage, me: Resident, words: Pair) {
  post(stage, me, words[stage.world.locale], false)
  tellPhone(stage, me)
}

const WRITING = { type: 'ActionDurationActivity', description: say('Writing a message', '回消息') }

const LOOPS = ['pool', 'jog', 'basketball', 'combat'] // they would begin anew after any beat
export const isLooping = ({ body }: Resident) => LOOPS.includes(body.action)

/** Takes out the phone, reads, thinks, answers. */
export function* answerPlayer(stage: Stage, me: Resident): Life {
  const { world } = stage
  const writing = between(world, 4, 8)
  // The pause covers the writing and one PACE more: for writing = 6 it lasts 7 * PACE.
  pause(stage, me, (writing + 1) * PACE, WRITING, say('A message from you.', '收到了你的消息。'))
  // A looping body isn't made to use the phone, since its movement would start over; it just waits
  // out the whole pause.
  if (isLooping(me)) yield (writing + 1) * PACE
  else yield* usePhone(stage, me, writing - 0.3)
  answerUnread(stage, me)
  // Cleared before the status goes out, so that the status no longer carries it.
  me.aside = null
  tellStatus(stage, me)
}

/** Read and answered in one moment: a city that is stopped in between owes nobody an answer. */
export function answerUnread(stage: Stage, me: Resident) {
  const { world } = stage
  // Taken before the messages are marked, because afterwards unread would find none, and both
  // replyTo and writeDown need the list.
  const messages = unread(me)
  for (const message of messages) message.read = true
  const answer = replyTo(world, me, messages)
  post(stage, me, answer, false)
  tellPhone(stage, me)
  confide(stage, me, 'sms', answer)
  writeDown(stage, me, messages, answer)
}

/**
 * One card for the whole exchange: three messages waiting together make three lines read and one
 * line sent, since they share a single answer.
 */
function writeDown(stage: Stage, me: Resident, messages: Message[], answer: string) {
  const { world } = stage
  const name = callName(me.name, world.locale)
  const title = say('A message from you', '你发来的消息')
  const card = openCard(stage, me, { aggregate: newId(world, 'letter'), title, initiator: me })
  write(stage, me, card, {
    phase: { kind: 'interaction', interaction_type: 'phone', name: title },
    phaseId: newId(world, 'phase'),
    items: [
      ...messages.map(({ content }) => line('read', say(`You wrote: “${content}”`, `你写道：“${content}”`))),
      line('send', say(`${name} answers: “${answer}”`, `${name}回复：“${answer}”`)),
    ],
  })
  remember(stage, me, { group: 'mood', text: fill(say('{name} wrote back to you', '{name}给你回了消息'), { name }) })
}

const line = (action: string, content: Pair) => ({
  record_type: 'interaction_result',
  action_kind: action,
  content,
})
