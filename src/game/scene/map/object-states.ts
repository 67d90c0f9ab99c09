/*
 * Finds the animation that a map object plays in a given state, and flattens animations into frame
 * lists. A state name is looked up in three tables of the object, in a fixed order, and each entry
 * is parsed from one of several shapes. Null means that no usable animation was found, which is
 * different from idle.
 */
import type { AnimationFrame, MapObject, ObjectStateSpec } from './map-data'

type ObjectAnimationState =
  | { kind: 'idle' } // shows the object's own picture, without an animation
  | { kind: 'simple'; frames: AnimationFrame[]; loop: boolean }
  | { kind: 'nested'; intro: AnimationFrame[] | null; body: AnimationFrame[] } // plays the intro, then loops the body

const idleStateNames = new Set(['idle', 'off', 'cold', 'inactive'])
const defaultFrameMs = 100

/**
 * A missing duration also gives 100 ms, since `undefined > 0` is false.
 */
export const frameDuration = ({ duration }: AnimationFrame): number => (duration > 0 ? duration : defaultFrameMs)

function parseObjectAnimation(spec: ObjectStateSpec | null | undefined): ObjectAnimationState | null {
  if (!spec || typeof spec !== 'object') return null
  // A bare list of frames loops; in the object form, only an explicit `loop: false` stops that.
  if (Array.isArray(spec)) return { kind: 'simple', frames: spec, loop: true }
  if ('frames' in spec && Array.isArray(spec.frames))
    return { kind: 'simple', frames: spec.frames, loop: spec.loop !== false }
  if ('body' in spec && Array.isArray(spec.body))
    return { kind: 'nested', intro: Array.isArray(spec.intro) ? spec.intro : null, body: spec.body }
  return null
}

const stateTables = ({ animationStates, animations, states }: MapObject) =>
  [animationStates, animations, states].map((table) => table ?? {})

export function resolveObjectAnimation(object: MapObject, state?: string | null): ObjectAnimationState | null {
  if (!state || idleStateNames.has(state)) return { kind: 'idle' }
  // An entry that cannot be parsed yields null, so the next table still gets its turn.
  return stateTables(object).reduce<ObjectAnimationState | null>(
    (found, table) => found ?? parseObjectAnimation(table[state]),
    null,
  )
}

/**
 * A simple state returns its own array rather than a copy, so callers must not modify it.
 */
export function framesOf(state: ObjectAnimationState | null): AnimationFrame[] {
  if (state?.kind === 'simple') return state.frames
  return state?.kind === 'nested' ? [...(state.intro ?? []), ...state.body] : []
}
