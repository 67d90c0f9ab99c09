/** Newcomers to one city lead different lives: much of that goes by how many were there before. */
import type { Resident, World } from '../../memory'

const BEFORE = 'newcomers before'
const before = ({ marks }: Resident) => marks[BEFORE] ?? 0

/** On its arrival. */
export function countNewcomer({ residents }: World, me: Resident) {
  const others = Object.values(residents).filter((other) => other.persona === 'newcomer' && other !== me)
  me.marks[BEFORE] = Math.max(-1, ...others.map(before)) + 1
}

/** The first choice is for the first of them, the next for the next. */
export const inItsTurn = <Choice>(me: Resident, choices: readonly Choice[]): Choice =>
  choices[before(me) % choices.length]!
