/** A fight. Both fighters read their turn from the scene's clock, so they stay in step even if one started later. */
import { mounted } from '../actor-sprite'
import type { BodyOf } from '../body-types'
import { eachFrame, type Stop } from '../each-frame'
import { applyPose } from '../pose'
import type { SceneActor } from '../scene-actor'

/**
 * A reciprocal cycle has 4 units and lasts 1500 ms; a one-sided cycle has 2 and lasts 750 ms.
 */
const UNIT_MS = 375

type CombatSequence = readonly (readonly [action: 'attack' | 'idle' | 'hurt', units: number])[]

const [attack, idle, hurt] = [['attack', 2] as const, ['idle', 1] as const, ['hurt', 1] as const]

/**
 * Both sequences of a mode must have the same total of units, or the fighters would drift apart.
 * The second fighter is idle in the first unit of an attack and hurt in the second.
 */
const combatSequences = {
  reciprocal: { first: [attack, idle, hurt], second: [idle, hurt, attack] },
  one_sided: { first: [attack], second: [idle, hurt] },
} satisfies Record<string, Record<string, CombatSequence>>

/**
 * Returns the action at a time and when it began. For the first reciprocal fighter at 1900 ms, the
 * cycle began at 1500 and the attack lasts until 2250, so the result is an attack since 1500.
 */
function combatStepAt(sequence: CombatSequence, timeMs: number): { action: string; since: number } {
  const cycle = sequence.reduce((sum, [, units]) => sum + units * UNIT_MS, 0)
  let since = Math.floor(timeMs / cycle) * cycle
  for (const [action, units] of sequence) {
    if (timeMs < since + units * UNIT_MS) return { action, since }
    since += units * UNIT_MS
  }
  return { action: 'idle', since }
}

export function startCombatLoop(actor: SceneActor, body: BodyOf<'combat'>): Stop {
  const { scene, sprite } = mounted(actor, '播放 combat')
  const { opponent_actor_id: opponent, initiative, at } = body
  const mode = body.mode ?? 'reciprocal'
  const refusal = (why: string) => new Error(`[SceneActor] ${actor.actorId} ${why}`)
  if (!opponent || opponent === actor.actorId) throw refusal('combat opponent_actor_id 非法')
  if (!Object.hasOwn(combatSequences, mode)) throw refusal(`未知 combat mode: ${mode}`)
  if (!Object.hasOwn(combatSequences[mode], initiative)) throw refusal(`未知 combat initiative: ${initiative}`)

  let shownSince: number | null = null
  function step(time: number): void {
    const { action, since } = combatStepAt(combatSequences[mode][initiative], time)
    // The start time identifies a step, so the pose is applied once per step. Comparing actions
    // would not do: in a one-sided fight, one attack directly follows another.
    if (since !== shownSince) applyPose(actor, action, { at, face_actor_id: opponent })
    shownSince = since
  }
  // Shows the pose without waiting for the next frame, and lets an error reach the caller instead
  // of the loop's handler.
  step(scene.time.now)
  return eachFrame(scene, step, { sprite })
}
