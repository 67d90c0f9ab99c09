/** What a resident's life needs of the world around it. */
import type { VisualPacket } from '@/game/core/playback/packets'
import type { FurnitureUpdate, LogDelta, SceneStateSignal, StatePartUpdate } from '@/game/core/stream/protocol'
import type { ClockState } from '@/game/core/world/records'
import type { Resident, World } from '../memory'
import { numberOf } from './chance'

export type Packet = Omit<VisualPacket, 'epoch' | 'seq' | 'tick_marker'>

export type Change =
  | { kind: 'state'; payload: StatePartUpdate }
  | { kind: 'visual'; payload: Packet }
  | { kind: 'scene_state'; payload: SceneStateSignal }
  | { kind: 'furniture'; payload: FurnitureUpdate }
  | { kind: 'clock'; payload: ClockState }
  | { kind: 'log_delta'; payload: LogDelta }
  | { kind: 'log_resync'; payload: null }

/** Players follow one resident each; these name whose players are told. */
export type Audience =
  | { everybody: true }
  | { resident: string; entering?: string } // a scene
  | { scene: string; and?: string; except?: string } // whoever is there now

export interface Stage {
  world: World
  tell(change: Change, to: Audience): void
  giveBackUses(me: Resident, uses: number): void // to its player, whose account lies outside the world
  readonly unheard?: boolean // nobody listens, so what is dear to put into words needn't be
}

/** A stretch of life; it yields the game seconds until it wants to go on. */
export type Life = Generator<number, void>

/** Does it. A failure is reported, and holds up nothing else. */
export type Attempt = (step: () => void) => void

export const here = ({ scene }: Resident): Audience => ({ scene })

/** Always the same for the same nature: who was made up differently says something else. */
export const byNature = <Line>({ tags }: Resident, list: string, lines: readonly Line[]): Line =>
  lines[numberOf(`${tags.temperament} ${tags.social} ${list}`) % lines.length]!

/** The next of several lines: nobody repeats itself before all were used, and everybody begins elsewhere. */
export function next<Line>(me: Resident, list: string, lines: readonly Line[]): Line {
  const turn = (me.turns[list] ??= numberOf(`${me.id} ${list}`))
  me.turns[list] = turn + 1
  return lines[turn % lines.length]!
}
