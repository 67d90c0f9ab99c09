/** What the simulation of residents gets: their world, and a way to send changes to players. */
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

/** Who receives a change. Each player follows one resident, so this names residents, not players. */
export type Audience =
  | { everybody: true }
  | { resident: string; entering?: string } // `entering`: the resident's new scene, which the client must load
  | { scene: string; and?: string; except?: string } // everybody there now, plus or minus one resident

export interface Stage {
  world: World
  tell(change: Change, to: Audience): void
  refundInteractions(me: Resident, cost: number): void // gives spent interactions back to the resident's player
  readonly unheard?: boolean // no client is connected, so updates that are expensive to build can be skipped
}

/** Something that goes on over time, as a generator: it yields how many game seconds to wait before the next step. */
export type Life = Generator<number, void>

/** Runs a step. An error in it is reported and stops nothing else, except in tests and in the simulated past. */
export type Attempt = (step: () => void) => void

export const here = ({ scene }: Resident): Audience => ({ scene })

/** Picks a line by a resident's personality: the same personality always gets the same line. */
export const byNature = <Line>({ tags }: Resident, list: string, lines: readonly Line[]): Line =>
  lines[numberOf(`${tags.temperament} ${tags.social} ${list}`) % lines.length]!

/** The next of several lines. None is repeated before all were used. The resident's id decides which comes first. */
export function nextFor<Line>(me: Resident, list: string, lines: readonly Line[]): Line {
  const turn = (me.turns[list] ??= numberOf(`${me.id} ${list}`))
  me.turns[list] = turn + 1
  return lines[turn % lines.length]!
}
