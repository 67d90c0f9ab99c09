/** What is no fault, but comes too seldom by itself for a trial to meet it. */
import { findResident } from '../../local-world/town'
import type { Trial } from './faults'

const PASTIMES = ['tidy', 'read', 'cat', 'groceries', 'dinnerOut', 'farming'] as const

export const HAPPENINGS: ((trial: Trial) => void)[] = [
  ({ city, chance }) => city.controls.weather(chance.pick(['sunny', 'rainy', 'snowy'])),
  ({ city, player }) => city.controls.write(player.roleId, 'all'),
  ({ city, player, chance }) => city.controls.befall(player.roleId, chance.pick(['ill', 'drunk', 'none', 'none'])),
  ({ city, player, chance }) => city.controls.begin(player.roleId, chance.pick(PASTIMES), { there: chance.toss() }),
  moveFurniture,
]

function moveFurniture({ city: { controls }, player: { roleId }, chance }: Trial): void {
  const pieces = findResident(controls.memory, roleId)?.resident.household.furniture ?? []
  controls.rearrange(roleId, Object.fromEntries(pieces.map(({ id }) => [id, { x: chance.below(200), y: 80 }])))
}
