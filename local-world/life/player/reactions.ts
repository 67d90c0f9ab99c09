/** What comes of a player's gestures and notes, and what a resident sends of its own accord. */
import { MINUTE, PACE } from '../../ground/game-time'
import { next, type Attempt, type Life, type Stage } from '../../ground/stage'
import { callName, fill, say, type Pair } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { TERMS } from '../../state/account/allowances'
import { isOutOfReach, openCall } from '../../state/player/gestures-notes-calls'
import { reply } from '../../state/player/messages'
import { tellCore } from '../../state/shown/tell'
import { pastimeOf } from '../../state/shown/visible'
import { newId, openCard, remember, write, writePhase } from '../../state/story/story'
import { GESTURES, ON_NOTES } from '../../texts/answers/to-gestures-and-notes'
import { pause } from '../day/pauses'
import { confide, emote } from '../moving/bubbles'
import { answerUnread, toAnswer } from './answering'
import { goOnWithCall } from './calls'
import { canWrite, writeUnasked } from './unasked-messages'

const ON_ITS_WAY = 2 * PACE
const TOUCHED = { type: 'ActionDurationActivity', description: say('A moment with you', '和你待一会儿') }

/** A call does not outlive the city that carried it. */
export function endCalls({ residents }: World) {
  for (const call of Object.values(residents).flatMap((me) => openCall(me) ?? [])) {
    call.phase = 'ended'
    call.endReason = 'cancelled'
  }
}

const HEEDED = [goOnWithCall, answerOnTheWay, takeGesture, takeNotes, writeUnasked]

/** Beside the residents' own lives, so that a player is answered on the way as well. */
export function* heedPlayers(stage: Stage, attempt: Attempt): Life {
  for (;;) {
    const played = Object.values(stage.world.residents).filter(({ owner }) => owner !== null)
    for (const me of played) for (const heed of HEEDED) attempt(() => heed(stage, me))
    yield played.length ? PACE : 2 * MINUTE
  }
}

function answerOnTheWay(stage: Stage, me: Resident) {
  const last = me.walk && toAnswer(me).at(-1)
  if (last && stage.world.time >= last.at + (last.urgent ? ON_ITS_WAY : 4 * ON_ITS_WAY)) answerUnread(stage, me)
}

const cardOf = (stage: Stage, me: Resident, title: Pair) =>
  openCard(stage, me, { aggregate: newId(stage.world, 'event'), title, initiator: me })

function takeGesture(stage: Stage, me: Resident) {
  const { world } = stage
  const touch = me.reach.gestures.at(-1)
  if (!touch || touch.outcome || world.time < touch.at + ON_ITS_WAY) return
  if (isOutOfReach(me) || pastimeOf(me)?.body === 'sleep') {
    touch.outcome = isOutOfReach(me) ? 'unavailable' : 'expired'
    stage.giveBackUses?.(me, TERMS.gesture_cost)
    return tellCore(stage, me)
  }
  const { label, emote: icon, seen, replies } = GESTURES[touch.gesture]
  touch.outcome = touch.gesture === 'flick_forehead' ? 'declined' : 'accepted'
  if (me.doing && !me.doing.script && !me.aside) pause(stage, me, 3 * PACE, TOUCHED, label)
  emote(stage, me, icon)
  const content = fill(seen, { name: callName(me.name, world.locale) })
  writePhase(stage, me, cardOf(stage, me, label), { kind: 'event', name: label }, [
    { record_type: 'event_output', content },
  ])
  remember(stage, me, { group: 'mood', text: content })
  tellCore(stage, me)
  reply(stage, me, next(me, touch.gesture, replies))
}

/** A note goes up at once; a sleeper finds it in the morning. */
function takeNotes(stage: Stage, me: Resident) {
  const { world } = stage
  const arrived = me.reach.notes.filter(({ delivered, at }) => !delivered && world.time >= at + ON_ITS_WAY)
  for (const note of arrived) note.delivered = true
  if (arrived.length) tellCore(stage, me)

  const note = me.reach.notes.at(-1)
  if (!note?.delivered || note.noticed || !canWrite(me)) return
  note.noticed = true
  if (note.content === null) return reply(stage, me, ON_NOTES.down)
  const reason = fill(ON_NOTES.thought, { note: note.content })[world.locale]
  const card = cardOf(stage, me, say('Your sticky note', '你的便利贴'))
  write(stage, me, card, { decision: { reason, mood: say('thoughtful', '若有所思')[world.locale] } })
  confide(stage, me, 'thought', reason)
  reply(stage, me, ON_NOTES.up)
}
