/** Ordinary events that are too rare to happen by themselves during a trial. */
import { findResident } from '../../local-world/backend'
import { type Trial, until } from './faults'

export type Happening = (trial: Trial) => unknown

const PASTIMES = ['tidy', 'read', 'cat', 'groceries', 'dinnerOut'] as const

export const HAPPENINGS: Happening[] = [
  ({ city, chance }) => city.controls.weather(chance.pick(['sunny', 'rainy', 'snowy'])),
  ({ city, player }) => city.controls.write(player.roleId, 'all'),
  ({ city, player, chance }) => city.controls.befall(player.roleId, chance.pick(['ill', 'drunk', 'none', 'none'])),
  ({ city, player, chance }) => city.controls.begin(player.roleId, chance.pick(PASTIMES), { there: chance.toss() }),
  ({ city, chance }) => city.controls.raiseFlags([`flag ${chance.below(100)}`]),
  ({ city, player }) => city.controls.textTo(player.roleId, 'How are you?'),
  ({ city, player }) => city.controls.begin(player.roleId, 'spar', { there: true }), // sends a `group` packet
  moveFurniture,
  workTheFarm,
  moveInAndAway,
]

/** Waits for the home's scene first: until then, moved furniture would arrive with the scene, not as an update. */
async function moveFurniture({ city: { controls }, player: { roleId }, chance, live }: Trial): Promise<void> {
  controls.begin(roleId, 'tidy', { there: true })
  await live(3000)
  const pieces = findResident(controls.memory, roleId)?.resident.household.furniture ?? []
  controls.rearrange(roleId, Object.fromEntries(pieces.map(({ id }) => [id, { x: chance.below(200), y: 80 }])))
}

async function workTheFarm({ city: { controls }, player: { roleId }, chance, live }: Trial): Promise<void> {
  controls.begin(roleId, 'farming', { there: true })
  await live(3000)
  controls.refit(roleId, ['mill_0'])
  await live(chance.below(10_000))
  if (chance.toss()) controls.refit(roleId, null)
}

/** Adds a newcomer and a flat to the city. If a newcomer lives there already, both are removed instead. */
async function moveInAndAway(trial: Trial): Promise<void> {
  const { controls } = trial.city
  const [newcomer] = newcomers(trial)
  if (!newcomer) return controls.welcome(trial.player.roleId)
  newcomer.leaving = true
  await until(trial, () => newcomers(trial).length === 0)
}

const newcomers = ({ city, player }: Trial) =>
  Object.values(findResident(city.controls.memory, player.roleId)?.world.residents ?? {}).filter(
    ({ id }) => !player.roleIds.includes(id),
  )
