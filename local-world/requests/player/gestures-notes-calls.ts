/** A player's gestures, sticky notes and calls. What comes of them is in life/player/. */
import type { CallTranscripts, Gesture } from '@/app/api/player'
import { dayOf } from '../../ground/game-time'
import { refuse } from '../../ground/refusal'
import { endCall, speak } from '../../life/player/calls'
import type { Resident, World } from '../../memory'
import { spendUses, TERMS } from '../../state/account/allowances'
import { newNumberIn } from '../../state/money/ledger'
import { noteUp, openCall, transcriptsDigest } from '../../state/player/gestures-notes-calls'
import type { Action } from '../../state/player/reach-records'
import { tellCore } from '../../state/shown/tell'
import { pastimeOf } from '../../state/shown/visible'
import { DONE, notModified, type Operations, type SignedCall, type WholeAnswer } from '../operation'
import { reach } from './messages-to-resident'

const KEPT = 20 // of each kind
const KINDS: Gesture[] = ['pat_head', 'hug', 'kiss', 'flick_forehead', 'pinch_cheek']

const newAction = (world: World): Action => ({
  action: newNumberIn(world),
  at: world.time,
  createdAt: new Date().toISOString(),
})

function keep<Entry>(list: Entry[], entry: Entry) {
  list.splice(0, list.push(entry) - KEPT)
}

function requireAwake(me: Resident) {
  if (pastimeOf(me)?.body === 'sleep') refuse(409, `${me.name} is asleep.`, `${me.name}睡着了。`)
}

const runningCall = (me: Resident) => openCall(me) ?? refuse(409, 'The call is over.', '通话已经结束了。')

function leaveNote({ stage, resident, receipt }: ReturnType<typeof reach>, content: string | null) {
  const action = newAction(stage.world)
  const throughDay = dayOf(stage.world.time) + TERMS.sticky_note_valid_days
  keep(resident.reach.notes, { ...action, content, throughDay, delivered: false, noticed: false })
  return { ...receipt, action_id: action.action }
}

const wordsIn = ({ body }: SignedCall, longest: number) => body.text('content', longest).trim()

export const reaching: Operations = {
  'POST /game/player/gesture': (call) => {
    const { stage, resident, receipt } = reach(call)
    const gesture = call.body.oneOf('gesture', KINDS)
    requireAwake(resident)
    if (resident.reach.gestures.some(({ outcome }) => !outcome)) {
      refuse(409, 'Your last gesture is still waiting for a reaction.', '上一个小动作还在等回应。')
    }
    spendUses(call.account, TERMS.gesture_cost)
    keep(resident.reach.gestures, { ...newAction(stage.world), gesture, outcome: null })
    tellCore(stage, resident)
    return receipt
  },

  'POST /game/player/sticky-note': (call) => {
    const [reached, content] = [reach(call), wordsIn(call, TERMS.sticky_note_max_chars)]
    spendUses(call.account, TERMS.sticky_note_cost)
    return leaveNote(reached, content)
  },

  'POST /game/player/sticky-note/clear': (call) => {
    const reached = reach(call)
    const { stage, resident } = reached
    if (!noteUp(stage.world, resident) || resident.reach.notes.at(-1)?.content === null) {
      refuse(409, 'No sticky note is up.', '现在没有贴着的便利贴。')
    }
    return leaveNote(reached, null)
  },

  'POST /game/player/call': (call) => {
    const { stage, resident } = reach(call)
    requireAwake(resident)
    if (openCall(resident)) refuse(409, 'You are on a call already.', '已经在通话中了。')
    spendUses(call.account, TERMS.call_cost)
    const action = newAction(stage.world)
    keep(resident.reach.calls, { ...action, phase: 'pending', since: action.at, lines: [], endReason: null })
    tellCore(stage, resident)
    return { action_id: action.action, created_at: action.createdAt }
  },

  'POST /game/player/call/line': (call) => {
    const [{ stage, resident }, content] = [reach(call), wordsIn(call, 500)]
    const running = runningCall(resident)
    if (running.lines.at(-1)?.speaker !== 'role') refuse(409, 'It is not your turn to talk.', '还没轮到你说话。')
    speak(stage, resident, running, 'player', content)
    return DONE
  },

  'POST /game/player/call/hang-up': (call) => {
    const { stage, resident } = reach(call)
    const running = runningCall(resident)
    endCall(stage, resident, running, running.phase === 'talking' ? 'player_hung_up' : 'player_cancelled')
    return DONE
  },

  'GET /game/player/calls': ({ query, watched }): CallTranscripts | WholeAnswer => {
    const { resident } = watched(query.text('role_id'))
    const digest = transcriptsDigest(resident)
    if (query.textOr('known_digest', null) === digest) return notModified
    return { digest, calls: resident.reach.calls.map(({ action, lines }) => ({ action_id: action, lines })) }
  },
}
