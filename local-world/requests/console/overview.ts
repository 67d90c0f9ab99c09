/** How the worlds run, and what waits for an operator. */
import type { AdminOverview, AdminWorld, AttentionItem } from '@/app/api/admin-records'
import { dayOf, gameTime } from '../../ground/game-time'
import { countResidents } from '../../invites'
import type { Memory, World } from '../../memory'
import { anomaliesOf } from '../../state/console/anomalies'
import { censusPages } from '../../state/console/census'
import type { Town } from '../../town'
import type { Operations } from '../operation'
import { allUsers } from './users'

const DAY_MS = 24 * 3600_000

function adminWorld(world: World): AdminWorld {
  const { day_number, current_datetime } = gameTime(world.time)
  const now = world.paused ? null : new Date().toISOString() // a running world is told every second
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

function* worldMatters(world: World): Generator<AttentionItem> {
  const named = { world_id: world.id, world_name: world.name }
  const game_day = dayOf(world.time)
  const pages = censusPages(world)
  const census_day = pages.at(-1)?.day ?? null
  if (world.paused) yield { kind: 'world_paused', ...named, game_day }
  if ((census_day ?? 0) < dayOf(world.keptUntil))
    yield { kind: 'census_stale', ...named, game_day, census_day, census_updated_at: null }
  const odd = pages.slice(-2).findLast((page) => anomaliesOf(page).length > 0)
  if (!odd) return
  const messages = anomaliesOf(odd).map(({ message }) => message)
  yield { kind: 'census_anomalies', ...named, day_number: odd.day, sealed: odd.day < game_day, messages }
}

function* attention({ worlds, failedCallbacks, reports }: Memory): Generator<AttentionItem> {
  for (const world of Object.values(worlds)) yield* worldMatters(world)
  const callback = failedCallbacks.at(-1)
  if (callback) {
    yield {
      kind: 'billing_webhooks_pending',
      pending_count: failedCallbacks.length,
      latest_event_type: callback.type,
      latest_error: callback.error,
      latest_received_at: callback.receivedAt,
    }
  }
  const open = reports.filter(({ status }) => status === 'open')
  if (open[0]) yield { kind: 'content_reports_open', open_count: open.length, oldest_created_at: open[0].createdAt }
}

export function overview(town: Town): AdminOverview {
  const now = Date.now()
  const beijingMidnight = now - ((now + DAY_MS / 3) % DAY_MS)
  const since = (start: number, times: (string | null)[]) =>
    times.filter((time) => Date.parse(time ?? '') >= start).length
  const users = allUsers(town)
  const created = users.map(({ created_at }) => created_at)
  const signedIn = users.map(({ last_login_time }) => last_login_time)
  const played = users.flatMap(({ roles }) => roles.filter(({ retirement_reason }) => !retirement_reason))
  const seen = played.map(({ last_active_at }) => last_active_at)
  return {
    generated_at: new Date(now).toISOString(),
    attention: [...attention(town.memory)],
    total_users: users.length,
    users_created_today: since(beijingMidnight, created),
    users_created_last_7d: since(now - 7 * DAY_MS, created),
    users_logged_in_last_7d: since(now - 7 * DAY_MS, signedIn),
    total_roles: Object.values(town.memory.worlds).reduce((sum, world) => sum + countResidents(world).role_count, 0),
    roles_active_last_24h: since(now - DAY_MS, seen),
    recent_users: users.slice(0, 6).map(({ user_id, email, created_at, roles }) => ({
      user_id,
      email,
      created_at: created_at!,
      role_count: roles.length,
    })),
  }
}

export const overviews: Operations = {
  'GET /admin/worlds': ({ town }) => ({ items: Object.values(town.memory.worlds).map(adminWorld) }),

  'GET /admin/overview': ({ town }) => overview(town),
}
