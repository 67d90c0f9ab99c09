/** What comes of a player's gestures and notes, and what a resident sends of its own accord. */
import { TERMS } from '../books/allowances'
import { post, reply, tellPhone } from '../books/letters'
import { newId, openCard, remember, write, writePhase } from '../books/story'
import { tellCore } from '../books/tell'
import { isHome, placeName } from '../catalogue/city-plan'
import { DAY, MINUTE } from '../ground/game-time'
import { next, PACE, type Attempt, type Life, type Stage } from '../ground/stage'
import { callName, fill, say, type Pair } from '../ground/words'
import type { Resident, World } from '../memory'
import { isOutOfReach, openCall } from '../readings/reach'
import { hasView } from '../readings/views'
import { pastimeOf } from '../readings/visible'
import { POSTCARDS } from '../texts/chatter'
import { FIRST_WORDS, GESTURES, ON_NOTES } from '../texts/reactions'
import { answerUnread, toAnswer } from './answering'
import { goOnWithCall } from './calls'
import { pause } from './pauses'
import { confide, emote } from './signs'

const ON_ITS_WAY = 2 * PACE
const UNPACKING = 4 * MINUTE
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

const canWrite = (me: Resident): boolean => pastimeOf(me)?.body !== 'sleep' && !isOutOfReach(me)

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

/** Its first words, and then a postcard a day from wherever it has gone. */
function writeUnasked(stage: Stage, me: Resident) {
  const { world } = stage
  const { doing, marks, place } = me
  if (!canWrite(me) || world.time < me.arrivedAt + UNPACKING) return
  if (!me.thread.length) return place === me.home ? reply(stage, me, FIRST_WORDS) : undefined
  const isOut = doing && world.time >= doing.since + UNPACKING && !me.aside && !isHome(place)
  if (!isOut || world.time < (marks['sent postcard'] ?? -DAY) + DAY || !hasView(place)) return
  marks['sent postcard'] = world.time
  const postcard = { ...next(me, 'postcards', POSTCARDS), label: placeName(place) }
  post(stage, me, '', false).picture = { place, postcard }
  tellPhone(stage, me)
}
