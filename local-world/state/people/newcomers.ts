/** Makes the newcomers of one city differ: many choices depend on how many newcomers came before. */
import type { Resident, World } from '../../memory'

const BEFORE = 'newcomers before'
const before = ({ marks }: Resident) => marks[BEFORE] ?? 0

export function countNewcomer({ residents }: World, me: Resident) {
  const others = Object.values(residents).filter((other) => other.persona === 'newcomer' && other !== me)
  me.marks[BEFORE] = Math.max(-1, ...others.map(before)) + 1
}

/** The city's first newcomer gets the first of the choices, the second newcomer gets the second, and so on. */
export const inItsTurn = <Choice>(me: Resident, choices: readonly Choice[]): Choice =>
  choices[before(me) % choices.length]!
