/** A player's gestures and sticky notes: when they can be sent, and how the resident reacts. */
import type { Gesture } from '@/app/api/player'
import { dayOf, PACE } from '../../ground/game-time'
import { refuse } from '../../ground/refusal'
import { nextFor, type Stage } from '../../ground/stage'
import { callName, fill, say, type Pair } from '../../ground/words'
import type { Account, Resident, World } from '../../memory'
import { spendInteractions, TERMS } from '../../state/account/allowances'
import { isOutOfReach } from '../../state/body/troubles'
import { newNumberIn } from '../../state/money/ledger'
import { noteUp } from '../../state/player/contact-state'
import { reply } from '../../state/player/messages'
import type { Action } from '../../state/player/reach-records'
import { tellCore } from '../../state/shown/tell'
import { pastimeOf } from '../../state/shown/visible'
import { newId, openCard, remember, write, writePhase } from '../../state/story/story'
import { GESTURES, ON_NOTES } from '../../texts/answers/to-gestures-and-notes'
import { pause } from '../day/pauses'
import { confide, emote } from '../moving/bubbles'
import { canWrite } from './unasked-messages'

const ON_ITS_WAY = 2 * PACE
const TOUCHED = { type: 'ActionDurationActivity', description: say('A moment with the player', '和玩家待一会儿') }

const KEPT = 20 // latest entries in each list: gestures, notes, calls

export const newAction = (world: World): Action => ({
  action: newNumberIn(world),
  at: world.time,
  createdAt: new Date().toISOString(),
})

export function keep<Entry>(list: Entry[], entry: Entry) {
  list.splice(0, list.push(entry) - KEPT)
}

export function requireAwake(me: Resident) {
  if (pastimeOf(me)?.body === 'sleep') refuse(409, `${me.name} is asleep.`, `${me.name}睡着了。`)
}

export function makeGesture(stage: Stage, account: Account, me: Resident, gesture: Gesture) {
  requireAwake(me)
  if (me.reach.gestures.some(({ outcome }) => !outcome))
    refuse(409, 'Your last gesture is still waiting for a reaction.', '上一个小动作还在等回应。')
  spendInteractions(account, TERMS.gesture_cost)
  keep(me.reach.gestures, { ...newAction(stage.world), gesture, outcome: null })
  tellCore(stage, me)
}

function sendNote({ world }: Stage, me: Resident, content: string | null): number {
  const action = newAction(world)
  const throughDay = dayOf(world.time) + TERMS.sticky_note_valid_days
  keep(me.reach.notes, { ...action, content, throughDay, delivered: false, noticed: false })
  return action.action
}

export function leaveNote(stage: Stage, account: Account, me: Resident, content: string): number {
  spendInteractions(account, TERMS.sticky_note_cost)
  return sendNote(stage, me, content)
}

/** Unlike a new note, this costs no interactions. */
export function takeNoteDown(stage: Stage, me: Resident): number {
  if (!noteUp(stage.world, me) || me.reach.notes.at(-1)?.content === null)
    refuse(409, 'No sticky note is up.', '现在没有贴着的便利贴。')
  return sendNote(stage, me, null)
}

const cardOf = (stage: Stage, me: Resident, title: Pair) =>
  openCard(stage, me, { aggregate: newId(stage.world, 'event'), title, initiator: me })

export function takeGesture(stage: Stage, me: Resident) {
  const { world } = stage
  const touch = me.reach.gestures.at(-1)
  if (!touch || touch.outcome || world.time < touch.at + ON_ITS_WAY) return
  if (isOutOfReach(me) || pastimeOf(me)?.body === 'sleep') {
    touch.outcome = isOutOfReach(me) ? 'unavailable' : 'expired'
    stage.refundInteractions(me, TERMS.gesture_cost)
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
  reply(stage, me, nextFor(me, touch.gesture, replies))
}

/** Puts up the notes that have arrived. The resident reacts as soon as it is awake and not in prison. */
export function takeNotes(stage: Stage, me: Resident) {
  const { world } = stage
  const arrived = me.reach.notes.filter(({ delivered, at }) => !delivered && world.time >= at + ON_ITS_WAY)
  for (const note of arrived) note.delivered = true
  if (arrived.length) tellCore(stage, me)

  const note = me.reach.notes.at(-1)
  if (!note?.delivered || note.noticed || !canWrite(me)) return
  note.noticed = true
  if (note.content === null) return reply(stage, me, ON_NOTES.down)
  const reason = fill(ON_NOTES.thought, { note: note.content })[world.locale]
  const card = cardOf(stage, me, say("The player's sticky note", '玩家的便利贴'))
  write(stage, me, card, { decision: { reason, mood: say('thoughtful', '若有所思')[world.locale] } })
  confide(stage, me, 'thought', reason)
  reply(stage, me, ON_NOTES.up)
}
