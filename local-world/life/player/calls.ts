/** A player's call: it rings, the resident speaks first, and they take turns until one of them ends the call. */
import { PACE } from '../../ground/game-time'
import { refuse } from '../../ground/refusal'
import { nextFor, type Life, type Stage } from '../../ground/stage'
import { callName, fill, say } from '../../ground/words'
import type { Account, Resident } from '../../memory'
import { spendInteractions, TERMS } from '../../state/account/allowances'
import { isOutOfReach } from '../../state/body/troubles'
import { openCall } from '../../state/player/contact-state'
import type { Action, PhoneCall } from '../../state/player/reach-records'
import { tellCore, tellStatus } from '../../state/shown/tell'
import { pastimeOf } from '../../state/shown/visible'
import { newId, openCard, remember, writePhase } from '../../state/story/story'
import { GOODBYE, HELLOS, SEE_YOU, TAKING_LEAVE } from '../../texts/answers/to-gestures-and-notes'
import { pause } from '../day/pauses'
import { confide } from '../moving/bubbles'
import { perform } from '../moving/moves'
import { ownLife } from './about-its-life'
import { isLooping } from './answering'
import { replyTo } from './answers'
import { keep, newAction, requireAwake } from './gestures-and-notes'

/**
 * How long the steps of a call take, in real seconds. The call ends when the player has said nothing for `silence`
 * seconds.
 */
const SECONDS = { pending: 1, ringing: 3, thinking: 2, silence: 120 }
const MOST_LINES = 6 // the resident's lines in one call, including the goodbye

const ON_THE_PHONE = { type: 'ActionDurationActivity', description: say('On the phone', '打电话') }

export function placeCall(stage: Stage, account: Account, me: Resident): Action {
  requireAwake(me)
  if (openCall(me)) refuse(409, 'You are on a call already.', '已经在通话中了。')
  spendInteractions(account, TERMS.call_cost)
  const action = newAction(stage.world)
  keep(me.reach.calls, { ...action, phase: 'pending', since: action.at, lines: [], endReason: null })
  tellCore(stage, me)
  return action
}

const runningCall = (me: Resident) => openCall(me) ?? refuse(409, 'The call is over.', '通话已经结束了。')

export function sayOnCall(stage: Stage, me: Resident, content: string) {
  const call = runningCall(me)
  if (call.lines.at(-1)?.speaker !== 'role') refuse(409, 'It is not your turn to talk.', '还没轮到你说话。')
  speak(stage, me, call, 'player', content)
}

export function hangUp(stage: Stage, me: Resident) {
  const call = runningCall(me)
  endCall(stage, me, call, call.phase === 'talking' ? 'player_hung_up' : 'player_cancelled')
}

function endCall(stage: Stage, me: Resident, call: PhoneCall, reason: NonNullable<PhoneCall['endReason']>) {
  call.phase = 'ended'
  call.endReason = reason
  if (reason === 'unreachable' || reason === 'player_cancelled') stage.refundInteractions(me, TERMS.call_cost)
  tellCore(stage, me)
  if (call.lines.length) writeDown(stage, me, call)
}

function speak(stage: Stage, me: Resident, call: PhoneCall, speaker: 'player' | 'role', content: string) {
  call.phase = 'talking'
  call.since = stage.world.time
  call.lines.push({ speaker, content })
  tellCore(stage, me)
  if (speaker === 'role') confide(stage, me, 'speech', content)
}

/** Takes the open call to its next step, if that is due. */
export function goOnWithCall(stage: Stage, me: Resident) {
  const { world } = stage
  const call = openCall(me)
  if (!call) return
  const waited = (world.time - call.since) / PACE
  const last = call.lines.at(-1)
  if (call.phase === 'pending') {
    if (waited < SECONDS.pending) return
    if (isOutOfReach(me)) return endCall(stage, me, call, 'unreachable')
    call.phase = 'ringing'
    call.since = world.time
    tellCore(stage, me)
  } else if (!last) {
    if (waited < SECONDS.ringing) return
    if (pastimeOf(me)?.body === 'sleep') return endCall(stage, me, call, 'rejected')
    speak(stage, me, call, 'role', fill(nextFor(me, 'hellos', HELLOS), ownLife(world, me))[world.locale])
  } else if (last.speaker === 'role') {
    if (waited >= SECONDS.silence) endCall(stage, me, call, 'player_timeout')
  } else if (waited >= SECONDS.thinking) {
    const isLast = call.lines.filter(({ speaker }) => speaker === 'role').length + 1 >= MOST_LINES
    const parting = isLast ? GOODBYE : TAKING_LEAVE.test(last.content) ? SEE_YOU : null
    speak(stage, me, call, 'role', parting?.[world.locale] ?? replyTo(world, me, [last]))
    if (parting) endCall(stage, me, call, isLast ? 'role_line_limit' : 'role_hung_up')
  }
}

export const isOnCall = (me: Resident): boolean => openCall(me)?.phase === 'talking'

/** Shows the resident on the phone, and pauses its pastime until the call is over. */
export function* holdCall(stage: Stage, me: Resident): Life {
  const { world } = stage
  const began = world.time
  const hold = (phone_phase: 'out' | 'loop' | 'away', seconds: number): Iterable<number> =>
    isLooping(me) ? [seconds * PACE] : perform(stage, me, [{ action: 'phone', phone_phase }, seconds])
  pause(stage, me, 0, ON_THE_PHONE, say('The phone rings: it is the player.', '电话响了，是玩家打来的。'))
  yield* hold('out', 0.5)
  while (isOnCall(me) && !me.leaving) yield* hold('loop', 3)
  yield* hold('away', 0.5)
  if (me.doing && pastimeOf(me)?.minutes) me.doing.until += world.time - began
  me.aside = null
  tellStatus(stage, me)
}

function writeDown(stage: Stage, me: Resident, { lines }: PhoneCall) {
  const { world } = stage
  const name = callName(me.name, world.locale)
  const title = say('A call from the player', '玩家打来的电话')
  const card = openCard(stage, me, { aggregate: newId(world, 'call'), title, initiator: me })
  const items = lines.map(({ speaker, content }) => ({
    record_type: 'event_output',
    content:
      speaker === 'player'
        ? say(`The player: “${content}”`, `玩家：“${content}”`)
        : say(`${name}: “${content}”`, `${name}：“${content}”`),
  }))
  writePhase(stage, me, card, { kind: 'event', name: title }, items)
  remember(stage, me, { group: 'mood', text: say('Talked with you on the phone', '和你通了电话') })
}
