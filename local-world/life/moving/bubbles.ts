/** Bubbles, speech and toasts. They are sent without an end state, which would interrupt a looping or sleeping pose. */
import type { ActionBeat } from '@/game/core/playback/beats'
import type { BubbleEmote } from '@/game/sprites/animations/bubbles-and-cart'
import { PACE } from '../../ground/game-time'
import { here, type Audience, type Life, type Stage } from '../../ground/stage'
import type { Pair } from '../../ground/words'
import type { Resident } from '../../memory'

function show({ tell }: Stage, me: Resident, beat: ActionBeat, to: Audience = here(me), actor = me.id) {
  const tracks = { [actor]: [{ scene: me.scene, ...beat }] }
  tell({ kind: 'visual', payload: { playback: { kind: 'independent', tracks } } }, to)
}

export const emote = (stage: Stage, me: Resident, icon: BubbleEmote, actor = me.id) =>
  show(stage, me, { bubble: { icon }, duration_ms: 1500 }, here(me), actor)

export const float = (stage: Stage, me: Resident, text: Pair | string) =>
  show(stage, me, { bubble: { text, float_up: true } })

export function floatSum(stage: Stage, me: Resident, sum: number) {
  const amount = Math.round(Math.abs(sum) * 10) / 10
  if (amount) float(stage, me, `${sum < 0 ? '-' : '+'}${amount}`)
}

export const toast = (stage: Stage, me: Resident, text: Pair, importance: 'info' | 'key' | 'warn' = 'info') =>
  show(stage, me, { toast: { text, importance } }, { resident: me.id })

/** Shows a thought, a message or words to the resident's own player. Other players' clients must not even get them. */
export function confide(
  stage: Stage,
  me: Resident,
  tone: 'thought' | 'sms' | 'speech',
  text: string,
  duration_ms?: number,
) {
  const dialogue = { speaker_id: me.id, text, tone, audience: { kind: 'role_ids' as const, role_ids: [me.id] } }
  show(stage, me, { dialogue, duration_ms }, { resident: me.id })
}

export const readingMs = (text: string) =>
  Math.min(1400 + text.length * (/\p{Script=Han}/u.test(text) ? 170 : 60), 5500)

export interface Said {
  speaker: Resident
  text: string
}

/**
 * Shows spoken lines one after the other, while the speakers go on with what they are doing. All lines are sent as
 * beats of `me`, because beats of another speaker would wait until that resident has finished walking.
 */
export function* remark(stage: Stage, me: Resident, said: Said[]): Life {
  for (const { speaker, text } of said) {
    if (speaker.scene !== me.scene) return
    const audience = { kind: 'place' as const, place_id: me.place }
    show(stage, me, { dialogue: { speaker_id: speaker.id, text, tone: 'speech', audience } })
    yield (readingMs(text) / 1000) * PACE
  }
}
