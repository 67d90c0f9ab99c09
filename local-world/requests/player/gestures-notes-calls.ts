/*
 * Lets a player reach out to a resident by gestures, sticky notes and calls. Each POST first gets
 * the resident and its stage from `reachableResident`, so a resident who is moving away is refused
 * before anything changes, and then hands over to the life functions. The GET only reads, so it
 * takes the resident from `watched` and skips that refusal.
 */
import type { CallTranscripts, Gesture } from '@/app/api/player'
import { hangUp, placeCall, sayOnCall } from '../../life/player/calls'
import { leaveNote, makeGesture, takeNoteDown } from '../../life/player/gestures-and-notes'
import { TERMS } from '../../state/account/allowances'
import { transcriptsDigest } from '../../state/player/contact-state'
import { DONE, notModified, type Operations, type WholeAnswer } from '../operation'
import { reachableResident, wordsIn } from './messages-to-resident'

const KINDS: Gesture[] = ['pat_head', 'hug', 'kiss', 'flick_forehead', 'pinch_cheek']

export const reaching: Operations = {
  'POST /game/player/gesture': (call) => {
    const { stage, resident } = reachableResident(call)
    makeGesture(stage, call.account, resident, call.body.oneOf('gesture', KINDS))
    return DONE
  },

  'POST /game/player/sticky-note': (call) => {
    const { stage, resident, receipt } = reachableResident(call)
    const content = wordsIn(call, TERMS.sticky_note_max_chars)
    return { ...receipt, action_id: leaveNote(stage, call.account, resident, content) }
  },

  'POST /game/player/sticky-note/clear': (call) => {
    // Takes no `content`: clearing needs only the resident, yet it gets an `action_id` of its own,
    // like leaving a note.
    const { stage, resident, receipt } = reachableResident(call)
    return { ...receipt, action_id: takeNoteDown(stage, resident) }
  },

  'POST /game/player/call': (call) => {
    const { stage, resident } = reachableResident(call)
    const { action, createdAt } = placeCall(stage, call.account, resident)
    return { action_id: action, created_at: createdAt }
  },

  'POST /game/player/call/line': (call) => {
    const { stage, resident } = reachableResident(call)
    sayOnCall(stage, resident, wordsIn(call, 500))
    return DONE
  },

  'POST /game/player/call/hang-up': (call) => {
    const { stage, resident } = reachableResident(call)
    hangUp(stage, resident)
    return DONE
  },

  'GET /game/player/calls': ({ query, watched }): CallTranscripts | WholeAnswer => {
    const { resident } = watched(query.text('role_id'))
    const digest = transcriptsDigest(resident)
    // The digest is compared before the list is built. A client without `known_digest` gets null
    // here, which equals no digest, so it receives the whole list.
    if (query.textOr('known_digest', null) === digest) return notModified
    return { digest, calls: resident.reach.calls.map(({ action, lines }) => ({ action_id: action, lines })) }
  },
}
