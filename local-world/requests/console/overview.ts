/*
 * Provides the console's list of worlds and the figures of its start page. Both are worked out
 * from the backend's memory at each request, and nothing is stored here. User figures come from
 * the rows of allUsers, and role figures from the residents of all worlds together.
 */
import type { AdminOverview, AdminWorld } from '@/app/api/admin-records'
import type { Backend } from '../../backend'
import { gameTime, REAL_DAY } from '../../ground/game-time'
import { countResidents } from '../../invites'
import type { World } from '../../memory'
import { attention } from '../../state/console/attention'
import { lastActive } from '../../state/player/online'
import type { Operations } from '../operation'
import { allUsers } from './users'

function adminWorld(world: World): AdminWorld {
  const { day_number, current_datetime } = gameTime(world.time)
  // A running world is updated several times a second, so its last and its next update are both given as now.
  const now = world.paused ? null : new Date().toISOString()
  return {
    world_id: world.id,
    name: world.name,
    health: world.paused ? 'paused' : 'running',
    game_day: day_number,
    game_datetime: current_datetime,
    role_count: countResidents(world).role_count,
    is_paused: world.paused,
    delivery_updated_at: now,
    next_execution_time: now,
    community_group_qr_url: world.communityQr ?? null,
    community_link_url: world.communityLink ?? null,
  }
}

export function overview(backend: Backend): AdminOverview {
  const now = Date.now()
  // Beijing is 8 hours, a third of a day, ahead of UTC. At 20:00 UTC it is 04:00 there: (20 + 8) %
  // 24 = 4, so midnight was 4 hours ago.
  const beijingMidnight = now - ((now + REAL_DAY / 3) % REAL_DAY)
  // A missing time parses to NaN, which is not >= any start, so users who never signed in are not
  // counted.
  const since = (start: number, times: (string | null)[]) =>
    times.filter((time) => Date.parse(time ?? '') >= start).length
  // The order of these rows matters, as recent_users takes the first six.
  const users = allUsers(backend)
  const created = users.map(({ created_at }) => created_at)
  const signedIn = users.map(({ last_login_time }) => last_login_time)
  // Residents about to leave count neither as roles nor as active ones.
  const staying = Object.values(backend.memory.worlds)
    .flatMap(({ residents }) => Object.values(residents))
    .filter(({ leaving }) => !leaving)
  // Residents without an owner are taken as active right now, so only players' residents can lower
  // the 24-hour figure.
  const seen = staying.map((resident) =>
    resident.owner === null ? new Date(now).toISOString() : lastActive(backend, resident),
  )
  return {
    generated_at: new Date(now).toISOString(),
    attention: [...attention(backend.memory)],
    total_users: users.length,
    users_created_today: since(beijingMidnight, created),
    users_created_last_7d: since(now - 7 * REAL_DAY, created),
    users_logged_in_last_7d: since(now - 7 * REAL_DAY, signedIn),
    total_roles: staying.length,
    roles_active_last_24h: since(now - REAL_DAY, seen),
    recent_users: users.slice(0, 6).map(({ user_id, email, created_at, roles }) => ({
      user_id,
      email,
      created_at: created_at!,
      role_count: roles.length,
    })),
  }
}

export const overviews: Operations = {
  'GET /admin/worlds': ({ backend }) => ({ items: Object.values(backend.memory.worlds).map(adminWorld) }),

  'GET /admin/overview': ({ backend }) => overview(backend),
}
