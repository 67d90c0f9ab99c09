/** The stored records of a player's gestures, notes, calls and urgent messages, and of pictures in messages. */
import type { CallTranscripts, Gesture } from '@/app/api/player'
import type { EnumValue } from '@/app/labels/enum-labels'
import type { BubbleEmote } from '@/game/sprites/animations/bubbles-and-cart'
import type { Pair } from '../../ground/words'

/** Stored for each resident. Each list is oldest first. Only the last gesture and the last call may be unfinished. */
export interface Reach {
  gestures: Touch[]
  notes: Note[]
  calls: PhoneCall[]
  urgent: { action_id: number; outcome: EnumValue<'UrgentSmsOutcome'> }[]
}

export interface Action {
  action: number
  at: number // game second
  createdAt: string
}

export interface Touch extends Action {
  gesture: Gesture
  outcome: EnumValue<'PlayerInteractionOutcome'> | null
}

export interface Note extends Action {
  content: string | null // null: the player has removed the previous note
  throughDay: number
  delivered: boolean
  noticed: boolean
}

export interface PhoneCall extends Action {
  phase: 'pending' | EnumValue<'PlayerCallPhase'>
  since: number // game second at which the phase began or somebody last spoke
  lines: CallTranscripts['calls'][number]['lines']
  endReason: EnumValue<'PlayerCallEndReason'> | null
}

/** A view of a place. It is a postcard if it has a text, or else a photo. */
export interface Picture {
  place: string
  postcard?: { text: Pair; label: Pair; mood: BubbleEmote }
}
