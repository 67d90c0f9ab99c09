/** Cities and their residents: lists to choose from, founding a city, deleting a resident, checking invitations. */
import type { AdmissionInviteCheck } from '@/app/api/invites'
import type { RoleList, RoleSummary } from '@/app/api/roles'
import type { WorldInfo, WorldSummary } from '@/app/api/worlds'
import { newNumber, residentsOf, worldOf, type Backend } from '../../backend'
import { addressOf } from '../../catalogue/places/city-plan'
import { retire } from '../../departures'
import { gameTime } from '../../ground/game-time'
import { refuse } from '../../ground/refusal'
import { LOCALES } from '../../ground/words'
import { countResidents, inviteIn, refuseSpent } from '../../invites'
import { newWorld } from '../../life/new-city'
import type { Account, Resident, World } from '../../memory'
import { whyNoMore } from '../../state/account/allowances'
import { cardUntil } from '../../state/account/month-cards'
import { isOnline, lastActive } from '../../state/player/online'
import { DONE, type Operations } from '../operation'
import { nameIn } from './names'

/**
 * Residents who are about to leave are still among the world's residents, but lists and the online
 * count pass over them.
 */
const living = ({ residents }: World) => Object.values(residents).filter(({ leaving }) => !leaving)
/**
 * The address is in the reader's language, not the city's.
 */
const homeName = ({ home }: Resident, { locale }: Account) => addressOf(home)[locale]

function summary(backend: Backend, account: Account, world: World): WorldSummary {
  // The ids of the account's own residents are included in the answer only if it has some here.
  const mine = living(world).filter(({ owner }) => owner === account.id)
  return {
    world_id: world.id,
    name: world.name,
    locale: world.locale,
    created_at: world.createdAt,
    game_day: gameTime(world.time).day_number,
    is_paused: world.paused,
    ...countResidents(world),
    online_role_count: living(world).filter((resident) => isOnline(backend, resident)).length,
    ...(mine.length > 0 && { operate_role_ids: mine.map(({ id }) => id) }),
  }
}

/**
 * `can_operate` depends on the account that asks, `is_player_owned` on whether there is an owner
 * at all. Another player's resident has false and true, a resident without an owner has false
 * twice, and both are marked with `access_level` "observe".
 */
const roleSummary = (backend: Backend, account: Account, world: World, resident: Resident): RoleSummary => ({
  role_id: resident.id,
  role_name: resident.name,
  world_id: world.id,
  world_name: world.name,
  status: isOnline(backend, resident) ? 'online' : 'offline',
  retirement_reason: null,
  pending_deletion: resident.leaving,
  can_operate: resident.owner === account.id,
  ...(resident.owner !== account.id && { access_level: 'observe' }),
  is_player_owned: resident.owner !== null,
  home_name: homeName(resident, account),
  last_active_at: lastActive(backend, resident),
  month_card_expires_at: cardUntil(account, resident.id),
})

export const worlds: Operations = {
  'GET /world/list': ({ backend, account }) => {
    const all = Object.values(backend.memory.worlds).map((world) => ({
      world,
      foreign: world.locale !== account.locale,
    }))
    // Cities in the account's language come first, since false counts as 0 and true as 1. The sort
    // is stable, so within each group the cities keep their order.
    const nearest = all.toSorted((a, b) => Number(a.foreign) - Number(b.foreign))
    return { worlds: nearest.map(({ world }) => summary(backend, account, world)) }
  },

  'GET /world/{world_id}/info': ({ backend, account, path }): WorldInfo => {
    // The router fills `path.world_id` from the braces in the operation's name, so it is present
    // whenever this runs.
    const world = worldOf(backend, path.world_id!)
    return { name: world.name, roles: living(world).map((resident) => roleSummary(backend, account, world, resident)) }
  },

  'GET /role/world/{world_id}/characters': ({ backend, path }) => countResidents(worldOf(backend, path.world_id!)),

  'GET /role/list': ({ backend, account }): RoleList => ({
    roles: residentsOf(backend, account).map(({ world, resident }) => ({
      ...roleSummary(backend, account, world, resident),
      appearance: resident.appearance,
    })),
    creation_blocked_reason: whyNoMore(account, residentsOf(backend, account))?.[account.locale] ?? null,
  }),

  'POST /role/{role_id}/delete': ({ backend, path, body, played }) => {
    const { world, resident } = played(path.role_id!)
    // Spaces around the typed name are forgiven, but capitals must match. The check has to stay
    // before `retire`, so that a wrong name changes nothing.
    if (body.text('name_confirmation', 200).trim() !== resident.name) {
      refuse(400, 'The name does not match.', '名字不一致。')
    }
    retire(backend.memory, { world, resident }, 'player_deleted')
    return DONE
  },

  'POST /world/create': ({ backend, account, body }) => {
    // Comes before the fields are read, so others get a 403 whatever they send.
    if (!account.operator) refuse(403, 'Only operators found cities.', '只有管理员可以创建城市。')
    const name = nameIn(body, 20)
    const locale = body.oneOf('locale', LOCALES)
    // Capitals don't make a name different: "annville" is taken once there is an "Annville".
    // Cities of all languages are compared.
    const taken = Object.values(backend.memory.worlds).some((world) => world.name.toLowerCase() === name.toLowerCase())
    if (taken) refuse(409, 'There is a city of this name.', '已经有同名的城市了。')
    const world = newWorld(`world_${newNumber(backend.memory)}`, name, locale)
    backend.memory.worlds[world.id] = world
    // `newWorld` only makes the city. It is stored under its id, where the loops over
    // `memory.worlds` find it, and then begun.
    backend.begin(world)
    return DONE
  },

  'POST /admission-invites/check': ({ backend, account, body }): AdmissionInviteCheck => {
    const code = body.text('code', 64)
    // The request doesn't say which city the code belongs to, so they are searched in turn until
    // one knows it.
    for (const world of Object.values(backend.memory.worlds)) {
      const invite = inviteIn(world, code)
      if (!invite) continue
      // Players may check an invitation that they used themselves, and learn which resident came
      // with it. For an unused one `refuseSpent` lets the request pass, and `used_role_id` is
      // null. One that was used by somebody else or revoked is refused.
      if (invite.account !== account.id) refuseSpent(invite)
      return { world_id: world.id, world_name: world.name, used_role_id: invite.resident }
    }
    return refuse(404, 'This invitation does not exist.', '邀请码不存在。')
  },
}
